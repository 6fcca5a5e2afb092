#pragma once

#include <string>

#include "ui/components/heroes/formation_slot.h"
#include "ui/components/input/action_onboarding.h"

namespace metagame {
class Enemy;
}

namespace ui {

// A place among a stage's enemies.
class EnemyInfoSlot final : public FormationSlot {
public:
    // With the enemy's id; an empty place is silent.
    ActionOnboarding<std::string> OnClick;

    void Setup(int slotId, const metagame::Enemy* enemy, SlotLook look = {});
    void OnButtonClick();

private:
    std::optional<std::string> entityId_;
};

}  // namespace ui
