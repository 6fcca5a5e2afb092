#include "foundation/storage/account_store.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/device/files.h"

namespace foundation {
namespace {

constexpr char kPurpose[] = "account token";

}  // namespace

AccountStore::AccountStore(std::string file, const std::string& keyFile) : file_(std::move(file)), cipher_(keyFile) {}

std::optional<AccountRecord> AccountStore::Read() const {
    std::optional<AccountRecord> account;
    engine::ReadFileInto(file_, [&](const std::string& content) {
        // The parser's own messages quote the text, which may hold a token.
        const auto json = nlohmann::json::parse(content, nullptr, false);
        const auto isText = [&](const char* name) { return json.contains(name) && json[name].is_string(); };
        if (!json.is_object() || !isText("Id") || !isText("SecurityToken")) {
            throw std::runtime_error("it holds no account record");
        }
        AccountRecord read{json["Id"], json["SecurityToken"]};
        if (json.contains("Protected")) {
            auto token = cipher_.Open(read.SecurityToken, kPurpose);
            if (!token) throw std::runtime_error("the token was protected with another key");
            read.SecurityToken = *std::move(token);
        }
        account = std::move(read);
    });
    return account;
}

void AccountStore::Write(const AccountRecord& account) const {
    const nlohmann::ordered_json json{
        {"Id", account.Id}, {"SecurityToken", cipher_.Seal(account.SecurityToken, kPurpose)}, {"Protected", true}};
    engine::WriteFile(file_, json.dump(), engine::FileAccess::OwnerOnly);
}

void AccountStore::Delete() const {
    engine::DeleteFile(file_);
}

}  // namespace foundation
