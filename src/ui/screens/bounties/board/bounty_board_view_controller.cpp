/*
 * Runs the bounty board: it picks the slots of the selected tab, lists them, and keeps their
 * states, the buttons and the countdown current. UpdateViewWithSelectedTabName rebuilds the board
 * after a tab selection or a change in the bounty cache. It fills shownSlots_, from which the
 * cells, the buttons, collecting and the onboarding work. Tick refreshes what depends on time and
 * sets nextFetch_, the moment at which the countdown calls FetchBounties. Free fetches and paid
 * refreshes share the lock refreshing_, so they never overlap.
 */
#include "ui/screens/bounties/board/bounty_board_view_controller.h"

#include <limits>

#include "engine/core/log.h"
#include "engine/ui/canvas.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/economy/currencies/currencies.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/items/items.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/constants/ui_assets.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/progression/bounties/metagame_bounty_cache.h"
#include "metagame/progression/bounties/metagame_bounty_client.h"
#include "metagame/progression/bounties/metagame_bounty_config.h"
#include "ui/components/wallet/simple_wallet_view_controller.h"
#include "ui/framework/flows/reward_flow.h"
#include "ui/framework/flows/ui_flow.h"
#include "ui/framework/popups/generic_popup.h"
#include "ui/framework/popups/screens.h"
#include "ui/framework/screen.h"
#include "ui/screens/bounties/board/bounty_level_popups.h"
#include "ui/screens/bounties/dispatch/bounty_dispatch_view_controller.h"
#include "ui/screens/bounties/screens.h"
#include "ui/screens/popups/spend/gems_offer.h"

