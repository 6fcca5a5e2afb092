#pragma once

#include <memory>
#include <vector>

#include "metagame/economy/rewards/reward.h"
#include "modules/store/product.h"

namespace metagame {
struct PlayerSeason;
}

namespace ui {

// One of the packs of an offer, which are taken one after another.
struct PackStep {
    bool IsPaid = false, IsSold = false, IsLocked = false;
    // What a paid step sells. Null also when its product has left the store.
    std::shared_ptr<const modules::store::Product> Product;
    std::vector<metagame::Reward> Rewards;  // those that are shown
};

std::vector<PackStep> GetPackSteps(const metagame::PlayerSeason& season,
                                   const std::vector<modules::store::ProductRef>& store);
// The first that is still to be taken; their number when none is.
int GetFirstOpenStep(const std::vector<PackStep>& steps);

}  // namespace ui
