/*
 * Makes each listed configuration once, then refills the same objects from the store on every
 * update. The list in configurations.inc is expanded for construction, names and filling alike, so
 * an entry there reaches all three. UpdateCache fills first and adjusts the monthly cards last,
 * since the adjustment works on what was just read.
 */
#include "metagame/framework/config/metagame_config_cache.h"

#include "base/json_value.h"
#include "foundation/config/configuration_store.h"
#include "metagame/economy/store/metagame_store_config.h"

namespace metagame {

ConfigurationError::ConfigurationError(std::string_view name, std::string_view reason)
    : std::runtime_error("Configuration \"" + std::string(name) + "\": " + std::string(reason)) {}

MetagameConfigCache::MetagameConfigCache(const foundation::ConfigurationStore& store) : store_(store) {
#define HC_CONFIG(name, accessor, Class) accessor##_ = Configuration<metagame::Class>::Make();
#include "metagame/framework/config/configurations.inc"
}

const std::vector<std::string>& MetagameConfigCache::Names() {
    static const std::vector<std::string> names = {
#define HC_CONFIG(name, accessor, Class) name,
#include "metagame/framework/config/configurations.inc"
    };
    return names;
}

namespace {

template <class T>
void Fill(const foundation::ConfigurationStore& store, std::string_view name, T& configuration) {
    const auto json = store.ReadJson(name);
    // Nothing is discarded here, as there is no stored copy; only one that fails to be read is
    // dropped.
    if (!json) throw ConfigurationError(name, "there is none");
    try {
        Configuration<T>::Fill(configuration, *json);
    } catch (const std::exception& error) {
        store.Discard(name, error.what());
        throw ConfigurationError(name, error.what());
    }
}

}  // namespace

void MetagameConfigCache::UpdateCache(std::int32_t serverNumber) {
// The first failure throws out of the whole update: configurations earlier in the list are already
// new, later ones keep their former content.
#define HC_CONFIG(name, accessor, Class) Fill(store_, name, *accessor##_);
#include "metagame/framework/config/configurations.inc"
    UpdateMonthlyCardConfig(serverNumber);
}

// Newer servers have sold other monthly cards from the start, under the names that all others know.
void MetagameConfigCache::UpdateMonthlyCardConfig(std::int32_t serverNumber) {
    if (serverNumber < 7) return;
    for (MetagameStoreConfig::MonthlyCardConfig& card : StoreConfig().MonthlyCards) {
        if (card.MonthlyCardKey != "monthlycard_standard" && card.MonthlyCardKey != "monthlycard_deluxe") continue;
        const auto* newer = StoreConfig().GetMonthlyCardConfig(card.MonthlyCardKey + "_v2");
        if (!newer) continue;
        // The card keeps its key and takes only these three values: from server 7 on,
        // monthlycard_standard gets those of monthlycard_standard_v2.
        card.Days = newer->Days;
        card.PurchaseRewards = newer->PurchaseRewards;
        card.DailyRewards = newer->DailyRewards;
    }
}

}  // namespace metagame
