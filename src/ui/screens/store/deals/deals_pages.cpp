// The pages that are a list of deals and nothing else.
#include "metagame/economy/store/metagame_store_cache.h"
#include "ui/framework/screen.h"
#include "ui/screens/store/deals/deals_partial_view_controller.h"
#include "ui/screens/store/diamonds/diamond_packs.h"
#include "ui/screens/store/offers/offer_page.h"

namespace ui {

// Makes pages out of one shared view and one DealsPartialViewController, which does the listing,
// the countdown and the buying. The macro stamps out a class for each page and binds it to a
// section and to the function that names its tab; DealsPage passes these on to OfferPage and to
// the options of the partial.
class DealsView final : public CanvasView {
public:
    Ref<DealsPartialView> dealsPartialView;
};
ELEMENT(DealsView, CanvasView, dealsPartialView)

class DealsPage : public OfferPage<DealsView> {
public:
    using NameOfSection = std::string (*)(const std::string& sectionId);

    DealsPage(DealsView& view, UIContext& context, const std::string& name, const std::string& sectionId,
              NameOfSection tabName)
        : OfferPage(view, context, {tabName(sectionId), name, sectionId}) {
        // The view name is derived from the page's name: DailyDeals gives DailyDealsView.
        DealsPartialViewController::Options options{.ViewName = name + "View", .SectionId = sectionId};
        // This section lists what GetDiamondPacks makes of the store cache. The function is called
        // whenever the partial needs its products, so the packs follow the cache.
        if (sectionId == "diamond_shop")
            options.GetStoreProducts = [this] { return GetDiamondPacks(Provider().StoreCache()); };
        AddComponent<DealsPartialViewController>(*view_->dealsPartialView, context, std::move(options));
    }
};

#define DEALS_PAGE(Name, sectionId, tabName)              \
    class Name##ViewController final : public DealsPage { \
    public:                                               \
        using DealsPage::DealsPage;                       \
    };                                                    \
    SCREEN_AS(Create##Name##ViewController, Name##ViewController, #Name "View", #Name, sectionId, tabName)

DEALS_PAGE(DailyDeals, "daily_deals", metagame::GetSectionName)
DEALS_PAGE(BiweeklyDeals, "biweekly_deals", metagame::GetSectionName)
DEALS_PAGE(DiamondDeals, "diamond_shop", metagame::GetSectionTitle)
DEALS_PAGE(KickoffSet, "kickoff_set", metagame::GetSectionTitle)

#undef DEALS_PAGE

}  // namespace ui
