#include "ui/screens/popups/rewards/reward_popup_view_controller.h"

#include "ui/components/items/item_shelf.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(RewardPopupView, CanvasView, messageText, deliveredItems, mailedItems, mailedContainer)
SCREEN(RewardPopupViewController, "RewardPopupView")

RewardPopupViewController::RewardPopupViewController(RewardPopupView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    view.deliveredItems->Attach(*this, &Tips(), ItemViewConfig::HideNewIcon);
    view.mailedItems->Attach(*this, &Tips(), ItemViewConfig::HideNewIcon);
}

void RewardPopupViewController::Setup(const std::string& message, metagame::ListedItems delivered,
                                      metagame::ListedItems mailed) {
    view_->messageText->SetKey(message);
    view_->messageText->SetVisible(!message.empty());
    view_->deliveredItems->SetVisible(!delivered.empty());
    view_->mailedContainer->SetActive(!mailed.empty());
    // Both have to fit on the screen; one alone has the room of both.
    if (delivered.empty()) {
        view_->mailedItems->maxRows = view_->deliveredItems->maxRows;
    } else if (!mailed.empty()) {
        view_->deliveredItems->maxRows = view_->mailedItems->maxRows;
    }
    view_->deliveredItems->Show(std::move(delivered));
    view_->mailedItems->Show(std::move(mailed));
}

}  // namespace ui
