#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "ui/framework/view_controller.h"

namespace ui {

class ContextualDealsPopupView;
class IndicatorsPanel;
class IOfferCarouselPage;
class ViewControllerToggle;

class ContextualOffersPopupView final : public CanvasView {
public:
    Ref<Node> pages, navigation;
    Ref<ContextualDealsPopupView> contextualDealsPopupView;
    Ref<Button> previousButton, nextButton;
    Ref<IndicatorsPanel> indicatorsPanel;
};

// The deals and packs that concern the player now, one at a time, the first to end first. It closes when none is left.
class ContextualOffersPopupViewController final : public ViewControllerOf<ContextualOffersPopupView> {
public:
    struct OfferInfo {
        std::string Id;  // a deal's product, or the kind of a pack's season
        std::int64_t ExpiresAt = 0;
        bool IsPack = false;
    };
    static std::vector<OfferInfo> GetOfferInfos(const metagame::MetagameProvider& provider);

    ContextualOffersPopupViewController(ContextualOffersPopupView& view, UIContext& context);

    // Before the push.
    void SetInitialContextualDeal(std::string dealId) { currentId_ = std::move(dealId); }
    void SetInitialPackOffer(std::string seasonKind) { currentId_ = std::move(seasonKind); }

private:
    void PresentImplementation() override;

    std::shared_ptr<IOfferCarouselPage> AddPage(const char* key, const ScreenPtr<>& page);
    void UpdateView();
    void SelectOffer(int index);

    ViewControllerToggle& toggle_;
    std::shared_ptr<IOfferCarouselPage> dealPage_, packPage_;
    std::vector<OfferInfo> offerInfos_;
    std::string currentId_;
    int currentOfferIndex_ = 0;
    bool hasShownAnyOffer_ = false;
};

}  // namespace ui
