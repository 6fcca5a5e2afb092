#pragma once

#include "ui/components/buttons/basic_button.h"
#include "ui/components/items/item_view.h"

namespace ui {

// A place in a deal for a reward that the player picks. <DealSlotButton id="slots"/>
class DealSlotButton final : public BasicButton {
public:
    enum class State { Fixed, Add, Filled };

    Ref<ItemView> itemView;
    Ref<Node> emptyLook, swapMark;

    State GetState() const { return state_; }
    void SetStateToAdd() { SetState(State::Add); }
    void SetStateToGear(ItemView::Item item, bool canSwap);
    void SetClickedCallback(std::function<void(State)> clicked);

private:
    void SetState(State state);

    State state_ = State::Add;
    Subscription click_;
};

}  // namespace ui
