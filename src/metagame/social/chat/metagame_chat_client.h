#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "metagame/framework/metagame_client.h"

namespace chat {
class ChatClient;
}

namespace protos {
class DataChatRooms;
}

namespace metagame {

class ChatCredentialProvider;

// Asks the server for the player's rooms, connects to the chat and joins them. Every outcome reaches the observers of
// the chat cache. A lost connection ends the chat until AuthenticateChat() is called again.
class MetagameChatClient final : public MetagameClient {
public:
    explicit MetagameChatClient(MetagameProvider& provider);
    ~MetagameChatClient() override;

    void SubscribeToRoutes() override;
    void OnLoggedIn() override;
    void Dispose() override;

    void AuthenticateChat();
    bool IsConnected() const;
    bool IsConnecting() const;
    // Whether the last attempt ended because the player hadn't unlocked the chat yet.
    bool WasLocked() const { return wasLocked_; }

private:
    engine::Task<> GiveUpLater(engine::CancellationToken authorization);
    void BuildChatClient(const protos::DataChatRooms& answer);
    void MakeChatClient(const protos::DataChatRooms& answer);
    void ClientAuthenticateChat();
    void ChatAuth();
    void ChatConnected();
    void ChatDisconnected();
    void Log(std::string_view step) const;

    std::shared_ptr<ChatCredentialProvider> credentials_;
    std::unique_ptr<chat::ChatClient> chatClient_;
    std::string service_;  // where that client looks for the chat
    std::optional<engine::CancellationSource> authenticating_;
    bool wasLocked_ = false;
};

}  // namespace metagame
