/*
 * Lists the valid letters and keeps them up to date while the player reads, collects or deletes.
 * Focus, retry, the cache's observer and deletion all lead to Setup, which fetches if the cache
 * asks for it and then hands the cached letters to Show. Show is where entries_ is replaced and
 * the grid filled, so the two keep the same length. Ticks refresh the times, and rebuild the list
 * only when a letter has expired.
 */
#include "ui/screens/social/mailbox/mailbox_view_controller.h"

#include <algorithm>

#include "foundation/time/safe_clock.h"
#include "metagame/economy/rewards/reward_helper.h"
#include "metagame/social/mailbox/metagame_mailbox_client.h"
#include "ui/components/display/state_view.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/framework/screen.h"
#include "ui/screens/social/mailbox/mailbox_entry_view.h"
#include "ui/screens/social/screens.h"

namespace ui {

ELEMENT(MailboxView, CanvasView, scroller, state, collectAllButton, deleteAllButton)
SCREEN(MailboxViewController, "MailboxView")

MailboxViewController::MailboxViewController(MailboxView& view, UIContext& context) : ViewControllerOf(view, context) {
    OnClick(view_->collectAllButton, &MailboxViewController::OnCollectAll);
    OnClick(view_->deleteAllButton, &MailboxViewController::OnDeleteAll);
    Listen(view_->state->OnRetry(), [this] { Setup().Forget(); });
    // Changes of the cache run the same Setup as focus does, which is why Setup has to bear being
    // called while it is already running.
    AddCacheObserverCallback(Provider().MailboxCache(), &MailboxViewController::Setup, ObserverType::Focus);
}

void MailboxViewController::FocusIn() {
    Listen(view_->Tick, &MailboxViewController::UpdateTimers);
    Setup().Forget();
}

Task<> MailboxViewController::Setup() {
    // Only one run at a time: a call that finds the lock taken returns at once and leaves the
    // drawing to the run that holds it. The lock lasts until the coroutine ends, over the wait for
    // the server too.
    const auto alone = fetching_.LockIfAvailable();
    if (!alone) co_return;
    if (Provider().MailboxCache().ShouldUpdateMail()) {
        // Whoever reads goes on reading until the new letters are there.
        if (entries_.empty()) view_->state->ShowLoading();
        const Reply<> reply;
        Provider().MailboxClient().GetAllValid(reply.Success(), reply.Failure());
        const metagame::Result<> fetched = co_await reply.Task();
        // A failed fetch takes over the screen only when there is nothing to read. Otherwise the
        // cached letters are shown again.
        if (!fetched && entries_.empty()) co_return view_->state->ShowFailed();
    }
    Show(Provider().MailboxCache().GetValidEntries());
}

void MailboxViewController::Show(std::vector<metagame::MailboxEntryPtr> entries) {
    // Takes its list by value, so that OnEntryClicked can pass entries_ itself without moving it
    // onto itself.
    entries_ = std::move(entries);
    view_->state->ShowIfEmpty(entries_.empty());
    view_->collectAllButton->SetVisible(!entries_.empty());
    view_->deleteAllButton->SetVisible(!entries_.empty());
    view_->scroller->Setup<MailboxEntryView>(entries_.size(), [this](MailboxEntryView& cell, int index) {
        // A pointer of its own for the click handler, which thus keeps to this letter even after
        // entries_ has been replaced.
        const metagame::MailboxEntryPtr entry = entries_[static_cast<std::size_t>(index)];
        cell.Setup(entry, Context(), Provider().SafeClock().Now());
        cell.WhenClicked(*cell.button, Guard([this, entry] { OnEntryClicked(entry).Forget(); }));
    });
}

void MailboxViewController::UpdateTimers() {
    const std::int64_t now = Provider().SafeClock().Now();
    const auto isExpired = [now](const metagame::MailboxEntryPtr& entry) { return entry->IsExpired(now); };
    // One expired letter is enough to read the valid ones anew, since the cells then no longer
    // match by index. Otherwise only the labels change.
    if (std::ranges::any_of(entries_, isExpired)) return Show(Provider().MailboxCache().GetValidEntries());
    for (int index = 0; index < std::ssize(entries_); ++index) {
        // There may be no cell for an index, so the result has to be checked.
        if (auto* cell = view_->scroller->GetView<MailboxEntryView>(index)) cell->UpdateTimer(now);
    }
}

Task<> MailboxViewController::OnEntryClicked(metagame::MailboxEntryPtr entry) {
    const auto busy = BeBusy();
    // A further click while a letter is being opened is dropped, so that no second popup is
    // stacked on the first.
    if (!busy) co_return;
    co_await PresentStackPopup(CreateMailboxMessageViewController(Factory(), entry, DismissCancellationToken()));
    // The same letters again, because the popup may have claimed one or marked it as read.
    Show(entries_);
}

Task<> MailboxViewController::OnCollectAll() {
    const metagame::RewardsOutput rewards = Provider().MailboxClient().ClaimAll({}, {});
    // entries_ still holds the letters from before the claim, and their state tells why nothing
    // came.
    if (!rewards.HasAny()) co_return Tips().ShowAlertMessageTip(WhyNothingCame(entries_, Provider()));
    Show(Provider().MailboxCache().GetValidEntries());
    // Many letters may hold the same. Each hero is somebody.
    metagame::RewardsOutput sum{.Delivered = {}, .Mailed = rewards.Mailed};
    // The sum serves only the popup, as the claim is already done. Heroes keep an entry each, so
    // two of the same hero show twice, while other rewards are merged; what was mailed passes
    // through as it is.
    for (const metagame::Reward& reward : rewards.Delivered) {
        const bool isHero =
            reward.Category == metagame::Categories::Hero || reward.Category == metagame::Categories::TrialHero;
        isHero ? sum.Delivered.push_back(reward) : metagame::RewardHelper::MergeRewards(sum.Delivered, reward);
    }
    const Task<> shown = Rewards().ShowPopup(sum, {}, /*applyAvailabilityChecker=*/false);
    co_await shown;
}

Task<> MailboxViewController::OnDeleteAll() {
    const bool sure = co_await Popups().ShowConfirmationPopup("notice", "notice_delete_mails", "btn_cancel", "btn_ok",
                                                              DismissCancellationToken());
    if (!sure) co_return;
    Provider().MailboxCache().DeleteMails();
    // Reads the cache again, so that the list no longer shows what was deleted.
    co_await Setup();
}

}  // namespace ui
