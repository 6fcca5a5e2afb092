#pragma once

#include <string>
#include <utility>

#include "chat/contracts.h"

namespace metagame {

// The player's public id, and a password that this installation makes up once and keeps sealed.
class ChatCredentialProvider final : public chat::IChatUserCredentialsProvider {
public:
    explicit ChatCredentialProvider(std::string playerPublicId) : playerPublicId_(std::move(playerPublicId)) {}

    void RetrieveUserCredentials(const std::string& gameId,
                                 std::function<void(const chat::UserCredentials&)> onSuccess) override;
    // The latest that the game server has sent.
    void SetInvitation(std::string invitation) { invitation_ = std::move(invitation); }

private:
    std::string playerPublicId_, invitation_;
};

}  // namespace metagame
