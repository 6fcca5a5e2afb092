/*
 * Opens the floors of the world tower: the challenges screen takes its match type from Setup,
 * which must run before it is shown.
 */
#include "tour/playtest/opener.h"
#include "ui/screens/campaign/towers/challenges_view_controller.h"

namespace tour {

const Opener worldTower("WorldTower", [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
    const auto floors = co_await factory.CreateChallengesViewController();
    floors->Setup(battle::MatchType::WorldTower);
    co_return floors;
});

}  // namespace tour
