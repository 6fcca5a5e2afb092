/*
 * Shows an item with a slider for the number of uses and what those uses cost and earn. Setup
 * stores the offer, derives the slider's range from the held amount and draws the rest. Each later
 * move of the slider goes through UpdateView, which multiplies the stored per-use amounts. The
 * number of uses lives in the slider alone, so Uses reads it from there.
 */
#include "ui/screens/popups/consume/item_consume_popup_view.h"

#include <algorithm>

#include "engine/views/element.h"
#include "ui/components/amounts/amount_bar.h"
#include "ui/components/amounts/currency_info.h"
#include "ui/components/amounts/progress_bar_view.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/screens/popups/items/item_details_view.h"

namespace ui {

ELEMENT(ItemConsumePopupView, CanvasView, details, consumeRatio, earnCurrencyInfoContainer, earnCurrencyInfos,
        amountBar, confirmButton)

void ItemConsumePopupView::Setup(Offer offer, TipRegister& tips) {
    // Has to be read before the offer is replaced: an empty Item means that none was set up
    // before.
    const bool isFirst = !offer_.Item;
    offer_ = std::move(offer);
    const std::int64_t held = std::max<std::int64_t>(offer_.Item->Amount(), 0);
    // With 250 held and 100 per use this is 2, unless MostUses is lower. A cost of 0 or less gives
    // no uses instead of a division by zero.
    const std::int64_t most = offer_.ConsumePerUse > 0 ? std::min(held / offer_.ConsumePerUse, offer_.MostUses) : 0;
    details->Setup(offer_.Item, held);
    confirmButton->SetKey(offer_.ConfirmText);
    confirmButton->SetType(most > 0 ? ButtonType::Primary : ButtonType::Disabled);
    // The range runs from 1 when a single use is affordable, and is 0 to 0 otherwise.
    amountBar->Setup(std::min<std::int64_t>(most, 1), most, [this](AmountBar::ValueChangeInfo) { UpdateView(); });
    amountBar->SetCurrentValue(isFirst ? most : Uses());

    consumeRatio->SetVisible(offer_.ShowConsumeRatio && offer_.ConsumePerUse > 0);
    earnCurrencyInfoContainer->SetActive(!offer_.EarnPerUse.empty());
    for (std::size_t i = 0; i < earnCurrencyInfos.size(); ++i) {
        earnCurrencyInfos[i]->SetVisible(i < offer_.EarnPerUse.size());
        if (i < offer_.EarnPerUse.size()) earnCurrencyInfos[i]->Setup(offer_.EarnPerUse[i], tips);
    }
    UpdateView();
}

std::int64_t ItemConsumePopupView::Uses() const {
    return amountBar->Value();
}

void ItemConsumePopupView::UpdateView() const {
    // What is used of what there is; what there is of what is needed, while that isn't enough for once.
    if (Uses() > 0) {
        consumeRatio->Show(offer_.ConsumePerUse * Uses(), offer_.Item->Amount());
    } else {
        consumeRatio->Show(offer_.Item->Amount(), offer_.ConsumePerUse);
    }
    for (std::size_t i = 0; i < std::min(earnCurrencyInfos.size(), offer_.EarnPerUse.size()); ++i)
        earnCurrencyInfos[i]->UpdateAmount(offer_.EarnPerUse[i].Amount() * Uses());
}

}  // namespace ui
