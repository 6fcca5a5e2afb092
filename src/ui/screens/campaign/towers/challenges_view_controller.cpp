/*
 * Shows one tower as a scrolling list of floors and starts a match on the current one. Setup picks
 * the tower and has to come before focus, since a screen without one closes itself. Each focus
 * then reads the player's stage again, rebuilds the list and either centres the current floor or,
 * if the player has moved up since the last time, plays the victory. The faction towers also have
 * a counter of remaining challenges, which follows their cache. The two free functions that refuse
 * a tower can be called from other screens.
 */
#include "ui/screens/campaign/towers/challenges_view_controller.h"

#include <algorithm>
#include <stdexcept>

#include "foundation/localization/game_localization_extensions.h"
#include "foundation/time/safe_clock.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/hero/metagame_hero_client.h"
#include "metagame/progression/towers/metagame_faction_tower_cache.h"
#include "metagame/progression/towers/metagame_faction_tower_config.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/theme_color.h"
#include "ui/framework/parts/popup_buttons.h"
#include "ui/framework/screen.h"
#include "ui/screens/campaign/campaign_roles.h"
#include "ui/screens/campaign/screens.h"
#include "ui/screens/campaign/setup/match_setup_view_controller.h"
#include "ui/screens/campaign/towers/match_popup.h"