namespace ui {
namespace {

// The values serve as tab indexes, so they have to follow the order of the tabs in the view.
enum BountyTab { SoloTab, TeamTab };

}  // namespace

ELEMENT(BountyBoardView, CanvasView, tabBarView, refreshText, refreshGroup, wallet, scroller, state, teamHint,
        dispatchAllButton, collectAllButton, levelButton, refreshAllButton)

SCREEN_AS(CreateBountiesViewController, BountyBoardViewController, "BountyBoardView")

BountyBoardViewController::BountyBoardViewController(BountyBoardView& view, UIContext& context)
    : ViewControllerOf(view, context), gemsOffer_(AddComponent<GemsOffer>()) {
    AddComponent<SimpleWalletViewController>(*view.wallet, *this).SetCurrencyItems({"soft", "hard"});
    OnClick(view.levelButton, [this] { return PresentStackPopup(CreateBountyBoardLevelViewController(Factory())); });
    OnClick(view.dispatchAllButton,
            [this] { return PresentStackPopup(CreateBountyDispatchAllViewController(Factory())); });
    OnClick(view.collectAllButton, &BountyBoardViewController::OnCollectAll);
    OnClick(view.refreshAllButton, &BountyBoardViewController::OnRefresh);
    Listen(view.Tick, &BountyBoardViewController::Tick);
    Listen(view.tabBarView->TabSelected, [this] { UpdateViewWithSelectedTabName(/*fromTop=*/true); });
    AddCacheObserverCallback(Provider().BountyCache(), [this] { UpdateViewWithSelectedTabName(/*fromTop=*/false); });
}

void BountyBoardViewController::PresentImplementation() {
    // Marked here and once more at the dismissal, so that the stored time also covers what turned
    // up while the board was open.
    Provider().LocalPersistence().MarkBountyLastSeen(Provider().SafeClock().GetDateTime());
    const metagame::MetagameBountyCache& board = Provider().BountyCache();
    // The board opens on the solo tab unless the team tab alone has something to collect.
    const bool onlyTeamIsBack =
        !Has(board.GetSoloSlots(), BountySlotState::ToCollect) && Has(board.GetTeamSlots(), BountySlotState::ToCollect);
    view_->tabBarView->SelectTab(onlyTeamIsBack ? TeamTab : SoloTab);
    // It is stopped with the dismissal. While the player reads why a paid refresh was refused, it waits.
    view_->refreshText->RunAndRefresh(
        Provider().SafeClock(), [this] { return nextFetch_; },
        [this] { return refreshing_.IsLocked() ? Task<>() : FetchBounties(); });
}

void BountyBoardViewController::DismissImplementation() {
    view_->refreshText->Stop();
    Provider().LocalPersistence().MarkBountyLastSeen(Provider().SafeClock().GetDateTime());
}

bool BountyBoardViewController::Has(const std::vector<BountySlot>& slots, BountySlotState state) const {
    // A slot's state depends on the time, so all slots are judged by the same moment.
    const std::int64_t now = Provider().SafeClock().Now();
    return std::ranges::any_of(slots, [&](const BountySlot& slot) { return slot.GetState(now) == state; });
}

void BountyBoardViewController::UpdateViewWithSelectedTabName(bool fromTop) {
    const int level = GetBountyBoardLevel(Provider());
    // On the first call there is no cached level, so the new one is compared with itself and
    // nothing is celebrated. Later a step from 3 to 4 shows the popup once, since the exchange has
    // already stored the 4. The popup runs on its own and doesn't hold up the rebuild.
    if (std::exchange(cachedLevel_, level).value_or(level) < level) ShowLevelUp(level).Forget();
    // Levels count from 0 inside and from 1 on the screen.
    view_->levelButton->SetText(foundation::Localize("level_indicator", level + 1));

    const std::vector<BountySlot> solo = Provider().BountyCache().GetSoloSlots();
    const std::vector<BountySlot> team = Provider().BountyCache().GetTeamSlots();
    // Nobody pays for new bounties that have come by themselves.
    std::int64_t dealtAt = 0;
    // The latest update among the solo slots stands for the whole deal. When it changes, the
    // question about a paid refresh is cancelled, which OnRefresh turns into a no.
    for (const BountySlot& slot : solo) dealtAt = std::max(dealtAt, slot.LastUpdateTime);
    if (std::exchange(dealtAt_, dealtAt) != dealtAt) refreshQuestion_.Cancel();

    TabBarView& tabs = *view_->tabBarView;
    // The team tab is about to be hidden, so the player is moved off it. The new selection comes
    // back through TabSelected and does the rebuild, which is why this pass ends here.
    if (tabs.SelectedTabIndex() == TeamTab && team.empty()) return tabs.SelectTab(SoloTab);
    tabs.GetButton(SoloTab).SetVisible(!solo.empty());
    tabs.GetButton(TeamTab).SetVisible(!team.empty());

    shownSlots_ = tabs.SelectedTabIndex() == TeamTab ? team : solo;
    std::erase_if(shownSlots_,
                  [this](const BountySlot& slot) { return slot.Collected || Provider().BountyCache().HasEnded(slot); });
    // The highest rank comes first. The sort is stable, so bounties of equal rank keep the cache's
    // order and don't change places between rebuilds.
    std::ranges::stable_sort(shownSlots_, std::greater(), &BountySlot::BountyRank);
    // New bounties on their way, and the hint, stand where further rows would.
    const bool areNewComing = Provider().BountyCache().ShouldRefresh() && shownSlots_.size() <= 2;
    if (areNewComing)
        view_->state->ShowLoading();
    else
        view_->state->ShowIfEmpty(shownSlots_.empty());
    view_->teamHint->SetActive(!areNewComing && tabs.SelectedTabIndex() == TeamTab && shownSlots_.size() == 1);
    view_->scroller->Setup<BountyMissionItem>(
        shownSlots_.size(), fromTop,
        Guard([this](BountyMissionItem& cell, int index) { SetBountyMissionItem(index, cell); }));
    // Brings the buttons and nextFetch_ in line with the new slots at once, without waiting for
    // the next tick.
    Tick();
}

void BountyBoardViewController::UpdateButtons() {
    // All three buttons look at the shown tab alone: a finished team bounty doesn't bring up the
    // collect button on the solo tab.
    const bool anyIsOpen = Has(shownSlots_, BountySlotState::Waiting);
    view_->dispatchAllButton->SetVisible(anyIsOpen && view_->tabBarView->SelectedTabIndex() == SoloTab &&
                                         Provider().FeatureFlagCache().IsBountyDispatchAllEnabled());
    view_->collectAllButton->SetVisible(Has(shownSlots_, BountySlotState::ToCollect));
    view_->refreshAllButton->SetVisible(anyIsOpen);
    const metagame::Currency cost = Provider().ConfigCache().BountyConfig().ForceRefreshCost;
    view_->refreshAllButton->SetPrice(metagame::UIAssets::GetIcon(cost.Type()), cost.Amount(),
                                      Provider().CurrenciesCache().GetCurrencyAmount(cost.Type()));
}

void BountyBoardViewController::SetBountyMissionItem(int index, BountyMissionItem& cell) {
    const BountySlot& slot = shownSlots_.at(static_cast<std::size_t>(index));
    cell.Setup(slot, Context());
    // The slot is captured by value, because a rebuild replaces shownSlots_ and a reference into
    // it would dangle.
    cell.WhenClicked(*cell.dispatchButton, Guard([this, slot] { OpenDispatch(slot).Forget(); }));
    cell.WhenClicked(*cell.collectButton, Guard([this, id = slot.SlotID] { Collect({id}); }));
}

void BountyBoardViewController::Tick() {
    const foundation::SafeClock& clock = Provider().SafeClock();
    for (int index = 0; index < std::ssize(shownSlots_); ++index) {
        // A row may have no cell at the moment, and then there is nothing to update.
        if (auto* cell = view_->scroller->GetView<BountyMissionItem>(index)) cell->UpdateState(clock.Now());
    }
    UpdateButtons();

    // The countdown fetches at its end, so it has to run also on a board that never changes by itself.
    const std::int32_t wait = Provider().ConfigCache().BountyConfig().TimeToNextRefresh(clock);
    view_->refreshGroup->SetAlpha(wait < 0 ? 0 : 1);
    // A negative wait means that no refresh is due. The time then lies the largest 32-bit number
    // ahead of now and moves on with each tick, so the countdown never gets there. Otherwise a
    // wait of 60 at time 1000 gives 1060.
    nextFetch_ = wait < 0 ? std::numeric_limits<std::int32_t>::max() + clock.Now() : clock.Now() + wait;
    const metagame::MetagameBountyCache& board = Provider().BountyCache();
    // Zero is long past, so the countdown fetches right away. It overrides the time set above, and
    // therefore has to come after it.
    if (board.ShouldRefresh() || board.AwaitsDoubling()) nextFetch_ = 0;
}

Task<> BountyBoardViewController::ShowLevelUp(int level) {
    LogInfo("Bounty Level Up: {} -> {}", level - 1, level);
    // Lets rewards that are still arriving finish, so that the popup doesn't cover them.
    co_await Flow().Reward().WaitForArrival(*this);
    const auto popup = co_await CreateBountyLevelUpPopupView(Factory(), DismissCancellationToken());
    // The level is read again because it may have dropped during the two waits, and the popup
    // would then announce one that the player no longer has.
    if (GetBountyBoardLevel(Provider()) < level) co_return;
    popup->Setup(level);
    co_await PresentStackPopup(popup);
}

Task<> BountyBoardViewController::OpenDispatch(BountySlot slot) {
    // A second tap gets no hold and does nothing. The hold is a local of the coroutine, so it
    // lasts until the popup has been awaited.
    const auto busy = BeBusy();
    if (!busy) co_return;
    const auto popup = co_await CreateBountyDispatchViewController(Factory(), DismissCancellationToken());
    popup->Setup(std::move(slot));
    co_await PresentStackPopup(popup);
}

void BountyBoardViewController::Collect(const std::vector<std::string>& slotIds) {
    // Collecting all may find no slot that is ready, and then nothing is sent.
    if (slotIds.empty()) return;
    const metagame::RewardsOutput rewards = Provider().BountyClient().CollectRewards(slotIds, {}, {});
    if (rewards.HasAny()) Rewards().Play(rewards, /*showPopup=*/false);
}

void BountyBoardViewController::OnCollectAll() {
    std::vector<std::string> slotIds;
    for (const BountySlot& slot : shownSlots_) {
        // The state is checked again at the tap. Slots that are still waiting or under way are
        // left out of the request.
        if (slot.GetState(Provider().SafeClock().Now()) == BountySlotState::ToCollect) slotIds.push_back(slot.SlotID);
    }
    Collect(slotIds);
}

Task<> BountyBoardViewController::FetchBounties() {
    // Whoever comes second leaves quietly. The lock is held across the wait for the reply, until
    // the coroutine ends.
    const auto refreshing = refreshing_.LockIfAvailable();
    if (!refreshing) co_return;
    const Reply<> reply;
    Provider().BountyClient().GetBounties(reply.Success(), reply.Failure("bounty_fetch_failed"));
    // The dismissal token ends the wait, so a late reply doesn't hold on to a board that was
    // closed.
    const metagame::Result<> fetched = co_await WithToken(reply.Task(), DismissCancellationToken());
    if (!fetched) Tips().ShowAlertMessageTip(fetched.Error.Message);
}

Task<> BountyBoardViewController::OnRefresh() {
    const metagame::Currency cost = Provider().ConfigCache().BountyConfig().ForceRefreshCost;
    const auto popup = co_await CreateGenericPopupViewController(Factory(), DismissCancellationToken());
    // Makes a handler that gives the popup a fixed answer. The cancel button and the cancelled
    // question use the same no.
    const auto answer = [shown = popup.Get()](bool yes) { return [shown, yes] { shown->Answer(yes); }; };
    popup->Setup("notice", "notice_spend_gems_to_refresh", BackBehaviour::UseButton1,
                 ButtonData::TertiaryButton("btn_cancel", answer(false)),
                 ButtonData::PrimaryButton("btn_confirm", answer(true), metagame::UIAssets::GetIcon(cost.Type()),
                                           std::to_string(cost.Amount())));
    // An earlier deal may have cancelled the old source. A new question on it would be answered
    // with no before the player could read it.
    refreshQuestion_ = {};
    const Subscription renewed = refreshQuestion_.Token().OnCancel(answer(false));
    const bool confirmed = co_await Ask(popup);
    if (!confirmed) co_return;
    const bool canPay = co_await gemsOffer_.EnsureEnoughCurrencies(cost);
    if (!canPay) co_return;

    // Nor for new ones that are on their way.
    const auto refreshing = refreshing_.LockIfAvailable();
    // The lock is taken only after the question and the offer, so the countdown can still fetch
    // while the player decides. The board may have changed in that time, hence the second look at
    // the cache before anything is paid.
    if (!refreshing || Provider().BountyCache().ShouldRefresh()) co_return;
    const Reply<> reply;
    Provider().BountyClient().ForceRefresh(reply.Success(), reply.Failure());
    co_await Call(reply.Task());
}

void BountyBoardViewController::HandleOnboardingStep(OnboardingStep step, const Guide& guide) {
    if (step != OnboardingStep::BountiesUnlocked) return;
    // The lesson holds the player at one bounty, and heroes on trial can't be sent on any.
    const auto findDoable = [this] {
        // Searched anew at each call, since a rebuild may reorder or replace the slots between two
        // steps of the guide.
        const metagame::HeroList heroes = Provider().HeroCache().GetAllNotTrialHeroes();
        const auto doable = std::ranges::find_if(shownSlots_, [&](const BountySlot& slot) {
            // A bounty fits if no heroes are assigned to it yet and the player's own can meet all
            // its requirements.
            return slot.HeroIDs.empty() && slot.FulfillAllRequirements(heroes);
        });
        // If none fits, this is the number of slots, one past the last index. The If of the second
        // step compares with that number and so doesn't scroll to a row that isn't there.
        return static_cast<int>(doable - shownSlots_.begin());
    };
    const auto button = [this, findDoable] {
        const auto* cell = view_->scroller->GetView<BountyMissionItem>(findDoable());
        // Null as long as the row has no cell, so the button is looked up at each call and not
        // stored.
        return cell ? cell->dispatchButton.Get() : nullptr;
    };
    const auto areThere = [this] { return !Provider().BountyCache().ShouldRefresh(); };
    // The order matters: first the bounties have to be there, then the row is scrolled into view,
    // and only then can the hand point at its button.
    guide.Run({{.Until = areThere},
               {.If = [this, findDoable] { return findDoable() < std::ssize(shownSlots_); },
                .Lock = 0.5f,
                .Do = [this, findDoable] { view_->scroller->JumpToIndex(findDoable()); }},
               {.At = button, .Dark = Dark::Block, .Hand = Hand::Tap, .Say = "onboarding_bounty_board_3"}});
}

}  // namespace ui
