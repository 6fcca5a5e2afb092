/*
 * Combines state fixed at construction with state read on demand. The constructor works out once
 * which event currencies don't drop now; IsAvailable() looks up seasons and the feature flag anew.
 */
#include "metagame/economy/rewards/reward_availability_checker.h"

#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_config.h"
#include "metagame/economy/rewards/reward.h"
#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/economy/seasons/season_kinds.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/progression/events/metagame_player_events_cache.h"

namespace metagame {

RewardAvailabilityChecker::RewardAvailabilityChecker(MetagameProvider& provider) : provider_(provider) {
    const auto& ofEvents = provider.ConfigCache().CurrenciesConfig().EventsCurrencies;
    if (ofEvents.empty()) return;
    // Starts with all event currencies as unavailable and strikes out those that drop now. Other
    // currencies never enter the set, so they count as available.
    for (const auto& currency : ofEvents) unavailableCurrencies_.insert(currency.Type);
    for (const std::string& type : provider.PlayerEventsCache().GetDroppingCurrencies(provider.SafeClock().Now())) {
        unavailableCurrencies_.erase(type);
    }
}

bool RewardAvailabilityChecker::IsAvailable(const Reward& reward) const {
    if (reward.Category == Categories::Currency) return !unavailableCurrencies_.contains(reward.Type);
    if (reward.Category != Categories::Season) return true;
    if (reward.Type.starts_with(SeasonKinds::HeroExpPass)) {
        return provider_.FeatureFlagCache().IsStoreSectionHeroExpPassEnabled();
    }
    // The type serves as a prefix: a reward for "pass" would count while a season of kind "pass_2"
    // is active.
    return provider_.SeasonsCache().HasActiveSeasonWithKindPrefix(reward.Type);
}

}  // namespace metagame
