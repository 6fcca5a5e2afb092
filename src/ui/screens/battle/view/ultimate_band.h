#pragma once

#include "engine/motion/figure.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/screens/battle/view/band.h"

namespace battle {
struct MatchHero;
}

namespace ui {

// The hero who casts an ultimate crosses the screen while time stands still.
class UltimateBand final : public Band {
public:
    Ref<AssetSpriteHandler> ground;
    Ref<Figure> figure;

    void Show(const battle::MatchHero& hero);
};

// The figure of that asset key, or a stranger's.
std::string GetHeroFigure(const std::string& assetKey);

}  // namespace ui
