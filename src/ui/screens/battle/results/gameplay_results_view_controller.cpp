/*
 * Turns a finished battle into what the results screen shows, and the player's way out into one
 * reported choice. Setup stores the results and hands the view its switches, heroes, missions and
 * rewards; the other methods read the same results_, so it has to run before them. The leaving
 * buttons, the back key and, unless a subclass takes it over, the tap to continue meet in
 * ProcessEndMatchChoice, which reports to analytics and then tells OnMatchEnded or closes the
 * screen.
 */
#include "ui/screens/battle/results/gameplay_results_view_controller.h"

#include "analytics/catalogue/analytics_wrapper.h"
#include "engine/device/device.h"
#include "foundation/storage/local_persistence_player.h"
#include "foundation/util/deep_link.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/heroes/deck/metagame_deck_cache.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/hero/metagame_hero_client.h"
#include "metagame/progression/match/metagame_match_type_parameters_config.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "services/telemetry/vesko.h"
#include "ui/framework/screen.h"
#include "ui/framework/sharing.h"
#include "ui/screens/battle/results/next_stage.h"

namespace ui {

using analytics::AnalyticsWrapper;
using battle::MatchType;

SCREEN(GameplayResultsViewController, "GameplayResultsView")
SCREEN_AS(CreatePvPLegendsGameplayResultsViewController, GameplayResultsViewController, "PvPLegendsGameplayResultsView")

namespace {

// The runners of a shooter stage stand for these heroes of the club.
constexpr std::pair<const char*, const char*> RunnersOfHeroes[] = {
    {"hero_ice_frostnova", "hero_ice_shooterfrostnova"},
    {"hero_fir_flamesphere", "hero_fir_shooterflamesphere"},
    {"hero_nat_archer", "hero_neu_shooterarcher"},
    {"hero_nat_missile", "hero_nat_shootermissile"},
};

}  // namespace

GameplayResultsViewController::GameplayResultsViewController(GameplayResultsView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    // Presentation opens the chests too; this covers changes of the gear cache that come later.
    AddCacheObserverCallback(Provider().GearCache(), &GameplayResultsViewController::OpenChests);
    OnClick(view_->nextStageButton, [this] { ProcessEndMatchChoice("nextStage", &MatchEnd::ChoseNextStage); });
    OnClick(view_->tryAgainButton, [this] { ProcessEndMatchChoice("tryAgain", &MatchEnd::ChoseTryAgain); });
    // The listener gets the same flag as for tryAgain; only the action name in analytics tells the
    // two apart.
    OnClick(view_->adjustFormationButton,
            [this] { ProcessEndMatchChoice("adjustFormation", &MatchEnd::ChoseTryAgain); });
    OnClick(view_->ascendHeroesButton, [this] { Leave("ascendHero", MainHubTab::Heroes); });
    OnClick(view_->equipGearButton, [this] { Leave("equipGear", MainHubTab::Heroes); });
    // A tap while a tip is open doesn't leave the screen. Going through the virtual method lets a
    // subclass do something else first.
    OnClick(view_->tapToContinue, [this] {
        if (!Tips().IsTipOpen()) OnTapToContinueClicked();
    });
    OnClick(view_->shareButton, &GameplayResultsViewController::OnShareClicked);
}

// results_ is filled first because GetSwitches, GetHeroes and ShowMatchesOfRow read it instead of
// an argument. Clearing the flag lets a screen that is set up anew take a choice again.
void GameplayResultsViewController::Setup(BattleResults results) {
    results_ = std::move(results);
    hasProcessedEndMatchChoice_ = false;
    view_->Setup(GetSwitches(), results_, GetHeroes(),
                 ListMissions(Provider().QuestCache().QuestTracker().GetTrackInfos("match")));
    view_->rewards->Show(results_.MatchResult.Rewards, Context());
    view_->ascendHeroesButton->SetVisible(Provider().FeatureFlagCache().IsGymEnabled());
    if (results_.Match->MatchType == MatchType::PvpLegends) ShowMatchesOfRow();
}

// A match type without parameters gets no retry, next stage or tips, while defeat actions, rewards
// and quests don't depend on them.
GameplayResultsView::Switches GameplayResultsViewController::GetSwitches() const {
    const MatchType matchType = results_.Match->MatchType;
    const auto mode = Provider().ConfigCache().MatchTypeParametersConfig().GetMatchTypeParameters(matchType);
    const auto& flags = Provider().FeatureFlagCache();
    // The emptiness test has to come first, since front() of an empty list is undefined.
    const bool hasNextStage =
        !results_.StageConfigs.empty() && FindNextStage(Provider(), matchType, results_.StageConfigs.front());
    return {.TryAgain = mode && mode->TryAgain && flags.IsTryAgainButtonEnabled(),
            .NextStage = mode && mode->NextMatch && flags.IsNextStageButtonEnabled() && hasNextStage,
            // Runners are the same for everybody: nothing that the player does for their heroes helps them.
            .DefeatActions = matchType != MatchType::Shooter && flags.IsGameplayDefeatActionsEnabled(),
            .DefeatTips = mode && mode->DefeatTips,
            .Rewards = matchType != MatchType::PvpLegends,
            .Quests = matchType != MatchType::PvpLegends};
}

// A run is told with the heroes whom its runners stand for, as far as they took part.
ResultTeam GameplayResultsViewController::GetHeroes() const {
    const ResultTeam team = GetHomeTeam(results_);
    if (results_.Match->MatchType != MatchType::Shooter) return team;
    ResultTeam runners(std::size(RunnersOfHeroes));
    const metagame::HeroList& collected = Provider().HeroCache().GetAllHeroes();
    for (std::size_t i = 0; const auto& [heroKey, runnerKey] : RunnersOfHeroes) {
        // The index moves on before the checks below, so a hero who is left out keeps an empty
        // place and the others stay where the table has them: without the first,
        // hero_fir_flamesphere is still at index 1.
        auto& place = runners[i++];
        // Whoever has joined on the way stands among the damages alone.
        const bool hasBegun = std::ranges::any_of(
            team, [key = runnerKey](const std::optional<ResultHero>& hero) { return hero && hero->HeroKey == key; });
        const auto* info = Provider().ConfigCache().HeroConfig().FindHero(heroKey);
        if (!info || (!hasBegun && !results_.Stats.Find(runnerKey))) continue;
        // The level is that of the player's own hero, or 1 when they don't have it.
        const auto owned = std::ranges::find(collected, heroKey, &metagame::Hero::HeroKey);
        // Only the damage is the runner's: hero_nat_archer stands here with its own asset and
        // faction, and with what hero_neu_shooterarcher dealt.
        place = {heroKey, info->Metadata.AssetKey, info->Metadata.Faction,
                 owned == collected.end() ? 1 : (*owned)->Level(), DamageOf(results_.Stats, runnerKey)};
    }
    return runners;
}

void GameplayResultsViewController::ShowMatchesOfRow() {
    const auto nameOf = [](const std::optional<battle::MatchClub>& club) {
        return club ? club->Name.value_or("") : "";
    };
    const metagame::MatchResult& result = results_.MatchResult;
    // One index reads both scores and stages, so the shorter list sets the end.
    for (std::size_t i = 0; i < std::min(result.AllMatchesScores.size(), results_.StageConfigs.size()); ++i) {
        // A battle without a score gets no line, yet the numbers don't close up: scores at index 0
        // and 2 give battles 1 and 3.
        if (!result.AllMatchesScores[i]) continue;
        const int index = static_cast<int>(i);
        view_->AddMatchInfo().Setup(index + 1, result.AllMatchesScores[i]->Won, nameOf(results_.HomeClub),
                                    nameOf(results_.VisitorClub),
                                    Provider().DeckCache().GetDeckHeroes(result.MatchType, index),
                                    Provider().HeroClient().GetOpponentHeroes(results_.StageConfigs[i]));
    }
}

void GameplayResultsViewController::HandleOnboardingStep(OnboardingStep step, const Guide& guide) {
    // The step after the second battle is the first level-up.
    if (step == OnboardingStep::FirstLevelUp)
        AnalyticsWrapper::Onboarding("SecondMatch", "GameplayResultsViewController", "MatchEnd");
    if (step != OnboardingStep::MatchDrawOneTime) return;
    foundation::LocalPersistencePlayer& player = Provider().LocalPersistence();
    const bool wasExpanded = player.IsMatchStatisticsExpanded();
    // This changes the stored setting, so the callback given to Run has to put the old value back.
    // It holds the storage by reference, which must therefore outlive the guide.
    player.SetIsMatchStatisticsExpanded(false);
    guide.Run({{.At = view_->ribbon,
                .Dark = Dark::Block,
                .Say = "onboarding_match_draw_one_time",
                .Report = "Draw",
                .TapAfter = 2}},
              [wasExpanded, &player] { player.SetIsMatchStatisticsExpanded(wasExpanded); });
}

// The marker spans the time in focus; FocusOut has to stop it under the same name.
void GameplayResultsViewController::FocusIn() {
    services::Vesko::StartMarker("GameplayResultsView");
}

void GameplayResultsViewController::FocusOut(bool) {
    services::Vesko::StopMarker("GameplayResultsView");
}

void GameplayResultsViewController::Leave(const char* action, MainHubTab tab) {
    ProcessEndMatchChoice(action, &MatchEnd::ChoseGoToMainHub, tab);
}

void GameplayResultsViewController::ProcessEndMatchChoice(const char* action, bool MatchEnd::*choice, MainHubTab tab) {
    // The old flag is read and set in one step, so a second tap or the back key after a choice
    // neither reports nor calls the listener again.
    if (std::exchange(hasProcessedEndMatchChoice_, true)) return;
    const metagame::MatchResult& result = results_.MatchResult;
    // Without a leaderboard score, analytics gets the position and key of a default one.
    const auto ladder = result.LeaderboardScore.value_or(metagame::MatchResult::MatchResultLeaderboardScore());
    AnalyticsWrapper::MatchResult(base::ToText(results_.Match->MatchType), results_.MatchId, results_.StageCode,
                                  result.Won ? "victory" : "defeat",
                                  Provider().LocalPersistence().StartGauntletCounter(),
                                  static_cast<std::int32_t>(ladder.PlayerPosition), ladder.LeaderboardKey, action);
    // With no listener the choice is only reported and the screen closes itself. With one, nothing
    // is closed here.
    if (!results_.OnMatchEnded) return Close();
    MatchEnd end{.HasWon = result.Won, .MatchResult = result, .MainHubTab = tab};
    end.*choice = true;
    results_.OnMatchEnded(std::move(end));
}

Task<> GameplayResultsViewController::OnShareClicked() {
    AnalyticsWrapper::ShareReplayClicked();
    const std::string title = foundation::Localize("share_replay_title");
    const std::string link = std::string(foundation::DeepLink::GameLink) + "?replay=" + results_.MatchId;
    const Task<bool> sharing = Share(Context(), {.subject = title, .text = title + " " + link, .link = link});
    // The coroutine waits here until sharing has ended; only a successful one is marked in the
    // player's storage.
    const bool hasShared = co_await sharing;
    if (!hasShared) co_return AnalyticsWrapper::ShareReplayNotShared();
    Provider().LocalPersistence().MarkSharedReplayWithFriend();
    AnalyticsWrapper::ShareReplayShared();
}

}  // namespace ui
