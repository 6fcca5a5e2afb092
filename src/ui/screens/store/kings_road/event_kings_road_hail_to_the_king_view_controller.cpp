// Where the coins of the king's road are exchanged for goods.
#include "analytics/catalogue/analytics_wrapper.h"
#include "foundation/storage/local_persistence_player.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/items/items.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "ui/components/amounts/cost_info.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/items/item_view.h"
#include "ui/components/lists/list_row.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/components/wallet/simple_wallet_view_controller.h"
#include "ui/framework/parts/popup_buttons.h"
#include "ui/framework/parts/timer_event_end.h"
#include "ui/framework/screen.h"
#include "ui/screens/hub/hub_roles.h"
#include "ui/screens/store/purchase/price.h"
#include "ui/screens/store/purchase/store_feedback_view.h"
#include "ui/screens/store/purchase/store_listing.h"

namespace ui {

// One product in the grid. Setup sets every part of the cell, including those that are hidden or
// disabled, so nothing remains from a product the cell showed before.
class EventKingsRoadHailToTheKingViewCell final : public Widget, public ListRow {
public:
    Ref<ItemView> itemView;
    Ref<CostInfo> costInfo;
    Ref<foundation::SmartText> nameText, limitText;
    Ref<SmartButton> exchangeButton;
    Ref<Node> soldOutContainer;

