// The gift for a first purchase. Until it is earned, its button leads to where something is on sale.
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

class PurchaseGiftPopupViewController final : public ViewControllerOf<PurchaseGiftView> {
public:
    PurchaseGiftPopupViewController(PurchaseGiftView& view, UIContext& context)
        : ViewControllerOf(view, context), gift_(AddComponent<PurchaseGiftPart>(view, context, "default")) {
        OnClick(view.confirmButton, &PurchaseGiftPopupViewController::OnConfirmPressed);
        AddCacheObserverCallback(Provider().PurchaseGiftCache(), &PurchaseGiftPopupViewController::UpdateView);
    }

private:
    void PresentImplementation() override {
        if (gift_.HasUnknownHero()) return TellOfUnknownHero().Forget();
        gift_.Draw();
        UpdateView();
    }

    void UpdateView() {
        const metagame::PurchaseGift gift = gift_.Gift();
        view_->confirmButton->SetKey(gift.CanClaim || gift.HasClaimed() ? "btn_collect" : "go_label");
    }

    Task<> TellOfUnknownHero() {
        const auto busy = BeBusy();
        LogWarning("Invalid hero on PurchaseGift");
        // The error belongs above this popup, which isn't on the stack yet.
        co_await NextFrame(DismissCancellationToken());
        const Task<> told = Popups().ShowErrorPopup("find_hero_failed", DismissCancellationToken());
        co_await told;
        Close();
    }

    Task<> OnConfirmPressed() {
        const metagame::PurchaseGift gift = gift_.Gift();
        if (gift.CanClaim) gift_.Claim();
        if (gift.CanClaim || gift.HasClaimed()) co_return Close();

        analytics::AnalyticsWrapper::ClickOnPurchaseGiftPopupGoToStoreButton();
        if (const OffersTab tab = FindOffersTab(); tab != OffersTab::None) {
            const auto offers = co_await CreateOffersViewController(Factory(), DismissCancellationToken());
            offers->ShowTab(tab);
            co_await PresentStackFullScreen(offers);
        } else {
            co_await PresentStackPopup(CreateDiamondShopPopupViewController(Factory(), DismissCancellationToken()));
        }
    }

    // None before the first offers open: gems are always for sale.
    OffersTab FindOffersTab() const {
        const metagame::MetagameFeatureFlagCache& flags = Provider().FeatureFlagCache();
        const metagame::MetagameStoreCache& store = Provider().StoreCache();
        const auto* kickoff = Provider().PlayerEventsCache().TryGetPlayerEventByKind("kickoff_set");
        if (kickoff && kickoff->IsAvailable(Provider().SafeClock().Now()) && flags.IsStoreSectionKickoffSetEnabled())
            return OffersTab::KickoffSet;
        if (flags.IsStoreSectionAdvancementRewardsEnabled() && store.HasAnyProductOnSectionId("advancement_rewards"))
            return OffersTab::VisitingMerchants;
        if ((flags.IsStoreSectionDailyDealsEnabled() && store.HasAnySupplyOnSection("daily_deals")) ||
            (flags.IsStoreSectionBiweeklyDealsEnabled() && store.HasAnySupplyOnSection("biweekly_deals")))
            return OffersTab::MerchantShip;
        return OffersTab::None;
    }

    PurchaseGiftPart& gift_;
};
SCREEN(PurchaseGiftPopupViewController, "PurchaseGiftPopupView")

}  // namespace ui
