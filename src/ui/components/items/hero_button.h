#pragma once

#include <functional>
#include <string>

#include "ui/components/items/item_view_config.h"
#include "ui/components/items/tile_button.h"

namespace metagame {
class Hero;
}

namespace ui {

// The tile of a hero.
class HeroButton final : public TileButton {
public:
    bool hideFaction = false;

    // Leaves nothing of the hero shown before.
    void SetHero(const metagame::Hero& hero, ItemViewConfig flags, std::function<void()> click = {},
                 std::function<void(BasicButtonHoldState)> hold = {});

    const std::string& HeroKey() const { return heroKey_; }
    const std::string& HeroRole1() const { return heroRole1_; }

private:
    std::string heroKey_, heroRole1_;
    Ref<Node> newIcon_, trialImage_;
};

}  // namespace ui
