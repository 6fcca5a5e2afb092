/*
 * Shows one prize of a quest in either of two looks, a chest with a container for each state or
 * the item itself. The item's look is built on the chest's Setup and then hides the chest again.
 * Presses in the item's look run through OnPressed to the stored callback.
 */
#include "ui/screens/quests/rows/quest_prize_item.h"

#include "engine/motion/node_tweens.h"
#include "engine/views/element.h"

namespace ui {

ELEMENT(QuestPrizeItem, Widget, body, incompleteContainer, completeContainer, collectedContainer, chest, itemView,
        progressAmountText, lastPrizeScale, OnPressed)

void QuestPrizeItem::SetupForChest(int progressAmount, State state, std::function<void()> pressed, bool isLastPrize) {
    pressed_ = std::move(pressed);
    // An amount of 0 or less leaves the text empty.
    progressAmountText->SetText(progressAmount > 0 ? std::to_string(progressAmount) : "");
    incompleteContainer->SetActive(state == State::Incomplete);
    completeContainer->SetActive(state == State::Complete);
    collectedContainer->SetActive(state == State::Collected);
    itemView->SetVisible(false);
    const float scale = isLastPrize ? lastPrizeScale : 1;
    body->SetScale({scale, scale, 1});
    Rattle(state == State::Complete);
}

void QuestPrizeItem::SetupForItemView(int progressAmount, ItemView::Item item, State state,
                                      std::function<void()> pressed, bool isLastPrize) {
    // Passes Incomplete whatever the real state, so that nothing rattles and only one container is
    // left to hide. The real state appears below as a tick or a highlight.
    SetupForChest(progressAmount, State::Incomplete, std::move(pressed), isLastPrize);
    incompleteContainer->SetActive(false);
    // Has to follow SetupForChest, which hides the item view.
    itemView->SetVisible(true);
    const ItemViewConfig tick = state == State::Collected ? ItemViewConfig::IsSelected : ItemViewConfig::None;
    itemView->Setup(
        std::move(item), [this](const ItemView::Item&, ItemView&) { OnPressed(); }, {},
        ItemViewConfig::HideNewIcon | tick);
    itemView->SetHighlighted(state == State::Complete);
}

void QuestPrizeItem::OnPressed() {
    // A copy, as it may set this chest up anew.
    if (const auto pressed = pressed_) pressed();
}

void QuestPrizeItem::Rattle(bool rattles) {
    // The old sequence goes first and then the pose is reset, as a shake or jump cut short leaves
    // the chest tilted or off its place.
    sequenceTween_ = {};
    chest->SetEulerAngles({});
    chest->SetPosition({});
    if (!rattles) return;
    sequenceTween_ = Sequence(*this)
                         .Append(ShakeRotation(*chest, 1, {.strength = {0, 0, 12}}))
                         .Append(JumpTo(*chest, {}, 16, 1, 0.25f))
                         .Loops(Forever);
}

}  // namespace ui
