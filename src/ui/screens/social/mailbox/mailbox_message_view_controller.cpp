/*
 * Shows one letter and lets the player collect its rewards, follow it to the guild's boss, or just
 * close it. The constructor settles what the confirm button does; presenting draws the letter, and
 * each Tick repeats only the part that depends on time. Collect claims first, then shows the
 * rewards or the reason why none came, and closes in either case. All of it works on the one
 * entry_ given at construction.
 */
#include "ui/screens/social/mailbox/mailbox_message_view_controller.h"

#include "analytics/catalogue/analytics_wrapper.h"
#include "foundation/time/safe_clock.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "metagame/social/mailbox/metagame_mailbox_client.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/items/item_list.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/screen.h"
#include "ui/framework/vc_presenter.h"
#include "ui/screens/guild/boss/guild_boss_view_controller.h"
#include "ui/screens/guild/screens.h"
#include "ui/screens/social/mailbox/mailbox_entry_view.h"
#include "ui/screens/social/screens.h"

namespace ui {

ELEMENT(MailboxMessageView, CanvasView, title, message, sender, expiration, itemBoxHolder, rewardsList, btnCollect,
        btnConfirm)

namespace {

// The one that a guild's leaders unlock.
constexpr const char* UnlockedBossKey = "boss2";

}  // namespace

ScreenTask<MailboxMessageViewController> CreateMailboxMessageViewController(ViewControllerFactory& factory,
                                                                            metagame::MailboxEntryPtr mailboxEntry,
                                                                            CancellationToken token) {
    // The entry is handed on to the controller's constructor, so the controller has its letter
    // before it is presented and needs no separate set-up.
    return factory.Create<MailboxMessageViewController>("MailboxMessageView", std::move(token),
                                                        std::move(mailboxEntry));
}
LIST_SCREEN(CreateMailboxMessageViewController, "MailboxMessageView")

MailboxMessageViewController::MailboxMessageViewController(MailboxMessageView& view, UIContext& context,
                                                           metagame::MailboxEntryPtr entry)
    : ViewControllerOf(view, context), entry_(std::move(entry)) {
    OnClick(view_->btnCollect, &MailboxMessageViewController::Collect);
    // Decided once, so the label and the action of the button always agree, even if the guild's
    // trials change while the letter is open.
    if (LeadsToGuildBoss()) {
        view_->btnConfirm->SetKey("go_label");
        OnClick(view_->btnConfirm, &MailboxMessageViewController::GoToGuildBoss);
    } else {
        OnClick(view_->btnConfirm, [this] { Close(); });
    }
}

void MailboxMessageViewController::PresentImplementation() {
    Draw();
    Listen(view_->Tick, &MailboxMessageViewController::DrawExpiry);
    // A letter without rewards is done once it has been seen. One with rewards isn't marked here,
    // as it still waits to be collected.
    if (entry_->Rewards.empty()) Provider().MailboxCache().MarkRead(*entry_);
    analytics::AnalyticsWrapper::ReadMailbox(entry_->Id, entry_->GetAnalyticsKey());
}

void MailboxMessageViewController::Draw() {
    view_->title->SetText(entry_->GetTitle());
    view_->message->SetText(entry_->GetMessage());
    view_->sender->SetText(entry_->GetSender());
    view_->itemBoxHolder->SetActive(!entry_->Rewards.empty());
    view_->rewardsList->ShowOwed(entry_->Rewards, Context());
    DrawExpiry();
}

void MailboxMessageViewController::DrawExpiry() {
    const std::int64_t now = Provider().SafeClock().Now();
    ShowMailExpiry(*view_->expiration, *entry_, now);
    // Exactly one of the two buttons shows. If the letter's time runs out while it is open, the
    // next Tick swaps collect for confirm, so the player can still leave by a button.
    const bool canCollect = !entry_->IsClaimed() && !entry_->IsExpired(now) && !entry_->Rewards.empty();
    view_->btnCollect->SetVisible(canCollect);
    view_->btnConfirm->SetVisible(!canCollect);
}

bool MailboxMessageViewController::LeadsToGuildBoss() const {
    const metagame::MetagameGuildCache& guild = Provider().GuildCache();
    // The trials are asked for only when there is a guild. Without a trial left the letter gets
    // the plain closing button.
    return entry_->Type == metagame::MailboxMessageType::GuildBossUnlocked && guild.HasGuild() &&
           guild.GetRemainingTrials(UnlockedBossKey) >= 1;
}

Task<> MailboxMessageViewController::Collect() {
    // The claim gives its rewards at once, without a wait, so what follows can already go by the
    // outcome.
    const metagame::RewardsOutput rewards = Provider().MailboxClient().ClaimEntry(entry_->Id, {}, {});
    if (rewards.HasAny()) {
        analytics::AnalyticsWrapper::CollectMailbox(entry_->Id, entry_->GetAnalyticsKey(),
                                                    metagame::ToAnalytics(entry_->Rewards));
        const Task<> shown =
            Rewards().ShowPopup(rewards, {}, /*applyAvailabilityChecker=*/false, DismissCancellationToken());
        // Waits for the rewards popup before closing the letter. The popup is tied to this
        // letter's dismissal token.
        co_await shown;
    } else {
        // The reason is worked out after the claim: if this letter is still unclaimed, unexpired
        // and full, it concerns hero slots.
        Tips().ShowAlertMessageTip(WhyNothingCame({entry_}, Provider()));
    }
    Close();
}

Task<> MailboxMessageViewController::GoToGuildBoss() {
    const auto hall = co_await CreateGuildHallViewController(Factory(), false);
    const auto boss = co_await CreateGuildBossViewController(Factory());
    // The key has to be set before the screen is presented. Both controllers are made first, so
    // the hub changes only once the hall and the boss are ready.
    boss->SetBossKey(UnlockedBossKey);
    co_await Wireframe().PresentMainHub(MainHubTab::Club, hall, boss);
}

}  // namespace ui
