#pragma once

#include <functional>
#include <memory>
#include <span>
#include <string_view>

#include "metagame/framework/badges/badge_type.h"
#include "ui/components/buttons/basic_button.h"
#include "ui/components/input/action_onboarding.h"
#include "ui/components/items/item_view_config.h"
#include "ui/components/items/tile_marks.h"
#include "ui/framework/forward.h"

namespace metagame {
struct Reward;
}

namespace ui {

class HeroButton;
class ItemButton;
class TileButton;
class TipRegister;

// The tile of anything that a player can own or win, heroes included. One call fills it, and a press tells what it is:
//
//     <ItemView id="prize" size="160"/>        prize->Show(reward, Context());
//
// It passes on the clicks and holds of the button in it as its own.
class ItemView final : public Button {
public:
    using Item = std::shared_ptr<metagame::IItem>;
    using PressCallback = std::function<void(Item, ItemView&)>;
    using HoldCallback = std::function<void(Item, ItemView&, BasicButtonHoldState)>;

    Ref<Node> layers;
    // Every press, for the tutorial.
    ActionOnboarding<> OnSelect;

    // Each leaves nothing of what was shown before. Without an item the tile is empty.
    void Show(Item item, ITipShower& tips, ItemViewConfig flags = ItemViewConfig::HideNewIcon);
    void Show(const metagame::Reward& reward, UIContext& context, ItemViewConfig flags = ItemViewConfig::HideNewIcon);
    // For a tile whose press means something else.
    void Setup(Item item, PressCallback onItemPressed = {}, HoldCallback onItemHold = {},
               ItemViewConfig flags = ItemViewConfig::None, metagame::BadgeType badgeType = metagame::BadgeType::None);

    const Item& GetItem() const { return item_; }
    // Lets a press tell about the present item, beside whatever else it does.
    void SetTipRegister(TipRegister& tipRegister);
    // The same, with a title above the tile only for these types.
    void SetTipRegister(TipRegister& tipRegister, std::span<const std::string_view> titledTypes);

    // These come after the item.
    void SetHighlighted(bool isHighlighted);
    void SetVipBadgeActive(bool active) { ShowMark(*layers, vipBadge_, "TileVip", active); }
    void SetMessageText(std::string_view message);

    void SetInteractable(bool interactable) override;
    void OnCreated() override {}
    void OnResized() override;

private:
    template <class T>
    T& Use(Ref<T>& button);

    // Each is made when it is first needed.
    Ref<HeroButton> heroButton_;
    Ref<ItemButton> itemButton_;
    Ref<Node> vipBadge_, doubleBadge_, highlight_;
    Ref<TileButton> shown_;
    Item item_;
};

}  // namespace ui
