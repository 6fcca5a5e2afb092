#pragma once

#include <string>
#include <vector>

#include "metagame/heroes/hero/hero.h"
#include "ui/framework/view_controller_component.h"

namespace ui {

// What to tell a player without a free hero slot: where to buy more, or that there are no more.
const char* WhyNoHeroSlots(metagame::MetagameProvider& provider);

// That the training pitch, or a hero on trial, falls once the club has these heroes, for a question; empty when neither
// does.
std::string PitchWarning(const metagame::HeroList& heroes, const metagame::MetagameProvider& provider);

// The part of a screen that tells what stands between the player and a hero.
class HeroNotices final : public ViewControllerComponent {
public:
    // Done when the player has read it.
    Task<> ShowTrialHeroInfo();
    bool HasFreeHeroSlot() const;
    // False when the club is full; the player is then offered the way to the gym, to more slots or to the medical center.
    Task<bool> CheckHasHeroSlots(bool offersGym);
    // False when the training pitch, or a hero on trial, would fall without these heroes, and the player doesn't want that.
    Task<bool> CheckPitchWithout(std::vector<std::string> heroIds);
};

}  // namespace ui
