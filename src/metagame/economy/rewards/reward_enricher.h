#pragma once

#include <vector>

#include "metagame/economy/items/iitem.h"
#include "metagame/economy/rewards/reward.h"

namespace metagame {

class MetagameProvider;

// Turns rewards into the items that screens show.
class RewardEnricher {
public:
    struct Options {
        bool ApplyCategoryFilter = true;       // leaves out what has no picture: premium lanes and monthly cards
        bool Combine = false;                  // adds up items of one type; heroes stay apart
        bool ApplyAvailabilityChecker = true;  // leaves out what can't be had now
    };

    explicit RewardEnricher(MetagameProvider& provider) : provider_(provider) {}

    ListedItems ToItems(const std::vector<Reward>& rewards, Options options) const;
    ListedItems ToItems(const std::vector<Reward>& rewards) const { return ToItems(rewards, Options()); }
    std::shared_ptr<IItem> ToItem(const Reward& reward) const;
    // Puts the gear in the place of the chests that it was in, once the server has opened them. Returns what has come out;
    // each piece does so once. With `all`, also of chests that aren't among the items: nobody has told of them.
    ListedItems OpenChests(ListedItems& items, bool all = false) const;

    static bool IsCategoryFilteredReward(const Reward& reward) {
        return reward.Category == Categories::Premium || reward.Category == Categories::MonthlyCard;
    }
    static bool HasAnyFilteredReward(const std::vector<Reward>& rewards);

private:
    MetagameProvider& provider_;
};

}  // namespace metagame
