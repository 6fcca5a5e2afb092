/*
 * Shows one hero's card and follows the hero's energy frame by frame, raising events when it
 * fills. Setup fills in the fixed facts and resets the state; from then on each late update reads
 * the hero through a weak reference and redraws the look only when fullness changes. Taps are
 * passed on whether or not the energy is full, with that state as an argument, so the listener
 * decides what a tap does.
 */
#include "ui/screens/battle/view/gameplay_hero_card_view.h"

#include <algorithm>

#include "battle/simulation/core/constants.h"
#include "engine/motion/node_tweens.h"
#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/localization/game_localization_extensions.h"
#include "foundation/localization/localization_extensions.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/colors.h"
#include "ui/components/heroes/tier_emblem.h"
#include "ui/components/sound.h"

namespace ui {

ELEMENT(GameplayHeroCardView, Widget, root, energyFullAnim, waitingLook, highlightContainer, tierCorner,
        tierStarContainer, facts, heroImage, backgroundFactionImage, factionImage, borderImage, glow, cooldown,
        sliderEnergy, nameText, atkText, defText, targetText, tierStarImages)

void GameplayHeroCardView::Setup(std::int16_t heroId, const battle::MatchHero& hero,
                                 battle::IHeroVisualRef heroProvider) {
    using foundation::Localize;
    heroId_ = heroId;
    hero_ = hero;
    heroProvider_ = heroProvider;
    // These flags and the tier colour must be set before ShowState at the end, which draws from
    // them.
    isEnergyFull_ = highlight_ = false;
    clickCount_ = lastEnergyFullCount_ = 0;
    tierColor_ = Colors::Tier::GetColorByTierNumber(hero.TierNum);

    heroImage->SetSprite(GetUIBattleAssetKey(hero));
    backgroundFactionImage->SetSprite(GetFactionPortraitBackgroundAssetKey(hero));
    factionImage->SetSprite(GetFactionAssetKey(hero));
    tierCorner->SetActive(GetTierCornerVisible(hero));
    ShowStars(*tierStarContainer, tierStarImages, CountTierStars(IHero(hero).Tier));
    nameText->SetText(foundation::ToLocalizedHeroName(hero.HeroKey.value_or("")));
    atkText->SetText(Localize("hero_attr_atk") + ": " + foundation::ToShortNumber(hero.PowerATK));
    defText->SetText(Localize("hero_attr_def") + ": " + foundation::ToShortNumber(hero.PowerDEF));
    targetText->SetKey(GetTargetLocalizationKey(hero));
    facts->SetActive(false);
    SetVisible(true);
    ShowState();
}

void GameplayHeroCardView::Hide() {
    hero_.reset();
    // Without the provider UpdateEnergy returns at once, so a hidden card raises no energy events.
    heroProvider_.reset();
    isEnergyFull_ = false;
    clickCount_ = 0;
    SetVisible(false);
}

void GameplayHeroCardView::Highlight(bool active) {
    // Redraws only on a real change, because ShowState restarts the card's animations.
    if (std::exchange(highlight_, active) != active) ShowState();
}

void GameplayHeroCardView::OnClick() {
    Clicked.Invoke(*this, isEnergyFull_);
    // Counted after the listeners have run, so during the first tap ClickCount still gives 0.
    ++clickCount_;
}

void GameplayHeroCardView::OnPointerDown(const PointerEvent&) {
    OnHold.Raise(*this);
}

void GameplayHeroCardView::OnPointerUp(const PointerEvent&) {
    OnRelease.Raise(*this);
}

void GameplayHeroCardView::OnPointerClick(const PointerEvent&) {
    if (!isEnergyFull_) {
        // Finishes running tweens rather than stopping them midway, so the shake starts from the
        // card's intended place.
        CompleteTweens(*root);
        ShakePosition(*root, 0.25f, {.strength = {7, 0, 0}, .vibrato = 24, .randomness = 0}).Unscaled();
    }
    OnClick();
}

void GameplayHeroCardView::UpdateEnergy() {
    const auto hero = heroProvider_.lock();
    if (!hero) return;
    const float share = std::clamp(hero->Energy() / static_cast<float>(battle::Constants::MaxEnergy), 0.0f, 1.0f);
    if (sliderEnergy->Value() != share) sliderEnergy->SetValue(share);
    // The fill is what remains to 1: a Cooldown of 0.25 fills three quarters of the image.
    cooldown->SetFillAmount(std::clamp(1 - hero->Cooldown(), 0.0f, 1.0f));

    const bool isFull = share >= 1;
    if (std::exchange(isEnergyFull_, isFull) != isFull) {
        ShowState();
        if (isFull && hero->Team() == battle::Team::Home) PlaySound(foundation::EVENTS::PLAY_SFX_ENERGY_FULL);
    } else if (hero->EnergyFullCount() == lastEnergyFullCount_) {
        return;
    }
    // Energy that has just been spent ends here, after the redraw and without an event.
    if (!isFull) return;
    lastEnergyFullCount_ = hero->EnergyFullCount();
    OnBeforeEnergyFilled.Raise(*this);
    OnEnergyFilled.Raise(*this);
}

// A card that waits for a tap, or that a buff is meant for, stands out of the row.
void GameplayHeroCardView::ShowState() {
    constexpr float LiftHeight = 22, ReadySize = 1.05f;
    energyFullAnim->SetActive(isEnergyFull_);
    glow->SetVisible(isEnergyFull_ && !highlight_);
    waitingLook->SetActive(!isEnergyFull_ && !highlight_);
    highlightContainer->SetActive(highlight_);
    borderImage->SetColor(highlight_ ? ThemeColor("goodLight") : tierColor_);

    // The glow's pulse loops forever and would go on after the energy is spent unless it is
    // stopped here. Stopping the root's tweens also keeps an old lift or scale from working
    // against the new one.
    KillTweens(*root);
    KillTweens(glow->Owner());
    // Full energy and a highlight share one lift of 22; having both doesn't raise the card
    // further.
    MoveTo(*root, {0, isEnergyFull_ || highlight_ ? LiftHeight : 0, 0}, 0.2f).Ease(Ease::OutBack).Unscaled();
    if (!isEnergyFull_) {
        ScaleTo(*root, 1, 0.2f).Unscaled();
        return;
    }
    // Stretches the card tall and narrow for a moment, then settles it at 1.05. It runs alongside
    // the lift, which changes position and not scale.
    Sequence(*root)
        .Append(ScaleTo(*root, Vec3(0.94f, 1.14f, 1), 0.1f).Ease(Ease::OutSine))
        .Append(ScaleTo(*root, ReadySize, 0.3f).Ease(Ease::OutBack))
        .Unscaled();
    glow->Owner().SetScale({0.96f, 0.97f, 1});
    ScaleTo(glow->Owner(), 1.07f, 0.55f).Ease(Ease::InOutSine).Loops(Forever, LoopKind::Yoyo);
}

}  // namespace ui
