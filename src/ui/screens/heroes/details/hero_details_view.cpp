/*
 * Fills the hero podium from a hero snapshot and plays the animations that go with changes to it.
 * SetupHero is the way in: it stores the hero, the player's records and the present tab's content,
 * and the other methods read that state, so it has to run before pagination, tabs or feedback are
 * used. It tells a refresh of the same hero, where running animations go on, from a switch to
 * another hero, where they are stopped and the wings slide in anew. The level-up and gear feedback
 * compares the stored hero with the strength it had before.
 */
#include "ui/screens/heroes/details/hero_details_view.h"

#include <algorithm>

#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"
#include "foundation/localization/game_localization_extensions.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/heroes/empty_id.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/colors.h"
#include "ui/components/sound.h"
#include "ui/framework/tips/tip_register.h"
#include "ui/screens/heroes/common/skill_texts.h"

namespace ui {

namespace {

// How far from its resting place a wing waits while hidden: the left one at -600, the right one at
// 600.
constexpr float WingsAway = 600;

}  // namespace

ELEMENT(HeroWings, Widget, leftWing, rightWing)
ELEMENT(HeroDetailsView, CanvasView, backgroundImage, hero3d, heroGlowImage, powerBgImage, nameLabel, levelLabel,
        levelUpWarning, descriptionLabel, powerLabel, rank, emblems, figures, tabBarView, gearWings, skillWings,
        gearButtons, skillButtons, previousButton, nextButton, levelUpButton, equipGearButton, removeGearButton,
        backButton, resetButton, infoButton, trialInfoButton, costsInfo, ownedContainer, levelUpContainer,
        trialContainer, trialCountdown, progressionContainer, levelUpInfoFeedbacksPool)

void HeroWings::SlideIn() {
    // Only a hidden pair is put outside first. A pair that is still sliding out is visible, so it
    // turns round from where it stands instead of jumping.
    if (!IsVisible()) {
        leftWing->SetAnchoredPosition({-WingsAway, 0});
        rightWing->SetAnchoredPosition({WingsAway, 0});
        SetVisible(true);
    }
    slide_ = MoveTo(0);
}

void HeroWings::SlideOut() {
    // The wings stay visible until they have arrived outside. A pair that is hidden already is
    // left alone.
    if (IsVisible()) slide_ = MoveTo(WingsAway).OnComplete([this] { SetVisible(false); });
}

// Hides at once, without a slide. Since the pair is then invisible, the next SlideIn starts from
// the outer positions.
void HeroWings::Hide() {
    slide_ = {};
    SetVisible(false);
}

// Moves both wings as mirror images, at the same time: 0 brings them to rest, 600 sends the left
// to -600 and the right to 600.
Tween HeroWings::MoveTo(float distance) {
    return Sequence(*this)
        .Append(MoveAnchoredTo(*leftWing, {-distance, 0}, 0.3f).Ease(Ease::OutBack))
        .Join(MoveAnchoredTo(*rightWing, {distance, 0}, 0.3f).Ease(Ease::OutBack));
}

void HeroDetailsView::SetupHero(const metagame::HeroPtr& hero, const metagame::GearList& unequippedGears,
                                TipRegister& tips, foundation::LocalPersistencePlayer& player) {
    player_ = &player;
    // This has to be worked out before hero_ is replaced. A hero can come with an empty id, so the
    // key is compared as well to tell two such heroes apart.
    const bool isSame = hero_ && hero_->Id() == hero->Id() && hero_->HeroKey() == hero->HeroKey();
    hero_ = hero;

    nameLabel->SetText(foundation::ToLocalizedHeroName(hero->HeroKey()));
    backgroundImage->SetSprite(GetFactionBackgroundKey(*hero));
    hero3d->Set3dAsset(ToHeroUIAssetName(*hero));
    rank->Show(*hero);
    emblems->Show(*hero, tips);
    figures->Show(*hero, tips);

    const Color tierColor = Colors::Tier::GetColorByTierNumber(hero->TierNum());
    // Tiers up to C glow faintly, at 0.4, the higher ones at 0.7.
    heroGlowImage->SetColor(tierColor.WithAlpha(hero->Tier() <= metagame::TierType::C ? 0.4f : 0.7f));
    hero3d->HeroUI()->SetLevelUpVFXColor(tierColor);
    levelLabel->SetKey("level_short_indicator", hero->Level());
    levelLabel->SetColor(GetLevelColor(*hero));
    tips.AddMessageTip("power_description_details", *powerBgImage, TipPosition::Top, 20);

    trialContainer->SetActive(hero->IsTrial());
    levelUpContainer->SetActive(!hero->IsTrial());
    tabBarView->GetButton(SkillsTab).SetBadgeType(metagame::BadgeType::HeroHasAnyUnlockedSkill, hero->Id());
    if (!metagame::IsEmptyId(hero->Id()))
        equipGearButton->SetNotificationBadgeType(metagame::BadgeType::HasGearToEquip, hero->Id());
    ShowSkills(tips);
    ShowGears(unequippedGears);

    // For the same hero the power counts to its new value and the wings stay as they are. ShowTab
    // plays the skill unlocking itself, so the other branch doesn't ask for it.
    if (isSame) {
        powerLabel->CountTo(hero->Power());
        AnimateUnlockSkill();
    } else {
        // A count still running for the previous hero must end first, or it would go on changing
        // the number that Show sets.
        KillTweens(*powerLabel);
        powerLabel->Show(hero->Power());
        CleanupFeedbacks();
        // Both pairs are hidden so that ShowTab brings the chosen one in from outside, even if it
        // was already showing.
        gearWings->Hide();
        skillWings->Hide();
        ShowTab(tab_);
    }
}

void HeroDetailsView::ShowSkills(TipRegister& tips) {
    const auto& skills = hero_->Attributes().Skills;
    for (std::size_t i = 0; i < skillButtons.size(); ++i) {
        SkillButton& button = *skillButtons[i];
        // With four buttons and three skills, the fourth button is hidden. Skills beyond the last
        // button get none.
        button.SetVisible(i < skills.size());
        if (i >= skills.size()) continue;
        button.SetSkill(static_cast<int>(i), ToSkillLook(skills[i]));
        tips.AddTitledMessageTip(GetSkillTitle(skills[i]), GetSkillLadder(skills[i]), button,
                                 TipPosition::ScreenCenter);
    }
}

void HeroDetailsView::ShowGears(const metagame::GearList& unequippedGears) {
    bool wearsAny = false;
    for (const auto& [slot, button] : gearButtons) {
        // Worn gear comes before all else. The add state needs both a spare for this very slot and
        // a hero that isn't on trial; otherwise the slot is empty.
        const bool hasSpare = std::ranges::count(unequippedGears, slot, &metagame::Gear::Slot) > 0;
        if (const metagame::GearPtr& worn = hero_->Gears().GetGear(slot))
            button->SetStateToGear(worn, !hero_->IsTrial());
        else if (hasSpare && !hero_->IsTrial())
            button->SetStateToAdd();
        else
            button->SetStateToEmpty();
        wearsAny = wearsAny || button->GetState() == GearSlotButton::State::Gear;
    }
    // Removing is enabled as soon as one slot holds gear.
    removeGearButton->SetType(wearsAny ? ButtonType::Tertiary : ButtonType::Disabled);
}

// Without a function both arrows are hidden; with one, an arrow shows only if there is a neighbour
// on its side. The current hero is dereferenced, so SetupHero comes first.
void HeroDetailsView::SetupPagination(const FindNeighbour& findNeighbour) {
    previousButton->SetVisible(findNeighbour && findNeighbour(*hero_, -1));
    nextButton->SetVisible(findNeighbour && findNeighbour(*hero_, 1));
}

void HeroDetailsView::SetupLevelButton(std::string_view label, std::string_view warning, ButtonType type) {
    levelUpButton->SetKey(label);
    levelUpButton->SetType(type);
    levelUpWarning->SetText(warning);
    levelUpWarning->SetVisible(!warning.empty());
    costsInfo->SetVisible(warning.empty());
}

// Each tab other than GearTab brings the skill wings. tab_ is set before the last call, which
// reads it.
void HeroDetailsView::ShowTab(Tab tab) {
    tab_ = tab;
    const bool showsGear = tab == GearTab;
    (showsGear ? gearWings : skillWings)->SlideIn();
    (showsGear ? skillWings : gearWings)->SlideOut();
    equipGearButton->SetVisible(showsGear);
    removeGearButton->SetVisible(showsGear);
    AnimateUnlockSkill();
}

void HeroDetailsView::AnimateUnlockSkill() {
    // Off the skills tab nothing is played or recorded, so an unlocking waits until ShowTab opens
    // that tab.
    if (tab_ != SkillsTab || !hero_) return;
    const auto& skills = hero_->Attributes().Skills;
    for (std::size_t i = 0; i < skills.size() && i < skillButtons.size(); ++i) {
        if (!player_->GetSkillUnlocked(hero_->Id(), skills[i].Id)) continue;
        skillButtons[i]->PlayUnlockSkill();
        player_->MarkSkillUnlocked(hero_->Id(), skills[i].Id, true);
        tabBarView->GetButton(SkillsTab).SetBadgeType(metagame::BadgeType::HeroHasAnyUnlockedSkill, hero_->Id());
    }
}

void HeroDetailsView::PlayLevelUp(HeroStrength before) {
    hero3d->HeroUI()->PlayLevelUp();
    ShowStatsInfoFeedback(before, 0, 0.4f);
    AnimateUnlockSkill();
}

void HeroDetailsView::PlayEquipGear(HeroStrength before, const metagame::GearList& gears) {
    ShowStatsInfoFeedback(before, 0.4f, 1);
    // at() throws for a slot that has no button, so each gear's slot must be a key of gearButtons.
    for (const metagame::GearPtr& gear : gears) gearButtons.at(gear->Slot())->PlayEquipAnimation();
    PlaySound(foundation::EVENTS::PLAY_SFX_EQUIP_GEAR);
}

void HeroDetailsView::PlayRemoveGear(HeroStrength before) {
    ShowStatsInfoFeedback(before, 0.3f, 0.5f);
    PlaySound(foundation::EVENTS::PLAY_SFX_EQUIP_GEAR);
}

void HeroDetailsView::ShowStatsInfoFeedback(HeroStrength before, float delay, float readTime) {
    // The labels take turns, so that quick changes can show side by side: with three labels, calls
    // use 0, 1, 2 and then 0 again, which restarts the oldest. The pool must not be empty, as the
    // remainder would divide by zero.
    LevelUpInfoFeedback& feedback = *levelUpInfoFeedbacksPool[nextFeedback_++ % levelUpInfoFeedbacksPool.size()];
    // The stored hero has changed already, so now minus before is the gain: attack 112 after 100
    // gives 12, and taking gear off can give a negative number.
    feedback.Show(hero_->PowerATK() - before.Attack, hero_->PowerDEF() - before.Defense, delay, readTime);
}

void HeroDetailsView::CleanupFeedbacks() {
    for (const Ref<LevelUpInfoFeedback>& feedback : levelUpInfoFeedbacksPool) feedback->Stop();
    for (const auto& [slot, button] : gearButtons) button->StopEquipAnimation();
    for (const auto& button : skillButtons) button->StopUnlockSkill();
    // There may be no 3D visual to reset.
    if (HeroVisual3dUI* visual = hero3d->HeroUI()) visual->ResetVisual();
}

}  // namespace ui
