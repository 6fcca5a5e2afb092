/*
 * Shows the results screen of a forest run that was never played: the match comes from the game's
 * own factory, while score, statistics and reward are made up here.
 */
#include "battle/stages/shooter_factory.h"
#include "tour/playtest/opener.h"
#include "ui/screens/battle/results/gameplay_results_view_controller.h"
#include "ui/screens/battle/screens.h"

namespace tour {

// A run that no script can steer: won, with two stars.
const Opener forestRunWon("ForestRunWon", [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
    const auto run = battle::ShooterFactory::GetForestRunMatch(factory.UIContext().Provider(), 1).value();
    metagame::MatchResult::MatchScore score{.Won = true, .HeroesCount = 12};
    auto results = ui::BattleResults::Of(run.Match, {run.StageConfig}, {battle::MatchType::Shooter, 0, score, {}}, {});
    results.Stats["hero_neu_shooterarcher"] = 4200;
    results.Stats["hero_fir_shooterflamesphere"] = 1800;
    auto& stage = results.StageConfigs.front();
    results.MatchResult.Rewards = {metagame::Reward("currency", "hard", 50)};
    // These limits make the stars: the 12 heroes of the score reach 5 and 10, but not 20.
    std::tie(stage.HeroesCountToStar1, stage.HeroesCountToStar2, stage.HeroesCountToStar3) = std::tuple(5, 10, 20);
    const ui::ScreenPtr<> screen = co_await CreateForestRunGameplayResultsViewController(factory);
    // Moves the results away, so neither they nor stage, which refers into them, may be used after
    // this.
    screen.As<ui::GameplayResultsViewController>()->Setup(std::move(results));
    co_return screen;
});

}  // namespace tour
