/*
 * Asks the player to confirm a purchase, in one of four popups that share a view class and a
 * controller base. CreateBuyConfirmation picks the popup from the product's section, id and
 * rewards. Setup then fills the title, price and availability, and hands over to the popup's own
 * Show for the rest. A click on the button runs Confirm, which gives the answer at once, except
 * for a monthly card that still has days left.
 */
#include "ui/screens/store/purchase/buy_confirmation_popups.h"

#include "metagame/economy/items/items.h"
#include "metagame/economy/monthly_cards/metagame_monthly_card_cache.h"
#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/economy/store/metagame_advancement_rewards_config.h"
#include "metagame/economy/store/store_product.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/buttons/price_button.h"
#include "ui/components/items/item_list.h"
#include "ui/framework/screen.h"
#include "ui/screens/store/purchase/price.h"
#include "ui/screens/store/screens.h"

namespace ui {

using foundation::Localize;
using metagame::StoreProduct;

// The view of all four popups; each file has the parts that its popup fills.
class BuyConfirmationView final : public CanvasView {
public:
    Ref<foundation::SmartText> titleText, descriptionText;
    Ref<PriceButton> confirmButton;
    // Not every layout has these parts, so code in the base class has to test them before use.
    OptionalRef<ItemList> itemList, dailyItemList;
    OptionalRef<foundation::SmartText> availableText;
    OptionalRef<AssetSpriteHandler> picture;
};
ELEMENT(BuyConfirmationView, CanvasView, titleText, descriptionText, confirmButton, itemList, dailyItemList,
        availableText, picture)

class BuyConfirmationViewController : public ViewControllerOf<BuyConfirmationView>, public IBuyConfirmation {
public:
    BuyConfirmationViewController(BuyConfirmationView& view, UIContext& context) : ViewControllerOf(view, context) {
        // Confirm is virtual and is called through a lambda at the time of the click, so the
        // override of the actual popup runs.
        OnClick(view_->confirmButton, [this] { return Confirm(); });
    }

    // Show comes last on purpose: a popup may replace the title or the availability text that was
    // set here for all of them.
    void Setup(const StoreProduct& product) final {
        view_->titleText->SetKey(metagame::GetSectionName(product.SectionId));
        ShowPrice(*view_->confirmButton, product, Provider());
        // A limited supply of 3 is passed on as the number in the text. A product without a limit
        // gets an empty text, which clears whatever the label held.
        if (view_->availableText)
            view_->availableText->SetText(
                product.IsSupplyLimited ? Localize("available_for_purchase_n_times", product.Supply) : "");
        Show(product);
    }

private:
    // Fills the parts that only this popup has. It runs after the shared ones are set.
    virtual void Show(const StoreProduct& product) = 0;
    // Nothing has to be awaited here, so an already finished task is returned. An override may ask
    // further questions before it answers.
    virtual Task<> Confirm() {
        Answer(true);
        return DoneTask();
    }
};

class StoreDefaultBuyConfirmationPopupViewController final : public BuyConfirmationViewController {
public:
    using BuyConfirmationViewController::BuyConfirmationViewController;

private:
    void Show(const StoreProduct& product) override {
        const metagame::ListedItems items = metagame::ProductRewardsToItems(Provider(), product);
        view_->itemList->Show(items, Tips());
        // Matches every section whose id begins this way, and replaces the section name that Setup
        // used as the title.
        if (product.SectionId.starts_with("packoffer")) view_->titleText->SetKey("limited_offers");
        view_->descriptionText->SetText("");
        // Only this section explains its bonus, and without an item there would be no amount to
        // split. All other products keep the empty description.
        if (product.SectionId != "diamond_shop_double" || items.empty()) return;
        // Only the first item is described; its amount is divided into a base and a bonus part
        // according to the product's discount ratio.
        const PackAmounts amounts = SplitBonus(items[0]->Amount(), product.DiscountRatio);
        view_->descriptionText->SetKey("store_confirmation_description", amounts.Base, amounts.Bonus,
                                       Localize(metagame::GetNameLocalizationKey(*items[0])));
        // Takes back the availability text that Setup may have written for a limited supply.
        view_->availableText->SetText("");
    }
};

// For products that hold something without a tile.
class StoreNoRewardIconsBuyConfirmationPopupViewController final : public BuyConfirmationViewController {
public:
    using BuyConfirmationViewController::BuyConfirmationViewController;

private:
    // Builds one text instead of tiles: a heading, one line per item and the price at the end. The
    // item list is not touched, so the layout can do without one.
    void Show(const StoreProduct& product) override {
        std::string text = Localize("you_are_purchasing") + "\n";
        for (const auto& item : metagame::ProductRewardsToItems(Provider(), product, false)) {
            // A single item shows just its name, while an amount of 5 is written in front of it.
            if (item->Amount() > 1) text += foundation::ToLongNumber(item->Amount(), true) + " ";
            text += Localize(metagame::GetNameLocalizationKey(*item)) + "\n";
        }
        view_->descriptionText->SetText(text + Localize("price_label", Localize(metagame::GetPriceIap(product))));
    }
};

class MonthlyCardBuyConfirmationPopupViewController final : public BuyConfirmationViewController {
public:
    using BuyConfirmationViewController::BuyConfirmationViewController;

private:
    // Follows isStandard_, so Show has to set that before this is first used. The card is read
    // from the cache on each call, which gives Confirm the current number of days.
    const metagame::MonthlyCard& Card() const {
        return isStandard_ ? Provider().MonthlyCardCache().Standard() : Provider().MonthlyCardCache().Deluxe();
    }

