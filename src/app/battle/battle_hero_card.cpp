/*
 * Shows one hero as a card and reports taps on it. Show binds the card to a hero and its pictures;
 * OnUpdate then reads the energy and calls ShowReady when the card becomes full or stops being so.
 * OnTap shakes a card that isn't ready but raises OnUltimate either way, leaving the decision to
 * the listener.
 */
#include "app/battle/battle_hero_card.h"

#include <algorithm>
#include <string>

#include "battle/simulation/core/constants.h"
#include "engine/assets/assets.h"
#include "engine/motion/figure_model.h"
#include "engine/motion/node_tweens.h"
#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"
#include "foundation/audio/audio_manager.h"

namespace app {

using namespace engine;

ELEMENT(BattleHeroCard, Widget, portrait, ground, frame, glow, lift, readyLook, waitingLook, energy, OnUltimate, OnTap)

namespace {

// How far a card that waits for a tap stands out of the row.
constexpr float LiftHeight = 22;
constexpr float ReadySize = 1.05f;

}  // namespace

void BattleHeroCard::Show(std::int16_t id, battle::IHeroVisualRef hero, std::string_view assetKey,
                          std::string_view faction) {
    id_ = id;
    hero_ = hero;
    // The figure and the picture fall back separately, since one may exist without the other.
    assetKey_ = FindFigure(assetKey).empty() ? "hero_fallback" : assetKey;
    const std::string picture = std::string(assetKey) + "_battle";
    portrait->SetSpriteKey(Assets::Current().Has(picture) ? picture : "hero_fallback_battle");
    const std::string back = "portrait_back_" + std::string(faction);
    ground->SetSpriteKey(Assets::Current().Has(back) ? back : "portrait_back_light");
    Owner().SetActive(true);
    // A card used again may still be ready from its last hero, and OnUpdate acts on changes only.
    ShowReady(false);
}

void BattleHeroCard::OnTap() {
    if (!ready_) {
        KillTweens(*lift);
        // An interrupted shake may have left the card off its place.
        lift->SetPosition({});
        ShakePosition(*lift, 0.25f, {.strength = {7, 0, 0}, .vibrato = 24, .randomness = 0}).Unscaled();
    }
    OnUltimate.Raise();
}

void BattleHeroCard::OnUpdate() {
    const auto hero = hero_.lock();
    // A hero that is gone counts as empty, which takes a ready card back to waiting.
    const float share =
        hero ? std::clamp(hero->Energy() / static_cast<float>(battle::Constants::MaxEnergy), 0.0f, 1.0f) : 0;
    if (energy->Value() != share) energy->SetValue(share);
    const bool ready = share >= 1;
    // Past this point only on a change, so the sound plays once per filling.
    if (ready == ready_) return;
    ShowReady(ready);
    if (ready && foundation::AudioManager::Instance()) {
        foundation::AudioManager::Instance()->TriggerSoundEvent(foundation::EVENTS::PLAY_SFX_ENERGY_FULL);
    }
}

void BattleHeroCard::ShowReady(bool ready) {
    ready_ = ready;
    readyLook->SetActive(ready);
    glow->Owner().SetActive(ready);
    waitingLook->SetActive(!ready);
    frame->SetColor(Color::FromHex(ready ? 0xFFD23A : 0x2A2348));
    // The endless pulse of the glow would otherwise go on and work against the new tweens.
    for (const Ref<Node>& node : {lift, Ref<Node>(&glow->Owner())}) KillTweens(*node);
    const float size = ready ? ReadySize : 1;
    MoveTo(*lift, {0, ready ? LiftHeight : 0, 0}, 0.25f).Ease(ready ? Ease::OutBack : Ease::OutSine).Unscaled();
    if (!ready) {
        ScaleTo(*lift, size, 0.2f).Unscaled();
        return;
    }
    Sequence(*lift)
        .Append(ScaleTo(*lift, Vec3(0.94f, 1.14f, 1), 0.1f).Ease(Ease::OutSine))
        .Append(ScaleTo(*lift, size, 0.3f).Ease(Ease::OutBack));
    glow->Owner().SetScale({0.96f, 0.97f, 1});
    ScaleTo(glow->Owner(), 1.07f, 0.55f).Ease(Ease::InOutSine).Loops(Forever, LoopKind::Yoyo);
}

}  // namespace app
