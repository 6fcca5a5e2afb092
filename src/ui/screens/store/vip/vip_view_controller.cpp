// The player's VIP level, and the perks and goods of every level.
#include <algorithm>

#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "ui/components/amounts/progress_bar_view.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/buttons/price_button.h"
#include "ui/components/items/item_list.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/framework/parts/popup_buttons.h"
#include "ui/framework/screen.h"
#include "ui/screens/store/offers/offer_page.h"
#include "ui/screens/store/purchase/price.h"
#include "ui/screens/store/purchase/store_feedback_view.h"
#include "ui/screens/store/purchase/store_listing.h"
#include "ui/screens/store/vip/vip_cell_view.h"
#include "ui/screens/store/vip/vip_shop.h"

namespace ui {

using metagame::BadgeType;

class VIPOfferItem final : public Widget, public ListRow {
public:
    static constexpr float Height = 220;

    Ref<foundation::SmartText> limitText;
    Ref<ItemList> itemList;
    Ref<PriceButton> purchaseButton;

    // Fills one row for a product. canPurchase is false while a level above the player's is
    // browsed: the row still shows its price and rewards, but its button looks disabled and
    // carries no badge.
    void Setup(bool canPurchase, const metagame::StoreProduct& product, UIContext& context,
               std::function<void()> onPurchaseClicked) {
        ShowLimit(*limitText, product);
        itemList->Show(metagame::GetRewards(product), context);
        ShowPrice(*purchaseButton, product, context.Provider());
        // Has to follow ShowPrice, so that the collect text is the one that stays on a free
        // product.
        if (metagame::IsFree(product)) purchaseButton->SetPriceText("btn_collect");
        purchaseButton->SetType(canPurchase ? ButtonType::Primary : ButtonType::Disabled);
        purchaseButton->SetNotificationBadgeType(canPurchase ? BadgeType::IsFreeStoreProduct : BadgeType::None,
                                                 product.Id);
        purchaseButton->Owner().SetName(product.Id);
        Recycle();
        WhenClicked(*purchaseButton, std::move(onPurchaseClicked));
    }
};
ELEMENT(VIPOfferItem, Widget, limitText, itemList, purchaseButton)

class VIPView final : public CanvasView {
public:
    Ref<Button> infoButton;
    Ref<foundation::SmartText> navHeader, progressLabel, vipLabel;
    Ref<AssetSpriteHandler> vipBadge;
    Ref<ProgressBarView> progressBar;
    Ref<SmartButton> prevButton, nextButton;
    Ref<StoreFeedbackView> shelf;
    Ref<ScrollerGrid> scroller;
};
ELEMENT(VIPView, CanvasView, infoButton, navHeader, progressLabel, vipLabel, vipBadge, progressBar, prevButton,
        nextButton, shelf, scroller)

class VIPViewController final : public OfferPage<VIPView> {
public:
    // Wires the page once. The listing calls Draw when it has something new, and follows both the
    // store and the player, since goods and level each change what is shown.
    VIPViewController(VIPView& view, UIContext& context)
        : OfferPage(view, context, {"vip_shop", "VIP", "vip_shop"}),
          listing_(AddComponent<StoreListing>(context, "VIPView", view.shelf, [this](bool) { Draw(); })) {
        // After a level-up the section may still hold the goods of lower levels only. This check
        // lets the listing recognise that.
        listing_.IsStale = [this] { return VipShop::IsBehind(Section(), Level()); };
        listing_.Follow(Provider().StoreCache(), ObserverType::Focus);
        listing_.Follow(Provider().PlayerCache(), ObserverType::Focus);
        AddComponent<InfoButtonVcComponent>(*view.infoButton, "vip_info_title",
                                            InfoButtonVcComponent::Keys{"vip_info_desc"});
        OnClick(view.prevButton, [this] { Browse(currentListLevel_ - 1); });
        OnClick(view.nextButton, [this] { Browse(currentListLevel_ + 1); });
        // One list holds two kinds of rows, products first and perks after them. Name and length
        // are both decided by IsProduct, so they agree with what Fill expects to find in the cell.
        view.scroller->SetCellNames([this](int index) { return IsProduct(index) ? "VIPOfferItem" : "VIPCellView"; });
        view.scroller->SetCellLengths(
            [this](int index) { return IsProduct(index) ? VIPOfferItem::Height : VIPCellView::Height; });
    }

private:
    const metagame::MetagameVIPConfig& Config() const { return Provider().ConfigCache().VIPConfig(); }
    const metagame::ProductList& Section() const { return Provider().StoreCache().GetProductsBySectionId("vip_shop"); }
    std::int32_t Level() const { return Provider().PlayerCache().VipLevel(); }
    // Reads products_ as it is now, so that list must be up to date before the scroller asks about
    // a row.
    bool IsProduct(int index) const { return index < std::ssize(products_); }

