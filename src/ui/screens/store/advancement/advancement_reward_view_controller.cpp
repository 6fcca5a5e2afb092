// The offer that is bought once and then pays for each chapter that the player completes.
#include "foundation/util/text_utils.h"
#include "metagame/economy/premium/metagame_premium_cache.h"
#include "metagame/economy/premium/metagame_premium_client.h"
#include "metagame/economy/store/metagame_advancement_rewards_config.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/progression/stages/campaign_place.h"
#include "ui/components/buttons/price_button.h"
#include "ui/components/colors.h"
#include "ui/components/items/item_view.h"
#include "ui/components/lists/list_row.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/framework/screen.h"
#include "ui/screens/store/offers/offer_page.h"
#include "ui/screens/store/purchase/price.h"
#include "ui/screens/store/purchase/store_view_controller_helper.h"

namespace ui {

using AdvancementReward = metagame::MetagameAdvancementRewardsConfig::AdvancementReward;

// One row of the list: a prize, the chapter it asks for, and how far the player has come. It keeps
// no state of its own, so Setup has to set each part for every case, or a row that is filled again
// would show what it held before.
class AdvancementRewardItem final : public Widget, public ListRow {
public:
    Ref<ItemView> itemView;
    Ref<CanvasGroup> disabledCanvasGroup;
    Ref<foundation::SmartText> descriptionText, progressText;
    Ref<SmartButton> collectButton;
    Ref<Node> dueGround;

    void Setup(const AdvancementReward& prize, bool collected, bool hasPurchasedOffer, std::int32_t currentChapter,
               UIContext& context) {
        // The current chapter is still being played, so a prize is reached only once that number
        // has passed its own. A prize for chapter 5 is not reached in chapter 5, but is in chapter
        // 6. It is due when, besides, the offer is bought and the prize not yet taken.
        const bool isReached = prize.Chapter < currentChapter, isDue = isReached && hasPurchasedOffer && !collected;
        itemView->Show(prize.Reward, context);
        descriptionText->SetKey("advancement_reward_item_desc", prize.Chapter);
        // Shows completed chapters against the required one, hence the 1 that is taken off. With a
        // prize for chapter 5, a player in chapter 4 reads "3 / 5" in the bad colour, and one in
        // chapter 8 reads "7 / 5" in the good one.
        progressText->SetText("<color=" + foundation::ColorUtils::ToRGBHex(ThemeColor(isReached ? "good" : "bad")) +
                              ">" + std::to_string(currentChapter - 1) + "</color> / " + std::to_string(prize.Chapter));
        collectButton->SetKey(collected ? "collected_label" : "btn_collect");
        // Collected goes first, since such a prize is also reached. One that is reached but not
        // paid for falls through to the disabled look, the same as one that is still ahead.
        collectButton->SetType(collected ? ButtonType::NoBgSquare : isDue ? ButtonType::Primary : ButtonType::Disabled);
        disabledCanvasGroup->SetAlpha(collected ? 0.4f : 1);
        dueGround->SetActive(isDue);
    }
};
ELEMENT(AdvancementRewardItem, Widget, itemView, disabledCanvasGroup, descriptionText, progressText, collectButton,
        dueGround)

class AdvancementRewardView final : public CanvasView {
public:
    Ref<foundation::SmartText> totalText, valueText;
    Ref<PriceButton> purchaseButton;
    Ref<ScrollerGrid> scroller;
};
ELEMENT(AdvancementRewardView, CanvasView, totalText, valueText, purchaseButton, scroller)

class AdvancementRewardViewController final : public OfferPage<AdvancementRewardView> {
public:
    AdvancementRewardViewController(AdvancementRewardView& view, UIContext& context)
        : OfferPage(view, context, {Kind, "AdvancementReward", Kind}),
          helper_(AddComponent<StoreViewControllerHelper>("AdvancementRewardView")) {
        OnClick(view.purchaseButton, &AdvancementRewardViewController::PurchaseOfferClicked);
        // Both IsBought and IsCollected read the premium cache, so a purchase or a collected prize
        // reaches the screen through this callback, and no handler has to redraw by itself.
        AddCacheObserverCallback(Provider().PremiumCache(), &AdvancementRewardViewController::Draw);
    }

private:
    // Of the premium, and also the name of its section of the store and of its text.
    static constexpr const char* Kind = "advancement_rewards";

