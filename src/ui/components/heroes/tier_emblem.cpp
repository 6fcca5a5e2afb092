/*
 * Dresses the emblem from the tier alone: tint, corner decoration, picture and stars. Setup sets
 * each of these anew, so one emblem can be reused for another tier.
 */
#include "ui/components/heroes/tier_emblem.h"

#include <algorithm>

#include "engine/views/element.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/colors.h"

namespace ui {

void ShowStars(Node& row, const std::vector<Ref<Node>>& stars, int count) {
    row.SetActive(count > 0);
    // A count beyond the row lights all its stars, and zero or less lights none.
    for (int index = 0; const auto& star : stars) star->SetActive(index++ < count);
}

int CountTierStars(metagame::TierType tier) {
    // Tiers below A would come out negative and are raised to 0.
    return std::max(static_cast<int>(tier) - static_cast<int>(metagame::TierType::A), 0);
}

void TierEmblem::Setup(metagame::TierType tier) {
    const Color color = Colors::Tier::GetColorByTierNumber(static_cast<int>(tier));
    for (const auto& image : tierTint) image->SetColor(color);
    tierPlusDecoration->SetActive(GetTierCornerVisible(tier));
    tierImage->SetSprite(metagame::ToTierAsset(metagame::ToInitialTier(tier)));
    ShowStars(*tierStarContainer, tierStarImages, useStars ? CountTierStars(tier) : 0);
    // Also ends a sweep begun by Shine, unless activateLightSweep is set.
    lightSweep->SetActive(activateLightSweep);
}

ELEMENT(TierEmblem, Widget, tierImage, tierTint, tierPlusDecoration, tierStarContainer, lightSweep, tierStarImages,
        useStars, activateLightSweep)

}  // namespace ui