    // The level and its perks don't have to wait for the store.
    void PresentImplementation() override { Draw(); }
    void FocusIn() override { listing_.Update(); }

    void Draw() {
        const std::int32_t level = Level();
        view_->vipLabel->SetText(std::to_string(level));
        view_->vipBadge->SetSprite(VipHelper::GetVIPSpriteName(level));
        ShowProgress(level);
        // Jumps to the player's level when it differs from the one drawn last, and otherwise stays
        // where the player is browsing. Going from level 3 to 4 while looking at 7 leads to 4,
        // while a mere store update leaves 7 open. The exchange stores the new level in the same
        // step.
        Browse(std::exchange(lastVipLevel_, level) == level ? currentListLevel_ : level);
    }

    void ShowProgress(std::int32_t level) {
        const std::int64_t progress = Provider().PlayerCache().VIPExp();
        // At the top there is no next level to ask a cost for, so the bar is simply full and the
        // text gives the points alone.
        if (level >= Config().MaxLevel()) {
            view_->progressLabel->SetKey("vip_highest_level");
            view_->progressBar->Fill(1, 1);
            return view_->progressBar->progressText->SetText(std::to_string(progress));
        }
        // With 120 points at level 2 and a cost of 300 for level 3, the label gets 180 and 3, and
        // the bar reads 120 / 300.
        const std::int64_t target = Config().GetVIPExpCost(level + 1);
        view_->progressLabel->SetKey("vip_progress_to_reach", target - progress, level + 1);
        view_->progressBar->Fill(progress, target);
        view_->progressBar->progressText->SetText(std::to_string(progress) + " / " + std::to_string(target));
    }

    // Every change of the browsed level, and each redraw, ends here. It rebuilds the goods, the
    // perks, the arrows and their dots together, so they all speak of the same level.
    void Browse(std::int32_t level) {
        const std::int32_t highest = Config().MaxLevel();
        // The lower bound is applied last, so a player at level 0 sees level 1.
        currentListLevel_ = std::max(1, std::min(level, highest));
        VipShop shop = VipShop::Of(Section(), Provider().ConfigCache().StoreConfig(), Level(), currentListLevel_);
        const auto dot = [](bool isLit) { return isLit ? BadgeType::ForceEnabled : BadgeType::None; };
        view_->navHeader->SetKey("vip_nav_title", currentListLevel_);
        view_->prevButton->SetVisible(currentListLevel_ > 1);
        view_->nextButton->SetVisible(currentListLevel_ < highest);
        view_->prevButton->SetNotificationBadgeType(dot(shop.HasGiftBelow));
        // At the highest level the player gets no dot on the next arrow, whatever lies above the
        // browsed level.
        view_->nextButton->SetNotificationBadgeType(dot(shop.HasGiftAbove && Level() < highest));

        // Both lists are replaced before the scroller is set up, because its callbacks index into
        // them.
        products_ = std::move(shop.Shown);
        perks_ = GetShownPerks(Provider(), currentListLevel_);
        view_->scroller->Setup<Widget>(products_.size() + perks_.size(),
                                       Guard([this](Widget& cell, int index) { Fill(cell.Owner(), index); }));
    }

    // Maps a row to its list. With 2 products, rows 0 and 1 are goods and row 3 is perk 1.
    void Fill(Node& cell, int index) {
        const auto i = static_cast<std::size_t>(index);
        if (!IsProduct(index)) return cell.Get<VIPCellView>()->Setup(perks_[i - products_.size()], Tips());
        // The handler copies the id instead of keeping the index or a reference, since a later
        // Browse replaces products_.
        cell.Get<VIPOfferItem>()->Setup(Level() >= currentListLevel_, *products_[i], Context(),
                                        Guard([this, id = products_[i]->Id] { OnVipOfferPurchaseClicked(id); }));
    }

    void OnVipOfferPurchaseClicked(const std::string& productId) {
        // The levels are compared again at the moment of the tap. Goods of a level not yet reached
        // answer with a tip and never go to the listing.
        if (Level() < currentListLevel_) return Tips().ShowAlertMessageTip("vip_level_too_low");
        listing_.Buy(productId).Forget();
    }

    StoreListing& listing_;
    metagame::ProductList products_;
    std::vector<VIPPerk> perks_;
    // No level is -1, so the first Draw opens the page at the player's own level.
    std::int32_t currentListLevel_ = 1, lastVipLevel_ = -1;
};
SCREEN(VIPViewController, "VIPView")

}  // namespace ui
