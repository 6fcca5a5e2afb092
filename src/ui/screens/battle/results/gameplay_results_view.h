#pragma once

#include <vector>

#include "engine/motion/particles.h"
#include "engine/motion/tween.h"
#include "ui/components/items/item_list.h"
#include "ui/framework/view.h"
#include "ui/screens/battle/results/result_items.h"

namespace ui {

// Victory or defeat: the team on its stage, what each hero dealt, rewards, missions, and the ways on.
//
// The results of a mode include this view's file and put what is theirs into its slots, `top` below the title and
// `sheet` above the rewards:    <GameplayResultsView><ForestRunStars slot="top"/></GameplayResultsView>
class GameplayResultsView final : public CanvasView {
public:
    struct Switches {
        bool TryAgain = false, NextStage = false, DefeatActions = false, DefeatTips = false;
        bool ShareReplay = false, Rewards = false, Quests = false;
    };

    Ref<foundation::SmartText> resultsLabel, totalDamageLabel;
    std::string victoryScene = "resultsVictory", defeatScene = "resultsDefeat";
    Ref<Picture> scene, ribbon;
    Ref<Node> victoryLight, totalDamageHolder, sheet, versusContainer;
    Ref<Particles> confetti;
    std::vector<Ref<SummaryHeroInfoView>> statisticDamageHeroes;
    Ref<GameplayResultClubInfo> homeClub, visitorClub;
    Ref<Node> rewardsContainer, questProgressContainer, defeatTipsContainer, defeatActionContainer,
        multipleMatchResultsContainer;
    Ref<ItemList> rewards;
    std::vector<Ref<GameplayResultsQuestProgressItem>> questProgressItems;
    Ref<Button> tapToContinue, nextStageButton, tryAgainButton, shareButton;
    Ref<Button> adjustFormationButton, ascendHeroesButton, equipGearButton;

    void Setup(const Switches& switches, const BattleResults& results, ResultTeam heroes,
               const TrackedMissions& missions);
    // The line of the next battle of a row.
    GameplayResultMatchInfo& AddMatchInfo();
    // What a mode has put into a slot.
    template <class T>
    T& Part() const {
        return *Owner().GetInChildren<T>(true);
    }

    void OnEnabled() override;
    void OnUpdate() override;

private:
    void ShowClubs(const BattleResults& results);
    void PlayIntro();
    void AddDamage(std::size_t heroIndex);

    ResultTeam heroes_;
    bool hasWon_ = false, introIsDue_ = false;
    std::int64_t accumulatedDamageCurrent_ = 0, accumulatedDamageTarget_ = 0;
    OwnedTween intro_;
};

}  // namespace ui
