/*
 * Declares the object that fetches a topic's history over HTTP for one user, whose settings and
 * filters it keeps for all its requests. Results come through callbacks, and a refused request
 * reports its failure before RetrieveHistory returns.
 */
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "chat/chat_message.h"
#include "chat/contracts.h"
#include "engine/core/task.h"

namespace chat {

class MqttClient;

using HistoryCallback = std::function<void(const std::vector<ChatHistoryMessage>&)>;

// Fetches the last messages of rooms for one user. No callback comes after its end.
class MqttHistoryRetriever {
public:
    MqttHistoryRetriever(const MqttClient& connection, UserCredentials user, ChatClientInfo info,
                         RetrySettings retrySettings, ChatFilters filters);

    void RetrieveHistory(const std::string& topic, int historySize, HistoryCallback onSuccess,
                         FailureCallback onFailure);

private:
    engine::Task<> Fetch(std::string topic, int historySize, HistoryCallback onSuccess, FailureCallback onFailure);

    // Held by reference and read at each RetrieveHistory, so the client has to outlive this
    // object.
    const MqttClient& connection_;
    UserCredentials user_;
    ChatClientInfo info_;
    RetrySettings retrySettings_;
    ChatFilters filters_;
    engine::CancellationSource life_;
};

}  // namespace chat
