// The page on which both monthly cards are bought, and their daily rewards collected.
#include <array>

#include "metagame/economy/monthly_cards/metagame_monthly_card_cache.h"
#include "metagame/economy/monthly_cards/metagame_monthly_card_client.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "ui/components/buttons/price_button.h"
#include "ui/framework/parts/popup_buttons.h"
#include "ui/framework/screen.h"
#include "ui/screens/store/monthly_cards/monthly_card_banner.h"
#include "ui/screens/store/offers/offer_page.h"
#include "ui/screens/store/purchase/buy_confirmation_popups.h"
#include "ui/screens/store/purchase/store_feedback_view.h"
#include "ui/screens/store/purchase/store_listing.h"

namespace ui {

// The ELEMENT line below names these same four fields, so a field added here has to be added there
// too.
class MonthlyCardTabView final : public CanvasView {
public:
    Ref<Button> infoButton;
    Ref<StoreFeedbackView> shelf;
    Ref<MonthlyCardBanner> standardMonthlyCardBanner, deluxeMonthlyCardBanner;
};
ELEMENT(MonthlyCardTabView, CanvasView, infoButton, shelf, standardMonthlyCardBanner, deluxeMonthlyCardBanner)

class MonthlyCardTabViewController final : public OfferPage<MonthlyCardTabView> {
public:
    MonthlyCardTabViewController(MonthlyCardTabView& view, UIContext& context)
        : OfferPage(view, context, {metagame::GetSectionName("monthly_cards"), "MonthlyCardTab", "monthly_cards"}),
          listing_(AddComponent<StoreListing>(context, "MonthlyCardTabView", view.shelf, [this](bool) { Draw(); })) {
        // The banners show days and due rewards from the card cache besides prices from the store,
        // so the listing has to follow that cache as well.
        listing_.Follow(Provider().MonthlyCardCache());
        AddComponent<InfoButtonVcComponent>(
            *view.infoButton, metagame::GetSectionName("monthly_cards"),
            InfoButtonVcComponent::Keys{"monthly_cards_explanation_1", "monthly_cards_explanation_2",
                                        "monthly_cards_explanation_3"});
        // The handlers capture card by value, because the array from Cards() is gone after the
        // loop and a reference into it would dangle.
        for (const Card& card : Cards()) {
            OnClick(card.Banner->buyButton, [this, card] { return BuyMonthlyCard(card.ProductId); });
            OnClick(card.Banner->collectDailyRewardButton, [this, card] { CollectDailyRewards(card.Key); });
        }
    }

private:
    struct Card {
        // These are views, not copies. The click handlers keep a copy of the Card, so the text
        // behind both views must live as long as the buttons do.
        std::string_view Key, ProductId;
        Ref<MonthlyCardBanner> Banner;
    };

    // The one place that ties a key, a product and a banner together. The constructor and Draw
    // both go through it, so a banner can't show one card and sell the other.
    std::array<Card, 2> Cards() const {
        return {{{metagame::MonthlyCard::Standard, StandardMonthlyCardProductId, view_->standardMonthlyCardBanner},
                 {metagame::MonthlyCard::Deluxe, DeluxeMonthlyCardProductId, view_->deluxeMonthlyCardBanner}}};
    }

    // Drawing isn't called directly: the listing was given Draw as its callback in the
    // constructor.
    void PresentImplementation() override { listing_.Update(); }

    void Draw() {
        for (const Card& card : Cards()) {
            // The store may not have the product, and the banner then gets null and hides its buy
            // button. The raw pointer is good only during this call, so Setup mustn't keep it.
            card.Banner->Setup(Provider().MonthlyCardCache().GetMonthlyCard(card.Key),
                               Provider().StoreCache().GetProduct(card.ProductId).get(), Context());
        }
    }

    Task<> BuyMonthlyCard(std::string_view productId) { return listing_.Buy(std::string(productId)); }

    // The days are checked before the reward. In the other order, a card that doesn't run and has
    // nothing due would be told that its reward was already claimed, instead of that the card has
    // to be activated first.
    void CollectDailyRewards(std::string_view cardKey) {
        const metagame::MetagameMonthlyCardCache& cards = Provider().MonthlyCardCache();
        if (cards.GetMonthlyCard(cardKey).RemainingDays < 1) {
            const std::string name = foundation::Localize(metagame::MonthlyCard::GetNameLocalizationKey(cardKey));
            return Tips().ShowAlertMessageTip(foundation::Localize("activate_daily_rewards_to_claim", name));
        }
        if (!cards.HasDailyRewardToCollect(cardKey)) return Tips().ShowAlertMessageTip("daily_reward_already_claimed");
        Rewards().Play(Provider().MonthlyCardClient().CollectDailyRewards(std::string(cardKey), {}, {}));
    }

    StoreListing& listing_;
};
SCREEN(MonthlyCardTabViewController, "MonthlyCardTabView")

}  // namespace ui
