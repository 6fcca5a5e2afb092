/*
 * Fills one banner from a card's state, an optional store product and the present time. Setup
 * first works out whether the card runs, whether a reward is due and whether today's was taken,
 * and then sets each widget from those answers. Nothing is kept between calls, so Setup can run
 * again on the same banner after a change.
 */
#include "ui/screens/store/monthly_cards/monthly_card_banner.h"

#include "foundation/time/safe_clock.h"
#include "metagame/economy/monthly_cards/monthly_card.h"
#include "ui/components/amounts/progress_bar_view.h"
#include "ui/components/buttons/price_button.h"
#include "ui/components/items/item_list.h"
#include "ui/framework/screen.h"
#include "ui/screens/store/purchase/price.h"

namespace ui {

ELEMENT(MonthlyCardBanner, Widget, nameText, offerText, buyButton, collectDailyRewardButton, expirationBar,
        purchaseRewards, dailyRewards, dueMark)

void MonthlyCardBanner::Setup(const metagame::MonthlyCard& card, const modules::store::Product* product,
                              UIContext& context) {
    const bool isActive = card.RemainingDays > 0;
    const bool isDue = card.HasDailyRewardToCollect(context.Provider().SafeClock().Now());
    // A card that doesn't run may have nothing due either, so the days count too: otherwise it
    // would be marked as collected.
    const bool isCollected = isActive && !isDue;
    nameText->SetKey(card.GetNameLocalizationKey());
    buyButton->SetVisible(product != nullptr);
    buyButton->SetType(isActive ? ButtonType::Secondary : ButtonType::Primary);
    if (product) ShowPrice(*buyButton, *product, context.Provider());

    offerText->SetKey("monthly_card_lasts", card.Days());
    offerText->SetVisible(!isActive);
    expirationBar->SetVisible(isActive);
    // The total is at least 1, so a card with Days() of 0 doesn't give the bar a total of zero.
    // With 12 of 30 days left the bar gets 12 and 30.
    expirationBar->Fill(card.RemainingDays, std::max(card.Days(), 1));
    expirationBar->progressText->SetKey(card.RemainingDays == 1 ? "day_unabbreviated_singular" : "n_days",
                                        card.RemainingDays);

    purchaseRewards->Show(card.PurchaseRewards(), context);
    dailyRewards->Show(card.DailyRewards(), context,
                       ItemViewConfig::HideNewIcon | (isCollected ? ItemViewConfig::IsSelected : ItemViewConfig::None));
    // Disabled stands both for a reward already taken and for a card that doesn't run.
    // CollectDailyRewards on the page tells the two apart.
    collectDailyRewardButton->SetType(isDue ? ButtonType::Primary : ButtonType::Disabled);
    collectDailyRewardButton->SetKey(isCollected ? "collected_label" : "btn_collect");
    dueMark->SetActive(isDue);
}

}  // namespace ui