    // The product has a reward and a price in a currency.
    void Setup(const metagame::StoreProduct& product, UIContext& context, TipRegister& tips,
               std::function<void()> exchangeClicked) {
        // Only the first price counts, for the amount shown, for the balance it is compared with
        // and for the state of the button.
        const metagame::Currency cost = metagame::GetPriceCurrencies(product)[0];
        const std::int64_t balance = context.Provider().CurrenciesCache().GetCurrencyAmount(cost.Type());
        const bool hasSupplies = metagame::HasSupplies(product);
        itemView->Show(metagame::GetRewards(product)[0], context);
        // Reads the item that the line above has just put into the tile, so the two can't change
        // places. A reward without an item gets an empty name.
        nameText->SetKey(itemView->GetItem() ? metagame::GetNameLocalizationKey(*itemView->GetItem()) : "");
        costInfo->Setup(balance, cost, tips, TipPosition::Top, false, true);
        ShowLimit(*limitText, product);
        soldOutContainer->SetActive(!hasSupplies);
        // Needs both supplies and money. At a cost of 50, a balance of 50 gives a primary button
        // and 49 a disabled one; a sold-out product is disabled whatever the balance.
        exchangeButton->SetType(hasSupplies && balance >= cost.Amount() ? ButtonType::Primary : ButtonType::Disabled);
        exchangeButton->Owner().SetName(product.Id);
        IsAbout(product.Id);
        Recycle();
        // Bound last, after Recycle, so that the click belongs to the product set up in this call.
        WhenClicked(*exchangeButton, std::move(exchangeClicked));
    }
};
ELEMENT(EventKingsRoadHailToTheKingViewCell, Widget, itemView, costInfo, nameText, limitText, exchangeButton,
        soldOutContainer)

class EventKingsRoadHailToTheKingView final : public CanvasView {
public:
    Ref<foundation::SmartText> endsInText;
    Ref<Button> infoButton, moreButton;
    Ref<SimpleWalletView> simpleWalletView;
    Ref<StoreFeedbackView> shelf;
    Ref<ScrollerGrid> scroller;
};
ELEMENT(EventKingsRoadHailToTheKingView, CanvasView, endsInText, infoButton, moreButton, simpleWalletView, shelf,
        scroller)

class EventKingsRoadHailToTheKingViewController final : public ViewControllerOf<EventKingsRoadHailToTheKingView>,
                                                        public IPlayerEventScreen {
public:
    // Joins the parts of the screen: the listing refreshes and buys, and calls Draw to show the
    // products; the timer writes into the text for the event's end; the wallet shows the coins
    // that are spent here.
    EventKingsRoadHailToTheKingViewController(EventKingsRoadHailToTheKingView& view, UIContext& context)
        : ViewControllerOf(view, context),
          listing_(AddComponent<StoreListing>(context, ViewName, view.shelf,
                                              [this](bool resetScroll) { Draw(resetScroll); })),
          timer_(AddComponent<TimerEventEndVcComponent>(view, *view.endsInText, Provider())) {
        // Both caches matter to the cells: the store for supplies and prices, the currencies for
        // the balance that enables the buttons.
        listing_.Follow(Provider().StoreCache());
        listing_.Follow(Provider().CurrenciesCache());
        AddComponent<SimpleWalletViewController>(*view.simpleWalletView, *this)
            .SetCurrencyItems({"currency_kings_road_coin"});
        AddComponent<KingsRoadMoreButtonVcComponent>(*view.moreButton);
        AddComponent<InfoButtonVcComponent>(
            *view.infoButton, "hail_to_the_king",
            InfoButtonVcComponent::Keys{"hail_to_the_king_info_1", "hail_to_the_king_info_2",
                                        "hail_to_the_king_info_3"});
    }

    // The timer learns its event only here, since the constructor isn't given an id.
    void Setup(const std::string& playerEventId) override { timer_.Setup(playerEventId); }

private:
    using Cell = EventKingsRoadHailToTheKingViewCell;
    // The same name serves the listing, the analytics and the mark of the last visit. OpenView and
    // CloseView have to agree on it.
    static constexpr const char* ViewName = "EventKingsRoadHailToTheKingView";

    void PresentImplementation() override {
        analytics::AnalyticsWrapper::OpenView(ViewName);
        // Stores the time of the visit, not just that there was one, and does so anew at each
        // presentation.
        Provider().LocalPersistence().SetUnixSeen(ViewName, Provider().SafeClock().Now());
        listing_.Update();
    }

    void DismissImplementation() override { analytics::AnalyticsWrapper::CloseView(ViewName); }

    // Called by the listing, which also decides whether the grid goes back to its top. The section
    // is copied because it is filtered here. Of a bundle for money, a free gift and an item for
    // 100 coins, only the last remains.
    void Draw(bool resetScroll) {
        metagame::ProductList products = Provider().StoreCache().GetProductsBySectionId("kings_road");
        // What is free stands among the event's deals.
        std::erase_if(products, [](const auto& product) {
            // Products without rewards must go as well: the cell and OnExchangeClicked both read
            // the first reward without testing for one.
            return product->IsIap() || metagame::IsFree(*product) || metagame::GetRewards(*product).empty();
        });
        // The grid keeps its own copy of the filtered list, so each index refers to that list and
        // not to the section in the store.
        view_->scroller->Setup<Cell>(products.size(), resetScroll, Guard([this, products](Cell& cell, int index) {
                                         const auto& product = products[static_cast<std::size_t>(index)];
                                         cell.Setup(*product, Context(), TipRegister(), Guard([this, index, product] {
                                             return OnExchangeClicked(index, product);
                                         }));
                                     }));
    }

    // Index and product are captured by value, because the task may outlive this call and the
    // reference passed in. For the cell at index 2, offering 5 of an item for 100 coins, the
    // report carries 2, 100, the item's type, 5 and the product's supply.
    Task<> OnExchangeClicked(int index, const modules::store::ProductRef& product) {
        return listing_.Buy(product->Id, true, [index, product] {
            const metagame::Reward reward = metagame::GetRewards(*product)[0];
            analytics::AnalyticsWrapper::KingsRoadExchange(index, metagame::GetPriceCurrencies(*product)[0].Amount(),
                                                           reward.Type, reward.Amount, product->Supply);
        });
    }

    StoreListing& listing_;
    TimerEventEndVcComponent& timer_;
};
SCREEN(EventKingsRoadHailToTheKingViewController, "EventKingsRoadHailToTheKingView")

}  // namespace ui
