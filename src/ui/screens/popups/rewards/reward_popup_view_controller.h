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

private:
    void ShowMailed();
    void TakeBackMailed();

    bool hasDelivered_ = false;
    MailedRewards mailed_;
};

}  // namespace ui
