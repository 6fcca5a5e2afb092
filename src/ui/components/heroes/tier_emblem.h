#pragma once

#include <vector>

#include "metagame/heroes/tier_type.h"
#include "ui/components/assets/sprite_handlers.h"

namespace ui {

// Shows the first `count` of a row of stars, and the row itself only with at least one.
void ShowStars(Node& row, const std::vector<Ref<Node>>& stars, int count);
// One for each tier above A.
int CountTierStars(metagame::TierType tier);

// The emblem of a hero's tier, at any size.
class TierEmblem final : public Widget {
public:
    Ref<AssetSpriteHandler> tierImage;
    std::vector<Ref<Picture>> tierTint;
    Ref<Node> tierPlusDecoration, tierStarContainer, lightSweep;
    std::vector<Ref<Node>> tierStarImages;
    bool useStars = true;
    bool activateLightSweep = false;

    void Setup(metagame::TierType tier);
    void Shine() { lightSweep->SetActive(true); }
};

}  // namespace ui
