/*
 * Runs the cheer on one countdown, which is above zero exactly while the figure celebrates.
 * PlayEffect and PlayVictory refill it, OnUpdate runs it down, and StopLevelUp returns the figure
 * to idle. A separate flag remembers whether the looping sound was started, since the pose alone
 * makes none.
 */
#include "ui/components/heroes/hero_visual_3d_ui.h"

#include <utility>

#include "engine/core/frame_loop.h"
#include "engine/views/element.h"
#include "foundation/audio/events.h"
#include "ui/components/sound.h"

namespace ui {

void HeroVisual3dUI::PlayEffect(Particles& particles) {
    // Has to be tested before PlayVictory refills the timer, or the sound would never start.
    if (levelUpStopTimer_ <= 0) {
        audioStarted_ = true;
        PlaySound(foundation::EVENTS::PLAY_SFX_HERO_LEVEL_UP_IN);
        PlaySound(foundation::EVENTS::PLAY_SFX_HERO_LEVEL_UP_LOOP);
    }
    PlayVictory();
    particles.Play();
}

void HeroVisual3dUI::PlayVictory() {
    constexpr float LevelUpIdleTime = 0.5f;
    if (levelUpStopTimer_ <= 0) figure->Player().Play("victory");
    // Refilled on each call: a second one after 0.3 seconds makes the cheer last 0.8 in all.
    levelUpStopTimer_ = LevelUpIdleTime;
}

void HeroVisual3dUI::OnUpdate() {
    if (levelUpStopTimer_ <= 0) return;
    levelUpStopTimer_ -= FrameLoop::Current().DeltaTime();
    if (levelUpStopTimer_ <= 0) StopLevelUp();
}

void HeroVisual3dUI::StopLevelUp() {
    if (std::exchange(audioStarted_, false)) {
        PlaySound(foundation::EVENTS::PLAY_SFX_HERO_LEVEL_UP_OUT);
        PlaySound(foundation::EVENTS::STOP_SFX_HERO_LEVEL_UP_LOOP);
    }
    levelUpStopTimer_ = 0;
    if (figure) figure->Player().Play("idle", 0.25f);
}

void HeroVisual3dUI::ResetVisual() {
    // Taking the flag here leaves StopLevelUp nothing to close, so the ending sound is not played.
    if (std::exchange(audioStarted_, false)) PlaySound(foundation::EVENTS::STOP_SFX_HERO_LEVEL_UP_LOOP);
    StopLevelUp();
    for (Particles* particles : {levelUpParticle.Get(), tierUpParticle.Get()}) {
        if (!particles) continue;
        particles->Stop();
        particles->Clear();
    }
}

bool HeroVisual3dUI::IsLarge() const {
    constexpr float LargeWidth = 1.9f;  // in figure units, of which a hero is 1.75 high
    const FigureModel* model = figure->Player().Model();
    // Without a model the figure counts as not large.
    return model && model->bounds.width > LargeWidth;
}

ELEMENT(HeroVisual3dUI, Widget, figure, levelUpParticle, tierUpParticle)

}  // namespace ui
