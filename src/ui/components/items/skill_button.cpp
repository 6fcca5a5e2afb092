/*
 * Shows a skill in one of two states, open with its level or locked with the hero level that opens
 * it, and plays a burst of light for an unlock. SetSkill sets the whole look anew, so a button can
 * be used again for another skill. The light is separate: SetSkill neither starts nor stops it.
 */
#include "ui/components/items/skill_button.h"

#include "engine/motion/node_tweens.h"
#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"
#include "foundation/localization/game_localization_extensions.h"
#include "foundation/localization/localization_extensions.h"
#include "ui/components/assets/asset_keys.h"

namespace ui {

void SkillButton::SetSkill(int index, const SkillLook& skill, std::function<void(int)> callback) {
    // A skill at level 0 with UnlockLevel 20 is dimmed and shows the lock and the 20. With
    // ShowLevel off it looks open, and neither level is shown.
    const bool showsLock = skill.ShowLevel && skill.SkillLevel < 1;
    skillImage->SetSprite(GetSkillAssetKey(skill.SkillKey));
    skillImage->Image().SetAlpha(showsLock ? 0.2f : 1);
    skillName->SetText(foundation::ToLocalizedSkillName(skill.SkillKey, skill.SkillLevel));
    skillName->SetVisible(skill.ShowName);
    levelLabel->SetText(std::to_string(skill.SkillLevel));
    levelLabel->Owner().Parent()->SetActive(skill.ShowLevel && !showsLock);
    lockedLevelLabel->SetText(foundation::Localize("level_short_indicator", skill.UnlockLevel));
    lockedLevelLabel->SetVisible(showsLock);
    lockImage->SetActive(showsLock);
    ultimateLabel->SetActive(skill.IsUltimate);
    aaLabel->SetActive(skill.IsAutoAttack);
    newIcon->SetActive(skill.IsNew);
    click_ = callback ? OnClick().Subscribe([call = std::move(callback), index] { call(index); }) : Subscription();
    SetInteractable(skill.IsInteractable);
}

void SkillButton::StopUnlockSkill() {
    // Killing the tweens also cuts off the step that hides the light at the end, so it is hidden
    // here.
    Node& light = skillUnlockLight->Owner();
    KillTweens(light);
    light.SetActive(false);
}

void SkillButton::PlayUnlockSkill() {
    constexpr float Seconds = 1;
    Node& light = skillUnlockLight->Owner();
    // An earlier burst must end first, or its tweens would pull at the same scale, angle and
    // alpha.
    KillTweens(light);
    light.SetScale({0, 0, 1});
    light.SetEulerAngles({});
    skillUnlockLight->SetAlpha(1);
    light.SetActive(true);
    // Growing, turning and fading run together for one second; the light is hidden after that.
    Sequence(light)
        .Append(ScaleTo(light, 2.4f, Seconds))
        .Join(RotateTo(light, {0, 0, 90}, Seconds))
        .Join(FadeTo(*skillUnlockLight, 0, Seconds))
        .Call([&light] { light.SetActive(false); });
}

ELEMENT(SkillButton, BasicButton, skillImage, skillName, levelLabel, lockedLevelLabel, lockImage, ultimateLabel,
        aaLabel, newIcon, skillUnlockLight, badge)

}  // namespace ui
