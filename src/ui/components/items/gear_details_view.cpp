#include "ui/components/items/gear_details_view.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <string>

#include "engine/views/element.h"
#include "foundation/localization/game_localization_extensions.h"
#include "foundation/localization/localization_extensions.h"
#include "foundation/ui/smart_text.h"
#include "foundation/util/number_signs.h"
#include "metagame/economy/items/items.h"
#include "metagame/heroes/gear/gear.h"
#include "metagame/heroes/hero/stats.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/colors.h"
#include "ui/components/items/item_view.h"
#include "ui/framework/tips/tip_register.h"

namespace ui {

namespace {

constexpr std::string_view GearBonusColor = "#56BDFC";

struct AttributeInfo {
    float Value, BaseValue;
    std::string_view Stat;
};

std::vector<AttributeInfo> GetAttributeInfos(const metagame::GearAttributes& attributes) {
    std::vector<AttributeInfo> infos;
    for (std::size_t stat = 0; stat < attributes.StatsCount(); ++stat) {
        if (attributes.GetStat(stat) <= 0) continue;
        infos.push_back({static_cast<float>(attributes.GetStatPercent(stat)) / 100, attributes.GetBaseStat(stat),
                         metagame::Stats::GetNameOnGear(stat)});
    }
    return infos;
}

std::string ToAttributeLine(const AttributeInfo& info) {
    std::string line = foundation::ToLocalizedStatShortName(info.Stat) + ": " + ToTenths(info.BaseValue);
    const float bonus = info.Value - info.BaseValue;
    if (std::abs(bonus) > 1e-6f * std::abs(info.Value))
        line += fmt::format("<color={}>+{}</color>", GearBonusColor, ToTenths(bonus));
    return line;
}

}  // namespace

std::string ToTenths(float value) {
    std::string text = fmt::format("{:.{}f}", value, value < 100 ? 1 : 0);
    if (text.ends_with(".0")) text.resize(text.size() - 2);
    std::ranges::replace(text, '.', foundation::NumberSigns::Current().Decimal);
    return text;
}

ELEMENT(GearDetailsView, Widget, itemView, nameText, tierPlate, tierText, powerText, factionText, descriptionText,
        factionAttributeDescText, typeTexts, attributeTexts, typeImage, factionImage, searchButton, factionContainer,
        factionAttributeContainer, OnSearch)

void GearDetailsView::Setup(std::shared_ptr<metagame::Gear> gear, TipRegister& tips,
                            const metagame::MetagameGearConfig& gearConfig) {
    const auto tier = static_cast<std::int32_t>(gear->Tier());
    nameText->SetKey(metagame::GetNameLocalizationKey(*gear));
    tierText->SetText(foundation::ToLocalizedTierName(tier));
    tierPlate->SetColor(Colors::Tier::GetColorByTierNumber(tier));
    powerText->SetText(foundation::ToLongNumber(gear->Power()));
    descriptionText->SetKey(metagame::GetDescriptionLocalizationKey(*gear));
    for (const auto& text : typeTexts) text->SetKey(gear->GetHeroTypeLocalizationKey());
    typeImage->SetSprite(gear->GetHeroTypeAssetKey());
    tips.AddIconMessageTip(gear->GetHeroTypeDescriptionLocalizationKey(), gear->GetHeroTypeAssetKey(), *typeImage,
                           true);
    ShowAttributes(*gear, tips);
    ShowFaction(*gear, tips, gearConfig);

    searchClicked_ = {};
    searchButton->SetVisible(false);
    itemView->Setup(gear, {}, {}, gear->HasFactionBonus() ? ItemViewConfig::ShowFactionGlow : ItemViewConfig::None);
    itemView->SetInteractable(false);
}

void GearDetailsView::ShowAttributes(const metagame::Gear& gear, TipRegister& tips) const {
    const std::vector<AttributeInfo> infos = GetAttributeInfos(gear.Attributes());
    for (std::size_t i = 0; i < attributeTexts.size(); ++i) {
        foundation::SmartText& line = *attributeTexts[i];
        line.SetVisible(i < infos.size());
        if (i >= infos.size()) continue;
        line.SetText(ToAttributeLine(infos[i]));
        tips.AddMessageTip(foundation::ToLocalizedStatDescription(infos[i].Stat), line, TipPosition::Top, 20);
    }
}

void GearDetailsView::ShowFaction(const metagame::Gear& gear, TipRegister& tips,
                                  const metagame::MetagameGearConfig& gearConfig) const {
    factionContainer->SetActive(gear.HasFaction());
    factionAttributeContainer->SetActive(gear.HasFaction());
    factionImage->SetSprite(gear.GetFactionAssetKey());
    if (!gear.HasFaction()) return;
    factionText->SetKey(gear.GetFactionLocalizationKey());
    tips.AddIconMessageTip(gear.GetFactionDescriptionLocalizationKey(), gear.GetFactionAssetKey(), *factionImage, true);
    const std::string rule = foundation::Localize("equipment_faction_bonus_desc", gearConfig.PercentFactionBonus,
                                                  foundation::Localize(gear.GetFactionLocalizationKey()));
    factionAttributeDescText->SetText(
        fmt::format("<color={}>{}</color>", gear.HasFactionBonus() ? GearBonusColor : "#FFFFFF80", rule));
}

void GearDetailsView::SetupSearchButton(std::function<void()> onSearchClicked) {
    searchClicked_ = std::move(onSearchClicked);
    searchButton->SetVisible(true);
}

void GearDetailsView::OnSearch() {
    if (const auto clicked = searchClicked_) clicked();
}

}  // namespace ui
