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
    Ref<Node> levelPlate;
    bool hideFaction = false;

    // Leaves nothing of the hero shown before.
    void SetHero(const metagame::Hero& hero, ItemViewConfig flags, std::function<void()> click = {},
                 std::function<void(BasicButtonHoldState)> hold = {});

    // How large it is seen. The texts of a small tile take more of it, so that they can still be read.
    void FitTexts(float side);
    void OnResized() override { FitTexts(Box().Width()); }

    const std::string& HeroKey() const { return heroKey_; }
    const std::string& HeroRole1() const { return heroRole1_; }

private:
    std::string heroKey_, heroRole1_;
    Ref<Node> newIcon_, trialImage_;
    float textScale_ = 1;
};

}  // namespace ui
