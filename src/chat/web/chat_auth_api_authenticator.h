#pragma once

#include <string>
#include <utility>

#include "chat/contracts.h"
#include "engine/core/task.h"

namespace chat {

// Authenticates at the service's pages, and registers whom they don't know. No callback comes after its end.
class ChatAuthApiAuthenticator final : public IChatAuthenticator {
public:
    explicit ChatAuthApiAuthenticator(ChatClientInfo info) : info_(std::move(info)) {}

    void AuthenticateClient(const UserCredentials& credentials, SuccessCallback onSuccess,
                            FailureCallback onFailure) override;

private:
    engine::Task<> Authenticate(UserCredentials credentials, SuccessCallback onSuccess, FailureCallback onFailure);
    // These end with the error, which is empty after success.
    engine::Task<std::string> RegisterNewUser(const UserCredentials& credentials);
    engine::Task<std::string> Send(std::string method, std::string path, std::string json);

    ChatClientInfo info_;
    engine::CancellationSource life_;
};

}  // namespace chat
