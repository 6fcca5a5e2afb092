/*
 * Asks an HTTPS service for a topic's last messages and hands them on filtered. RetrieveHistory
 * turns down a lost connection or a bad size at once, within the call; otherwise Fetch goes on as
 * a detached coroutine, builds one request and sends it until it succeeds or the retries are used
 * up. The answer is then parsed, filtered and given to the success callback. The MQTT connection
 * is asked only for its status and carries none of the history.
 */
#include "chat/web/mqtt_history_retriever.h"

#include <cctype>
#include <utility>

#include "base/base64.h"
#include "chat/mqtt/mqtt_client.h"
#include "engine/core/log.h"
#include "engine/device/device.h"

namespace chat {

namespace {

constexpr char LogHeader[] = "<b><color=orange>[Chat-MqttHistoryRetriever]</color></b>";

// Slashes stay.
std::string EscapeForUrl(std::string_view text) {
    // Works byte by byte, so a letter of several UTF-8 bytes gives several escapes. "a b&c"
    // becomes "a%20b%26c"; without that the & would begin a new query parameter.
    std::string escaped;
    for (const char letter : text) {
        // A negative char passed to isalnum is undefined behaviour, hence the cast.
        const auto byte = static_cast<unsigned char>(letter);
        const bool isSafe = std::isalnum(byte) || std::string_view("-._~/").find(letter) != std::string_view::npos;
        escaped += isSafe ? std::string(1, letter) : fmt::format("%{:02X}", byte);
    }
    return escaped;
}

}  // namespace

MqttHistoryRetriever::MqttHistoryRetriever(const MqttClient& connection, UserCredentials user, ChatClientInfo info,
                                           RetrySettings retrySettings, ChatFilters filters)
    : connection_(connection),
      user_(std::move(user)),
      info_(std::move(info)),
      retrySettings_(retrySettings),
      filters_(std::move(filters)) {}

void MqttHistoryRetriever::RetrieveHistory(const std::string& topic, int historySize, HistoryCallback onSuccess,
                                           FailureCallback onFailure) {
    // From here on onFailure can be called without a check. onSuccess may stay empty, and Fetch
    // tests it before the call.
    if (!onFailure) onFailure = [](const std::string&) {};
    if (connection_.ConnectionStatus() != MqttConnectionStatus::Connected) {
        return onFailure(
            fmt::format("{} The Chat Client can only get the message history if it's Connected. Currently it is {}",
                        LogHeader, base::EnumName(connection_.ConnectionStatus())));
    }
    if (historySize <= 0) {
        return onFailure(
            fmt::format("{} Cannot retrieve history with a size lower or equals to 0 ({})", LogHeader, historySize));
    }
    Fetch(topic, historySize, std::move(onSuccess), std::move(onFailure)).Forget();
}

// The strings and callbacks are taken by value, since the coroutine goes on after RetrieveHistory
// has returned and the caller's arguments may be gone.
engine::Task<> MqttHistoryRetriever::Fetch(std::string topic, int historySize, HistoryCallback onSuccess,
                                           FailureCallback onFailure) {
    const engine::CancellationToken life = life_.Token();
    engine::HttpRequest request;
    request.url = fmt::format("https://{}/history/{}?userid={}&limit={}", info_.HistoryEndpoint, EscapeForUrl(topic),
                              EscapeForUrl(user_.GetPlayerId()), historySize);
    // User ids are public: only the password proves who asks.
    request.headers.push_back("Authorization: Basic " +
                              base::ToBase64(user_.GetPlayerId() + ":" + user_.GetPlayerPass()));
    request.timeout = retrySettings_.requestTimeout;
    request.certificateFile = info_.CertificateFile;

    engine::HttpResponse response;
    for (int attempt = 1;; ++attempt) {
        auto sent = engine::Device::Current().Http().Send(request, life);
        response = co_await sent;
        // Must stay the first step after the await: what follows reads members, which are gone
        // when this object ended during the request.
        life.ThrowIfCancelled();
        if (response.Succeeded()) break;
        // The first request is no retry: with maxRetries at 2, attempts 1 and 2 are repeated and a
        // failure of attempt 3 is reported, so three requests go out at most.
        if (attempt > retrySettings_.maxRetries) co_return onFailure(response.error + "\n" + response.body);
        engine::LogWarning("{} Request to Message History at \"{}\" failed. Retrying [{}/{}]", LogHeader, request.url,
                           attempt, retrySettings_.maxRetries);
    }
    auto history = ChatHistoryMessage::ParseList(response.body);
    if (!history) co_return onFailure("The history is no list of messages");
    engine::LogInfo("{} Retrieved {} messages from \"{}\" history", LogHeader, history->size(), topic);
    for (ChatHistoryMessage& entry : *history) entry.Message.FilterMessage(filters_);
    if (onSuccess) onSuccess(*history);
}

}  // namespace chat
