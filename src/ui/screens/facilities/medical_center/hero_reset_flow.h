#pragma once

#include <string>

#include "metagame/heroes/hero/hero.h"
#include "ui/framework/view_controller_component.h"

namespace ui {

class CostInfo;

// The part of a screen that leads the player through a reset.
class HeroResetFlow final : public ViewControllerComponent {
public:
    // Hides it while resets are free.
    void ShowCost(CostInfo& costInfo);
    // Asks for the price, if there is one. Gives what came back; nothing when the hero was not reset.
    Task<metagame::ListedItems> Reset(std::string heroId);
    // Shows what came back and, when the hero defends in the arena, offers to change that team. Done after all that.
    Task<> ShowOutcome(std::string heroId, metagame::ListedItems returned);
};

}  // namespace ui
