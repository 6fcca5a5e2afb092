/*
 * Stores one account record as JSON, with its token sealed by the cipher. Read undoes what Write
 * does and tells three cases apart: no file, a readable record, and a damaged one, which throws.
 * SetAside moves a record away under a free name, so that a new one can be written.
 */
#include "foundation/storage/account_store.h"

#include <filesystem>
#include <nlohmann/json.hpp>

#include "engine/core/log.h"

namespace foundation {
namespace {

constexpr char Purpose[] = "account token";

}  // namespace

AccountStore::AccountStore(std::string file, const std::string& keyFile) : file_(std::move(file)), cipher_(keyFile) {}

std::optional<AccountRecord> AccountStore::Read() const {
    const auto content = engine::ReadFile(file_);
    if (!content) return std::nullopt;
    // The parser's own messages quote the text, which may hold a token.
    const auto json = nlohmann::json::parse(*content, nullptr, false);
    // A failed parse gives a discarded value, for which contains() is false, so this can be asked
    // of any result without throwing.
    const auto isText = [&](const char* name) { return json.contains(name) && json[name].is_string(); };
    if (!json.is_object() || !isText("Id") || !isText("SecurityToken")) {
        throw DamagedAccount("The account record is damaged: " + file_, {});
    }
    AccountRecord account{json["Id"], json["SecurityToken"]};
    // The presence of the entry decides, not its value. Without it the token is taken as it
    // stands.
    if (json.contains("Protected")) {
        auto token = cipher_.Open(account.SecurityToken, Purpose);
        if (!token) throw DamagedAccount("The account's token was protected with another key: " + file_, account.Id);
        account.SecurityToken = *std::move(token);
    }
    return account;
}

void AccountStore::Write(const AccountRecord& account) const {
    const nlohmann::ordered_json json{
        {"Id", account.Id}, {"SecurityToken", cipher_.Seal(account.SecurityToken, Purpose)}, {"Protected", true}};
    engine::WriteFile(file_, json.dump(), engine::FileAccess::OwnerOnly);
}

void AccountStore::Delete() const {
    engine::DeleteFile(file_);
}

void AccountStore::SetAside() const {
    if (!engine::FileExists(file_)) return;
    std::string aside = file_ + ".old";
    // Looks for the first free name: ".old", then ".old2", ".old3". A rename onto an existing file
    // could replace the record kept there.
    for (int number = 2; std::filesystem::exists(aside); ++number) aside = file_ + ".old" + std::to_string(number);
    std::filesystem::rename(file_, aside);
    engine::LogWarning("The account that this device had is kept in {}", aside);
}

}  // namespace foundation
