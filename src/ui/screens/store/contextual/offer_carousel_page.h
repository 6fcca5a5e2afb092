#pragma once

#include <string>

#include "ui/framework/screen_ptr.h"

namespace ui {

// A page of the carousel of offers. Its view stands in the carousel's panel and is as high as it needs to be.
class IOfferCarouselPage {
public:
    virtual ~IOfferCarouselPage() = default;
    // A deal's product id, or the kind of a pack's season. The page is presented by then.
    virtual void ShowOffer(const std::string& id) = 0;

    // The offer is bought, over or gone, or there may be others now: the carousel looks again.
    Event<> Finished;
};

// The page for packs, with its view under that node; it is defined beside that page.
ScreenPtr<> CreatePackOfferPage(UIContext& context, Node& parent);

}  // namespace ui
