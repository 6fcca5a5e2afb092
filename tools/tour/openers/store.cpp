/*
 * Opens two ways to buy: the contextual offers starting at one deal, and a purchase confirmation
 * for a pass. The first needs just a key; the second looks for a fitting product in the store's
 * cache.
 */
#include <stdexcept>

#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "tour/playtest/opener.h"
#include "ui/screens/store/contextual/contextual_offers_popup_view_controller.h"
#include "ui/screens/store/purchase/buy_confirmation_popups.h"
#include "ui/screens/store/screens.h"

namespace tour {

const Opener flexibleDeal("FlexibleDeal", [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
    const auto carousel = co_await CreateContextualOffersPopupViewController(factory);
    carousel->SetInitialContextualDeal("context_stage_44");
    co_return carousel;
});

// The content sells what has no tile only on pages that ask in their own way.
const Opener confirmationInWords("ConfirmationInWords", [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
    const auto products = factory.UIContext().Provider().StoreCache().GetAllProducts();
    for (const auto& product : products) {
        // The first product of this section is taken; the others are never looked at.
        if (product->SectionId != "gauntlet_pass") continue;
        const ui::ScreenTask<> making = ui::CreateBuyConfirmation(factory, *product);
        const ui::ScreenPtr<> popup = co_await making;
        // Gets the same product by which CreateBuyConfirmation made the popup, so that the two fit
        // together.
        popup.As<ui::IBuyConfirmation>()->Setup(*product);
        co_return popup;
    }
    // Reached when no product matched: an error tells more than an empty screen.
    throw std::runtime_error("no pass is on sale");
});

}  // namespace tour
