/*
 * Asks the player to confirm something about a list of items, either plainly or with a text above
 * and below the list. Each constructor attaches the shelf, and each Setup ends in Pose, which
 * keeps the two actions and fills in the title and the shelf. The confirm and back buttons look
 * those actions up when they are pressed.
 */
#include "ui/screens/popups/items/item_confirmation_popups.h"

#include "ui/components/buttons/smart_button.h"
#include "ui/components/items/item_shelf.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(ItemConfirmationPopupView, CanvasView, titleText, items, confirmButton)
ELEMENT(ItemConfirmationWithDescriptionPopupView, ItemConfirmationPopupView, topText, bottomText)
SCREEN(ItemConfirmationPopupViewController, "ItemConfirmationPopupView")
SCREEN(ItemConfirmationWithDescriptionPopupViewController, "ItemConfirmationWithDescriptionPopupView")

ItemQuestion::ItemQuestion(ItemConfirmationPopupView& view, UIContext& context) : ViewControllerOf(view, context) {
    // Bound once, and onConfirm_ is read at the click, so a later Pose needs no new binding.
    // Before Pose, or with an empty action, a click does nothing.
    OnClick(view.confirmButton, [this] {
        if (onConfirm_) onConfirm_();
    });
}

void ItemQuestion::Pose(const std::string& title, metagame::ListedItems items, Action onConfirm, Action onCancel) {
    onConfirm_ = std::move(onConfirm);
    onCancel_ = std::move(onCancel);
    view_->titleText->SetKey(title);
    view_->items->Show(std::move(items));
}

void ItemQuestion::BackButtonImplementation() {
    // A given action replaces the closing, so it must close the popup itself if the popup is to
    // go.
    if (onCancel_)
        onCancel_();
    else
        Close();
}

ItemConfirmationPopupViewController::ItemConfirmationPopupViewController(ItemConfirmationPopupView& view,
                                                                         UIContext& context)
    : ItemQuestion(view, context) {
    // The base leaves this to its heirs because they attach the shelf with different flags. It
    // happens in the constructor, before Pose can show any items.
    view.items->Attach(*this, &Tips());
}

void ItemConfirmationPopupViewController::Setup(const std::string& title, metagame::ListedItems items, Action onConfirm,
                                                Action onCancel) {
    Pose(title, std::move(items), std::move(onConfirm), std::move(onCancel));
}

ItemConfirmationWithDescriptionPopupViewController::ItemConfirmationWithDescriptionPopupViewController(
    ViewType& view, UIContext& context)
    : ItemQuestion(view, context), texts_(&view) {
    view.items->Attach(*this, &Tips(),
                       ItemViewConfig::ShowLevel | ItemViewConfig::UseResonatedLevel | ItemViewConfig::HideNewIcon);
}

void ItemConfirmationWithDescriptionPopupViewController::Setup(const std::string& title,
                                                               const std::string& topDescription,
                                                               const std::string& bottomDescription,
                                                               metagame::ListedItems items, Action onConfirm,
                                                               Action onCancel) {
    texts_->topText->SetKey(topDescription);
    texts_->bottomText->SetKey(bottomDescription);
    Pose(title, std::move(items), std::move(onConfirm), std::move(onCancel));
}

}  // namespace ui
