/*
 * Takes a summoned card from its flight to its turned face. Setup fills both sides, FlyIn brings
 * the card to its place and lights it, and a tap starts Reveal, which turns it over and reports
 * back. Elite cards first hand over to the shared EliteEntrance and turn only after it. The state
 * moves one way, from face down through revealing to revealed.
 */
#include "ui/screens/summon/celebration/new_hero_card.h"

#include "engine/motion/node_tweens.h"
#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/localization/game_localization_extensions.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/colors.h"
#include "ui/components/sound.h"
#include "ui/screens/summon/celebration/elite_entrance.h"

namespace ui {

namespace {

namespace EVENTS = foundation::EVENTS;

// Tiers from R up to just below E are neither common nor elite, and get the rare look and sounds.
constexpr bool IsCommonTier(int tier) {
    return tier < static_cast<int>(metagame::TierType::R);
}

}  // namespace

ELEMENT(NewHeroCard, Widget, selfButton, flier, turner, back, front, newTag, light, eliteLight, glow, frame, rarityBack,
        heroImage, frontImage, factionImage, nameText, burst, TappedOnCard)

float GetRevealInterval(int tier) {
    // For the lower tiers this is longer than the turn itself: 0.5 s against 0.4 s for a common
    // card, and 0.8 s against 0.53 s for a rare one.
    return IsEliteTier(tier) ? 3.2f : IsCommonTier(tier) ? 0.5f : 0.8f;
}

std::uint32_t GetRevealSound(int tier, bool isNew) {
    if (IsCommonTier(tier)) return EVENTS::PLAY_SFX_UI_CARD_COMMON_REVEAL;
    if (IsEliteTier(tier))
        return isNew ? EVENTS::PLAY_SFX_UI_CARD_ELITE_REVEAL_NEW : EVENTS::PLAY_SFX_UI_CARD_ELITE_REVEAL;
    return isNew ? EVENTS::PLAY_SFX_UI_CARD_RARE_REVEAL_NEW : EVENTS::PLAY_SFX_UI_CARD_RARE_REVEAL;
}

// Must come before FlyIn and any tap, as both read hero_, and an elite's reveal needs entrance_.
void NewHeroCard::Setup(metagame::HeroPtr hero, bool isNew, EliteEntrance& entrance) {
    hero_ = std::move(hero);
    isNew_ = isNew;
    entrance_ = &entrance;
    const int tier = hero_->TierNum();
    const Color color = Colors::Tier::GetColorByTierNumber(tier);
    nameText->SetText(foundation::ToLocalizedHeroName(hero_->HeroKey()));
    heroImage->SetSprite(GetUIPortraitAssetKey(*hero_));
    frontImage->SetSprite(GetFactionCardAssetKey(*hero_));
    factionImage->SetSprite(GetFactionAssetKey(*hero_));
    frame->SetColor(color);
    // Glow and rarity back start transparent, so the rarity shows only once the card has landed
    // and FlyIn fades them in.
    glow->SetColor(color.WithAlpha(0));
    rarityBack->SetSprite(IsEliteTier(tier)    ? "summonCardBackElite"
                          : IsCommonTier(tier) ? "summonCardBackCommon"
                                               : "summonCardBackRare");
    rarityBack->Image().SetAlpha(0);
    newTag->SetActive(isNew);
    // Whoever deals the cards turns the button on after they have landed.
    selfButton->SetInteractable(false);
    SetVisible(true);
}

Tween NewHeroCard::FlyIn(Vec3 worldOrigin, float spinDegrees, Ref<Node> lights) {
    constexpr float Flight = 0.45f;
    // Read before the flier is moved to the origin, as it is the place to fly back to.
    const Vec3 home = flier->Position();
    const int tier = hero_->TierNum();
    const float shine = IsCommonTier(tier) ? 0 : 1;
    flier->SetWorldPosition(worldOrigin);
    flier->SetScale({0, 0, 1});
    flier->SetEulerAngles({0, 0, spinDegrees});
    return Sequence(*this)
        .Append(MoveTo(*flier, home, Flight).Ease(Ease::OutCubic))
        .Join(ScaleTo(*flier, 1, Flight).Ease(Ease::OutBack))
        .Join(RotateTo(*flier, {0, 0, 0}, Flight).Ease(Ease::OutCubic))
        .Call([this, tier, lights] {
            // Moved only after landing. The light travels with the card until then, and keeps its
            // place on the screen when its parent changes.
            light->SetParent(lights.Get(), /*keepWorldPlace=*/true);
            eliteLight->SetActive(IsEliteTier(tier));
        })
        .Append(FadeTo(*glow, shine, 0.2f))
        .Join(FadeTo(rarityBack->Image(), 1, 0.2f));
}

void NewHeroCard::TappedOnCard() {
    // Taps during the turn are dropped without telling the listeners.
    if (state_ == State::Revealing) return;
    // Raised before Reveal changes the state, so the tap that turns a card reports false and later
    // ones true.
    OnCardTap.Raise(*this, state_ == State::Revealed);
    if (state_ == State::FaceDown) Reveal().Forget();
}

Task<> NewHeroCard::Reveal() {
    const CancellationToken life = LifeToken();
    const bool isElite = IsEliteTier(hero_->TierNum());
    // Set before the first wait, so that a second tap can't start another reveal.
    state_ = State::Revealing;
    if (isElite) {
        const Task<> entered = entrance_->Play(hero_, isNew_);
        co_await entered;
        // Play waits on the entrance's life, not on this card's, so the card has to check its own
        // before going on.
        life.ThrowIfCancelled();
        if (isNew_) PlaySound(EVENTS::PLAY_SFX_UI_CARD_ELITE_REVEAL_NEW_RESUME);
    } else {
        // Elite cards skip this because Play has already made their reveal sound.
        PlaySound(GetRevealSound(hero_->TierNum(), isNew_));
    }
    const Task<> turned = TurnOver().Wait(life);
    co_await turned;
    // Comes before the event, so listeners find the card already face up.
    state_ = State::Revealed;
    RevealCompletedCb.Raise(*this);
}

// Fakes a turn by squeezing the width to zero, swapping the sides while nothing can be seen, and
// widening again. Non-common cards rise to 1.25 instead of 1.08, burst, and settle more slowly.
Tween NewHeroCard::TurnOver() {
    const bool isCommon = IsCommonTier(hero_->TierNum());
    const float lift = isCommon ? 1.08f : 1.25f;
    return Sequence(*this)
        .Append(ScaleTo(*turner, {0, lift, 1}, 0.15f).Ease(Ease::InQuad))
        .Call([this, isCommon] {
            back->SetActive(false);
            front->SetActive(true);
            if (!isCommon) burst->Play();
        })
        .Append(ScaleTo(*turner, {lift, lift, 1}, 0.13f).Ease(Ease::OutQuad))
        .Append(ScaleTo(*turner, 1, isCommon ? 0.12f : 0.25f).Ease(Ease::OutBack));
}

}  // namespace ui
