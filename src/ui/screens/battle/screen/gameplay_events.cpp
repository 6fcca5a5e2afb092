// What the battle screen makes of the things that happen on the field.

#include "battle/presentation/match/match_controller.h"
#include "battle/simulation/events/enemy_events.h"
#include "battle/simulation/events/match_events.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/localization/localization_extensions.h"
#include "services/haptics/device_haptic.h"
#include "ui/components/sound.h"
#include "ui/framework/tips/i_tip_shower.h"
#include "ui/screens/battle/screen/attack_range.h"
#include "ui/screens/battle/screen/battle_cameras.h"
#include "ui/screens/battle/screen/gameplay_view_controller.h"

namespace ui {

using battle::MatchType;
using battle::Team;
using services::DeviceHaptic::PlayHaptic;

// Called by Setup for each new controller. Many handlers hold a plain this, which works because
// Release and the destructor empty Callbacks before the screen lets go of the match.
void GameplayViewController::BindEvents() {
    battle::MatchCallbacks& on = matchController_->Callbacks;
    on.EnemySpawned = [this](std::int16_t id, const battle::IEnemyVisualRef& enemy, bool isBoss, int, int) {
        view_->tags->AddEnemyTag(id, enemy, isBoss, Is(MatchType::Guild));
    };
    on.EnemyUnspawn = Guard([this](std::int16_t id, int, int) { view_->tags->DestroyEnemyTag(id); });
    on.EnemyReceiveDamage = [this](const battle::OnEnemyReceiveDamageEvent& hit) { OnEnemyReceiveDamage(hit); };
    on.ProjectileSpawned = [this](std::int16_t id, const battle::IProjectileVisualRef& projectile, bool isAlive) {
        if (isAlive) view_->tags->AddProjectileTag(id, projectile);
    };
    on.ProjectileUnspawn = Guard([this](std::int16_t id) { view_->tags->DestroyProjectileTag(id); });
    on.PropHit = [](std::int16_t) { PlayHaptic(services::HapticPattern::LightImpact); };
    on.PropUnspawn = [](std::int16_t) { PlayHaptic(services::HapticPattern::MediumImpact); };
    on.BarrierHit = [this](std::int16_t id, Team team, bool hasShield) {
        view_->tags->ShowTagDeadFeedback(id);
        // A hit on the visitors' barrier ends with the feedback on its tag. Haptics, sound and the
        // damage effect are for the player's own side.
        if (team != Team::Home) return;
        PlayHaptic(services::HapticPattern::HeavyImpact);
        PlaySound(foundation::EVENTS::PLAY_SFX_CHAR_HIT);
        view_->TakeBarrierDamage(hasShield);
    };
    on.UltimateSequenceState = [this](bool active, const std::string&, int, float, std::int16_t heroId) {
        OnUltimateSequenceState(active, heroId);
    };
    on.CameraEventTriggered = [this](battle::CameraFeedback feedback, float intensity) {
        cameras_->Play(feedback, intensity);
    };
    on.BossSpawned = [this] { OnBossSpawned(); };
    on.WaveDeployed = [this](int index, int count) { OnWaveDeployed(index, count); };
    on.WaitBuffSelection = [this](int waveIndex, const auto& buffs) { OnWaitBuffSelection(waveIndex, buffs); };
    on.MatchEnded = [this](const battle::OnMatchEndEvent& end) { OnMatchEnd(end); };
}

// Virtual, so that a mode can show hits in its own way. Health below 1 counts as dead.
void GameplayViewController::OnEnemyReceiveDamage(const battle::OnEnemyReceiveDamageEvent& hit) {
    view_->tags->ShowDamage(hit.EntityId, hit.Damage, hit.FactionBonus.ToFloat(), hit.Critical.ToFloat());
    if (hit.HP < 1) view_->tags->ShowTagDeadFeedback(hit.EntityId);
}

void GameplayViewController::OnBossSpawned() {
    // The exchange sets the flag and returns its old value, so the announcement plays for the
    // first boss and later calls leave at once.
    if (std::exchange(bossIncomingDisplayed_, true)) return;
    view_->BossIncomingFeedback();
    if (setup_.Match->MatchType != MatchType::Guild) PlaySound(foundation::EVENTS::PLAY_SFX_MATCH_BOSS_INCOMING);
}

// Index counts from zero, the labels from one. With count 3, index 1 shows "2 of 3" and announces
// wave 2; index 2 shows "3 of 3" and announces the last wave. A single wave is not announced.
void GameplayViewController::OnWaveDeployed(int index, int count) {
    using foundation::Localize;
    // Where buffs are chosen, the choice tells of the wave.
    if (count < 2 || setup_.Match->IsBuffsInputEnabled || setup_.Match->IsContinuousWavesEnabled) return;
    view_->waveCountLabel->SetText(Localize("battle_wave_n_of_m", index + 1, count));
    view_->NextWaveFeedback(index + 1 == count ? Localize("battle_last_wave") : Localize("wave_n", index + 1));
}

void GameplayViewController::OnUltimateSequenceState(bool active, std::int16_t heroId) {
    cameras_->ShowUltimate(active);
    if (!active) return view_->EndUltimates();
    if (HasContext()) Tips().HideAlertMessageTip();
    // Only the home cards are searched, so the ultimate of a hero without a home card moves the
    // cameras but shows no portrait.
    for (const auto& card : view_->homeHeroCards) {
        if (card->Hero() && card->HeroId() == heroId) view_->ShowUltimate(*card->Hero());
    }
}

// A replay has all its inputs already.
void GameplayViewController::CastUltimate(const GameplayHeroCardView& card) {
    // The cards stay bound while one match is released and the next one loads, and there is no
    // controller during that time.
    if (matchController_ && !Is(MatchType::Replay)) matchController_->InputUltimate(card.HeroId());
}

// Runs once, as the cards are reused from match to match. Auto play is asked for when a card
// fills, not here, so the switch takes effect at once. It goes through OnClick, like a tap by the
// player.
void GameplayViewController::BindCards() {
    // Visitors cast as soon as they can, whatever the player has switched on or off.
    for (const auto& card : view_->visitorHeroCards)
        Listen(card->OnEnergyFilled, &GameplayViewController::CastUltimate);
    for (int slot = 0; const auto& card : view_->homeHeroCards) {
        Keep(card->Clicked.Subscribe([this](GameplayHeroCardView& clicked, bool isEnergyFull) {
            if (isEnergyFull) CastUltimate(clicked);
        }));
        Listen(card->OnEnergyFilled, [this](GameplayHeroCardView& filled) {
            if (view_->AutoPlayOn()) filled.OnClick();
        });
        // The slot is copied into the handler and then raised, so each card keeps its own place:
        // the first 0, the second 1. This must stay the only increment in the loop.
        Listen(card->OnHold, [this, place = slot++](GameplayHeroCardView& held) { ShowHeroRange(held, place); });
        Listen(card->OnRelease, &GameplayViewController::HideHeroRange);
    }
}

void GameplayViewController::ShowHeroRange(GameplayHeroCardView& card, int slot) {
    // Takes away an earlier range first, as range_ can hold only one. It also runs when the checks
    // below turn the new one down.
    HideHeroRange(card);
    if (card.IsEnergyFull() || !card.Hero() || !IsPlaying()) return;
    card.facts->SetActive(true);
    range_ = &AddAttackRange(matchController_->Owner(), *card.Hero(), slot);
}

void GameplayViewController::HideHeroRange(GameplayHeroCardView& card) {
    card.facts->SetActive(false);
    // The pointer is cleared as the range is destroyed, so hiding twice, or without a range, does
    // nothing more than switch off the facts.
    if (range_) std::exchange(range_, nullptr)->Destroy();
}

}  // namespace ui
