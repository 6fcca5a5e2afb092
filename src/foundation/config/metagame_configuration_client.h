#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/frame_loop.h"
#include "foundation/config/configuration_store.h"

namespace foundation {

class ILogger;

// A configuration that a client keeps up to date.
struct ConfigInfo {
    // Parses the configuration, on a worker thread, and returns what the main thread shall do with the result.
    using Receiver = std::function<std::function<void()>(const std::string& json)>;

    std::string Name;
    Receiver Receive = {};  // called after every download, whether the configuration changed or not
};

// What is sent to and received from "metagame.configurationHandler.getConfigs".
struct ConfigSpec {
    std::string Name;
    std::string Hash;
};
struct GetConfigsQuery {
    std::string Id;
    std::string SecurityToken;
    std::vector<ConfigSpec> Configs;
};
struct Config {
    std::string Name;
    std::string Data;  // gzipped JSON
    std::string Hash;
};
template <class Error>
struct GetConfigsAnswer {
    std::vector<Config> UpdatedConfigs = {};
    std::optional<Error> Failure = {};
};

// Brings the stored configurations up to date at each log-in: tells the server what is held, and stores what it sends
// in answer. How the question travels is the caller's business; so is the type of its error.
class MetagameConfigurationClient {
public:
    static constexpr char Route[] = "metagame.configurationHandler.getConfigs";

    template <class Error>
    using Request = std::function<engine::Task<GetConfigsAnswer<Error>>(GetConfigsQuery)>;

    MetagameConfigurationClient(const std::vector<ConfigInfo>& infos, std::shared_ptr<const ConfigurationStore> store,
                                std::shared_ptr<ILogger> logger = nullptr);

    // A name that is there already keeps its place and gets the new receiver, with a warning.
    void AddConfigs(const std::vector<ConfigInfo>& infos);

    // Gives the request's error, or nothing after success. The client has to live until then. Reading and writing
    // happen on worker threads. A full disk ends the task with engine::FileError.
    template <class Error>
    engine::Task<std::optional<Error>> RequestConfigs(std::string id, std::string securityToken,
                                                      Request<Error> request) {
        engine::Task<GetConfigsQuery> preparing = Prepare(std::move(id), std::move(securityToken));
        GetConfigsQuery query = co_await preparing;
        engine::Task<GetConfigsAnswer<Error>> asking = request(std::move(query));
        GetConfigsAnswer<Error> answer = co_await asking;
        if (answer.Failure) co_return std::move(answer.Failure);
        engine::Task<> storing = Accept(std::move(answer.UpdatedConfigs));
        co_await storing;
        co_return std::nullopt;
    }

private:
    engine::Task<GetConfigsQuery> Prepare(std::string id, std::string securityToken) const;
    engine::Task<> Accept(std::vector<Config> updated) const;

    std::vector<ConfigInfo> infos_;
    std::shared_ptr<const ConfigurationStore> store_;
    std::shared_ptr<ILogger> logger_;
};

}  // namespace foundation
