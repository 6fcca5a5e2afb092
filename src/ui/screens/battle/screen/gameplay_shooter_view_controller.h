#pragma once

#include "ui/screens/battle/screen/gameplay_view_controller.h"

namespace ui {

// The battle screen of a run: the player steers the squad with a finger instead of playing cards.
class GameplayShooterViewController final : public GameplayViewController {
public:
    using GameplayViewController::GameplayViewController;

    Task<> Setup(GameplaySetup setup) override;

private:
    // A run has too many hits for numbers.
    void OnEnemyReceiveDamage(const battle::OnEnemyReceiveDamageEvent&) override {}
    void UpdateCallback();
    void ShowSquad(int heroesCount, int maxHeroesCount);

    float displacementClamped_ = 0;
    Subscription update_;
};

}  // namespace ui
