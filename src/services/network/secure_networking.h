#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "analytics/pipeline/parameters.h"
#include "engine/device/http.h"

// Calls to the game's own web services. Each is reported to the monitoring service.
namespace services::SecureNetworking {

// In the order in which they are sent; a key may come more than once.
using Query = std::vector<std::pair<std::string, std::string>>;

struct Call {
    std::string Url;  // of the service
    std::string Path;
    std::string Login = {}, Password = {};  // sent only if there are both
    std::optional<Query> QueryParameters = {};
    analytics::Parameters Headers = {};
    std::string Method = "GET";
    std::string Content = {};
};

struct Response {
    int StatusCode = 0;
    std::string Data;

    bool IsSuccess() const { return (StatusCode >= 200 && StatusCode < 300) || StatusCode == 304; }
};

engine::HttpRequest CreateRequest(const Call& call);
// Nothing when no body has arrived; else whatever its status is.
engine::Task<std::optional<Response>> GetResponse(engine::HttpRequest request, engine::CancellationToken token = {});

}  // namespace services::SecureNetworking
