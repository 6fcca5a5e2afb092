#pragma once

#include "engine/motion/particles.h"
#include "metagame/heroes/portrait/metagame_portrait_config.h"
#include "metagame/heroes/portrait/portrait.h"
#include "ui/components/amounts/progress_bar_view.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/buttons/smart_button.h"

namespace ui {

class PortraitPrize final : public Widget {
public:
    Ref<foundation::SmartText> prizeText;
    Ref<AssetSpriteHandler> prizeTierImage;
    Ref<Particles> starParticles;
};

// The prizes of a portrait along a bar, one for each tier that its hero can reach.
class PortraitProgressionView final : public Widget {
public:
    Ref<ProgressBarView> progressBar;
    Ref<SmartButton> collectButton, infoButton;
    std::vector<Ref<PortraitPrize>> prizes;
    Color lockedTextColor, unlockedTextColor;

    void Show(const metagame::Portrait& portrait, std::int32_t rarity, const metagame::MetagamePortraitConfig& config);
    // On the prize that is in force.
    void PlayStars();

private:
    Ref<PortraitPrize> inForce_;
};

}  // namespace ui
