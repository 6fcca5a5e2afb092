/*
 * Places the gameplay cameras so that the field or the road fits the screen, and plays intros,
 * shakes and zooms on them. Setup builds the behaviours and must come first; until then the
 * effects do nothing. ResetPositionAndSize works out the resting pose and makes it the
 * controller's base, and OnLateUpdate adds the running behaviours to it. The gameplay and ultimate
 * cameras move together, so their pictures line up.
 */
#include "battle/presentation/camera/gameplay_camera_controller.h"

#include <algorithm>
#include <cmath>

#include "engine/core/numbers.h"
#include "engine/scene/node.h"
#include "engine/ui/ui.h"
#include "engine/world/world_camera.h"

namespace battle {

using engine::Vec3;
using engine::WorldCamera;

void GameplayCameraController::Setup(float fieldHeight, float topUIPercentage, float bottomUIPercentage,
                                     engine::RectTransform* canvasTransform, Vec3 camOffset) {
    canvasTransform_ = canvasTransform;
    fieldHeight_ = fieldHeight;
    topUIPercentage_ = topUIPercentage;
    bottomUIPercentage_ = bottomUIPercentage;
    behaviours_ =
        std::make_unique<BehaviourController>(std::vector<WorldCamera*>{GameplayCamera.Get(), UltimateCamera.Get()});
    // Three separate shakes, because a running one ignores triggers: a strong shake still starts
    // during a light one, and their offsets add up.
    shake_ = &behaviours_->AddBehaviour<CameraShake>();
    shake1_ = &behaviours_->AddBehaviour<CameraShake>();
    shake2_ = &behaviours_->AddBehaviour<CameraShake>();
    punch_ = &behaviours_->AddBehaviour<CameraPunch>();
    zoom_ = &behaviours_->AddBehaviour<CameraZoom>();
    intro_ = &behaviours_->AddBehaviour<CameraIntro>();
    camOffset_ = camOffset;
    running_ = true;
    ResetPositionAndSize(false);
}

void GameplayCameraController::UnSetup() {
    running_ = false;
    if (intro_) intro_->Kill();
}

void GameplayCameraController::ResetPositionAndSize(bool useSafeArea) {
    // A running intro would go on writing its own size into the base and undo the result.
    if (intro_) intro_->Kill();
    if (!GameplayCamera) return;
    float top = topUIPercentage_;
    float bottom = bottomUIPercentage_;
    if (useSafeArea && canvasTransform_) {
        const auto [cropTop, cropBottom] = GameplayCameraUtils::GetSafeAreaCropPercentage(*canvasTransform_);
        const float free = 1 - cropTop - cropBottom;
        // The UI shares apply to what the crops leave: crops of 0.05 and 0.03 leave 0.92, so a top
        // share of 0.1 becomes 0.05 + 0.092 = 0.142.
        top = cropTop + topUIPercentage_ * free;
        bottom = cropBottom + bottomUIPercentage_ * free;
    }
    // The share of the screen's height that is left for the field.
    const float share = 1 - top - bottom;
    engine::Node& node = GameplayCamera->Owner();
    const float pitch = node.WorldRotation().ToEuler().x * 0.01745329252f;
    // A field lying on the ground looks fieldHeight_ * sin(pitch) high and must fill share of the
    // view, and the size is half the view's height. Height 20, share 0.8 and 90 degrees give 12.5.
    // The share has to stay above 0.
    const float size = fieldHeight_ * 0.5f / share * std::sin(pitch);
    // z starts from the field's middle and shifts to bring it to the middle of the free strip.
    // With height 20, top 0 and bottom 0.2, the strip's middle is at 0.6, which is 0.1 above the
    // screen's; the screen spans 25 of ground, so z = 10 - 2.5 = 7.5 before camOffset_.
    const Vec3 position{camOffset_.x, camOffset_.y,
                        fieldHeight_ * 0.5f - (bottom + share * 0.5f - 0.5f) * fieldHeight_ / share + camOffset_.z};
    for (const engine::Ref<WorldCamera>& camera : {GameplayCamera, UltimateCamera}) {
        if (!camera) continue;
        camera->Lens().orthographicSize = size;
        camera->Owner().SetWorldPosition(position);
    }
    // Comes last: Update writes the base to the cameras, so an older one would undo the new place
    // and size.
    if (behaviours_) behaviours_->SetBase(CameraTransform::FromCamera(*GameplayCamera));
}

void GameplayCameraController::DoIntroAnimation() {
    if (!intro_ || !GameplayCamera) return;
    const float size = GameplayCamera->Lens().orthographicSize;
    // Set at once, as the behaviours reach the camera only with the next OnLateUpdate.
    GameplayCamera->Lens().orthographicSize = size * 1.1f;
    intro_->DoIntro(2, size * 1.1f, size, false);
}

void GameplayCameraController::DoFinishAnimation() {
    if (!intro_ || !GameplayCamera) return;
    const float size = GameplayCamera->Lens().orthographicSize;
    intro_->DoIntro(7, size, size * 1.2f, true);
}

void GameplayCameraController::Ultimate() {
    if (zoom_) zoom_->DoZoom(1.5f, 0.1f, 0.98f, 0, true);
}
void GameplayCameraController::LightShake() {
    if (shake_) shake_->DoShake(0.25f, 0.1f, 30);
}
void GameplayCameraController::MediumShake() {
    if (shake1_) shake1_->DoShake(0.3f, 0.2f, 30);
}
void GameplayCameraController::StrongShake() {
    if (shake2_) shake2_->DoShake(0.7f, 0.3f, 30);
}
void GameplayCameraController::PunchDownShake() {
    // Setup makes shake_ and punch_ together, so one check covers both.
    if (!shake_) return;
    shake_->DoShake(0.2f, 0.1f, 50);
    punch_->DoPunchAlleviate(Vec3(0, -1, 0) * 0.05f, 0.1f, 0.3f);
}

void GameplayCameraController::ToggleAngle() {
    if (intro_) intro_->Kill();
    if (!GameplayCamera) return;
    // Compares with a little less than 90, so that rounding in the angle doesn't hide the view
    // from above.
    const float angle = GameplayCamera->Owner().EulerAngles().x < 89.99f ? 90 : DefaultAngle;
    for (const engine::Ref<WorldCamera>& camera : {GameplayCamera, UltimateCamera}) {
        if (camera) camera->Owner().SetEulerAngles({angle, 0, 0});
    }
    // After the turn, because the size depends on the pitch.
    ResetPositionAndSize(canvasTransform_ != nullptr);
}

void GameplayCameraController::OnLateUpdate() {
    if (running_ && behaviours_) behaviours_->Update();
}

void GameplayShooterCameraController::Setup(float, float, float, engine::RectTransform*, Vec3) {
    behaviours_ =
        std::make_unique<BehaviourController>(std::vector<WorldCamera*>{GameplayCamera.Get(), UltimateCamera.Get()});
    intro_ = &behaviours_->AddBehaviour<CameraShooterIntro>();
    // Runs after the intro and so has the last word on the base's x.
    behaviours_->AddBehaviour<CameraDisplacementX>();
    running_ = true;
    ResetPositionAndSize(false);
}

void GameplayShooterCameraController::ResetPositionAndSize(bool) {
    if (intro_) intro_->Kill();
    if (!GameplayCamera) return;
    GameplayCamera->Owner().SetWorldPosition({0, 4.46f, -3.65f});
    if (behaviours_) behaviours_->SetBase(CameraTransform::FromCamera(*GameplayCamera));
}

void GameplayShooterCameraController::DoIntroAnimation() {
    if (!intro_ || !GameplayCamera) return;
    engine::Node& node = GameplayCamera->Owner();
    const Vec3 goal = node.WorldPosition();
    node.SetWorldPosition(goal + Vec3(0, 1, -0.3f));
    intro_->DoIntro(2, node.WorldPosition(), goal, false);
}

void GameplayShooterCameraController::DoFinishAnimation() {
    if (!intro_ || !GameplayCamera) return;
    const Vec3 from = GameplayCamera->Owner().WorldPosition();
    intro_->DoIntro(2, from, from + Vec3(0, 2, -1.7f), true);
}

void GameplayShooterCameraController::OnLateUpdate() {
    if (running_ && behaviours_) behaviours_->Update();
}

std::pair<float, float> GameplayCameraUtils::GetSafeAreaCropPercentage(const engine::RectTransform& canvasTransform) {
    const float height = canvasTransform.Height();
    const engine::Screen& screen = engine::Ui::Current().GetScreen();
    if (height <= 0 || screen.size.y <= 0) return {0, 0};
    const float unit = height / screen.size.y;
    // A negative inset or rounding noise counts as no crop.
    const auto inset = [](float offset) { return offset < 0 || engine::NearlyEqual(offset, 0) ? 0 : offset; };
    // Top first, then bottom, as shares of the height. A screen 2400 high with a safe area from 60
    // to 2280 and a canvas of 1200 has unit 0.5: (1200 - 1140) / 1200 = 0.05 and 30 / 1200 =
    // 0.025.
    return {inset(height - screen.safeArea.Max().y * unit) / height, inset(screen.safeArea.y * unit) / height};
}

}  // namespace battle
