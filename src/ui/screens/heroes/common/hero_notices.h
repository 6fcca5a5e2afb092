#pragma once

#include "ui/framework/view_controller_component.h"

namespace ui {

// What to tell a player without a free hero slot: where to buy more, or that there are no more.
const char* WhyNoHeroSlots(metagame::MetagameProvider& provider);

// The part of a screen that tells what stands between the player and a hero.
class HeroNotices final : public ViewControllerComponent {
public:
    // Done when the player has read it.
    Task<> ShowTrialHeroInfo();
    bool HasFreeHeroSlot() const;
    // False when the club is full; the player is then offered the way to the gym, to more slots or to the medical center.
    Task<bool> CheckHasHeroSlots(bool offersGym);
};

}  // namespace ui
