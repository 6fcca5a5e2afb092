#include "ui/screens/popups/rewards/reward_popup_view_controller.h"

#include <utility>

#include "metagame/economy/rewards/reward_enricher.h"
#include "ui/components/items/item_shelf.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(RewardPopupView, CanvasView, messageText, deliveredItems, mailedItems, mailedContainer)
SCREEN(RewardPopupViewController, "RewardPopupView")

RewardPopupViewController::RewardPopupViewController(RewardPopupView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    view.deliveredItems->Attach(*this, &Tips(), ItemViewConfig::HideNewIcon);
    view.mailedItems->Attach(*this, &Tips(), ItemViewConfig::HideNewIcon);
    AddCacheObserverCallback(Provider().MailboxCache(), &RewardPopupViewController::TakeBackMailed);
}

void RewardPopupViewController::Setup(const std::string& message, metagame::ListedItems delivered,
                                      MailedRewards mailed) {
    hasDelivered_ = !delivered.empty();
    mailed_ = std::move(mailed);
    view_->messageText->SetKey(message);
    view_->messageText->SetVisible(!message.empty());
    view_->deliveredItems->SetVisible(hasDelivered_);
    // Both have to fit on the screen; one alone has the room of both.
    if (!hasDelivered_) {
        view_->mailedItems->maxRows = view_->deliveredItems->maxRows;
    } else if (!mailed_.empty()) {
        view_->deliveredItems->maxRows = view_->mailedItems->maxRows;
    }
    view_->deliveredItems->Show(std::move(delivered));
    ShowMailed();
}

void RewardPopupViewController::ShowMailed() {
    std::vector<metagame::Reward> rewards;
    for (const auto& excess : mailed_) rewards.push_back(excess.What);
    view_->mailedContainer->SetActive(!mailed_.empty());
    view_->mailedItems->Show(
        metagame::RewardEnricher(Provider()).ToItems(rewards, {.Combine = true, .ApplyAvailabilityChecker = false}));
}

// The server may refuse what has brought them.
void RewardPopupViewController::TakeBackMailed() {
    const auto isGone = [this](const auto& excess) { return !Provider().MailboxCache().IsWaiting(excess); };
    if (std::erase_if(mailed_, isGone) == 0) return;
    if (mailed_.empty() && !hasDelivered_) return Close();
    ShowMailed();
}

}  // namespace ui
