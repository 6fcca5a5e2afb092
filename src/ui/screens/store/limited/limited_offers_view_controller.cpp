// The offers of an event, which end together.
#include <algorithm>

#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/framework/badges/metagame_notification_badge_cache.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/components/time/countdown.h"
#include "ui/framework/screen.h"
#include "ui/screens/store/deals/shop_card.h"
#include "ui/screens/store/offers/offer_page.h"
#include "ui/screens/store/purchase/store_feedback_view.h"
#include "ui/screens/store/purchase/store_listing.h"

namespace ui {

// The cells share one countdown, as the offers end together.
class LimitedOffersView final : public CanvasView {
public:
    Ref<StoreFeedbackView> shelf;
    Ref<ScrollerGrid> scroller;
    Ref<Countdown> endsIn;
};
ELEMENT(LimitedOffersView, CanvasView, shelf, scroller, endsIn)

class LimitedOffersViewController final : public OfferPage<LimitedOffersView> {
public:
    LimitedOffersViewController(LimitedOffersView& view, UIContext& context)
        : OfferPage(view, context, {metagame::GetSectionName(Section), "LimitedOffersView", Section}),
          listing_(AddComponent<StoreListing>(context, "LimitedOffersView", view.shelf, [this](bool) { Draw(); })) {
        listing_.Follow(Provider().StoreCache());
        // The name of a cell is looked up when the grid asks for it, so productInfos_ has to be
        // filled before the grid is set up. Places 0 and 1 in the catalogue have cards of their
        // own; the minimum gives place 2 and all later ones, such as 5, the third card.
        view.scroller->SetCellNames(
            [this](int index) { return Cards[std::min(InfoAt(index).OriginalIndex, std::size(Cards) - 1)]; });
    }

private:
    static constexpr const char* Section = "limited_offers";
    // By a product's place in the catalogue, wherever it is listed.
    static constexpr std::string_view Cards[] = {"LimitedOfferFreeCard", "LimitedOfferFirstCard", "LimitedOfferCard"};

    // Remembers a product's place in the section, which is lost once Draw has moved the sold-out
    // ones.
    struct LimitedOfferProductInfo {
        modules::store::ProductRef Product;
        std::size_t OriginalIndex = 0;
    };

    // Doesn't check the index; the grid is set up with the size of this same list.
    const LimitedOfferProductInfo& InfoAt(int index) const { return productInfos_[static_cast<std::size_t>(index)]; }

    // Only clears the way for the badge by marking the section as opened. The products are drawn
    // through FocusIn, so they are updated each time the page gains focus.
    void PresentImplementation() override { Provider().NotificationBadgeCache().Custom().MarkOpenedView(Section); }

    void FocusIn() override { listing_.Update(); }

    void Draw() {
        const metagame::ProductList& products = Provider().StoreCache().GetProductsBySectionId(Section);
        productInfos_.clear();
        // The size is read before the element is added, so the first product gets 0, the second 1
        // and so on.
        for (const auto& product : products) productInfos_.push_back({product, productInfos_.size()});
        // Moves sold-out products to the end and keeps the order within both groups. If A is sold
        // out, A, B, C becomes B, C, A, and A still has place 0 and with it the free card.
        std::ranges::stable_partition(productInfos_,
                                      [](const auto& info) { return metagame::HasSupplies(*info.Product); });
        view_->scroller->Setup<ShopCard>(productInfos_.size(), Guard([this](ShopCard& card, int index) {
                                             const metagame::StoreProduct& product = *InfoAt(index).Product;
                                             // The callback takes a copy of the id, since
                                             // productInfos_ is rebuilt at each Draw and an index
                                             // could then mean another product.
                                             card.Setup(product, Context(),
                                                        Guard([this, id = product.Id] { return listing_.Buy(id); }));
                                         }));

        // The first product in the catalogue speaks for all of them. The test for an empty section
        // has to come first, as there would be no product to ask.
        const bool ends = !products.empty() && products[0]->IsTimeLimited;
        view_->endsIn->SetVisible(ends);
        if (ends) view_->endsIn->Run(Provider().SafeClock(), products[0]->AvailabilityEnd);
    }

    StoreListing& listing_;
    std::vector<LimitedOfferProductInfo> productInfos_;
};
SCREEN(LimitedOffersViewController, "LimitedOffersView")

}  // namespace ui
