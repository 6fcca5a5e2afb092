#include "ui/screens/heroes/level_up/hero_level_up_popups.h"

#include <algorithm>

#include "foundation/audio/events.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/sound.h"
#include "ui/framework/screen.h"
#include "ui/screens/heroes/common/skill_texts.h"
#include "ui/screens/heroes/level_up/level_up_rules.h"

namespace ui {

namespace {

void ShowChangedSkill(SkillButton& button, const metagame::MetagameSkill& skill, bool isNew, TipRegister& tips) {
    SkillLook look = ToSkillLook(skill);
    look.ShowName = true;
    look.IsNew = isNew;
    button.SetSkill(skill.Slot, look);
    tips.AddTitledMessageTip(GetSkillTitle(skill), GetSkillDescription(skill), button);
}

}  // namespace

ELEMENT(HeroLevelUpCostsInfo, Widget, costBar)
ELEMENT(SkillChangeView, Widget, skillHeaderText, skillButton1, skillButton2, skillArrow)
ELEMENT(StatChangeRow, Widget, oldValue, newValue)
ELEMENT(HeroLevelUpConfirmPopupView, CanvasView, hero3d, levelLabel, powerLabel, skillChange, costsInfo, confirmButton)
ELEMENT(HeroLevelUpStatsPopupView, CanvasView, hero3d, power, level, attack, defense, skillChange)
SCREEN(HeroLevelUpConfirmPopupViewController, "HeroLevelUpConfirmPopupView")
SCREEN(HeroLevelUpStatsPopupViewController, "HeroLevelUpStatsPopupView")

void HeroLevelUpCostsInfo::SetupCurrencies(const metagame::Hero& hero, Controller& screen) {
    namespace Currencies = metagame::Currencies;
    const auto costs = screen.Provider().ConfigCache().HeroConfig().GetLevelUpCost(hero.BaseLevel());
    std::vector<CostBarView::CostData> shown;
    for (const std::string_view type : {Currencies::Soft, Currencies::HeroExp, Currencies::Dust}) {
        const auto cost = std::ranges::find(costs, type, &metagame::Currency::Type);
        if (cost != costs.end())
            shown.push_back({screen.Provider().CurrenciesCache().GetCurrencyAmount(type), cost->Clone()});
    }
    costBar->Setup(shown, screen.TipRegister());
}

void SkillChangeView::Setup(const std::optional<metagame::MetagameSkill>& skill, TipRegister& tips) {
    SetVisible(skill.has_value());
    if (!skill) return;
    const bool isNew = skill->Level == 1;
    skillHeaderText->SetKey(isNew ? "unlock_skill" : "level_up_skill");
    ShowChangedSkill(*skillButton2, *skill, isNew, tips);
    skillButton1->SetVisible(!isNew);
    skillArrow->SetActive(!isNew);
    if (isNew) return;
    metagame::MetagameSkill before = *skill;
    --before.Level;
    ShowChangedSkill(*skillButton1, before, false, tips);
}

HeroLevelUpConfirmPopupViewController::HeroLevelUpConfirmPopupViewController(HeroLevelUpConfirmPopupView& view,
                                                                             UIContext& context)
    : ViewControllerOf(view, context) {
    OnClick(view.confirmButton, [this] { Answer(true); });
}

void HeroLevelUpConfirmPopupViewController::Setup(const metagame::Hero& hero, const metagame::Hero& raised) {
    view_->hero3d->Set3dAsset(ToHeroUIAssetName(hero));
    view_->levelLabel->SetKey("level_short_indicator", raised.Level());
    view_->powerLabel->SetText("+" + std::to_string(raised.Power() - hero.Power()));
    view_->skillChange->Setup(FindChangedSkill(hero, raised), TipRegister());
    view_->costsInfo->SetupCurrencies(hero, *this);
}

void StatChangeRow::Show(std::int64_t before, std::int64_t after) {
    oldValue->SetText(std::to_string(before));
    newValue->SetText(std::to_string(after));
}

void HeroLevelUpStatsPopupViewController::Setup(const metagame::Hero& hero, const metagame::Hero& raised) {
    view_->hero3d->Set3dAsset(ToHeroUIAssetName(hero));
    view_->hero3d->HeroUI()->PlayLevelUp();
    PlaySound(foundation::EVENTS::PLAY_SFX_GENERIC_CELEBRATION_POPUP_IN);
    view_->power->Show(hero.Power(), raised.Power());
    view_->level->Show(hero.Level(), raised.Level());
    view_->attack->Show(hero.PowerATK(), raised.PowerATK());
    view_->defense->Show(hero.PowerDEF(), raised.PowerDEF());
    view_->skillChange->Setup(FindChangedSkill(hero, raised), TipRegister());
}

}  // namespace ui
