#include "ui/screens/social/mailbox/mailbox_entry_view.h"

#include <algorithm>

#include "engine/ui/canvas.h"
#include "foundation/time/safe_clock.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/colors.h"
#include "ui/components/items/item_list.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(MailboxEntryView, Widget, button, canvasGroup, card, icon, title, sender, labelExpire, labelCreate, rewardsList,
        doneMark)

void MailboxEntryView::Setup(metagame::MailboxEntryPtr entry, UIContext& context, std::int64_t now) {
    entry_ = std::move(entry);
    const bool isClaimed = entry_->IsClaimed();
    const bool showsRewards = !isClaimed && !entry_->Rewards.empty();
    card->SetSpriteKey(isClaimed ? "cardDone" : showsRewards ? "cardGold" : "card");
    canvasGroup->SetAlpha(isClaimed ? 0.25f : 1);
    doneMark->SetActive(isClaimed);
    icon->SetSprite(entry_->GetIcon());
    title->SetText(entry_->GetTitle());
    sender->SetText(entry_->GetSender());
    sender->SetVisible(!showsRewards);
    rewardsList->SetVisible(showsRewards);
    if (showsRewards) rewardsList->ShowOwed(entry_->Rewards, context);
    UpdateTimer(now);
}

void MailboxEntryView::UpdateTimer(std::int64_t now) {
    const std::int64_t age = std::max<std::int64_t>(0, now - entry_->UnixCreatedAt);
    labelCreate->SetText(foundation::Localize("mailbox_created", foundation::ToTimerShortPrecise(age)));
    ShowMailExpiry(*labelExpire, *entry_, now);
}

void ShowMailExpiry(Label& label, const metagame::MailboxEntry& entry, std::int64_t now) {
    label.SetVisible(entry.UnixExpiresAt != 0);
    if (entry.UnixExpiresAt == 0) return;
    const bool isUrgent = !entry.IsClaimed() && entry.UnixExpiresAt - now < 3 * foundation::SecondsPerDay;
    label.SetColor(ThemeColor(isUrgent ? "bad" : "inkSoft"));
    label.SetText(entry.IsExpired(now) ? foundation::Localize("expired_label")
                                       : foundation::Localize("mailbox_expires", foundation::ToTimerShortPrecise(
                                                                                     entry.UnixExpiresAt - now)));
}

}  // namespace ui
