#include "ui/screens/battle/view/ultimate_band.h"

#include "battle/simulation/match/match.h"
#include "engine/motion/figure_model.h"
#include "engine/motion/node_tweens.h"
#include "engine/views/element.h"
#include "ui/components/assets/asset_keys.h"

namespace ui {

ELEMENT(UltimateBand, Widget, ground, figure, words)

std::string GetHeroFigure(const std::string& assetKey) {
    return FindFigure(assetKey).empty() ? "hero_fallback" : assetKey;
}

void UltimateBand::Show(const battle::MatchHero& hero) {
    ground->SetSprite(GetFactionPortraitBackgroundAssetKey(hero));
    figure->SetKey(GetHeroFigure(hero.AssetKey.value_or("")));
    figure->Player().Play("attack");
    SetVisible(true);
    KillTweens(Owner());
    Owner().SetScale({1, 0, 1});
    ScaleTo(Owner(), 1, 0.14f).Ease(Ease::OutBack).Unscaled();
    const auto enter = [](Node& node, float from, float to) {
        KillTweens(node);
        node.SetPosition({from, node.Position().y, 0});
        MoveXTo(node, to, 0.28f).Ease(Ease::OutBack).Unscaled();
    };
    enter(figure->Owner(), -900, -250);
    enter(*words, 900, 190);
}

void UltimateBand::Hide() {
    KillTweens(Owner());
    ScaleTo(Owner(), Vec3(1, 0, 1), 0.12f).Unscaled().OnComplete([this] { SetVisible(false); });
}

}  // namespace ui
