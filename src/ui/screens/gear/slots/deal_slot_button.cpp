/*
 * Switches a deal's slot between its empty look and an item, and reports clicks together with the
 * slot's state.
 */
#include "ui/screens/gear/slots/deal_slot_button.h"

#include "engine/views/element.h"

namespace ui {

ELEMENT(DealSlotButton, BasicButton, itemView, emptyLook, swapMark)

void DealSlotButton::SetStateToGear(ItemView::Item item, bool canSwap) {
    SetState(canSwap ? State::Filled : State::Fixed);
    itemView->Setup(std::move(item));
}

void DealSlotButton::SetClickedCallback(std::function<void(State)> clicked) {
    click_ = OnClick().Subscribe([this, call = std::move(clicked)] {
        // state_ is read at the click, so the callback gets the state of that moment.
        if (call) call(state_);
    });
}

void DealSlotButton::SetState(State state) {
    state_ = state;
    itemView->SetVisible(state != State::Add);
    emptyLook->SetActive(state == State::Add);
    swapMark->SetActive(state == State::Filled);
}

}  // namespace ui
