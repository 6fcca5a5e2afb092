#include "ui/components/items/hero_button.h"

#include <algorithm>

#include "engine/views/element.h"
#include "foundation/localization/localization_extensions.h"
#include "metagame/heroes/hero/hero.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/colors.h"
#include "ui/components/heroes/tier_emblem.h"

namespace ui {

void HeroButton::SetHero(const metagame::Hero& hero, ItemViewConfig flags, std::function<void()> click,
                         std::function<void(BasicButtonHoldState)> hold) {
    heroKey_ = hero.HeroKey();
    heroRole1_ = hero.Role1();

    bgImage->SetSprite(GetTierBgAssetKey(hero));
    borderImage->SetSprite(GetTierBorderAssetKey(hero));
    heroImage->SetSprite(GetUIHeroAssetKey(hero));
    ShowFaction(hideFaction ? std::string() : GetFactionAssetKey(hero),
                Colors::Tier::GetColorByTierNumber(hero.TierNum()));

    const bool resonated = HasAny(flags, ItemViewConfig::UseResonatedLevel) && hero.IsResonated();
    amountText->SetText(foundation::Localize("level_indicator", resonated ? hero.Level() : hero.BaseLevel()));
    amountText->SetColor(resonated ? Colors::ResonatedLevelColor : Colors::NormalLevelColor);
    levelPlate->SetActive(HasAny(flags, ItemViewConfig::ShowLevel));

    ShowPips(CountTierStars(hero.Tier()));
    // Above the other marks, so that the frame of a selection does not cross it out.
    ShowMark(*visualRoot, newIcon_, "TileNew", hero.IsNew() && !HasAny(flags, ItemViewConfig::HideNewIcon));
    if (newIcon_) newIcon_->SetScale({textScale_, textScale_, 1});
    ShowMark(*marks, trialImage_, "TileTrial", hero.IsTrial());
    SetMessageText({});
    Listen(std::move(click), std::move(hold));
}

void HeroButton::FitTexts(float side) {
    // On a tile this large, the texts are just legible as the view files draw them.
    constexpr float LegibleSide = 140;
    textScale_ = std::clamp(LegibleSide / std::max(side, 1.0f), 0.84f, 1.2f);
    for (Node* tag : {levelPlate.Get(), newIcon_.Get()}) {
        if (tag) tag->SetScale({textScale_, textScale_, 1});
    }
}

ELEMENT(HeroButton, TileButton, levelPlate, hideFaction)

}  // namespace ui