    void Show(const StoreProduct& product) override {
        // Any other id counts as the deluxe card. That holds because CreateBuyConfirmation sends
        // only the two card products here.
        isStandard_ = product.Id == StandardMonthlyCardProductId;
        const std::string name = Localize(Card().GetNameLocalizationKey());
        view_->titleText->SetText(name);
        view_->descriptionText->SetKey("store_monthlycard_confirmation_description", name, Card().Days());
        view_->picture->SetSprite(isStandard_ ? "offerCardStandard" : "offerCardDeluxe");
        view_->itemList->Show(Card().PurchaseRewards(), Context());
        view_->dailyItemList->Show(Card().DailyRewards(), Context());
    }

    Task<> Confirm() override {
        // Buying a card while one is running adds to it, so the player is asked first. With 5 days
        // left and a card of 30, the message names 5 and 35.
        const std::int32_t left = Card().RemainingDays;
        if (left > 0) {
            const Task<bool> asking = Popups().ShowConfirmationPopup(
                Localize("monthly_card_confirmation_message", left, left + Card().Days()), DismissCancellationToken());
            const bool extends = co_await asking;
            // Declining gives no answer to the purchase, so this popup stays as it was and can be
            // confirmed again.
            if (!extends) co_return;
        }
        Answer(true);
    }

    // Remembers from Show to Confirm which card is being bought.
    bool isStandard_ = true;
};

class AdvancementRewardBuyConfirmationPopupViewController final : public BuyConfirmationViewController {
public:
    using BuyConfirmationViewController::BuyConfirmationViewController;

private:
    void Show(const StoreProduct& product) override {
        view_->itemList->Show(metagame::GetRewards(product), Context());
        // The amount in the description comes from the config, not from the product, whose own
        // rewards fill only the list.
        const std::int32_t gems = Provider().ConfigCache().AdvancementRewardsConfig().OfferTotal;
        view_->descriptionText->SetKey("store_advancement_rewards_up_to_message", foundation::ToLongNumber(gems, true));
    }
};

SCREEN(StoreDefaultBuyConfirmationPopupViewController, "StoreDefaultBuyConfirmationPopupView")
SCREEN(StoreNoRewardIconsBuyConfirmationPopupViewController, "StoreNoRewardIconsBuyConfirmationPopupView")
SCREEN(MonthlyCardBuyConfirmationPopupViewController, "MonthlyCardBuyConfirmationPopupView")
SCREEN(AdvancementRewardBuyConfirmationPopupViewController, "AdvancementRewardBuyConfirmationPopupView")

ScreenTask<> CreateBuyConfirmation(ViewControllerFactory& factory, const StoreProduct& product) {
    // The order of these checks matters. A product of this section gets its own popup even if some
    // of its rewards would be filtered, and the same goes for the monthly cards below.
    if (product.SectionId == "advancement_rewards")
        return CreateAdvancementRewardBuyConfirmationPopupViewController(factory);
    if (product.Id == StandardMonthlyCardProductId || product.Id == DeluxeMonthlyCardProductId)
        return CreateMonthlyCardBuyConfirmationPopupViewController(factory);
    // One reward that would be filtered out of the tiles is enough to choose the text popup, so
    // that the player still reads about everything in the product.
    if (metagame::RewardEnricher::HasAnyFilteredReward(metagame::GetRewards(product)))
        return CreateStoreNoRewardIconsBuyConfirmationPopupViewController(factory);
    // Everything else can be shown as tiles.
    return CreateStoreDefaultBuyConfirmationPopupViewController(factory);
}

}  // namespace ui
