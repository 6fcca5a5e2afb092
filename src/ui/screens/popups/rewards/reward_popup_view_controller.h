#pragma once

#include <string>
#include <vector>

#include "metagame/economy/items/iitem.h"
#include "metagame/social/mailbox/metagame_mailbox_cache.h"
#include "ui/framework/view_controller.h"

namespace foundation {
class SmartText;
}

namespace ui {

class ItemShelf;

class RewardPopupView final : public CanvasView {
public:
    Ref<foundation::SmartText> messageText;
    Ref<ItemShelf> deliveredItems, mailedItems;
    Ref<Node> mailedContainer;
};

// What the player has just got, and what waits in the mailbox instead. Screens open it through Rewards().
class RewardPopupViewController final : public ViewControllerOf<RewardPopupView> {
public:
    RewardPopupViewController(RewardPopupView& view, UIContext& context);

    using MailedRewards = std::vector<metagame::MetagameMailboxCache::Excess>;
    void Setup(const std::string& message, metagame::ListedItems delivered, MailedRewards mailed);
    // What has come out of chests since the popup was asked for.
    const metagame::ListedItems& FromChests() const { return fromChests_; }

private:
    void PresentImplementation() override { OpenChests(); }
    void OpenChests();
    void ShowDelivered();
    void ShowMailed();
    void TakeBackMailed();

    const float mostRows_, fewRows_;
    metagame::ListedItems delivered_, fromChests_;
    MailedRewards mailed_;
};

}  // namespace ui
