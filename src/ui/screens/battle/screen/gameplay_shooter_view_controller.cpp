/*
 * Runs the battle in which a squad is steered by a joystick. Setup lets the base class load the
 * match and bind its events, then swaps the hero cards for the joystick and adds the callbacks for
 * heroes. From then on each update of the view turns joystick movement into one sideways position,
 * which goes to the match controller while the match runs.
 */
#include "ui/screens/battle/screen/gameplay_shooter_view_controller.h"

#include <algorithm>

#include "battle/presentation/match/match_controller.h"
#include "battle/simulation/core/constants.h"
#include "ui/screens/battle/screen/battle_cameras.h"

namespace ui {

Task<> GameplayShooterViewController::Setup(GameplaySetup setup) {
    // The base comes first: it creates the controller, fills rules_ and setup_, and binds the
    // common callbacks, all of which the lines below build on.
    const Task<> loaded = GameplayViewController::Setup(std::move(setup));
    co_await loaded;
    // Heroes that stand on the field after loading get their tags here, because HeroSpawned is
    // bound further down and tells only of later ones.
    for (const auto& [id, hero] : MatchController()->HeroesVisual()) view_->tags->AddHeroTag(id, hero);
    view_->homeRoot->SetActive(false);
    view_->visitorRoot->SetActive(false);
    view_->shooterJoystick->Setup(Cameras().Lens());
    if (rules_.ShooterProgressBar)
        view_->shooterProgressBar->Setup(setup_.StageConfig.GetHeroesCountToStars(),
                                         battle::Constants::MaxHeroesOnShooter);
    // Assigning replaces the subscription of the previous match, so a row of matches does not move
    // the squad several times per update.
    update_ = view_->UpdateCallback.Subscribe([this] { UpdateCallback(); });

    battle::MatchCallbacks& on = MatchController()->Callbacks;
    on.HeroHit = [this](std::int16_t enemyId, battle::Team) { view_->tags->ShowTagDeadFeedback(enemyId); };
    on.HeroSpawned = [this](std::int16_t id, int heroesCount, int maxHeroesCount, const battle::IHeroVisualRef& hero) {
        view_->tags->AddHeroTag(id, hero);
        ShowSquad(heroesCount, maxHeroesCount);
    };
    on.HeroUnspawn = Guard([this](std::int16_t id, int heroesCount, int maxHeroesCount) {
        view_->tags->DestroyHeroTag(id);
        ShowSquad(heroesCount, maxHeroesCount);
    });
}

void GameplayShooterViewController::ShowSquad(int heroesCount, int maxHeroesCount) {
    if (rules_.ShooterProgressBar) view_->shooterProgressBar->RefreshProgress(heroesCount, maxHeroesCount);
}

void GameplayShooterViewController::UpdateCallback() {
    constexpr float Farthest = 1.25f;
    if (!MatchController() || MatchController()->State() != battle::MatchState::Running) return;
    // The sum itself is clamped, not just what is sent. From 1.2 a move of 0.3 stops at 1.25, and
    // a move back of 0.1 gives 1.15 at once, with no overshoot to work off first.
    displacementClamped_ =
        std::clamp(displacementClamped_ + view_->shooterJoystick->GetNextDisplacement().x, -Farthest, Farthest);
    MatchController()->InputMoveShooterHero(displacementClamped_);
}

}  // namespace ui
