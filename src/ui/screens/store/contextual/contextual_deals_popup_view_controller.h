/*
 * Declares the carousel page for one deal and its view. The controller draws everything from a
 * single Deal, which ShowOffer replaces as the carousel turns.
 */
#pragma once

#include <map>
#include <string>
#include <vector>

#include "foundation/ui/smart_text.h"
#include "modules/store/product.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/store/contextual/deal_selection.h"
#include "ui/screens/store/contextual/offer_carousel_page.h"

namespace ui {

class Countdown;
class DealSlotButton;
class PriceButton;
class SmartButton;
class StoreViewControllerHelper;

class ContextualDealsPopupView final : public PreloadedView {
public:
    Ref<foundation::SmartText> dealName, dealHeader, dealDescription;
    Ref<Countdown> dealEndsIn;
    // Matched to the slots of the deal by index; those left over are hidden.
    std::vector<Ref<DealSlotButton>> slotsButtons;
    Ref<Node> pricesContainer;
    std::vector<Ref<SmartButton>> pricesButtons;
    Ref<PriceButton> confirmButton;
};

// One deal for an occasion. The player fills its open slots, and may choose among its prices.
class ContextualDealsPopupViewController final : public ViewControllerOf<ContextualDealsPopupView>,
                                                 public IOfferCarouselPage {
public:
    ContextualDealsPopupViewController(ContextualDealsPopupView& view, UIContext& context);

    void ShowOffer(const std::string& productId) override;

private:
    // Product, metadata and choice stay together so that a handler can copy them at once and go on
    // with the same deal across its waits.
    struct Deal {
        // Depends on the chosen price, so the slots change with Selection.Price.
        const std::vector<metagame::ContextualDealMetadata::Slot>& Slots() const {
            return Metadata.GetSlots(static_cast<std::size_t>(Selection.Price));
        }

        modules::store::ProductRef Product;
        metagame::ContextualDealMetadata Metadata;
        DealSelection Selection;
    };

    void PresentImplementation() override;

    void RefreshDeal();
    void ShowPrices();
    void SelectPrice(std::int32_t price);
    Task<> OnSlotClicked(std::size_t slot);
    // Whether the server has taken the choice, which counts only then.
    Task<bool> Customize(std::string productId, DealSelection selection);
    Task<> ConfirmClicked();

    StoreViewControllerHelper& helper_;
    Deal deal_;
    // Held while the server is asked about a choice. Until then, no price, slot or confirmation
    // can start another change.
    Locker customizing_;
};

}  // namespace ui
