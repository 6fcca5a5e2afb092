#pragma once

#include "ui/framework/view_controller_component.h"

namespace ui {

// The part of a screen that tells what stands between the player and a hero.
class HeroNotices final : public ViewControllerComponent {
public:
    // Done when the player has read it.
    Task<> ShowTrialHeroInfo();
    bool HasFreeHeroSlot() const;
    // False when the club is full; the player is then offered the way to the gym or to more slots.
    Task<bool> CheckHasHeroSlots(bool offersGym);
};

}  // namespace ui
