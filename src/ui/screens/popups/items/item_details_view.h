#pragma once

#include <cstdint>
#include <memory>

#include "engine/ui/widget.h"

namespace foundation {
class SmartText;
}
namespace metagame {
class IItem;
}

namespace ui {

class ItemView;

// An item in the spotlight: what it is, what it is for, and how many the player has.
class ItemDetailsView final : public engine::Widget {
public:
    engine::Ref<ItemView> itemView;
    engine::Ref<foundation::SmartText> nameText, categoryText, ownedText, descriptionText;

    void Setup(std::shared_ptr<metagame::IItem> item, std::int64_t ownedAmount) const;
    void ShowOwned(std::int64_t amount) const;
};

}  // namespace ui
