/*
 * Logs a user in at the authentication service over HTTPS, and registers the user when that fails.
 * AuthenticateClient turns blank credentials away and starts Authenticate, which runs on after the
 * call has returned. Each request goes through Send, whose result is an error text; an empty one
 * means success.
 */
#include "chat/web/chat_auth_api_authenticator.h"

#include <nlohmann/json.hpp>

#include "base/parse_number.h"
#include "engine/device/device.h"

namespace chat {

namespace {

constexpr double AuthenticationTimeout = 15;

}  // namespace

void ChatAuthApiAuthenticator::AuthenticateClient(const UserCredentials& credentials, SuccessCallback onSuccess,
                                                  FailureCallback onFailure) {
    if (base::TrimBlanks(credentials.username).empty() || base::TrimBlanks(credentials.password).empty()) {
        if (onFailure) onFailure("Invalid user credentials. Please check your information and try again.");
        return;
    }
    Authenticate(credentials, std::move(onSuccess), std::move(onFailure)).Forget();
}

// Takes its parameters by value, because the caller's may be gone by the time it resumes.
engine::Task<> ChatAuthApiAuthenticator::Authenticate(UserCredentials credentials, SuccessCallback onSuccess,
                                                      FailureCallback onFailure) {
    const engine::CancellationToken life = life_.Token();
    nlohmann::ordered_json body;
    body["username"] = credentials.GetPlayerId();
    body["password"] = credentials.GetPlayerPass();
    auto attempt = Send("POST", "/api/v1/authenticate", body.dump());
    std::string error = co_await attempt;
    // After each wait the token comes first, before any member is used. Once cancelled, this
    // throws and neither callback is called.
    life.ThrowIfCancelled();
    if (!error.empty()) {
        // Any error leads here, and the registration's result replaces it. A registration that
        // succeeds counts as the login; no second one is sent.
        auto registration = RegisterNewUser(credentials);
        error = co_await registration;
        life.ThrowIfCancelled();
    }
    if (error.empty() && onSuccess) onSuccess();
    if (!error.empty() && onFailure) onFailure(error);
}

// No coroutine itself: it builds the request and returns Send's task, so the reference is not
// needed once it has returned. For game "g1" and user "anna" the path is
// /api/v1/game/g1/player/anna/register.
engine::Task<std::string> ChatAuthApiAuthenticator::RegisterNewUser(const UserCredentials& credentials) {
    nlohmann::ordered_json body{
        {"gameId", info_.GameId}, {"userId", credentials.username}, {"password", credentials.password}};
    if (!credentials.invitation.empty()) body["invitation"] = credentials.invitation;
    return Send("PUT", "/api/v1/game/" + info_.GameId + "/player/" + credentials.username + "/register", body.dump());
}

engine::Task<std::string> ChatAuthApiAuthenticator::Send(std::string method, std::string path, std::string json) {
    engine::HttpRequest request;
    request.url = "https://" + info_.AuthEndpoint + path;
    request.method = std::move(method);
    request.body = std::move(json);
    request.headers.emplace_back("Content-Type: application/json");
    request.timeout = AuthenticationTimeout;
    request.certificateFile = info_.CertificateFile;
    // Tied to the same life as Authenticate, so the request is given the token that ends with it.
    auto sent = engine::Device::Current().Http().Send(std::move(request), life_.Token());
    const engine::HttpResponse response = co_await sent;
    co_return response.error;
}

}  // namespace chat
