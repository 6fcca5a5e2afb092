#pragma once

#include <string>

#include "metagame/economy/items/iitem.h"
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

    void Setup(const std::string& message, metagame::ListedItems delivered, metagame::ListedItems mailed);
};

}  // namespace ui
