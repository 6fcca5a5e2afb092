/*
 * Writes a hero's facts into three small widgets: title and tier, emblems, and figures. Each Show
 * sets its labels and pictures from the hero it is given and keeps no copy of it. The emblems and
 * figures also register their tips, which all go through AddFactTip and so share one position and
 * gap. The two colour functions at the end are used here and are open to other screens.
 */
#include "ui/screens/heroes/common/hero_facts.h"

#include <fmt/format.h>

#include "engine/views/element.h"
#include "foundation/localization/game_localization_extensions.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/colors.h"
#include "ui/framework/tips/tip_register.h"

namespace ui {

namespace {

using foundation::Localize;

constexpr float FactTipSpace = 20;

// Both arguments are localization keys and not finished text; the result is the two translations
// with a colon between them.
std::string Labelled(std::string_view labelKey, std::string_view textKey) {
    return fmt::format("{}: {}", Localize(labelKey), Localize(textKey));
}

// The message may be a bare localization key, as for the faction, or text already put together by
// Labelled.
void AddFactTip(TipRegister& tips, std::string message, Widget& control) {
    tips.AddMessageTip(std::move(message), control, TipPosition::Top, FactTipSpace);
}

}  // namespace

// The names listed are members of the classes in the header, so renaming one there means renaming
// it here.
ELEMENT(HeroRank, Widget, shortDescLabel, tierLabel, tierEmblem)
ELEMENT(HeroEmblems, Widget, factionImage, typeImage, roleImages, withClass)
ELEMENT(HeroFigures, Widget, atkLabel, defLabel, targetLabel, atkImage, defImage, targetImage)

void HeroRank::Show(const metagame::Hero& hero) {
    shortDescLabel->SetText(foundation::ToLocalizedHeroTitle(hero.HeroKey()));
    tierLabel->SetText(foundation::ToLocalizedTierName(hero.TierNum()));
    tierLabel->SetColor(GetTierTextColor(hero.Tier()));
    tierEmblem->Setup(hero.Tier());
}

void HeroEmblems::Show(const metagame::Hero& hero, TipRegister& tips) {
    factionImage->SetSprite(GetFactionAssetKey(hero));
    typeImage->SetSprite(GetTypeAssetKey(hero));
    AddFactTip(tips, GetFactionLocalizationKey(hero), *factionImage);
    AddFactTip(tips, GetTypeDescriptionLocalizationKey(hero), *typeImage);

    // The key of such an icon is that of its name too.
    struct Role {
        std::string Key;
        std::string_view Label;
    };
    // The order of the pushes decides which picture a role gets. A class of "none" counts as no
    // class, and an empty role leaves no gap: without a class and a first role, the second role
    // takes the first place.
    std::vector<Role> roles;
    if (withClass && !hero.Class().empty() && hero.Class() != "none")
        roles.push_back({GetClassAssetKey(hero), "class_label"});
    if (!hero.Role1().empty()) roles.push_back({GetRole1AssetKey(hero), "primary_role_label"});
    if (!hero.Role2().empty()) roles.push_back({GetRole2AssetKey(hero), "secondary_role_label"});
    // Runs over the pictures, not the roles. With three pictures and two roles the third is
    // hidden; with two pictures and three roles the last role is not shown.
    for (std::size_t i = 0; i < roleImages.size(); ++i) {
        // The icon's parent is switched on and off as a whole and also carries the tip, so each
        // role image needs a parent with a Picture on it.
        Node& ground = *roleImages[i]->Owner().Parent();
        ground.SetActive(i < roles.size());
        if (i >= roles.size()) continue;
        roleImages[i]->SetSprite(roles[i].Key);
        AddFactTip(tips, Labelled(roles[i].Label, roles[i].Key), *ground.Get<Picture>());
    }
}

void HeroFigures::Show(const metagame::Hero& hero, TipRegister& tips) {
    atkLabel->SetText(foundation::ToMiddleNumber(hero.Attributes().VisualDPS()));
    defLabel->SetText(foundation::ToMiddleNumber(hero.Attributes().VisualDefense()));
    atkLabel->SetColor(GetLevelColor(hero));
    defLabel->SetColor(GetLevelColor(hero));
    targetLabel->SetKey(GetTargetLocalizationKey(hero));
    AddFactTip(tips, "stats_description_dps", *atkImage);
    AddFactTip(tips, "stats_description_hps", *defImage);
    AddFactTip(tips, Labelled("target", GetTargetDescLocalizationKey(hero)), *targetImage);
}

Color GetTierTextColor(metagame::TierType tier) {
    // Moves each channel 40% of the way to white: 0.5 becomes 0.7, 0 becomes 0.4, and 1 stays. The
    // enum's value serves as the tier number.
    return Lerp(Colors::Tier::GetColorByTierNumber(static_cast<std::int32_t>(tier)), Color{1, 1, 1, 1}, 0.4f);
}

Color GetLevelColor(const metagame::Hero& hero) {
    return hero.IsResonated() ? Colors::ResonatedLevelColor : Colors::NormalLevelColor;
}

}  // namespace ui