namespace ui {

using foundation::Localize;

ELEMENT(ChallengesView, CanvasView, headerText, challengesCounterText, darkHeader, factionIcon, infoButton,
        challengesCounterButton, scroller, crownHeight, floorHeight)
SCREEN(ChallengesViewController, "ChallengesView")

void ChallengesView::Setup(const TowerLook& tower) {
    // The world tower has an empty faction, so it gets no guide, counter or faction icon.
    const bool isFactionTower = !tower.Faction.empty();
    headerText->SetText(Localize(tower.NameKey));
    darkHeader->SetVisible(isFactionTower);
    infoButton->SetVisible(isFactionTower);
    challengesCounterButton->SetVisible(isFactionTower);
    if (isFactionTower) factionIcon->SetSprite(GetFactionAssetKey(tower.Faction));
    // Cell 0 is the crown with its own prefab name and height; the cells after it are floors.
    scroller->SetCellNames([](int index) { return index == 0 ? "ChallengeBrickHeader" : "ChallengeItem"; });
    scroller->SetCellLengths([this](int index) { return index == 0 ? crownHeight : floorHeight; });
}

ChallengesViewController::ChallengesViewController(ChallengesView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    // The cache can change before Setup has run, so the callback itself checks for a tower.
    AddCacheObserverCallback(Provider().FactionTowerCache(), &ChallengesViewController::ShowRemainingChallenges);
}

void ChallengesViewController::Setup(battle::MatchType matchType) {
    // Set before the counter is filled below, which does nothing while there is no tower.
    tower_ = FindTowerLook(matchType);
    if (!tower_) throw std::invalid_argument("Invalid match type");
    view_->Setup(*tower_);
    if (tower_->Faction.empty()) return;
    const InfoButtonVcComponent::Keys guide{
        Localize("faction_tower_info_1", foundation::ToLocalizedFactionName(tower_->Faction)), "faction_tower_info_2"};
    AddComponent<InfoButtonVcComponent>(*view_->infoButton, std::string(tower_->NameKey), guide);
    ShowRemainingChallenges();
}

void ChallengesViewController::FocusIn() {
    if (!tower_) return Close();
    SetupView().Forget();
}

Task<> ChallengesViewController::SetupView() {
    const CancellationToken dismissed = DismissCancellationToken();
    // The flag holds for one focus only: coming back from the floor info leaves the list as it
    // was, and the next focus loads it again.
    if (!std::exchange(keepScroll_, false)) {
        // Still 0 on the first focus, so opening the screen never plays a victory. With 4 before
        // and 5 now floor 4 was won in between; with 4 and 4 the list is only centred.
        const int before = currentStageId_;
        LoadScrollerData();
        if (before > 0 && before < currentStageId_) {
            co_await AnimateVictory();
        } else {
            co_await ScrollToStage(currentStageId_, 0);
        }
    }
    const Task<> offers = WithToken(ShowNewContextualOffers(Context()), dismissed);
    co_await offers;
}

const metagame::MetagameStagesConfig::StageConfig* ChallengesViewController::GetStageConfig(int floor) const {
    return Provider().ConfigCache().StagesConfig().GetStageConfig(tower_->MatchType, floor);
}

void ChallengesViewController::LoadScrollerData() {
    constexpr int FloorsInFog = 2;
    currentStageId_ = Provider().PlayerCache().GetStageId(tower_->MatchType);
    // Starts two floors above the current one and steps down to the highest that exists. In a
    // tower of 10 floors, stage 5 gives 7, stage 9 gives 10, and stage 11, with everything won,
    // gives 10 too.
    topFloor_ = currentStageId_ + FloorsInFog;
    while (topFloor_ > 0 && !GetStageConfig(topFloor_)) --topFloor_;

    // One cell more than there are floors, for the crown.
    view_->scroller->Setup<RectTransform>(
        static_cast<std::size_t>(topFloor_) + 1, Guard([this](RectTransform& cell, int index) {
            if (index == 0)
                return cell.Owner().Get<ChallengeBrickHeader>()->brickImage->SetColor(ThemeColor(tower_->Brick));
            using enum ChallengeItem::Status;
            ChallengeItem& item = *cell.Owner().Get<ChallengeItem>();
            // The reverse of IndexOf. With a top floor of 7, cell 1 is floor 7, cell 3 is floor 5
            // and cell 7 is floor 1.
            const int floor = topFloor_ - index + 1;
            FillFloor(item, floor, floor == currentStageId_ ? Current : floor > currentStageId_ ? Future : Complete);
            // Begin takes no floor: it plays the current stage, whichever cell the press came
            // from.
            item.WhenClicked(*item.beginButton, Guard([this] { Begin().Forget(); }));
            item.WhenClicked(*item.infoButton, Guard([this, floor] { ShowFloorInfo(floor).Forget(); }));
        }));
}

void ChallengesViewController::FillFloor(ChallengeItem& item, int floor, ChallengeItem::Status status) const {
    std::vector<std::shared_ptr<metagame::Enemy>> enemies;
    // A cleared floor is given no enemies, so its config isn't looked up; the others get as many
    // as the cell has slots.
    const auto* stage = status == ChallengeItem::Status::Complete ? nullptr : GetStageConfig(floor);
    if (stage) enemies = Provider().HeroClient().GetTopEnemiesPerSlot(*stage, item.visitorSlots.size());
    item.Setup(status, Localize("floor_n", floor), enemies, *tower_);
}

// Above the last floor there is none to unveil, and a floor may be out of sight: what is missing is skipped.
Task<> ChallengesViewController::AnimateVictory() {
    const auto busy = BeBusy();
    const InputBlock block;
    const CancellationToken dismissed = DismissCancellationToken();
    // Only the last step is played: going from floor 3 to 5 at once shows floor 4 cleared and
    // floor 5 unveiled.
    const int won = currentStageId_ - 1, next = currentStageId_;
    // The list is already loaded with the new state, so it jumps to the won floor first, and the
    // two floors can then be put back to how they looked before the win.
    view_->scroller->JumpTo(IndexOf(won), {0.5f, 0.5f});
    const auto showAsBefore = [this](int floor, ChallengeItem::Status status) {
        ChallengeItem* item = FindFloor(floor);
        if (!item) return;
        FillFloor(*item, floor, status);
        item->beginButton->SetVisible(false);
    };
    showAsBefore(won, ChallengeItem::Status::Current);
    showAsBefore(next, ChallengeItem::Status::Future);

    co_await ScrollToStage(won, 0.1f);
    // Looked up again after the scroll, since the cell of a floor can change or go out of sight
    // while the list moves.
    if (ChallengeItem* item = FindFloor(won)) {
        const Task<> cleared = item->AnimateClearLevel().Wait(dismissed);
        co_await cleared;
    }
    co_await ScrollToStage(next, 0.2f);
    if (ChallengeItem* item = FindFloor(next)) {
        const Task<> unveiled = item->AnimateActivateCurrent().Wait(dismissed);
        co_await unveiled;
    }
    // Two cells were filled by hand for the animation, so the list is refreshed once it is over.
    view_->scroller->RecalculateData();
}

Task<> ChallengesViewController::ScrollToStage(int floor, float seconds) {
    constexpr JumpPlace Middle{0.5f, 0.5f};
    const CancellationToken dismissed = DismissCancellationToken();
    // Without a duration the list jumps at once, and the glide below repeats the position after
    // the layout has settled.
    if (seconds == 0) view_->scroller->JumpTo(IndexOf(floor), Middle);
    // By then the list has its height.
    co_await Frames(2, dismissed);
    const Task<> scrolled =
        view_->scroller->GlideTo(IndexOf(floor), seconds, Middle).Ease(Ease::InOutSine).Wait(dismissed);
    co_await scrolled;
}

void ChallengesViewController::ShowRemainingChallenges() {
    // Also reached from the cache observer, at any time and for any tower; the world tower has no
    // limit to show.
    if (!tower_ || tower_->Faction.empty()) return;
    const int remaining = Provider().FactionTowerCache().GetFactionTower(tower_->MatchType).RemainingChallenges;
    const int most = Provider().ConfigCache().FactionTowerConfig().MaxRemainingChallenges;
    view_->challengesCounterText->SetText(std::to_string(remaining) + "/" + std::to_string(most));
    TipRegister().AddMessageTip(
        Localize("remaining_tower_challenges_explanation", Localize(tower_->NameKey), remaining),
        *view_->challengesCounterButton);
}

bool RefuseClosedTower(Controller& screen, battle::MatchType matchType) {
    // True means refused, with the player already told, so callers just stop.
    if (!battle::IsFactionTower(matchType)) return false;
    const auto& rules = screen.Provider().ConfigCache().FactionTowerConfig().GetConfig(
        metagame::MetagameFactionTowerCache::GetFactionNameForMatchType(matchType));
    if (rules.IsValidWeekDay(screen.Provider().SafeClock().GetSameDayOfWeek())) return false;
    screen.Tips().ShowAlertMessageTip(Localize("only_available_on", rules.GetWeekDayLocalizedNames()));
    return true;
}

bool RefuseTowerFloor(Controller& screen, battle::MatchType matchType) {
    if (!battle::IsFactionTower(matchType)) return false;
    // The closed day goes first and returns, so the player gets one message and not two.
    if (RefuseClosedTower(screen, matchType)) return true;
    if (screen.Provider().FactionTowerCache().GetFactionTower(matchType).RemainingChallenges > 0) return false;
    screen.Tips().ShowAlertMessageTip("already_used_cumulative_challenge_attempts_today");
    return true;
}

Task<> ChallengesViewController::Begin() {
    const auto busy = BeBusy();
    const auto* floor = GetStageConfig(currentStageId_);
    // The checks run from left to right, so a press while busy ends here without a message. The
    // floor is null when the stage lies above the tower's last one.
    if (!busy || !floor || RefuseTowerFloor(*this, tower_->MatchType)) co_return;
    // Copied before the wait, so that nothing after it depends on the pointer into the config.
    const metagame::MetagameStagesConfig::StageConfig stage = *floor;
    const auto setup = co_await CreateMatchSetupViewController(Factory(), DismissCancellationToken());
    setup->Setup(tower_->MatchType, stage);
    co_await PresentStackFullScreen(setup);
}

Task<> ChallengesViewController::ShowFloorInfo(int floor) {
    const auto popup = co_await CreateMatchPopupViewController(Factory(), DismissCancellationToken());
    const auto* stage = GetStageConfig(floor);
    if (!stage) co_return;
    popup->Setup(tower_->MatchType, *stage, Localize("floor_n", floor));
    // Set only when the popup is sure to be presented. Set before the return above, it would make
    // a later focus skip its reload and miss a victory.
    keepScroll_ = true;
    co_await PresentStackPopup(popup);
}

void ChallengesViewController::HandleOnboardingStep(OnboardingStep step, const Guide& guide) {
    if (step != OnboardingStep::WorldTowerUnlocked) return;
    // Looks the button up on each call, because the cell may not exist yet; the guide waits until
    // it does and then points at it.
    const auto begin = [this] {
        const ChallengeItem* item = FindFloor(currentStageId_);
        return item ? item->beginButton.Get() : nullptr;
    };
    guide.Run({{.Until = [begin] { return begin() != nullptr; }}, {.At = begin, .Hand = Hand::Tap, .Report = "Begin"}});
}

}  // namespace ui
