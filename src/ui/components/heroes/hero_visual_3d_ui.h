#pragma once

#include <string>

#include "engine/motion/figure.h"
#include "engine/motion/particles.h"

namespace ui {

using namespace engine;

// A hero's figure on a screen, who cheers when growing.
class HeroVisual3dUI final : public Widget {
public:
    Ref<Figure> figure;
    Ref<Particles> levelUpParticle, tierUpParticle;

    void SetFigure(const std::string& figureKey) { figure->SetKey(figureKey); }

    // Calls that come within half a second of each other make one effect, with one sound.
    void PlayLevelUp() { PlayEffect(*levelUpParticle); }
    void PlayTierUp() { PlayEffect(*tierUpParticle); }
    // The pose alone.
    void PlayVictory();
    void StopLevelUp();
    // Ends everything at once, without a closing sound.
    void ResetVisual();
    void SetLevelUpVFXColor(Color color) { levelUpParticle->SetStartColor(color); }
    // Much wider than a hero usually is.
    bool IsLarge() const;

    void OnUpdate() override;
    void OnDisabled() override { ResetVisual(); }

private:
    void PlayEffect(Particles& particles);

    float levelUpStopTimer_ = 0;
    bool audioStarted_ = false;
};

}  // namespace ui
