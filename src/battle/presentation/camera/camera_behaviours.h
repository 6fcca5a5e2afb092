#pragma once

#include "battle/presentation/camera/camera_transform.h"
#include "engine/motion/tween.h"

namespace battle {

/// Moves cameras: changes the pose that they keep, or adds to it for this frame. A behaviour that runs ignores further
/// triggers.
class ICameraBehaviour {
public:
    virtual ~ICameraBehaviour() = default;
    virtual void Update(CameraTransform& camBase, CameraTransform& camAdd) = 0;
};

class CameraShake final : public ICameraBehaviour {
public:
    void DoShake(float duration, float strength, int vibrato);
    void Update(CameraTransform& camBase, CameraTransform& camAdd) override;

private:
    bool running_ = false;
    CameraTransform local_;
    engine::OwnedTween tween_;
};

/// A blow in a direction, and the way back.
class CameraPunch final : public ICameraBehaviour {
public:
    void DoPunchAlleviate(engine::Vec3 direction, float durationPunch, float durationAlleviate);
    void Update(CameraTransform& camBase, CameraTransform& camAdd) override;

private:
    bool running_ = false;
    CameraTransform local_;
    engine::OwnedTween tween_;
};

/// Nearer (a share of the size below 1) or farther, and back after a pause.
class CameraZoom final : public ICameraBehaviour {
public:
    void DoZoom(float durationIn, float durationOut, float distancePercent, float backDelay, bool timeScaleIndependent);
    void Update(CameraTransform& camBase, CameraTransform& camAdd) override;

private:
    bool running_ = false;
    float distancePercent_ = 1;
    float lerpFactor_ = 0;
    engine::OwnedTween tween_;
};

/// Takes one value of the kept pose from a beginning to an end, where it stays.
template <class Value, Value CameraTransform::*Member>
class CameraMove final : public ICameraBehaviour {
public:
    void DoIntro(float duration, Value initial, Value final, bool linear) {
        if (running_) return;
        lerpFactor_ = 0;
        running_ = true;
        initial_ = initial;
        final_ = final;
        tween_ =
            engine::OwnedTween(engine::Animate<float>(0, 1, duration, [this](float factor) { lerpFactor_ = factor; })
                                   .Ease(linear ? engine::Ease::Linear : engine::Ease::OutSine)
                                   .OnComplete([this] { running_ = false; }));
    }
    /// Stops where it is and leaves the pose to others.
    void Kill() {
        tween_->Kill();
        running_ = false;
        lerpFactor_ = 0;
    }
    bool IsRunning() const { return running_; }
    void Update(CameraTransform& camBase, CameraTransform& camAdd) override {
        camAdd.Clean();
        // The last step of the tween has come before this frame's update.
        if (running_ || lerpFactor_ >= 1) camBase.*Member = engine::Lerp(initial_, final_, lerpFactor_);
        if (!running_) lerpFactor_ = 0;
    }

private:
    bool running_ = false;
    float lerpFactor_ = 0;
    Value initial_{}, final_{};
    engine::OwnedTween tween_;
};
using CameraIntro = CameraMove<float, &CameraTransform::OrthographicSize>;
using CameraShooterIntro = CameraMove<engine::Vec3, &CameraTransform::Position>;

/// Holds the pose's x.
class CameraDisplacementX final : public ICameraBehaviour {
public:
    float DisplacementX = 0;
    void Update(CameraTransform& camBase, CameraTransform& camAdd) override;
};

/// Follows a drag, and comes back after it.
class CameraDrag final : public ICameraBehaviour {
public:
    bool Dragging = false;
    /// The share of the way that is gone in a frame.
    float LerpFactor = 0;
    engine::Vec3 CapAccumulative;
    void Update(CameraTransform& camBase, CameraTransform& camAdd) override;

private:
    CameraTransform local_;
};

}  // namespace battle
