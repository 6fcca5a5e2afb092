/*
 * Turns the odds of a summon into a prize list and picks a showcase from it by fixed places. The
 * showcase depends on the list keeping the order and length of the odds.
 */
#include "ui/screens/summon/stargazing/stargazing_prizes.h"

#include "metagame/economy/rewards/reward_enricher.h"

namespace ui {

std::vector<StargazingPrize> GetStargazingPrizes(metagame::MetagameProvider& provider,
                                                 const metagame::MetagameHeroConfig::SummonConfig& summon,
                                                 const std::string& wishedHero) {
    std::vector<StargazingPrize> prizes;
    // Copies the reward, so the wish isn't written into the configuration.
    for (auto [odd, reward] : summon.RewardOdds) {
        const bool isWish = reward.Category == metagame::Categories::Hero;
        if (isWish && !wishedHero.empty()) reward.Type = wishedHero;
        const metagame::ListedItems items = metagame::RewardEnricher(provider).ToItems({reward});
        // A reward without an item still gets an entry, which keeps later places and the sum of
        // odds right.
        prizes.push_back({items.empty() ? nullptr : items.front(), odd, isWish});
    }
    return prizes;
}

metagame::ListedItems GetShowcase(const std::vector<StargazingPrize>& prizes) {
    constexpr std::size_t Places[] = {27, 14, 1, 28, 32, 2, 29};
    metagame::ListedItems items;
    for (const std::size_t place : Places) {
        if (place < prizes.size() && prizes[place].Item) items.push_back(prizes[place].Item);
    }
    return items;
}

}  // namespace ui
