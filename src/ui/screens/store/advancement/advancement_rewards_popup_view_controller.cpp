// Announces an offer once, and leads to its page: the advancement rewards, or the monthly cards.
#include <algorithm>

#include "analytics/catalogue/analytics_wrapper.h"
#include "analytics/services/observability_wrapper.h"
#include "foundation/audio/events.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/economy/store/product_metadata.h"
#include "ui/components/sound.h"
#include "ui/framework/screen.h"
#include "ui/screens/store/contextual/announced_offers.h"
#include "ui/screens/store/contextual/deal_reason.h"
#include "ui/screens/store/offers/offers_view_controller.h"
#include "ui/screens/store/screens.h"

namespace ui {

// Shared by both announcements, which differ in the name of their view and in the values given to
// the controller at the end.
class OfferAnnouncementView final : public CanvasView {
public:
    Ref<Button> confirmButton;
    Ref<foundation::SmartText> dealHeader;
};
ELEMENT(OfferAnnouncementView, CanvasView, confirmButton, dealHeader)

class AdvancementRewardsPopupViewController final : public ViewControllerOf<OfferAnnouncementView> {
public:
    // The section says which deals are announced, the tab where the button leads, and the function
    // when the popup has become pointless.
    AdvancementRewardsPopupViewController(OfferAnnouncementView& view, UIContext& context, std::string sectionId,
                                          OffersTab targetTab, bool (*hasBought)(const metagame::MetagameProvider&))
        : ViewControllerOf(view, context),
          sectionId_(std::move(sectionId)),
          targetTab_(targetTab),
          hasBought_(hasBought) {
        OnClick(view.confirmButton, &AdvancementRewardsPopupViewController::OnConfirm);
    }

private:
    void PresentImplementation() override {
        const metagame::ProductList deals = Provider().StoreCache().GetValidContextualDeals(sectionId_);
        foundation::LocalPersistencePlayer& remembered = Provider().LocalPersistence();
        const auto deal =
            std::ranges::find_if(deals, [&](const auto& each) { return !remembered.GetDealSeen(each->Id); });
        // The flow asks for an unseen deal before it opens this popup, but the answer is worked
        // out again here and may differ by now. The logged count tells the cases apart: 0 means
        // that the section has no valid deal, anything above that they have all been seen.
        if (deal == deals.end()) {
            analytics::ObservabilityWrapper::Log("<AdvancementRewardsPopupViewController> newDeals is null " +
                                                 sectionId_ + " / " + std::to_string(deals.size()));
            analytics::ObservabilityWrapper::SetCustomKey("newDealCrash", "true");
            return Close();
        }
        // Seen from the moment it is presented, whatever the player does next. This is what makes
        // the announcement happen once, as ContextualOffersFlow asks for the same mark.
        remembered.SetDealSeen((*deal)->Id, true);
        const auto metadata = metagame::ReadMetadata<metagame::ContextualDealMetadata>((*deal)->Metadata);
        view_->dealHeader->SetText(DealReason::Of(metadata.Reason, metadata.ReasonData, Provider()).Header());
        PlaySound(foundation::EVENTS::PLAY_SFX_OFFER_POPUP);
    }

    void FocusIn() override {
        // The store page opens on top of this popup, so a purchase made there is noticed when the
        // focus comes back.
        if (hasBought_(Provider())) Close();
    }

    // The popup stays, and is there again for a player who comes back without having bought anything.
    Task<> OnConfirm() {
        analytics::AnalyticsWrapper::ClickOnAdvancementRewardsPopupGoToStore();
        // Tied to the life of the popup: if it is dismissed while the page is still loading, the
        // loading is cancelled and nothing opens.
        const auto offers = co_await CreateOffersViewController(Factory(), DismissCancellationToken());
        // Chosen before the page is presented, so that it opens on the right tab.
        offers->ShowTab(targetTab_);
        co_await PresentStackFullScreen(offers);
    }

    const std::string sectionId_;
    const OffersTab targetTab_;
    bool (*const hasBought_)(const metagame::MetagameProvider&);
};
// The values after the view name go to the constructor. The section must be the same text that
// ContextualOffersFlow passes to IsAnnouncementDue, or the check and the popup would look at
// different deals.
SCREEN_AS(CreateAdvancementRewardsPopupViewController, AdvancementRewardsPopupViewController,
          "AdvancementRewardsPopupView", "advancement_rewards_popup", OffersTab::VisitingMerchants,
          &HasAdvancementRewards)
SCREEN_AS(CreateMonthlyCardPopupViewController, AdvancementRewardsPopupViewController, "MonthlyCardOfferPopupView",
          "monthly_cards_popup", OffersTab::MonthlyCard, &HasMonthlyCard)

}  // namespace ui
