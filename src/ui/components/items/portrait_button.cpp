/*
 * Dresses one card for one hero, in two steps: Setup only stores the lock and new-icon choices,
 * and SetHero applies them along with the pictures, name and colours. Calling Setup afterwards
 * therefore changes nothing until the next SetHero. Badges are set separately and may come before
 * or after.
 */
#include "ui/components/items/portrait_button.h"

#include "engine/views/element.h"
#include "foundation/localization/game_localization_extensions.h"
#include "metagame/heroes/hero/hero.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/colors.h"

namespace ui {

void PortraitButton::Setup(bool isLocked, bool hideNewIcon) {
    isLocked_ = isLocked;
    hideNewIcon_ = hideNewIcon;
}

void PortraitButton::SetHero(const metagame::Hero& hero, std::function<void()> callback) {
    heroImage->SetSprite(GetUIPortraitAssetKey(hero));
    factionImage->SetSprite(GetFactionAssetKey(hero));
    cardBackgroundImage->SetSprite(GetFactionPortraitBackgroundAssetKey(hero));

    const Color color = Colors::Portrait::GetColorByFaction(hero.Faction());
    cardBorderImage->SetColor(color);
    heroName->SetText(foundation::ToLocalizedHeroName(hero.HeroKey()));
    heroName->SetColor(color);
    heroName->SetOutlineColor(Colors::Portrait::GetOutlineColorByFaction(hero.Faction()));

    newIcon->SetActive(hero.IsNew() && !hideNewIcon_);
    lockedOverlay->SetActive(isLocked_);
    // The null material matters as much as the named one: a card that is used again for an
    // unlocked hero must lose the locked look.
    const MaterialRef material = isLocked_ ? Material::Named("locked") : nullptr;
    heroImage->Image().SetMaterial(material);
    cardBackgroundImage->Image().SetMaterial(material);
    // Replacing the subscription keeps a reused card from still reporting its former hero. A
    // locked card gets its callback too, so the receiver has to deal with that case.
    click_ = callback ? OnClick().Subscribe(std::move(callback)) : Subscription();
}

void PortraitButton::SetNotificationBadges(const std::vector<metagame::BadgeType>& types, const std::string& heroKey) {
    std::vector<BadgeDot::BadgePair> pairs;
    for (const metagame::BadgeType type : types) pairs.push_back({type, heroKey});
    badge->SetNotificationBadgeTypes(std::move(pairs));
}

ELEMENT(PortraitButton, BasicButton, heroImage, factionImage, cardBackgroundImage, cardBorderImage, heroName, newIcon,
        lockedOverlay, badge)

}  // namespace ui
