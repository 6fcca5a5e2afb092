#pragma once

#include <memory>
#include <utility>

#include "battle/presentation/camera/behaviour_controller.h"
#include "engine/scene/component.h"

namespace engine {
class RectTransform;
}

namespace battle {

/// The camera of a battle: frames the field between the bands of the screen, and moves with what happens there. What a
/// kind of battle doesn't have does nothing.
class IGameplayCameraController : public engine::Component {
public:
    /// Field height in units; the bands of the interface at the top and bottom as shares of the screen.
    virtual void Setup(float fieldHeight, float topUIPercentage, float bottomUIPercentage,
                       engine::RectTransform* canvasTransform, engine::Vec3 camOffset) = 0;
    virtual void ResetPositionAndSize(bool useSafeArea) = 0;
    virtual void DoIntroAnimation() = 0;
    virtual void DoFinishAnimation() = 0;
    virtual void Ultimate() {}
    virtual void LightShake() {}
    virtual void MediumShake() {}
    virtual void StrongShake() {}
    virtual void PunchDownShake() {}
    virtual void DisplacementX(float) {}
    virtual void BeginDrag(float) {}
    virtual void EndDrag(float) {}
    virtual void Drag(engine::Vec3) {}
};

class GameplayCameraController final : public IGameplayCameraController {
public:
    engine::Ref<engine::WorldCamera> GameplayCamera, UltimateCamera;
    /// Degrees below the horizon.
    float DefaultAngle = 56;

    void Setup(float fieldHeight, float topUIPercentage, float bottomUIPercentage,
               engine::RectTransform* canvasTransform, engine::Vec3 camOffset) override;
    void UnSetup();
    void ResetPositionAndSize(bool useSafeArea) override;
    void DoIntroAnimation() override;
    void DoFinishAnimation() override;
    void Ultimate() override;
    void LightShake() override;
    void MediumShake() override;
    void StrongShake() override;
    void PunchDownShake() override;
    /// Between the default angle and straight down.
    void ToggleAngle();

    void OnLateUpdate() override;

private:
    float fieldHeight_ = 42;
    float topUIPercentage_ = 0;
    float bottomUIPercentage_ = 0.1f;
    engine::Ref<engine::RectTransform> canvasTransform_;
    engine::Vec3 camOffset_;
    bool running_ = false;

    std::unique_ptr<BehaviourController> behaviours_;
    CameraShake* shake_ = nullptr;
    CameraShake* shake1_ = nullptr;
    CameraShake* shake2_ = nullptr;
    CameraPunch* punch_ = nullptr;
    CameraZoom* zoom_ = nullptr;
    CameraIntro* intro_ = nullptr;
};

/// The camera behind the heroes of a shooter run. It only moves at the beginning and the end.
class GameplayShooterCameraController final : public IGameplayCameraController {
public:
    engine::Ref<engine::WorldCamera> GameplayCamera, UltimateCamera;

    void Setup(float fieldHeight, float topUIPercentage, float bottomUIPercentage,
               engine::RectTransform* canvasTransform, engine::Vec3 camOffset) override;
    void ResetPositionAndSize(bool useSafeArea) override;
    void DoIntroAnimation() override;
    void DoFinishAnimation() override;

    void OnLateUpdate() override;

private:
    bool running_ = false;
    std::unique_ptr<BehaviourController> behaviours_;
    CameraShooterIntro* intro_ = nullptr;
};

namespace GameplayCameraUtils {
/// What the device's safe area takes from a canvas at the top and at the bottom, as shares of its height.
std::pair<float, float> GetSafeAreaCropPercentage(const engine::RectTransform& canvasTransform);
}  // namespace GameplayCameraUtils

}  // namespace battle
