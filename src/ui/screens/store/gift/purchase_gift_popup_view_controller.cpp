// The gift for a first purchase. Until it is earned, its button leads to where something is sold for its price.
#include <algorithm>

#include "analytics/catalogue/analytics_wrapper.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/framework/screen.h"
#include "ui/screens/store/gift/purchase_gift_part.h"
#include "ui/screens/store/offers/offers_view_controller.h"
#include "ui/screens/store/screens.h"

namespace ui {

// Draws the gift once on presenting and afterwards follows the gift cache for the button's label
// alone. The button either claims and closes, just closes, or leads on to a page of the store.
class PurchaseGiftPopupViewController final : public ViewControllerOf<PurchaseGiftView> {
public:
    PurchaseGiftPopupViewController(PurchaseGiftView& view, UIContext& context)
        : ViewControllerOf(view, context), gift_(AddComponent<PurchaseGiftPart>(view, context, "default")) {
        OnClick(view.confirmButton, &PurchaseGiftPopupViewController::OnConfirmPressed);
        AddCacheObserverCallback(Provider().PurchaseGiftCache(), &PurchaseGiftPopupViewController::UpdateView);
    }

private:
    void PresentImplementation() override {
        // Tested before Draw, so a gift with a hero that the config lacks is never drawn. The task
        // is left to run by itself, since presenting doesn't wait for it.
        if (gift_.HasUnknownHero()) return TellOfUnknownHero().Forget();
        gift_.Draw();
        UpdateView();
    }

    void UpdateView() {
        const metagame::PurchaseGift gift = gift_.Gift();
        // Only a gift that is neither claimable nor claimed sends the player to the store. A
        // claimed one keeps the collect label, and pressing it closes the popup.
        view_->confirmButton->SetKey(gift.CanClaim || gift.HasClaimed() ? "btn_collect" : "go_label");
    }

    Task<> TellOfUnknownHero() {
        // Held until the coroutine ends, so it covers the wait for the next frame as well as the
        // error popup.
        const auto busy = BeBusy();
        LogWarning("Invalid hero on PurchaseGift");
        // The error belongs above this popup, which isn't on the stack yet.
        co_await NextFrame(DismissCancellationToken());
        const Task<> told = Popups().ShowErrorPopup("find_hero_failed", DismissCancellationToken());
        // Close has to come after this wait, so that the popup stays beneath the error for as long
        // as the error's task runs.
        co_await told;
        Close();
    }

    Task<> OnConfirmPressed() {
        // One copy decides both tests below. Were the gift read again after Claim, the second test
        // could see a different state.
        const metagame::PurchaseGift gift = gift_.Gift();
        if (gift.CanClaim) gift_.Claim();
        if (gift.CanClaim || gift.HasClaimed()) co_return Close();

        analytics::AnalyticsWrapper::ClickOnPurchaseGiftPopupGoToStoreButton();
        // The page is looked up at the press, not on presenting, so offers that have ended or sold
        // out meanwhile are passed over.
        if (const OffersPage page = FindOffersPage(); page.Tab != OffersTab::None) {
            const auto offers = co_await CreateOffersViewController(Factory(), DismissCancellationToken());
            // The tab is chosen before the offers are presented.
            offers->ShowSubTab(page.Tab, page.SubTab);
            co_await PresentStackFullScreen(offers);
        } else {
            co_await PresentStackPopup(CreateDiamondShopPopupViewController(Factory(), DismissCancellationToken()));
        }
    }

    // The defaults mean that no page was found. A page without a sub-tab sets only the first
    // field.
    struct OffersPage {
        OffersTab Tab = OffersTab::None;
        OffersViewController::SubTab SubTab = OffersViewController::SubTab::None;
    };

    // The player comes to spend what the popup says, so the page has to sell something for just that. None when no
    // offer does: gems are always for sale.
    OffersPage FindOffersPage() const {
        using SubTab = OffersViewController::SubTab;
        // The order of the tests is the order of preference, and the first match wins: when daily
        // and biweekly deals both sell for the price, the daily ones open. Each section also needs
        // its feature flag.
        const metagame::MetagameFeatureFlagCache& flags = Provider().FeatureFlagCache();
        const auto* kickoff = Provider().PlayerEventsCache().TryGetPlayerEventByKind("kickoff_set");
        // The kickoff set belongs to a player event, so that event has to exist and be available
        // now, on top of the flag and the price. The null test must come first.
        if (kickoff && kickoff->IsAvailable(Provider().SafeClock().Now()) && flags.IsStoreSectionKickoffSetEnabled() &&
            SellsForThePrice("kickoff_set"))
            return {OffersTab::KickoffSet};
        if (flags.IsStoreSectionAdvancementRewardsEnabled() && SellsForThePrice("advancement_rewards"))
            return {OffersTab::VisitingMerchants};
        if (flags.IsStoreSectionDailyDealsEnabled() && SellsForThePrice("daily_deals"))
            return {OffersTab::MerchantShip, SubTab::MerchantShip_DailyDealsView};
        if (flags.IsStoreSectionBiweeklyDealsEnabled() && SellsForThePrice("biweekly_deals"))
            return {OffersTab::MerchantShip, SubTab::MerchantShip_BiweeklyDealsView};
        return {};
    }

    // Compares prices, not SKUs, so a product with another SKU counts if the store gives it the
    // same price. If the gift asks for 4.99, a pack at 4.99 matches and one at 9.99 doesn't.
    // Products that are sold out or not available at this time are ignored, since the player
    // couldn't buy them.
    bool SellsForThePrice(const std::string& sectionId) const {
        const metagame::MetagameStoreCache& store = Provider().StoreCache();
        const std::string price = store.GetPriceForSku(gift_.Config().PriceSku);
        const std::int64_t now = Provider().SafeClock().Now();
        return std::ranges::any_of(store.GetProductsBySectionId(sectionId), [&](const auto& product) {
            return metagame::HasSupplies(*product) && metagame::HasAvailability(*product, now) &&
                   store.GetPriceForSku(product->Price.SKU) == price;
        });
    }

    PurchaseGiftPart& gift_;
};
SCREEN(PurchaseGiftPopupViewController, "PurchaseGiftPopupView")

}  // namespace ui
