#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "analytics/catalogue/models.h"
#include "metagame/economy/currencies/currency.h"
#include "metagame/economy/rewards/reward.h"
#include "metagame/heroes/hero/hero.h"

namespace protos {
class DataSummonResult;
class DataSummonedHeroInfo;
}  // namespace protos

namespace metagame {

struct SummonedHeroInfo {
    explicit SummonedHeroInfo(const protos::DataSummonedHeroInfo& message);
    analytics::AnalyticsSummonedHeroInfo ToAnalyticsModel() const {
        return {Hero->HeroKey(), Hero->TierNum(), IsRetired};
    }

    HeroPtr Hero;
    bool IsRetired = false;              // left as soon as it was drawn
    bool IsMailed = false;               // had no room, and waits in the mailbox
    std::vector<Reward> RetiredRewards;  // as far as there was room
};

// What a summon brought. Screens may add up several.
struct SummonResult {
    SummonResult() = default;
    explicit SummonResult(const protos::DataSummonResult& message);
    // What is listed as received, those that retired at once included.
    HeroList GetReceivedHeroes() const;

    std::vector<SummonedHeroInfo> SummonedHeroInfos;
    std::vector<Currency> PocketCurrencies;  // the balances after it
    std::int32_t ProfileTavernTokens = 0;    // the player's, after it
    std::vector<Reward> TavernTokenRewards;
};

namespace Summons {

// The summon of an elite hero of a faction of the player's choice.
inline std::string GetEliteChoiceForFaction(const std::string& faction) {
    return "elite_choice_" + faction;
}

}  // namespace Summons

}  // namespace metagame
