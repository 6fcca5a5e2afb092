#pragma once

#include "engine/ui/list_view.h"

namespace ui {

using namespace engine;

// A row of cards that comes to rest with one of them in the middle.
class TransferCardScroll final : public ListView {
public:
    int CenteredCardIndex() const;
    void GoToTransferCard(int index);
    // Whether nothing of an element of a card lies beyond an edge.
    bool ShowsWhole(const Widget& element) const;

    void OnBeginDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnWheel(const PointerEvent& event) override;

private:
    // In cards.
    float Place() const;

    float dragStart_ = 0;
    float turned_ = 0;  // a touchpad tells parts of a notch
};

}  // namespace ui
