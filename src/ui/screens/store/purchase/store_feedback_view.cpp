/*
 * Swaps the products of a shelf with its loading or failure state.
 */
#include "ui/screens/store/purchase/store_feedback_view.h"

#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"

namespace ui {

ELEMENT(StoreFeedbackView, Widget, productsCanvasGroup, shelfState)

Task<> StoreFeedbackView::ShowProducts(CancellationToken token) {
    shelfState->Hide();
    // IsHiding reads this, so the products count as shown before the fade has ended.
    productsCanvasGroup->SetTouchable(true);
    fade_ = FadeTo(*productsCanvasGroup, 1, 0.3f);
    return WithToken(fade_->Wait(), std::move(token));
}

void StoreFeedbackView::HideProducts() {
    fade_ = {};
    productsCanvasGroup->SetAlpha(0);
    productsCanvasGroup->SetTouchable(false);
    // A failure already on display stays during the next try.
    if (shelfState->Current() == StateView::State::None) shelfState->ShowLoading();
}

}  // namespace ui
