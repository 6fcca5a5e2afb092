/*
 * Interfaces through which a game supplies its own login, credentials and text filters, with the
 * callback types that they use. Login and credentials answer through callbacks, so an
 * implementation may answer after its call has returned; a filter answers with its return value.
 */
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "chat/chat_client_info.h"

// What a game may put into its chat client.
namespace chat {

using SuccessCallback = std::function<void()>;
using FailureCallback = std::function<void(const std::string& error)>;
using TimestampFunction = std::function<std::int64_t()>;  // seconds since 1970

class IChatAuthenticator {
public:
    virtual ~IChatAuthenticator() = default;
    virtual void AuthenticateClient(const UserCredentials& credentials, SuccessCallback onSuccess,
                                    FailureCallback onFailure) = 0;
};

class IChatUserCredentialsProvider {
public:
    virtual ~IChatUserCredentialsProvider() = default;
    virtual void RetrieveUserCredentials(const std::string& gameId,
                                         std::function<void(const UserCredentials&)> onSuccess) = 0;
};

// Rewrites the texts that arrive.
class IChatFilter {
public:
    virtual ~IChatFilter() = default;
    // The result replaces the message's text and is what the next filter in the list gets.
    virtual std::string ProcessMessage(const std::string& message) = 0;
};
using ChatFilters = std::vector<std::shared_ptr<IChatFilter>>;

}  // namespace chat