    const metagame::MetagameAdvancementRewardsConfig& Config() const {
        return Provider().ConfigCache().AdvancementRewardsConfig();
    }
    bool IsBought() const { return Provider().PremiumCache().GetPremiumAmount(Kind) > 0; }
    // Progress is a count from the front of the list, not a set of single prizes: at 3, the
    // indexes 0 to 2 are collected and 3 is the next. The order of the configured rewards
    // therefore carries meaning.
    bool IsCollected(int index) const { return index < Provider().PremiumCache().GetPremiumPrizeProgress(Kind); }
    std::int32_t CurrentChapter() const { return metagame::GetCampaignPlace(Provider()).Chapter; }

    void PresentImplementation() override { Draw(); }

    void Draw() {
        const metagame::ProductList& products = Provider().StoreCache().GetProductsBySectionId(Kind);
        // Nothing to sell or already bought: either hides the button, while the list of prizes
        // stays in view.
        view_->purchaseButton->SetVisible(!products.empty() && !IsBought());
        if (!products.empty()) {
            // The last product of the section is the one on sale. Its id is kept for
            // PurchaseOfferClicked, so the price on the button and the product that is bought
            // belong together.
            productId_ = products.back()->Id;
            ShowPrice(*view_->purchaseButton, *products.back(), Provider());
        }
        view_->totalText->SetKey("store_advancement_rewards_up_to_message",
                                 foundation::ToLongNumber(Config().OfferTotal, true));
        view_->valueText->SetKey("shop_card_value", Config().OfferValue);
        // Each row looks its prize up by index when it is filled, so the count given here and the
        // list read in SetItem must come from the same config.
        view_->scroller->Setup<AdvancementRewardItem>(
            Config().Rewards.size(), Guard([this](AdvancementRewardItem& item, int index) { SetItem(item, index); }));
    }

    void SetItem(AdvancementRewardItem& item, int index) {
        const AdvancementReward& prize = Config().Rewards[static_cast<std::size_t>(index)];
        item.Setup(prize, IsCollected(index), IsBought(), CurrentChapter(), Context());
        item.Recycle();
        // Index and chapter are captured by value, so the click keeps to the prize that the row
        // was filled with. Whether it may be collected is asked anew at the click, not taken from
        // the look of the button.
        item.WhenClicked(*item.collectButton,
                         Guard([this, index, chapter = prize.Chapter] { OnCollectClicked(index, chapter); }));
    }

    // Any prize that is reached collects all that are.
    void OnCollectClicked(int index, std::int32_t chapter) {
        using foundation::Localize;
        // The checks go from collected to not bought to not reached, and the first that applies
        // gives the tip. A player who has neither bought the offer nor finished the chapter is
        // thus told about the offer.
        if (IsCollected(index)) return Tips().ShowAlertMessageTip("prize_already_collected");
        if (!IsBought()) return Tips().ShowAlertMessageTip(Localize("please_purchase_offer", Localize(Kind)));
        // The exact opposite of isReached in Setup; the two have to change together, or a button
        // that looks due would answer with a tip.
        if (chapter >= CurrentChapter())
            return Tips().ShowAlertMessageTip(Localize("please_complete_chapter", chapter));
        const metagame::RewardsOutput rewards = Provider().PremiumClient().CollectRewards(Kind, {}, {});
        // An answer without rewards passes silently, with nothing played.
        if (rewards.HasAny()) Rewards().Play(rewards);
    }

    Task<> PurchaseOfferClicked() {
        // The result is not looked at here: what was bought shows in the premium cache, and its
        // observer draws the page again.
        const Task<PurchaseResult> purchase = helper_.BuyProduct(productId_);
        co_await purchase;
    }

    StoreViewControllerHelper& helper_;
    // Empty until Draw has found a product; the purchase button is hidden for as long as the
    // section has none.
    std::string productId_;
};
SCREEN(AdvancementRewardViewController, "AdvancementRewardView")

}  // namespace ui
