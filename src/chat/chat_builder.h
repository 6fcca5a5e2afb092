#pragma once

#include <memory>
#include <optional>
#include <utility>

#include "chat/contracts.h"

namespace chat {

class ChatClient;

// Puts a ChatClient together; all but the credentials may be left out.
class ChatBuilder {
public:
    explicit ChatBuilder(std::shared_ptr<IChatUserCredentialsProvider> credentials)
        : credentials_(std::move(credentials)) {}

    ChatBuilder& WithFilters(ChatFilters filters) { return Set(filters_, std::move(filters)); }
    ChatBuilder& WithCustomRetrySettings(RetrySettings settings) { return Set(retrySettings_, settings); }
    ChatBuilder& WithCustomClientInfo(ChatClientInfo info) { return Set(info_, std::move(info)); }
    ChatBuilder& WithCustomAuthenticator(std::shared_ptr<IChatAuthenticator> authenticator) {
        return Set(authenticator_, std::move(authenticator));
    }
    ChatBuilder& WithTimestampFunction(TimestampFunction now) { return Set(now_, std::move(now)); }

    // Null when nobody has said where the service is: neither the caller, nor the game's file "Credentials/chat",
    // which holds a ChatClientInfo as JSON in Base64.
    std::unique_ptr<ChatClient> Build() const;

private:
    template <class Field, class Value>
    ChatBuilder& Set(Field& field, Value value) {
        field = std::move(value);
        return *this;
    }

    std::shared_ptr<IChatUserCredentialsProvider> credentials_;
    ChatFilters filters_;
    RetrySettings retrySettings_;
    std::optional<ChatClientInfo> info_;
    std::shared_ptr<IChatAuthenticator> authenticator_;
    TimestampFunction now_;
};

}  // namespace chat
