/*
 * Works out what the token bar and the reward popups need after a chain of summons.
 * MergeSummonResults adds up the heroes and rewards, and GetTokenStretches cuts the gain in tokens
 * into one piece per prize.
 */
#include "ui/screens/facilities/transfer_office/tavern_tokens.h"

#include <algorithm>
#include <iterator>

#include "metagame/economy/rewards/reward_helper.h"

namespace ui {

SummonHaul MergeSummonResults(const std::vector<metagame::SummonResult>& results) {
    std::int32_t heroes = 0;
    std::vector<metagame::Reward> retired, prizes;
    for (const metagame::SummonResult& result : results) {
        for (const metagame::SummonedHeroInfo& info : result.SummonedHeroInfos) {
            // Retired heroes count too, since they are tokens like the others.
            ++heroes;
            if (info.IsRetired) std::ranges::copy(info.RetiredRewards, std::back_inserter(retired));
        }
        std::ranges::copy(result.TavernTokenRewards, std::back_inserter(prizes));
    }
    return {heroes, metagame::RewardHelper::SumRewards(retired), metagame::RewardHelper::SumRewards(prizes)};
}

std::vector<TokenStretch> GetTokenStretches(const metagame::MetagameHeroConfig::TavernTokenConfig& config,
                                            std::int32_t from, std::int32_t target) {
    std::vector<TokenStretch> stretches;
    while (from < target) {
        auto prize = config.GetTavernTokenPrize(from);
        // A prize that isn't ahead would give no progress, and the loop would not end.
        if (prize.TokenAmount <= from) break;
        const std::int32_t to = std::min(target, prize.TokenAmount);
        stretches.push_back({from, to, std::move(prize)});
        from = to;
        // With the last prize at 30, going from 25 to 35 gives 25 to 30, then 0 to 5.
        if (to == config.TavernTokenPrizes.back().TokenAmount) {
            target -= to;
            from = 0;
        }
    }
    return stretches;
}

}  // namespace ui
