/*
 * Presents the player's time consumables by joining two other caches: the amounts come from the
 * currencies and the meaning of each type from the configuration. It stores nothing of its own, so
 * each call sees the current amounts. What an item pays depends on a campaign stage, either given
 * by the caller or the player's own. Spending goes through the currencies cache, after which this
 * cache's observers are told.
 */
#include "metagame/economy/time_consumables/metagame_time_consumable_cache.h"

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"

namespace metagame {

std::vector<TimeConsumable> MetagameTimeConsumableCache::GetAllTimeConsumables() const {
    const auto& config = Provider().ConfigCache().TimeConsumableConfig();
    std::vector<TimeConsumable> items;
    for (const Currency& held : Provider().CurrenciesCache().GetAllCurrencies()) {
        if (Currencies::IsTimeConsumable(held.Type())) {
            // The configuration is passed on as found, so a held type without one is still listed,
            // unlike in GetTimeConsumableByType.
            items.emplace_back(held, config.GetTimeConsumableConfig(held.Type()));
        }
    }
    return items;
}

std::optional<TimeConsumable> MetagameTimeConsumableCache::GetTimeConsumableByType(std::string_view itemType) const {
    const auto* config = Provider().ConfigCache().TimeConsumableConfig().GetTimeConsumableConfig(itemType);
    if (!config) return std::nullopt;
    return TimeConsumable(Provider().CurrenciesCache().GetCurrencyByType(itemType), config);
}

std::vector<Reward> MetagameTimeConsumableCache::GetRewards(std::string_view itemType, std::int64_t itemAmount,
                                                            const MetagameStagesConfig::StageConfig& stage) const {
    const auto* config = Provider().ConfigCache().TimeConsumableConfig().GetTimeConsumableConfig(itemType);
    return config ? config->GetRewards(itemAmount, &stage) : std::vector<Reward>();
}

std::vector<Reward> MetagameTimeConsumableCache::GetRewards(std::string_view itemType, std::int64_t itemAmount) const {
    const auto* config = Provider().ConfigCache().TimeConsumableConfig().GetTimeConsumableConfig(itemType);
    // The stage is looked up on each call, so what an item pays follows the player's progress.
    const auto* stage = Provider().ConfigCache().StagesConfig().GetStageConfig(
        battle::MatchType::Campaign, Provider().PlayerCache().CampaignStageId());
    return config ? config->GetRewards(itemAmount, stage) : std::vector<Reward>();
}

std::vector<Reward> MetagameTimeConsumableCache::OptConsumeItem(std::string_view itemType, std::int64_t amount) {
    MetagameCurrenciesCache& currencies = Provider().CurrenciesCache();
    const Currency* held = currencies.FindCurrencyByType(itemType);
    // All checks come before anything is changed: holding 3 and asking for 5, or asking for 0,
    // returns an empty list with nothing spent. The last check makes sure there is a
    // configuration, without which the items would be spent for no rewards.
    if (amount < 1 || !held || held->Amount() < amount || !GetTimeConsumableByType(itemType)) return {};
    std::vector<Reward> rewards = GetRewards(itemType, amount);
    currencies.SpendCurrency({std::string(itemType), amount}, "spend-time-consumable");
    // Observers are called after the spending, so they read the reduced amount.
    NotifyObservers();
    return rewards;
}

}  // namespace metagame
