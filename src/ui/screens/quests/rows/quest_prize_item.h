#pragma once

#include <functional>

#include "engine/motion/tween.h"
#include "engine/ui/picture.h"
#include "foundation/ui/smart_text.h"
#include "ui/components/items/item_view.h"
#include "ui/screens/quests/common/quest_rules.h"

namespace ui {

// A prize that opens at some number of points: a chest, which rattles while it waits to be opened, or the item itself.
class QuestPrizeItem final : public Widget {
public:
    using State = PrizeState;

    Ref<Node> body, incompleteContainer, completeContainer, collectedContainer, chest;
    Ref<ItemView> itemView;
    Ref<foundation::SmartText> progressAmountText;
    float lastPrizeScale = 1;

    // An amount of 0 isn't shown.
    void SetupForChest(int progressAmount, State state, std::function<void()> pressed, bool isLastPrize);
    void SetupForItemView(int progressAmount, ItemView::Item item, State state, std::function<void()> pressed,
                          bool isLastPrize);
    void OnPressed();

private:
    void Rattle(bool rattles);

    std::function<void()> pressed_;
    OwnedTween sequenceTween_;
};

}  // namespace ui
