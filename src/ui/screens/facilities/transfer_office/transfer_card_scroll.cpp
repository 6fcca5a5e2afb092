/*
 * Turns drags, wheel turns and calls by index into a glide that centres one card.
 */
#include "ui/screens/facilities/transfer_office/transfer_card_scroll.h"

#include <algorithm>
#include <cmath>

#include "engine/views/element.h"

namespace ui {

ELEMENT(TransferCardScroll, ListView)

float TransferCardScroll::Place() const {
    // Of three cards, a normalized 0.5 is place 1. The clamp cuts off overscroll.
    return CellCount() > 1 ? std::clamp(Normalized(), 0.0f, 1.0f) * static_cast<float>(CellCount() - 1) : 0;
}

int TransferCardScroll::CenteredCardIndex() const {
    return static_cast<int>(std::lround(Place()));
}

void TransferCardScroll::GoToTransferCard(int index) {
    StopMoving();
    // The check keeps the clamp's upper bound from falling below zero.
    if (CellCount() > 0) GlideTo(std::clamp(index, 0, CellCount() - 1), 0.15f, {.view = 0.5f, .cell = 0.5f});
}

bool TransferCardScroll::ShowsWhole(const Widget& element) const {
    const Rect view = Box().WorldBounds(), place = element.Box().WorldBounds();
    return place.x >= view.x && place.Max().x <= view.Max().x;
}

void TransferCardScroll::OnBeginDrag(const PointerEvent& event) {
    dragStart_ = Place();
    ListView::OnBeginDrag(event);
}

void TransferCardScroll::OnEndDrag(const PointerEvent& event) {
    // A short swipe is enough for the next card.
    constexpr float Lead = 0.4f;
    ListView::OnEndDrag(event);
    // Dragging from 1 to 1.15 gives 1.55 and goes to card 2; stopping at 1.05 gives 1.45 and
    // returns to 1.
    GoToTransferCard(static_cast<int>(std::lround(Place() + std::copysign(Lead, Place() - dragStart_))));
}

void TransferCardScroll::OnWheel(const PointerEvent& event) {
    if (!CanDrag()) return;
    turned_ += event.scroll.x - event.scroll.y;
    // Parts of 0.4 add up until the third passes 1 and moves one card.
    if (std::abs(turned_) < 1) return;
    GoToTransferCard(CenteredCardIndex() + (turned_ > 0 ? 1 : -1));
    turned_ = 0;
}

}  // namespace ui
