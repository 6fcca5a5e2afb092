#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "metagame/progression/stages/enemy.h"
#include "metagame/progression/stages/metagame_stages_config.h"
#include "ui/components/items/item_box_view_controller.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/campaign/screens.h"
#include "ui/screens/campaign/setup/match_setup_view.h"
#include "ui/screens/onboarding/guide.h"

namespace battle {
struct Match;
}

namespace ui {

struct MatchEnd;

// Where every battle of teams begins: the player fills a deck for each match and presses Play.
//
//     const auto setup = co_await CreateMatchSetupViewController(Factory(), DismissCancellationToken());
//     setup->Setup(battle::MatchType::Campaign, stage);
//     co_await PresentStackFullScreen(setup);
class MatchSetupViewController : public ViewControllerOf<MatchSetupView>, public IOnboardingViewController {
public:
    using StageConfig = metagame::MetagameStagesConfig::StageConfig;

    MatchSetupViewController(MatchSetupView& view, UIContext& context);

    // One match, or a row of them. May be called again while the screen is on the stack.
    void Setup(battle::MatchType matchType, const StageConfig& stageConfig) {
        Setup(matchType, std::vector{stageConfig});
    }
    void Setup(battle::MatchType matchType, std::vector<StageConfig> stageConfigs);

    void HandleOnboardingStep(OnboardingStep step, const Guide& guide) override;

protected:
    // One match of the row.
    struct MatchInfo {
        MatchSetupViewController::StageConfig StageConfig;
        metagame::HeroList PlayerHeroes;  // five places in the pitch's order, null where nobody stands
        metagame::HeroList OpponentHeroes;
    };

    virtual std::string PlayButtonText() const { return "btn_play"; }
    virtual void SetCurrentMatchInfo(int matchIndex);
    virtual void OnPlayButtonPressed() { OnPlayButtonPressedAsync().Forget(); }
    // In the pitch's order.
    virtual metagame::HeroList GetTeam(bool /*isVisitor*/) const { return CurrentMatchInfo().PlayerHeroes; }

    const MatchInfo& CurrentMatchInfo() const { return matchInfos_.at(currentMatchInfoIndex_); }
    metagame::TeamBonusType GetTeamBonusType(const std::vector<std::string>& teamFactions) const;
    // Takes the saved decks of the mode, one for each stage, and lists the heroes that the mode allows.
    void LoadDecks(battle::MatchType matchType, std::vector<StageConfig> stageConfigs);
    static std::string GetHeaderKey(battle::MatchType matchType);
    // False on the last deck.
    bool TrySelectNextDeck();
    // Tells the player when a deck is empty.
    bool ValidateDeckFormations();
    Task<metagame::Result<>> SetDecks();

private:
    void PresentImplementation() override;
    void DismissImplementation() override;
    void FocusIn() override;
    void FocusOut(bool willDismiss) override;

    void UpdateMatchInfos(std::vector<StageConfig> stageConfigs);
    std::string GetStageName(const StageConfig& stage) const;
    void ShowEnemySpawns(const StageConfig& stage);
    std::vector<StageConfig> GetStageConfigs() const;
    metagame::HeroList& PlayerHeroes() { return matchInfos_.at(currentMatchInfoIndex_).PlayerHeroes; }
    bool IsLastMatchIndex() const { return currentMatchInfoIndex_ + 1 == matchInfos_.size(); }
    bool IsCampaignBefore(int stageOfFirstChapter) const;

    // match_setup_team.cpp
    void OnHeroPressed(const ItemPressedInfo& pressed);
    Task<> OnHeroHold(ItemPressedInfo held, BasicButtonHoldState state);
    void OnMatchSlotClicked(int slot);
    void OnMatchSlotSwapped(int source, int target);
    void OnMatchSlotDragged(int slot, int swapSlotId, MatchSetupSlot::DragMode dragMode);
    void OnHeroCacheUpdated();
    void OnHeroAscends(const metagame::Hero& risen, const std::vector<std::string>& usedUp);
    Task<> OnClearDeckClicked();
    Task<> OnTeamBonusPressed(bool isVisitor);
    void RefreshPlayerHeroes();
    std::optional<int> FindEmptyDeck() const;

    // match_setup_start.cpp
    Task<> OnPlayButtonPressedAsync();
    Task<> PresentRefundPopup();
    Task<> GoToStore();
    Task<> StartMatch();
    Task<bool> SetPvPMatchEnemy();
    Task<> ReturnToPvPScreen();
    void MarkHeroesSeen();
    void ReportMatchEntering(const battle::Match& match);
    Task<> OnMatchEnded(MatchEnd end);

    // match_setup_tutorial.cpp
    void SetGuided(bool isGuided);
    void AllowOnlySwap(int source, int target);
    // Its place in the list; the first for one who isn't there.
    std::size_t FindHero(std::string_view heroKey) const;
    ItemView* FindFreeTile(std::size_t place) const;

    battle::MatchType matchType_ = battle::MatchType::None;
    std::vector<MatchInfo> matchInfos_;
    std::size_t currentMatchInfoIndex_ = 0;
    std::int64_t runEndsAt_ = 0;  // of the gauntlet
    bool isGuided_ = false;       // a lesson runs: slots can't be emptied, and holding a hero opens nothing
    std::shared_ptr<metagame::MultipleItemFilters> itemFilter_ = std::make_shared<metagame::MultipleItemFilters>();
    ItemBoxViewController* heroesBox_;
};

}  // namespace ui
