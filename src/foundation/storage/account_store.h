#pragma once

#include <optional>
#include <string>

#include "engine/device/cipher.h"

namespace foundation {

// What the device logs in with. Whoever holds the token owns the account: it must never be logged or shown.
struct AccountRecord {
    std::string Id;
    std::string SecurityToken;
};

// Keeps the account record in a file that only the player's own user can read, with the token encrypted. Writing
// replaces the file in one step: a guest who loses it has lost the account.
class AccountStore {
public:
    // The key that protects the token stands in a file of its own.
    AccountStore(std::string file, const std::string& keyFile);

    // Nothing when there is no account yet. One that is there but can't be read is an engine::FileError: taken for
    // none, it would be lost to a new account. Records whose token still stands in clear text are read too; the next
    // write protects them.
    std::optional<AccountRecord> Read() const;
    void Write(const AccountRecord& account) const;
    void Delete() const;

private:
    std::string file_;
    engine::Cipher cipher_;
};

}  // namespace foundation
