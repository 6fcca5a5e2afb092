/*
 * Runs the page of a pass: its track, score, countdown and shield, and the collecting of rewards.
 * Draw looks the season up anew each time and is called on presenting, on focus and when the
 * seasons cache changes, so no season is stored in the page. Presenting also marks the season as
 * seen and starts a separate check for rewards left from an expired one. Subclasses supply the
 * purchase page and the place where points are earned.
 */
#include "ui/screens/store/passes/season_pass_page.h"

#include <algorithm>

#include "engine/motion/node_tweens.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/economy/seasons/metagame_seasons_client.h"
#include "metagame/economy/seasons/season_kinds.h"
#include "ui/components/display/state_view.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/components/time/countdown.h"
#include "ui/framework/parts/popup_buttons.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/screen.h"
#include "ui/screens/store/passes/gauntlet_pass_cell_view.h"

namespace ui {

ELEMENT(SeasonPassView, CanvasView, infoButton, proceedButton, unlockButton, score, timeLeft, shieldActive, track,
        scroller, state)

SeasonPassPage::SeasonPassPage(SeasonPassView& view, UIContext& context, const SeasonPass& pass)
    : OfferPage(view, context, {pass.Section, pass.AnalyticsName, pass.Section}), pass_(pass) {
    AddComponent<InfoButtonVcComponent>(*view.infoButton, pass.Section, pass.InfoKeys);
    OnClick(view.proceedButton, [this] { return ProceedClicked(); });
    OnClick(view.unlockButton, [this] { return PresentStackFullScreen(CreatePurchasePage()); });
    // What changes while the page is covered shows when it is back.
    AddCacheObserverCallback(Provider().SeasonsCache(), &SeasonPassPage::Draw, ObserverType::Focus);
}

void SeasonPassPage::PresentImplementation() {
    Draw();
    const metagame::SeasonRef season = pass_.FindSeason(Provider());
    // Without a season the bare kind is used, so the seen mark and the check for expired rewards
    // still have a key to work with.
    const std::string kind = season ? season->Kind : pass_.SeasonKind;
    Provider().LocalPersistence().SetUnixSeen(metagame::SeasonKinds::GetUnixSeenKey(kind),
                                              Provider().SafeClock().Now());
    // Not awaited, so the page does not wait for the answer before it is shown.
    CheckExpiredRewards(kind).Forget();
}

void SeasonPassPage::Draw() {
    const metagame::SeasonRef season = pass_.FindSeason(Provider());
    view_->state->ShowIfEmpty(!season);
    view_->track->SetActive(season != nullptr);
    view_->timeLeft->SetVisible(season != nullptr);
    view_->unlockButton->SetVisible(season && !season->Premium);
    view_->score->SetKey(pass_.ScoreKey, foundation::ToMiddleNumber(season ? season->Score : 0));
    ShowShield(season && season->Premium);
    // The lines above also put the page into its empty state, with a score of 0, and must cope
    // with a null season. The track and the countdown below need a real one.
    if (!season) return;
    ShowTrack(season);
    // It still runs in its last second.
    view_->timeLeft->RunAndRefresh(
        Provider().SafeClock(), [end = season->EndsAt + 1] { return end; },
        [this, life = LifeToken()] { return life.IsCancelled() ? DoneTask() : RefreshSeason(); });
}

void SeasonPassPage::ShowTrack(const metagame::SeasonRef& season) {
    // A negative amount is raised to 0 before the cast; -1 would otherwise become more than four
    // billion steps.
    const auto steps = static_cast<std::uint32_t>(std::max(season->Config.RewardsAmount, 0));
    // The callbacks hold their own reference to the season, so cells that are set up later while
    // scrolling still have it.
    view_->scroller->Setup<GauntletPassCellView>(
        steps, Guard([this, season](GauntletPassCellView& cell, int index) {
            cell.Setup(*season, index, Context(), Guard([this, season] { CollectRewards(season->Kind); }));
        }));
    // Only the first track drawn scrolls to the player's place; later redraws leave the position
    // as it is. The flag is not used up while there is no season, since Draw returns before this.
    if (!std::exchange(firstSetup_, false)) return;
    // The lane that is further behind decides. With the pass, 7 free and 4 premium steps collected
    // give 4, and the jump goes to index 3, the last step collected in both lanes.
    std::uint32_t collected = std::min(season->CollectedRewardsIndex, steps);
    if (season->Premium) collected = std::min(collected, season->CollectedPremiumRewardsIndex);
    if (collected > 1) view_->scroller->JumpTo(static_cast<int>(collected) - 1);
}

void SeasonPassPage::ShowShield(bool isActive) {
    Node& shield = *view_->shieldActive;
    // Must be read before SetActive. It limits the animation to the change from hidden to shown,
    // so a redraw does not repeat it.
    const bool lightsUp = isActive && !shield.ActiveSelf();
    shield.SetActive(isActive);
    if (!lightsUp) return;
    shield.SetScale({0, 0, 1});
    ScaleTo(shield, 1, 0.4f).Ease(Ease::OutBack).Delay(0.2f);
}

// Any reward that is due collects all that are.
void SeasonPassPage::CollectRewards(const std::string& kind) {
    // The season is fetched again because it may have ended or left the cache since the cell was
    // drawn.
    const metagame::SeasonRef season = Provider().SeasonsCache().GetSeason(kind);
    if (!season || !season->IsAvailable(Provider().SafeClock().Now()))
        return Tips().ShowAlertMessageTip("event_is_over");
    const metagame::RewardsOutput rewards = Provider().SeasonsClient().CollectRewards(kind, {}, {});
    if (rewards.HasAny()) Rewards().Play(rewards);
}

Task<> SeasonPassPage::RefreshSeason() {
    const metagame::MetagameSeasonsCache& seasons = Provider().SeasonsCache();
    // Does nothing for a pass that does not refresh at its end, while a refresh is already
    // running, or when the cache sees no need for one.
    if (!pass_.RefreshesAtItsEnd || seasons.IsRefreshing() || !seasons.ShouldRefresh(pass_.SeasonKind)) co_return;
    const auto refreshed = Provider().SeasonsClient().Refresh(DismissCancellationToken());
    co_await refreshed;
}

// The kind is taken by value: the caller does not wait, so its own string is gone while this
// coroutine is still suspended.
Task<> SeasonPassPage::CheckExpiredRewards(std::string kind) {
    const CancellationToken dismissed = DismissCancellationToken();
    // Turns the client's two callbacks into one task that can be awaited. A failure and a plain
    // "no" both end the check without a message.
    const Reply<bool> reply;
    Provider().SeasonsClient().CheckExpiredRewards(kind, reply.Success(), reply.Failure());
    const auto checked = WithToken(reply.Task(), dismissed);
    const metagame::Result<bool> hasAny = co_await checked;
    if (!hasAny || !hasAny.Data) co_return;

    const Task<> told = Popups().ShowInfoPopup("gauntlet_pass_expired_rewards", "btn_collect", dismissed);
    co_await told;
    // Collected only after the popup has been answered, with the kind that was checked before.
    const auto collecting = Call(Provider().SeasonsClient().CollectExpiredRewards(kind, dismissed));
    const metagame::RewardsOutput rewards = co_await collecting;
    Rewards().ShowPopup(rewards, foundation::Localize("gauntlet_pass_expired_rewards")).Forget();
}

Task<> SeasonPassPage::GoTo(ScreenPtr<> screen) {
    return Wireframe().PresentMainHub(MainHubTab::Compete, screen);
}

}  // namespace ui
