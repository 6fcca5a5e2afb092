#include <cstdlib>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

#include "base/base64.h"
#include "engine/device/hash.h"
#include "server/configurations.h"
#include "server/route_context.h"
#include "server/web_server.h"

// What a game asks before it has logged in: the time, and its remote configuration. The latter is
// content/server/remote_config.json, in which each test lists its "groups"; a device is told only its own.

namespace server {
namespace {

// Open to all, unless the server's settings have a "RemoteConfigLogin": "user:password".
bool MayReadRemoteConfig(const RouteContext& context, const WebRequest& request) {
    if (!context.Settings().contains("RemoteConfigLogin")) return true;
    const std::string login = context.Settings()["RemoteConfigLogin"];
    const auto given = request.Headers.find("authorization");
    return given != request.Headers.end() && given->second == "Basic " + base::ToBase64(login);
}

// An installation stays in its group, and its groups of different tests have nothing to do with each other.
nlohmann::json TestAsTold(const nlohmann::json& test, const WebRequest& request) {
    const std::string name = test.at("name");
    const int version = test.value("version", 1);
    const auto groups = test.value("groups", std::vector<std::string>());
    const bool declined = request.Parameter("abt[" + name + "]").starts_with('-');
    const engine::Md5Digest lot = engine::Md5(name + "/" + request.Parameter("fiu"));
    return {{"name", name},
            {"group", declined || groups.empty() ? "" : groups[(lot[0] * 256u + lot[1]) % groups.size()]},
            {"version", declined ? std::atoi(request.Parameter("abt[" + name + "]").c_str()) : version},
            {"state", test.value("state", "running")}};
}

const ServePage remoteConfig("GET", "/config", [](RouteContext& context, const WebRequest& request) {
    if (!MayReadRemoteConfig(context, request)) return WebAnswer{401};
    const Configurations& own = context.OwnConfigs();
    nlohmann::json document = own.FindPacked("remote_config") ? own.Get("remote_config") : nlohmann::json::object();
    nlohmann::json& tests = document["QelABTests"]["tests"];
    if (tests.is_null()) tests = nlohmann::json::array();
    for (nlohmann::json& test : tests) test = TestAsTold(test, request);
    return WebAnswer{.Body = document.dump()};
});

const ServePage timeOfDay("GET", "/time", [](RouteContext& context, const WebRequest&) {
    return WebAnswer{.Body = std::to_string(context.Now()), .Type = "text/plain"};
});

}  // namespace
}  // namespace server
