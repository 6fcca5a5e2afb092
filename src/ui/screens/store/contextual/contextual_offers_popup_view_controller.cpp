/*
 * Runs the carousel of deals and packs, with one reusable page for each kind. GetOfferInfos builds
 * the list, UpdateView reads it again on opening and whenever a page raises Finished, and
 * SelectOffer shows one entry. The current offer is remembered by id as well as by index, since
 * the list may shrink or change its order in between. When it is empty, the popup closes.
 */
#include "ui/screens/store/contextual/contextual_offers_popup_view_controller.h"

#include <algorithm>

#include "engine/motion/node_tweens.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/framework/badges/metagame_notification_badge_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "ui/components/lists/indicators_panel.h"
#include "ui/framework/screen.h"
#include "ui/framework/view_controller_component.h"
#include "ui/screens/store/contextual/contextual_deals_popup_view_controller.h"
#include "ui/screens/store/screens.h"

namespace ui {

namespace {
// Both keys are used twice, to add a page and to activate it, and must agree.
constexpr const char* DealPage = "contextual-deals";
constexpr const char* PackPage = "pack-offer";
}  // namespace

ELEMENT(ContextualOffersPopupView, CanvasView, pages, navigation, contextualDealsPopupView, previousButton, nextButton,
        indicatorsPanel)
SCREEN(ContextualOffersPopupViewController, "ContextualOffersPopupView")

std::vector<ContextualOffersPopupViewController::OfferInfo> ContextualOffersPopupViewController::GetOfferInfos(
    const metagame::MetagameProvider& provider) {
    std::vector<OfferInfo> offers;
    for (const auto& deal : provider.StoreCache().GetValidContextualDeals("contextual_deals"))
        offers.push_back({deal->Id, deal->AvailabilityEnd, false});
    for (const auto& pack : provider.SeasonsCache().GetPackOfferSeasons()) {
        // A pack is listed only while it still holds a prize for the player's VIP level and has
        // not ended, so collecting the last one takes it out.
        if (pack->HasPrizeToCollect(provider.PlayerCache().VipLevel()) && pack->EndsAt > provider.SafeClock().Now())
            offers.push_back({pack->Kind, pack->EndsAt, true});
    }
    // What ends first stands first. The sort is stable, so at equal times deals stay ahead of
    // packs, as they were added.
    std::ranges::stable_sort(offers, {}, &OfferInfo::ExpiresAt);
    return offers;
}

ContextualOffersPopupViewController::ContextualOffersPopupViewController(ContextualOffersPopupView& view,
                                                                         UIContext& context)
    : ViewControllerOf(view, context), toggle_(AddComponent<ViewControllerToggle>()) {
    dealPage_ = AddPage(DealPage, ScreenPtr<>(std::make_shared<ContextualDealsPopupViewController>(
                                      *view.contextualDealsPopupView, context)));
    packPage_ = AddPage(PackPage, CreatePackOfferPage(context, *view.pages));
    // No bounds are checked here, as SelectOffer clamps the index.
    OnClick(view_->previousButton, [this] { SelectOffer(currentOfferIndex_ - 1); });
    OnClick(view_->nextButton, [this] { SelectOffer(currentOfferIndex_ + 1); });
}

std::shared_ptr<IOfferCarouselPage> ContextualOffersPopupViewController::AddPage(const char* key,
                                                                                 const ScreenPtr<>& page) {
    toggle_.AddComponent(key, page);
    auto role = page.As<IOfferCarouselPage>();
    Listen(role->Finished, &ContextualOffersPopupViewController::UpdateView);
    return role;
}

void ContextualOffersPopupViewController::PresentImplementation() {
    const metagame::MetagameNotificationBadgeCache& badges = Provider().NotificationBadgeCache();
    // Whoever comes because of a dot finds what it stands for.
    if (currentId_.empty() && !badges.GetBadgeStatusBinary(metagame::BadgeType::ContextualDeal)) {
        for (const OfferInfo& offer : GetOfferInfos(Provider())) {
            const bool hasGift =
                offer.IsPack && badges.GetBadgeStatusBinary(metagame::BadgeType::PackOfferSeason, offer.Id);
            if (hasGift && currentId_.empty()) currentId_ = offer.Id;
        }
    }
    Provider().NotificationBadgeCache().Custom().SetHasViewedContextualDeal(true);
    UpdateView();
}

void ContextualOffersPopupViewController::UpdateView() {
    offerInfos_ = GetOfferInfos(Provider());
    if (offerInfos_.empty()) return Close();
    const int count = static_cast<int>(offerInfos_.size());
    view_->navigation->SetActive(count > 1);
    view_->indicatorsPanel->Setup(count, false, Guard([this](int index) { SelectOffer(index); }));
    // The offer that is shown stays, wherever it now stands; one that has gone leaves its place to the next.
    const auto current = std::ranges::find(offerInfos_, currentId_, &OfferInfo::Id);
    // If B is on view in A, B, C and disappears, index 1 now points at C. If C was on view and
    // goes, index 2 is clamped to 1, which is B.
    SelectOffer(current == offerInfos_.end() ? currentOfferIndex_ : static_cast<int>(current - offerInfos_.begin()));
}

void ContextualOffersPopupViewController::SelectOffer(int index) {
    // Needed before the clamp, whose upper bound would be -1 and so below the lower one.
    if (offerInfos_.empty()) return;
    const int last = static_cast<int>(offerInfos_.size()) - 1;
    currentOfferIndex_ = std::clamp(index, 0, last);
    // A copy, because ShowOffer can raise Finished at once for a deal that is gone. UpdateView
    // then replaces the list while the id is still in use.
    const OfferInfo offer = offerInfos_[static_cast<std::size_t>(currentOfferIndex_)];
    const bool isAnother = std::exchange(currentId_, offer.Id) != offer.Id;
    // The pages bounce only when one offer gives way to another, not on opening and not when the
    // same offer is drawn again.
    if (std::exchange(hasShownAnyOffer_, true) && isAnother) {
        view_->pages->SetScale({0.92f, 0.92f, 1});
        ScaleTo(*view_->pages, 1, 0.25f).Ease(Ease::OutBack);
    }
    view_->indicatorsPanel->SetSelectedIndex(currentOfferIndex_);
    view_->previousButton->SetVisible(currentOfferIndex_ > 0);
    view_->nextButton->SetVisible(currentOfferIndex_ < last);
    // The page is activated before it is given its offer.
    toggle_.SetActiveComponent(offer.IsPack ? PackPage : DealPage);
    (offer.IsPack ? packPage_ : dealPage_)->ShowOffer(offer.Id);
}

}  // namespace ui
