#pragma once

#include <string>

#include "metagame/heroes/hero/hero.h"
#include "ui/framework/view_controller_component.h"

namespace ui {

class CostInfo;

// The part of a screen that takes a hero back to level 1.
class ResetHeroHelper final : public ViewControllerComponent {
public:
    // The hero, its gear, and what its levels have cost.
    metagame::ListedItems CashBackAllItems(const metagame::HeroPtr& hero) const;
    bool CanPay() const;
    // Hides it while resets are free.
    void ShowCost(CostInfo& costInfo);

    // Asks for the price, if there is one. Gives what came back; nothing when the hero was not reset.
    Task<metagame::ListedItems> Reset(std::string heroId);
    bool DefendsInArena(const std::string& heroId) const;
    // Shows what came back and, when the hero defends in the arena, offers to change that team. Done after all that.
    Task<> ShowOutcome(std::string heroId, metagame::ListedItems returned);

private:
    metagame::Currency Cost() const;
};

}  // namespace ui
