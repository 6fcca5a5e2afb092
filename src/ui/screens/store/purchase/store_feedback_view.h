#pragma once

#include "engine/core/task.h"
#include "engine/motion/tween.h"
#include "engine/ui/canvas.h"
#include "ui/components/display/state_view.h"

namespace ui {

using namespace engine;

// The part of a page that is out of sight while the store loads. Its view file is StoreShelf:
//
//     <StoreShelf id="shelf" height="fill"> <ScrollerGrid …/> </StoreShelf>
class StoreFeedbackView final : public Widget {
public:
    Ref<CanvasGroup> productsCanvasGroup;
    Ref<StateView> shelfState;

    // They fade in.
    Task<> ShowProducts(CancellationToken token);
    void HideProducts();
    bool IsHiding() const { return !productsCanvasGroup->TakesTouches(); }
    // Tells why they stay hidden.
    void ShowFailure() { shelfState->ShowFailed("store_shelf_failed"); }

private:
    OwnedTween fade_;
};

}  // namespace ui
