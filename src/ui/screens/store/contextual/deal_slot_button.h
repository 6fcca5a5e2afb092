#pragma once

#include "ui/components/buttons/basic_button.h"
#include "ui/framework/forward.h"

namespace ui {

class ItemView;

// One of a deal's rewards, or the place of one that is still to be chosen.
class DealSlotButton final : public BasicButton {
public:
    Ref<ItemView> itemView;
    Ref<Node> emptyLook, swapMark;

    void SetStateToAdd() { SetStateToGear(nullptr, false); }
    void SetStateToGear(std::shared_ptr<metagame::IItem> item, bool canSwap);
};

}  // namespace ui
