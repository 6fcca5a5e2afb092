/*
 * Fills the results screen and plays its opening. Setup decides from the switches and the outcome
 * which blocks are seen, then marks the intro as due; it plays at once on an active view,
 * otherwise from OnEnabled. As each hero pops in, the intro raises accumulatedDamageTarget_, and
 * OnUpdate counts accumulatedDamageCurrent_ up to it and writes the total.
 */
#include "ui/screens/battle/results/gameplay_results_view.h"

#include "engine/motion/node_tweens.h"
#include "engine/views/element.h"
#include "engine/views/views.h"

namespace ui {

ELEMENT(GameplayResultsView, CanvasView, resultsLabel, totalDamageLabel, scene, ribbon, victoryLight, totalDamageHolder,
        sheet, versusContainer, confetti, statisticDamageHeroes, homeClub, visitorClub, rewardsContainer,
        questProgressContainer, defeatTipsContainer, defeatActionContainer, multipleMatchResultsContainer, rewards,
        questProgressItems, tapToContinue, nextStageButton, tryAgainButton, shareButton, adjustFormationButton,
        ascendHeroesButton, equipGearButton, victoryScene, defeatScene)

void GameplayResultsView::Setup(const Switches& switches, const BattleResults& results, ResultTeam heroes,
                                const TrackedMissions& missions) {
    const metagame::MatchResult& result = results.MatchResult;
    hasWon_ = result.Won;
    resultsLabel->SetPreprocess(foundation::LocalizationPreprocess::AllUpperCase);
    // Only the label tells a draw from a defeat; the pictures go by hasWon_ alone.
    resultsLabel->SetKey(result.Draw() ? "results_draw" : hasWon_ ? "results_victory" : "results_defeat");
    scene->SetSpriteKey(hasWon_ ? victoryScene : defeatScene);
    ribbon->SetSpriteKey(hasWon_ ? "titleRibbonRed" : "titleRibbonDark");
    victoryLight->SetActive(hasWon_);
    ShowClubs(results);

    heroes_ = std::move(heroes);
    // One place for each widget, so that one index serves both lists: three heroes on five widgets
    // leave two places empty, and surplus heroes are dropped. The best is sought afterwards, among
    // those that are shown.
    heroes_.resize(statisticDamageHeroes.size());
    const auto best = FindMostDamaging(heroes_);
    for (std::size_t i = 0; i < heroes_.size(); ++i) {
        statisticDamageHeroes[i]->SetVisible(heroes_[i].has_value());
        if (heroes_[i]) statisticDamageHeroes[i]->SetupHero(*heroes_[i], i == best, hasWon_);
    }
    // A second Setup counts from zero again, and the total stays hidden until there is damage to
    // count.
    accumulatedDamageCurrent_ = accumulatedDamageTarget_ = 0;
    totalDamageHolder->SetActive(false);

    rewardsContainer->SetActive(switches.Rewards && !result.Rewards.empty());
    questProgressContainer->SetActive(switches.Quests && hasWon_ && !missions.empty());
    for (std::size_t i = 0; i < questProgressItems.size(); ++i) {
        questProgressItems[i]->SetVisible(i < missions.size());
        if (i < missions.size()) questProgressItems[i]->Setup(missions[i]);
    }
    // Advice for the next try has no place beside a victory, or beside the battles of a row.
    const bool advises = !hasWon_ && !result.HasMultipleMatches();
    defeatTipsContainer->SetActive(advises && switches.DefeatTips);
    defeatActionContainer->SetActive(advises && switches.DefeatActions);
    // Clears the rows of an earlier setup, so AddMatchInfo has to be called after Setup.
    multipleMatchResultsContainer->DestroyChildren();
    multipleMatchResultsContainer->SetActive(false);
    tryAgainButton->SetVisible(switches.TryAgain && !hasWon_);
    nextStageButton->SetVisible(switches.NextStage && hasWon_);
    shareButton->SetVisible(switches.ShareReplay);

    introIsDue_ = true;
    if (Owner().Active()) PlayIntro();
}

void GameplayResultsView::ShowClubs(const BattleResults& results) {
    const auto& score = results.MatchResult.LeaderboardScore;
    // A score alone is enough to show the row; the visitor's side still needs a club.
    versusContainer->SetActive(results.VisitorClub || score);
    homeClub->Setup(results.HomeClub.value_or(battle::MatchClub()));
    visitorClub->SetVisible(results.VisitorClub.has_value());
    if (results.VisitorClub) visitorClub->Setup(*results.VisitorClub);
    if (!score) return;
    homeClub->ShowScore(score->LeaderboardKey, score->PlayerScore, score->PlayerScoreDelta);
    if (hasWon_) visitorClub->ShowScore(score->LeaderboardKey, score->EnemyScore, score->EnemyScoreDelta);
}

GameplayResultMatchInfo& GameplayResultsView::AddMatchInfo() {
    multipleMatchResultsContainer->SetActive(true);
    return Views::Current().Create<GameplayResultMatchInfo>(*multipleMatchResultsContainer);
}

void GameplayResultsView::OnEnabled() {
    CanvasView::OnEnabled();
    if (introIsDue_) PlayIntro();
}

void GameplayResultsView::PlayIntro() {
    // Cleared first, so that enabling the view again doesn't replay the intro.
    introIsDue_ = false;
    // A sheet with nothing to say stays away.
    bool hasBlocks = false;
    // Asks for each block's own state, which Setup has just set, so a sheet that was hidden last
    // time can come back.
    for (std::size_t i = 0; i < sheet->ChildCount(); ++i) hasBlocks |= sheet->Child(i).ActiveSelf();
    sheet->SetActive(hasBlocks);
    const auto popIn = [](Node& node, float seconds) {
        // Scaled to nothing now, not when its tween begins, or the node would be seen at full size
        // until its turn.
        node.SetScale({0, 0, 1});
        return ScaleTo(node, 1, seconds).Ease(Ease::OutBack);
    };
    Sequence intro(*this);
    // The ribbon takes longer without a victory, but the sheet starts at 0.3 either way.
    intro.Append(popIn(ribbon->Owner(), hasWon_ ? 0.35f : 0.6f)).Insert(0.3f, popIn(*sheet, 0.3f));
    float moment = 0.15f;
    for (std::size_t i = 0; i < heroes_.size(); ++i) {
        if (!heroes_[i]) continue;
        // Heroes pop in at 0.15, 0.27, 0.39 and so on, and each adds its damage 0.1 later. An
        // empty place is skipped and takes no time.
        intro.Insert(moment, popIn(*statisticDamageHeroes[i]->body, 0.3f)).CallAt(moment + 0.1f, [this, i] {
            AddDamage(i);
        });
        moment += 0.12f;
    }
    intro_ = intro;
    if (hasWon_) confetti->Play();
}

void GameplayResultsView::AddDamage(std::size_t heroIndex) {
    accumulatedDamageTarget_ += heroes_[heroIndex]->Damage;
}

void GameplayResultsView::OnUpdate() {
    // Also ends the work for a team without damage: 0 has reached 0, and the holder is never
    // shown.
    if (accumulatedDamageCurrent_ >= accumulatedDamageTarget_) return;
    accumulatedDamageCurrent_ = CountOn(accumulatedDamageCurrent_, accumulatedDamageTarget_);
    totalDamageHolder->SetActive(true);
    totalDamageLabel->SetText(foundation::Localize("results_damage", accumulatedDamageCurrent_));
    // A later hero can raise the target after it was reached; counting then resumes, and the bump
    // below plays once more.
    if (accumulatedDamageCurrent_ < accumulatedDamageTarget_) return;
    // Stops a bump that still runs, so that two tweens don't pull at the same scale.
    KillTweens(*totalDamageHolder);
    totalDamageHolder->SetScale({1.2f, 1.2f, 1});
    ScaleTo(*totalDamageHolder, 1, 0.5f);
}

}  // namespace ui
