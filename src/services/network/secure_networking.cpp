/*
 * Turns a Call into an engine request, sends it and reports the exchange to the monitor.
 * CreateRequest only assembles text and sends nothing, so its result can still be changed before
 * GetResponse takes it. GetResponse waits for the device's answer, logs one event for a call that
 * wasn't cancelled, and hands back status and body without judging the status.
 */
#include "services/network/secure_networking.h"

#include "base/base64.h"
#include "engine/device/device.h"
#include "foundation/util/url.h"
#include "services/network/app_date_time.h"
#include "services/network/monitor.h"

namespace services::SecureNetworking {
namespace {

// A request that never ended would keep its module from ever asking again.
constexpr double TimeoutSeconds = 60;

// A pair with an empty value is left out, and the separator depends on the text so far, so a=1, b=
// and c=2 give "a=1&c=2" with no doubled "&".
std::string QueryText(const Query& query) {
    std::string text;
    for (const auto& [key, value] : query) {
        if (value.empty()) continue;
        text += (text.empty() ? "" : "&") + foundation::EscapeForUrl(key) + "=" + foundation::EscapeForUrl(value);
    }
    return text;
}

}  // namespace

engine::HttpRequest CreateRequest(const Call& call) {
    std::string path = call.Path;
    // Outer slashes go only when the path begins with one: "/a/b/" becomes "a/b", but "a/b/" keeps
    // its last. For "/" alone the first erase empties the path, and the second then has nothing to
    // remove.
    if (path.starts_with('/')) {
        path.erase(0, path.find_first_not_of('/'));
        path.erase(path.find_last_not_of('/') + 1);
    }
    if (call.QueryParameters) path += "?" + QueryText(*call.QueryParameters);

    analytics::Parameters headers{{"Content-Type", "application/json; charset=UTF-8"}};
    if (!call.Login.empty() && !call.Password.empty())
        headers["Authorization"] = "Basic " + base::ToBase64(call.Login + ":" + call.Password);
    // Written last, so that a header of the call replaces a default of the same name.
    for (const auto& [name, value] : call.Headers) headers[name] = value;

    engine::HttpRequest request{.url = call.Url + (call.Url.ends_with('/') ? "" : "/") + path,
                                .method = call.Method,
                                .body = call.Content,
                                .timeout = TimeoutSeconds};
    for (const auto& [name, value] : headers) request.headers.push_back(name + ": " + value);
    return request;
}

engine::Task<std::optional<Response>> GetResponse(engine::HttpRequest request, engine::CancellationToken token) {
    const foundation::DateTime sent = AppDateTime::UtcNow();
    engine::Task<engine::HttpResponse> sending = engine::Device::Current().Http().Send(request, token);
    const engine::HttpResponse answer = co_await sending;
    // Stands before the report, so a cancelled call leaves no event.
    token.ThrowIfCancelled();

    // An empty body counts as no answer even if the server was reached: a 204 without content is
    // logged with the status "null" and returns nothing.
    const bool hasBody = answer.connected && !answer.body.empty();
    const analytics::Parameters facts{{"url", request.url},
                                      {"method", request.method},
                                      {"statusCode", hasBody ? std::to_string(answer.status) : "null"},
                                      {"duration", std::to_string(AppDateTime::MillisecondsSince(sent))},
                                      {"contentLength", hasBody ? std::to_string(answer.body.size()) : ""}};
    Monitor("SecureNetworking").LogEvent("request", facts);
    if (!hasBody) co_return std::nullopt;
    co_return Response{answer.status, answer.body};
}

}  // namespace services::SecureNetworking
