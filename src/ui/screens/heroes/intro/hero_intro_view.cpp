/*
 * Stages a hero's entrance: texts and emblems are filled in first, then a timeline runs beside a
 * sequence of timed calls for the sounds, the cheer and the scrolling tier strip. SetupInfo should
 * come before PlayEntrance, which animates what it has set. ShowFinished hands the controls over
 * at the end, and FlashIn and HideFlash frame the sharing of a picture.
 */
#include "ui/screens/heroes/intro/hero_intro_view.h"

#include <algorithm>

#include "engine/motion/node_tweens.h"
#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"
#include "foundation/localization/game_localization_extensions.h"
#include "metagame/heroes/hero/factions.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/colors.h"
#include "ui/components/sound.h"
#include "ui/framework/tips/tip_register.h"
#include "ui/screens/heroes/common/skill_texts.h"

namespace ui {

namespace {

using metagame::TierType;

// The order matters: an emblem's index here is also its place on the strip that AnimateTierScroll
// moves.
constexpr TierType StripTiers[] = {TierType::C, TierType::R, TierType::E};
constexpr float StripStep = 256, StripSeconds = 0.5f;

}  // namespace

ELEMENT(HeroIntroView, CanvasView, background, hero3d, nameLabel, shortDescLabel, emblems, figures, skillButtons,
        tierTint, tierEmblems, tiersScroll, rarityPlayer, newHeroPlayer, actionButton, backButtonFull, storyButton,
        shareButton, bottomContainer, flash, Cheer)

void HeroIntroView::SetupInfo(const metagame::Hero& hero, TipRegister& tips) {
    background->SetSprite(GetFactionBackgroundKey(hero));
    hero3d->Set3dAsset(ToHeroUIAssetName(hero));
    nameLabel->SetText(foundation::ToLocalizedHeroName(hero.HeroKey()));
    shortDescLabel->SetText(foundation::ToLocalizedHeroTitle(hero.HeroKey()));
    emblems->Show(hero, tips);
    figures->Show(hero, tips);
    storyButton->SetNotificationBadgeType(metagame::BadgeType::HasStoryNotSeen, hero.HeroKey());
    // at() throws if the view has fewer than three emblems.
    for (std::size_t i = 0; i < std::size(StripTiers); ++i) tierEmblems.at(i)->Setup(StripTiers[i]);
    for (const Ref<Picture>& light : tierTint) light->SetColor(Colors::Tier::GetColorByTierNumber(hero.TierNum()));

    const auto& skills = hero.Attributes().Skills;
    for (std::size_t i = 0; i < skillButtons.size(); ++i) {
        skillButtons[i]->SetVisible(i < skills.size());
        if (i >= skills.size()) continue;
        SkillLook look = ToSkillLook(skills[i]);
        look.ShowName = true;
        look.ShowLevel = false;
        skillButtons[i]->SetSkill(static_cast<int>(i), look);
        tips.AddTitledMessageTip(GetSkillTitle(skills[i]), GetSkillDescription(skills[i]), *skillButtons[i],
                                 TipPosition::ScreenCenter);
    }
}

void HeroIntroView::PlayEntrance(const metagame::Hero& hero, bool isNew) {
    namespace EVENTS = foundation::EVENTS;
    rarityPlayer->Owner().SetActive(true);
    // Tracks are muted before Play. A hero of rarity 2 gets "Rare" but not "Elite"; from 3 on it
    // gets both.
    rarityPlayer->Mute("Light", !isNew);
    rarityPlayer->Mute("Rare", hero.Rarity() < 2);
    rarityPlayer->Mute("Elite", hero.Rarity() < 3);
    rarityPlayer->Play();
    rarityPlayer->Evaluate();

    // Two tier numbers share an emblem: 0 and 1 give index 0, 2 and 3 give 1, 4 and 5 give 2.
    // Higher ones are held at the last index.
    const auto stripIndex = std::min(static_cast<std::size_t>(hero.TierNum() / 2), std::size(StripTiers) - 1);
    PlaySound(EVENTS::PLAY_SFX_UI_HERO_INTRO_LIGHTS);
    // The times count from the start of the sequence, not from the call before.
    Sequence(*this)
        .CallAt(0.8f, [this] { Cheer(); })
        .CallAt(1.0f, [] { PlaySound(EVENTS::PLAY_SFX_UI_HERO_INTRO_NAME); })
        .CallAt(1.2f, [this, stripIndex] { AnimateTierScroll(stripIndex); })
        .CallAt(1.6f, [] { PlaySound(EVENTS::PLAY_SFX_UI_HERO_INTRO_STATS); });
}

// Moves the strip left by 256 for each emblem, so index 2 ends at -512. Only on arrival does the
// chosen emblem shine, while the others shrink to nothing in 0.25 seconds.
void HeroIntroView::AnimateTierScroll(std::size_t toIndex) {
    MoveAnchoredTo(*tiersScroll, {-StripStep * static_cast<float>(toIndex), 0}, StripSeconds)
        .OnComplete([this, toIndex] {
            for (std::size_t i = 0; i < tierEmblems.size(); ++i) {
                if (i == toIndex)
                    tierEmblems[i]->Shine();
                else
                    ScaleTo(tierEmblems[i]->Owner(), 0, StripSeconds / 2);
            }
        });
}

void HeroIntroView::PlayNewHero() {
    newHeroPlayer->Owner().SetActive(true);
    newHeroPlayer->Play();
    newHeroPlayer->Evaluate();
    PlaySound(foundation::EVENTS::PLAY_SFX_UI_HERO_INTRO_NEW_TAG);
    PlaySound(foundation::EVENTS::PLAY_SFX_UI_HERO_INTRO_CONFETTI);
}

// The story button shows only if there is a story; the other controls are released in any case.
void HeroIntroView::ShowFinished(bool hasStory) {
    actionButton->SetInteractable(true);
    backButtonFull->SetInteractable(true);
    storyButton->SetVisible(hasStory);
    bottomContainer->SetActive(true);
}

Tween HeroIntroView::FlashIn() {
    // Setting the time alone doesn't pose the scene, so Evaluate applies the final frame before
    // the flash appears.
    rarityPlayer->SetTime(rarityPlayer->Duration());
    rarityPlayer->Evaluate();
    flash->SetVisible(true);
    // The tween is returned so that the caller can wait for full white; the flash then stays until
    // HideFlash.
    return FadeTo(*flash, 1, 0.1f);
}

void HeroIntroView::HideFlash() {
    flash->SetVisible(false);
    // Back to clear, so that the next FlashIn fades in from nothing.
    flash->SetAlpha(0);
}

void HeroIntroView::Cheer() {
    // Without a 3D visual the cheer is skipped.
    if (HeroVisual3dUI* visual = hero3d->HeroUI()) visual->figure->Player().PlayThen("victory", "idle");
}

}  // namespace ui
