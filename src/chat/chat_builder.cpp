/*
 * Fills in whatever the caller left out and makes the client. Build works on copies of its fields,
 * so the same builder can be used again.
 */
#include "chat/chat_builder.h"

#include <nlohmann/json.hpp>

#include "base/base64.h"
#include "chat/chat_client.h"
#include "chat/web/chat_auth_api_authenticator.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/device/files.h"

namespace chat {

namespace {

// A missing file is passed over in silence. Bad JSON, an absent key or a value of the wrong type
// throws, and the handler around the whole function logs it and gives nothing.
std::optional<ChatClientInfo> TryToLoadToken(const std::string& tokenName) try {
    const auto text = engine::ReadFile(engine::Device::Current().Folders().package + "/" + tokenName);
    if (!text) return std::nullopt;
    const auto token = nlohmann::ordered_json::parse(base::FromBase64(*text).value_or(""));
    // Prefers the current name and accepts the former one; with neither present, at throws.
    const auto either = [&](const char* name, const char* formerName) {
        return token.at(token.contains(name) ? name : formerName);
    };
    return ChatClientInfo{token.at("GameId"), token.at("AuthEndpoint"), token.at("HistoryEndpoint"),
                          either("BrokerEndpoint", "ChatEndpoint"), either("BrokerPort", "ChatPort")};
} catch (const std::exception& error) {
    engine::LogError("{}: {}", tokenName, error.what());
    return std::nullopt;
}

}  // namespace

std::unique_ptr<ChatClient> ChatBuilder::Build() const {
    // The file is read only if the caller gave no info.
    const std::optional<ChatClientInfo> info = info_ ? info_ : TryToLoadToken("Credentials/chat");
    if (!info) return nullptr;
    return std::make_unique<ChatClient>(
        *info, retrySettings_, authenticator_ ? authenticator_ : std::make_shared<ChatAuthApiAuthenticator>(*info),
        credentials_, filters_, now_ ? now_ : [] { return engine::FrameLoop::Current().UtcSeconds(); });
}

}  // namespace chat
