/*
 * Shows a list of items under a header, with nothing to confirm. The constructor attaches the
 * shelf without tips, and Setup fills it and, if no overlay is wanted, rearranges the frame.
 */
#include "ui/screens/popups/items/item_list_popup_view_controller.h"

#include "engine/ui/picture.h"
#include "ui/components/frames/frame.h"
#include "ui/components/items/item_shelf.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(ItemListPopupView, CanvasView, headerText, items)
SCREEN(ItemListPopupViewController, "ItemListPopupView")

ItemListPopupViewController::ItemListPopupViewController(ItemListPopupView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    view.items->Attach(*this, nullptr,
                       ItemViewConfig::ShowLevel | ItemViewConfig::UseResonatedLevel | ItemViewConfig::HideNewIcon);
}

void ItemListPopupViewController::Setup(const std::string& header, bool showOverlay, metagame::ListedItems items) {
    view_->headerText->SetKey(header);
    view_->items->Show(std::move(items));
    if (showOverlay) return;
    // The view has no reference to its frame, so it is looked up among the children; one must be
    // there whenever the overlay is off.
    const Frame& frame = *view_->Owner().GetInChildren<Frame>(true);
    // The shade stays in its place, unseen, to take the tap that closes.
    frame.shade->Get<Picture>()->SetAlpha(0);
    RectTransform::Of(*frame.panel).Pin(Anchor::Bottom, {0, 40});
}

}  // namespace ui
