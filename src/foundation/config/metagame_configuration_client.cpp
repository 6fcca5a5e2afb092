/*
 * Carries out the two halves of a configuration update around the caller's request. Prepare lists
 * the known names with the hashes of what is stored; Accept stores the answer, reads the
 * configurations back and delivers them. File work and parsing run in engine::Compute, and the
 * resulting deliveries run after the wait. The tasks share the store by pointer, so it outlives
 * them.
 */
#include "foundation/config/metagame_configuration_client.h"

#include <algorithm>

#include "foundation/logging/logger.h"

namespace foundation {
namespace {

using Delivery = std::function<void()>;

void Save(const std::vector<ConfigInfo>& infos, const std::vector<Config>& updated, const ConfigurationStore& store,
          ILogger& logger) {
    for (const Config& config : updated) {
        // What nobody asked for is never stored: its name would become that of a file.
        if (!std::ranges::count(infos, config.Name, &ConfigInfo::Name)) continue;
        logger.LogDebug("Received new version for config: {0}, hash: {1}", config.Name, config.Hash);
        store.Save(config.Name, config.Data);
    }
}

// Goes through all known configurations, not just the updated ones, so that unchanged ones reach
// their receivers too. Those without a receiver or without stored data are passed over.
std::vector<Delivery> ReadBack(const std::vector<ConfigInfo>& infos, const ConfigurationStore& store) {
    std::vector<Delivery> deliveries;
    for (const ConfigInfo& info : infos) {
        if (!info.Receive) continue;
        const auto json = store.ReadJson(info.Name);
        if (!json) continue;
        try {
            deliveries.push_back(info.Receive(*json));
        } catch (const std::exception& error) {
            // One unusable configuration doesn't stop the others. With its file gone, the next
            // Prepare sends an empty hash for it.
            store.Discard(info.Name, error.what());
        }
    }
    return deliveries;
}

}  // namespace

MetagameConfigurationClient::MetagameConfigurationClient(const std::vector<ConfigInfo>& infos,
                                                         std::shared_ptr<const ConfigurationStore> store,
                                                         std::shared_ptr<ILogger> logger)
    : store_(std::move(store)), logger_(logger ? std::move(logger) : Logger::Default()) {
    AddConfigs(infos);
}

void MetagameConfigurationClient::AddConfigs(const std::vector<ConfigInfo>& infos) {
    for (const ConfigInfo& info : infos) {
        // Names are unique in infos_, which keeps one file and one receiver to each.
        const auto same = std::ranges::find(infos_, info.Name, &ConfigInfo::Name);
        if (same == infos_.end()) {
            infos_.push_back(info);
        } else {
            logger_->LogWarning("There is already a configuration with the name {0}. It will be overwritten!",
                                info.Name);
            *same = info;
        }
    }
}

engine::Task<GetConfigsQuery> MetagameConfigurationClient::Prepare(std::string id, std::string securityToken) const {
    GetConfigsQuery query{std::move(id), std::move(securityToken), {}};
    std::string names;
    for (const ConfigInfo& info : infos_) {
        // The hash stays empty here and is filled in by the worker below, since that means reading
        // the file.
        query.Configs.push_back({info.Name, {}});
        names += (names.empty() ? "" : ", ") + info.Name;
    }
    logger_->LogDebug("Requesting configs: {0}", names);
    // The lambda is mutable because it fills in the query it holds and then moves it out.
    return engine::Compute([query = std::move(query), store = store_]() mutable {
        for (ConfigSpec& spec : query.Configs) spec.Hash = store->Hash(spec.Name);
        return std::move(query);
    });
}

engine::Task<> MetagameConfigurationClient::Accept(std::vector<Config> updated) const {
    // The worker gets copies: the client may gain configurations meanwhile.
    engine::Task<std::vector<Delivery>> work =
        engine::Compute([infos = infos_, updated = std::move(updated), store = store_, logger = logger_] {
            // Saving comes first, so that ReadBack hands the receivers the new data.
            Save(infos, updated, *store, *logger);
            return ReadBack(infos, *store);
        });
    const std::vector<Delivery> deliveries = co_await work;
    for (const Delivery& deliver : deliveries) {
        // A receiver may return an empty function when nothing is left to do.
        if (deliver) deliver();
    }
}

}  // namespace foundation
