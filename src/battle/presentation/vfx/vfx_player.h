#pragma once

#include <vector>

#include "battle/presentation/vfx/transform_params.h"
#include "battle/presentation/visuals/visual_contracts.h"
#include "engine/scene/node.h"

namespace battle {

class Vfx;

/// An effect: passes on to its parts what is asked of it. It lives in a pool; each use shapes, plays and stops it.
class VfxPlayer final : public engine::Component, public IRenderLayerChange {
public:
    std::vector<engine::Ref<Vfx>> Feedbacks;
    /// Milliseconds that the effect needs to die away after a stop.
    int32_t StopDelay = 500;
    /// Moves the parts towards the camera by their height, so that they lie above each other as they should without
    /// leaving their place in the picture.
    bool ApplyCustomOffset = true;

    void Play();
    void PlayTimeScaleIndependent(float timeScale);
    /// Gives the milliseconds to wait before the effect is taken back.
    int32_t Stop();
    bool IsPlaying() const { return isPlaying_; }

    void SetRenderLayer(int32_t layer) override;
    void ApplyTransform(const TransformParams& parameters);

    /// The parts of one kind.
    template <class T>
    std::vector<T*> GetFeedbacks() const {
        std::vector<T*> found;
        for (const engine::Ref<Vfx>& part : Feedbacks) {
            if (auto* match = dynamic_cast<T*>(part.Get())) found.push_back(match);
        }
        return found;
    }

private:
    void ApplyOffset();

    bool isPlaying_ = false;
};

}  // namespace battle
