/*
 * Shows delivered rewards and those held in the mailbox on two shelves that share the room of one
 * screen. Setup stores both lists, draws them and then looks for chest contents; afterwards the
 * caches drive it. Gear changes can add chest items, which the caller reads through FromChests
 * after the popup has closed, and mailbox changes can remove mailed ones.
 */
#include "ui/screens/popups/rewards/reward_popup_view_controller.h"

#include <utility>

#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "ui/components/items/item_shelf.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(RewardPopupView, CanvasView, messageText, deliveredItems, mailedItems, mailedContainer)
SCREEN(RewardPopupViewController, "RewardPopupView")

RewardPopupViewController::RewardPopupViewController(RewardPopupView& view, UIContext& context)
    : ViewControllerOf(view, context), mostRows_(view.deliveredItems->maxRows), fewRows_(view.mailedItems->maxRows) {
    view.deliveredItems->Attach(*this, &Tips(), ItemViewConfig::HideNewIcon);
    view.mailedItems->Attach(*this, &Tips(), ItemViewConfig::HideNewIcon);
    AddCacheObserverCallback(Provider().MailboxCache(), &RewardPopupViewController::TakeBackMailed);
    AddCacheObserverCallback(Provider().GearCache(), &RewardPopupViewController::OpenChests);
}

void RewardPopupViewController::Setup(const std::string& message, metagame::ListedItems delivered,
                                      MailedRewards mailed) {
    delivered_ = std::move(delivered);
    mailed_ = std::move(mailed);
    view_->messageText->SetKey(message);
    view_->messageText->SetVisible(!message.empty());
    // This comes before ShowMailed because it also sets the row limit of the mailed shelf.
    ShowDelivered();
    ShowMailed();
    OpenChests();
}

// The server may answer while the popup is open. When it is late, another popup tells.
void RewardPopupViewController::OpenChests() {
    const metagame::ListedItems found = metagame::RewardEnricher(Provider()).OpenChests(delivered_, true);
    if (found.empty()) return;
    // Collected over all calls, since chests may be opened in several rounds while the popup is
    // up.
    fromChests_.insert(fromChests_.end(), found.begin(), found.end());
    ShowDelivered();
}

void RewardPopupViewController::ShowDelivered() {
    view_->deliveredItems->SetVisible(!delivered_.empty());
    // Both have to fit on the screen; one alone has the room of both. Of a third row the beginning is seen.
    constexpr float RowsAboveMailed = 2.2f;
    // With both lists filled the shelves get 2.2 rows and fewRows_; a list that is alone gets
    // mostRows_. Both limits were read from the view in the constructor, before this line
    // overwrites them.
    view_->deliveredItems->maxRows = mailed_.empty() ? mostRows_ : RowsAboveMailed;
    view_->mailedItems->maxRows = delivered_.empty() ? mostRows_ : fewRows_;
    view_->deliveredItems->Show(delivered_);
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
    // When nothing was erased the shelf is left as it is, so other mailbox changes cause no
    // redraw.
    if (std::erase_if(mailed_, isGone) == 0) return;
    // If the last mailed reward goes and nothing was delivered, the popup would be empty, so it
    // closes. With something delivered it stays, and ShowMailed hides the mailed part.
    if (mailed_.empty() && delivered_.empty()) return Close();
    ShowMailed();
}

}  // namespace ui
