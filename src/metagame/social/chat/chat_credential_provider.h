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

private:
    std::string playerPublicId_;
};

}  // namespace metagame
