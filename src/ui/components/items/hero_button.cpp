#include "ui/components/items/hero_button.h"

#include "engine/views/element.h"
#include "foundation/localization/localization_extensions.h"
#include "metagame/heroes/hero/hero.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/colors.h"
#include "ui/components/heroes/tier_emblem.h"

namespace ui {

void HeroButton::SetHero(const metagame::Hero& hero, ItemViewConfig flags, std::function<void()> click,
                         std::function<void(BasicButtonHoldState)> hold) {
    namespace Colors = Colors;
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
    amountText->SetVisible(HasAny(flags, ItemViewConfig::ShowLevel));
    textBg->SetVisible(amountText->IsVisible());

    ShowPips(CountTierStars(hero.Tier()));
    ShowMark(*marks, newIcon_, "TileNew", hero.IsNew() && !HasAny(flags, ItemViewConfig::HideNewIcon));
    ShowMark(*marks, trialImage_, "TileTrial", hero.IsTrial());
    SetMessageText({});
    Listen(std::move(click), std::move(hold));
}

ELEMENT(HeroButton, TileButton, hideFaction)

}  // namespace ui
