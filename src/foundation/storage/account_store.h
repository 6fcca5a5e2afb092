#pragma once

#include <optional>
#include <string>
#include <utility>

#include "engine/device/cipher.h"
#include "engine/device/files.h"

namespace foundation {

// What the device logs in with. Whoever holds the token owns the account: it must never be logged or shown.
struct AccountRecord {
    std::string Id;
    std::string SecurityToken;
};

// There is an account record, but this device can't read it.
struct DamagedAccount : engine::FileError {
    DamagedAccount(const std::string& reason, std::string id) : FileError(reason), Id(std::move(id)) {}

    std::string Id;  // empty where that is lost, too
};

// Keeps the account record in a file that only the player's own user can read, with the token encrypted. Writing
// replaces the file in one step: a guest who loses it has lost the account.
class AccountStore {
public:
    // The key that protects the token stands in a file of its own.
    AccountStore(std::string file, const std::string& keyFile);

    // Nothing when there is no account yet. One that is there but can't be read throws DamagedAccount: taken for none,
    // it would be lost to a new account. Records whose token still stands in clear text are read too; the next write
    // protects them.
    std::optional<AccountRecord> Read() const;
    void Write(const AccountRecord& account) const;
    void Delete() const;
    // Makes room for another account. The record is kept beside its old place, for whoever wants it back, and nothing
    // ever overwrites it there.
    void SetAside() const;

private:
    std::string file_;
    engine::Cipher cipher_;
};

}  // namespace foundation
