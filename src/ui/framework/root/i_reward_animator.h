#pragma once

#include <map>
#include <string>

#include "engine/core/newest_handler.h"
#include "engine/scene/node.h"
#include "metagame/framework/callback.h"
#include "ui/framework/forward.h"

namespace ui {

// Shows what the player has got, and lets it fly to where it is kept.
class IRewardAnimator {
public:
    explicit IRewardAnimator(metagame::MetagameProvider& provider) : provider_(provider) {}
    virtual ~IRewardAnimator() = default;

    // The popup alone. Done when it has been closed, and at once when there is nothing to show. Cancelled when the server
    // refuses what it shows.
    //
    // Nobody has to tell what had no room and waits in the mailbox, or what the server has found in chests: the popup that
    // is open or comes next does, and if there is none, one of its own does as soon as the player has a moment.
    virtual Task<> ShowPopup(metagame::ListedItems items, std::string message = {}, CancellationToken token = {}) = 0;
    Task<> ShowPopup(const metagame::RewardsOutput& rewards, std::string message = {},
                     bool applyAvailabilityChecker = true, CancellationToken token = {});

    // The popup if it is asked for, then the flight.
    virtual void Play(metagame::ListedItems items, bool showPopup = true, metagame::Callback<> onFinish = {}) = 0;
    void Play(const metagame::RewardsOutput& rewards, bool showPopup = true, bool applyAvailabilityChecker = true,
              metagame::Callback<> onFinish = {});

    // The server has refused a step: closes what celebrates rewards that it hasn't confirmed.
    virtual void TakeBack() = 0;

    // The screen on top tells where things fly to, by their type, and shows its bag if it has one.
    using Destinies = std::map<std::string, Ref<Node>>;
    NewestHandler<Destinies()> GetMapItemTypeToDestiny;
    NewestHandler<bool()> TryShowInventoryIcon;

private:
    metagame::MetagameProvider& provider_;
};

// What has reached the player, as items.
metagame::ListedItems ToItems(metagame::MetagameProvider& provider, const metagame::RewardsOutput& rewards,
                              bool applyAvailabilityChecker);

}  // namespace ui
