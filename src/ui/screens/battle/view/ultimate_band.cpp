/*
 * Dresses a band for the hero who casts: a background by faction and the hero's figure, or a
 * fallback where no figure is found, playing its attack.
 */
#include "ui/screens/battle/view/ultimate_band.h"

#include "battle/simulation/match/match.h"
#include "engine/motion/figure_model.h"
#include "engine/views/element.h"
#include "ui/components/assets/asset_keys.h"

namespace ui {

ELEMENT(UltimateBand, Band, ground, figure)

std::string GetHeroFigure(const std::string& assetKey) {
    return FindFigure(assetKey).empty() ? "hero_fallback" : assetKey;
}

void UltimateBand::Show(const battle::MatchHero& hero) {
    ground->SetSprite(GetFactionPortraitBackgroundAssetKey(hero));
    figure->SetKey(GetHeroFigure(hero.AssetKey.value_or("")));
    // The figure has to be chosen before its player is asked for the attack.
    figure->Player().Play("attack");
    Open();
}

}  // namespace ui
