// What the king's road sells for money or gives away: one featured product above a list of deals.
#include <algorithm>

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/economy/store/product_metadata.h"
#include "ui/framework/screen.h"
#include "ui/screens/store/deals/deals_partial_view_controller.h"
#include "ui/screens/store/deals/shop_card.h"
#include "ui/screens/store/offers/offer_page.h"
#include "ui/screens/store/purchase/store_feedback_view.h"
#include "ui/screens/store/purchase/store_listing.h"

namespace ui {

// The featured card has a shelf of its own, apart from the view that the list of deals brings
// along.
class EventKingsRoadDealsView final : public CanvasView {
public:
    Ref<StoreFeedbackView> featuredShelf;
    Ref<ShopCard> shopCard;
    Ref<DealsPartialView> dealsPartialView;
};
ELEMENT(EventKingsRoadDealsView, CanvasView, featuredShelf, shopCard, dealsPartialView)

class EventKingsRoadDealsViewController final : public OfferPage<EventKingsRoadDealsView> {
public:
    EventKingsRoadDealsViewController(EventKingsRoadDealsView& view, UIContext& context)
        : OfferPage(view, context, {metagame::GetSectionName(Section), ViewName, Section}),
          featured_(
              AddComponent<StoreListing>(context, ViewName, view.featuredShelf, [this](bool) { DrawFeatured(); })) {
        // Redraws the featured card when the store or the player's currencies change.
        featured_.Follow(Provider().StoreCache());
        featured_.Follow(Provider().CurrenciesCache());
        // The list takes its products from GetStoreProducts instead of the whole section, which
        // keeps the featured product from being shown twice.
        AddComponent<DealsPartialViewController>(
            *view.dealsPartialView, context,
            DealsPartialViewController::Options{.ViewName = ViewName,
                                                .SectionId = Section,
                                                .AutoRefreshWhenTimeExpires = false,
                                                .GetStoreProducts = [this] { return GetStoreProducts(); }});
    }

private:
    // Static, because the constructor already needs both names for the base class, before any
    // member of the object exists.
    static constexpr const char* Section = "kings_road";
    static constexpr const char* ViewName = "EventKingsRoadDealsView";

    // The product's metadata decides: one marked as horizontal is featured, wherever it stands in
    // the section.
    static bool IsFeatured(const modules::store::ProductRef& product) {
        return metagame::ReadMetadata<metagame::ShopCardProductMetadata>(product->Metadata).IsHorizontal;
    }

    // Updates the featured listing only; the list of deals is a component of its own.
    void PresentImplementation() override { featured_.Update(); }

    // Works on a copy of the section, as it removes products. A horizontal bundle goes because it
    // is featured, and an item priced in coins because it is neither bought with money nor free. A
    // free gift or an ordinary bundle stays.
    metagame::ProductList GetStoreProducts() const {
        metagame::ProductList deals = Provider().StoreCache().GetProductsBySectionId(Section);
        std::erase_if(deals, [](const auto& product) {
            return IsFeatured(product) || !(product->IsIap() || metagame::IsFree(*product));
        });
        return deals;
    }

    // Takes the first horizontal product of the section. A second one would appear in neither
    // place, since GetStoreProducts leaves out all of them, so a section should have one at most.
    void DrawFeatured() {
        const metagame::ProductList& products = Provider().StoreCache().GetProductsBySectionId(Section);
        const auto product = std::ranges::find_if(products, IsFeatured);
        view_->featuredShelf->SetVisible(product != products.end());
        // Has to come before the card is set up, as there is no product to read at the end of the
        // list.
        if (product == products.end()) return;
        // The callback keeps the id, not the iterator, which is of no use once this method has
        // returned.
        view_->shopCard->Setup(**product, Context(), Guard([this, id = (*product)->Id] { return featured_.Buy(id); }));
    }

    StoreListing& featured_;
};
SCREEN(EventKingsRoadDealsViewController, "EventKingsRoadDealsView")

}  // namespace ui
