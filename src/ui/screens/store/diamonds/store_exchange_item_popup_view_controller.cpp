/*
 * Lets the player step an amount of tickets up and down and trades currency for them. Each change
 * of the amount goes through SetRewardAmount, which bounds it, works out the price anew and
 * redraws the texts. Exchange then sends the stored amount, with the item type that Setup has
 * recorded.
 */
#include "ui/screens/store/diamonds/store_exchange_item_popup_view_controller.h"

#include <fmt/format.h>

#include <algorithm>

#include "foundation/util/text_utils.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/items/items.h"
#include "metagame/economy/store/metagame_store_client.h"
#include "metagame/economy/store/ticket_exchange.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/items/item_view.h"
#include "ui/components/theme_color.h"
#include "ui/framework/screen.h"

namespace ui {

namespace {
// The upper bound in SetRewardAmount: an increment at 9999 stays at 9999.
constexpr std::int64_t MostTicketsAtOnce = 9999;
}

ELEMENT(StoreExchangeItemPopupView, CanvasView, titleText, itemAmountText, costCurrencyText, itemView,
        costCurrencyImage, incrementButton, decrementButton, confirmButton)
SCREEN(StoreExchangeItemPopupViewController, "StoreExchangeItemPopupView")

StoreExchangeItemPopupViewController::StoreExchangeItemPopupViewController(StoreExchangeItemPopupView& view,
                                                                           UIContext& context)
    : ViewControllerOf(view, context) {
    OnClick(view_->incrementButton, [this] { SetRewardAmount(rewardAmount_ + 1); });
    OnClick(view_->decrementButton, [this] { SetRewardAmount(rewardAmount_ - 1); });
    OnClick(view_->confirmButton, &StoreExchangeItemPopupViewController::Exchange);
    // A change of the currencies redraws price and balance, and puts the player's choice back to
    // 1.
    AddCacheObserverCallback(Provider().CurrenciesCache(), [this] { SetRewardAmount(1); });
    // The cost of zero tickets is asked for just to learn the currency, which is all that the
    // picture and its tip need.
    const metagame::Currency cost = metagame::TicketExchange::GetCost(0);
    view_->costCurrencyImage->SetSprite(metagame::GetUIAssetKey(cost));
    TipRegister().AddMessageTip(metagame::GetDescriptionLocalizationKey(cost), *view_->costCurrencyImage,
                                TipPosition::Bottom);
}

void StoreExchangeItemPopupViewController::Setup(const std::string& title, const metagame::IItem& rewardItem) {
    rewardType_ = rewardItem.Type();
    view_->titleText->SetKey(title);
    // The tile is always given an amount of 1; the chosen amount has a text of its own.
    view_->itemView->Show(metagame::Reward(std::string(rewardItem.Category()), rewardType_, 1), Context());
    SetRewardAmount(1);
}

void StoreExchangeItemPopupViewController::SetRewardAmount(std::int64_t amount) {
    // The buttons pass their result unchecked, so the limits are kept here: a decrement at 1 asks
    // for 0 and gets 1.
    rewardAmount_ = std::clamp<std::int64_t>(amount, 1, MostTicketsAtOnce);
    const metagame::Currency cost = metagame::TicketExchange::GetCost(rewardAmount_);
    const std::int64_t balance = Provider().CurrenciesCache().GetCurrencyAmount(cost.Type());
    std::string price = std::to_string(cost.Amount());
    // Only the price is coloured, not the balance. A price of 300 with a balance of 250 reads
    // 300/250 with the 300 marked; a price equal to the balance stays plain.
    if (cost.Amount() > balance) price = foundation::TextUtils::ApplyColor(price, ThemeColor("bad"));
    view_->itemAmountText->SetText(std::to_string(rewardAmount_));
    view_->costCurrencyText->SetText(fmt::format("{}/{}", price, balance));
}

void StoreExchangeItemPopupViewController::Exchange() {
    // The confirm button isn't disabled when the price is too high, so the balance is tested here.
    // If it falls short, the popup stays open with the amount unchanged.
    if (!Provider().CurrenciesCache().HasEnoughCurrency(metagame::TicketExchange::GetCost(rewardAmount_)))
        return Tips().ShowAlertMessageTip("not_enough_currency");
    Provider().StoreClient().ExchangeItem(rewardType_, rewardAmount_, {}, {});
    Close();
}

}  // namespace ui
