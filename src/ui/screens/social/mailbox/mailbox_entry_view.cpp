/*
 * Draws one letter as a row of the mailbox, and holds the rules for expiry and for the message
 * after a fruitless claim that the open letter and the list share. Setup draws everything and ends
 * in UpdateTimer, which can then be called alone as time passes. UpdateTimer needs the entry that
 * Setup stored.
 */
#include "ui/screens/social/mailbox/mailbox_entry_view.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/ui/canvas.h"
#include "foundation/time/safe_clock.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/colors.h"
#include "ui/components/items/item_list.h"
#include "ui/framework/screen.h"
#include "ui/screens/heroes/common/hero_notices.h"

namespace ui {

namespace {

// As many as stand beside the time that is left.
constexpr std::size_t MostTiles = 3;

}  // namespace

ELEMENT(MailboxEntryView, Widget, button, canvasGroup, card, icon, title, sender, labelExpire, labelCreate, rewardsList,
        moreRewards, doneMark)

void MailboxEntryView::Setup(metagame::MailboxEntryPtr entry, UIContext& context, std::int64_t now) {
    entry_ = std::move(entry);
    const bool isClaimed = entry_->IsClaimed();
    // A claimed letter no longer shows its rewards, so it looks like one without any, apart from
    // the card, the fading and the mark.
    const bool showsRewards = !isClaimed && !entry_->Rewards.empty();
    card->SetSpriteKey(isClaimed ? "cardDone" : showsRewards ? "cardGold" : "card");
    canvasGroup->SetAlpha(isClaimed ? 0.25f : 1);
    doneMark->SetActive(isClaimed);
    icon->SetSprite(entry_->GetIcon());
    title->SetText(entry_->GetTitle());
    sender->SetText(entry_->GetSender());
    // The sender and the rewards take turns: exactly one of them is visible.
    sender->SetVisible(!showsRewards);
    rewardsList->SetVisible(showsRewards);
    const std::size_t more = showsRewards ? rewardsList->ShowOwed(entry_->Rewards, context, MostTiles) : 0;
    moreRewards->SetVisible(showsRewards);
    // Set even when nothing is left over, so that a view set up again doesn't keep the number of
    // its last letter. Two left over read "+2".
    moreRewards->SetText(more > 0 ? fmt::format("+{}", more) : std::string());
    UpdateTimer(now);
}

void MailboxEntryView::UpdateTimer(std::int64_t now) {
    // Never below zero: a letter created at 1000 has an age of 0, not -10, when the clock says
    // 990.
    const std::int64_t age = std::max<std::int64_t>(0, now - entry_->UnixCreatedAt);
    labelCreate->SetText(foundation::Localize("mailbox_created", foundation::ToTimerShortPrecise(age)));
    ShowMailExpiry(*labelExpire, *entry_, now);
}

void ShowMailExpiry(Label& label, const metagame::MailboxEntry& entry, std::int64_t now) {
    // What had no room waits for ever; a date of its own is only that of the device's stand-in for the server's letter.
    const bool expires = entry.UnixExpiresAt != 0 && entry.Type != metagame::MailboxMessageType::ExcessItem;
    label.SetVisible(expires);
    if (!expires) return;
    // Less than three days, which is 259200 seconds, counts as urgent. An unclaimed letter past
    // its date does too, since the difference is then negative; a claimed one never does.
    const bool isUrgent = !entry.IsClaimed() && entry.UnixExpiresAt - now < 3 * foundation::SecondsPerDay;
    label.SetColor(ThemeColor(isUrgent ? "bad" : "inkSoft"));
    // Asks for expiry first, so that a time already past isn't formatted as time left.
    label.SetText(entry.IsExpired(now) ? foundation::Localize("expired_label")
                                       : foundation::Localize("mailbox_expires", foundation::ToTimerShortPrecise(
                                                                                     entry.UnixExpiresAt - now)));
}

const char* WhyNothingCame(const std::vector<metagame::MailboxEntryPtr>& entries,
                           metagame::MetagameProvider& provider) {
    const std::int64_t now = provider.SafeClock().Now();
    // Meant to be asked after a claim that brought nothing: a letter that could still be claimed
    // then must have been held back, and the answer comes from the hero slots. Without one, as
    // with an empty list, there was simply nothing to collect.
    const bool isWaiting = std::ranges::any_of(entries, [now](const metagame::MailboxEntryPtr& entry) {
        return !entry->IsClaimed() && !entry->IsExpired(now) && !entry->Rewards.empty();
    });
    return isWaiting ? WhyNoHeroSlots(provider) : "mailbox_no_rewards_collected";
}

}  // namespace ui
