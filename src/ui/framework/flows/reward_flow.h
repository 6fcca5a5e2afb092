#pragma once

#include <memory>
#include <string>

#include "ui/framework/flows/base_flow.h"

namespace ui {

// Shows rewards, then the intros of new heroes, then lets the rewards fly. Calls wait for each other.
class RewardFlow final : public BaseFlow {
public:
    using BaseFlow::BaseFlow;

    Task<> ShowRewards(const metagame::RewardsOutput& rewards, std::string message = {},
                       bool applyAvailabilityChecker = true);
    Task<> ShowRewards(metagame::ListedItems items, std::string message);
    // Cancelled when the server takes a hero back meanwhile: what came with the hero isn't to be celebrated either.
    Task<> TryShowNewHeroesIntro();
    // Without waiting for other calls.
    Task<> TryShowNewHeroesIntro(CancellationToken token);

    // Done when all that the player has got has been seen and has arrived. A screen that is about to celebrate waits for
    // this, and is busy meanwhile, or rewards would fly across the celebration.
    Task<> WaitForArrival(ViewController& screen);
    // Held by each popup and each flight for as long as it lasts.
    std::shared_ptr<void> OnItsWay() const { return onItsWay_; }

private:
    const std::shared_ptr<void> onItsWay_ = std::make_shared<int>();
};

}  // namespace ui
