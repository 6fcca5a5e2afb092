/*
 * Builds the rig of cameras as child nodes, each with its own layers and priority, and switches
 * them on and off by scheme. current_ lets the static getters find the living rig. The metagame
 * camera can borrow another camera's pose, which is copied again in each late update until the
 * saved one is restored. RecordFrame lends the gameplay pose to a further camera that draws into a
 * texture for one frame.
 */
#include "battle/presentation/camera/camera_manager.h"

#include <algorithm>

#include "battle/presentation/visuals/visual_utils.h"
#include "engine/core/frame_loop.h"
#include "engine/scene/node.h"
#include "engine/ui/ui.h"
#include "engine/world/world_camera.h"
#include "engine/world/world_graphic.h"

namespace battle {
namespace {

using engine::WorldCamera;

constexpr uint32_t Overlay = 1u << LayerConstants::OverlayLayer;
/// Belong to the screens: what they show in the world, and what lies above it.
constexpr uint32_t MetagameLayer = 1u << 8;
constexpr uint32_t UiLayer = 1u << 5;
constexpr uint32_t Overlay3DLayer = 1u << 9;
// Whatever the other four masks don't claim, so a layer added later is drawn by the field cameras
// without a change here.
constexpr uint32_t FieldLayers = ~(Overlay | MetagameLayer | UiLayer | Overlay3DLayer);

/// Low behind the runners, so that much of the road is seen.
constexpr float ShooterAngle = 25;
/// The road is seen from wood to wood; a high screen shows more of its length.
constexpr float RoadHalfWidth = 2.85f;
constexpr float ShooterSize = 5;

}  // namespace

engine::Ref<CameraManager> CameraManager::current_;

// Works on a camera that is already on the node; one added afterwards stays enabled.
void VirtualCamera::OnCreated() {
    if (auto* camera = Owner().Get<WorldCamera>()) camera->SetEnabled(false);
}

WorldCamera* CameraManager::UI() {
    return current_ ? current_->ui_.Get() : nullptr;
}
WorldCamera* CameraManager::Overlay3D() {
    return current_ ? current_->overlay3D_.Get() : nullptr;
}

WorldCamera& CameraManager::AddCamera(const char* name, int priority, uint32_t layers, engine::Vec3 euler) {
    engine::Node& node = Owner().AddChild(name);
    node.SetEulerAngles(euler);
    auto& camera = node.Add<WorldCamera>();
    camera.SetPriority(priority);
    camera.SetLayers(layers);
    // The field reaches behind a camera that stands on it.
    camera.Lens().nearPlane = -100;
    camera.Lens().farPlane = 100;
    return camera;
}

void CameraManager::OnCreated() {
    current_ = this;
    metagame_ = &AddCamera("Metagame", 0, MetagameLayer, {});
    gameplay_ = &AddCamera("Gameplay", 1, FieldLayers, {56, 0, 0});
    // May share priority 1 with gameplay_, because no scheme enables both.
    gameplayShooter_ = &AddCamera("GameplayShooter", 1, FieldLayers, {ShooterAngle, 0, 0});
    ultimate_ = &AddCamera("Ultimate", 2, Overlay, {56, 0, 0});
    ultimateShooter_ = &AddCamera("UltimateShooter", 2, Overlay, {ShooterAngle, 0, 0});
    toTexture_ = &AddCamera("ToTexture", -1, FieldLayers, {56, 0, 0});
    overlay3D_ = &AddCamera("Overlay3D", 4, Overlay3DLayer, {});
    ui_ = &AddCamera("Ui", 3, UiLayer, {});
    for (const auto& camera : {gameplay_, gameplayShooter_, toTexture_}) {
        camera->Lens().clearColor = engine::Color::FromHex(0x17204A);
    }
    toTexture_->SetEnabled(false);
    overlay3D_->SetEnabled(false);

    auto& standard = gameplay_->Owner().Add<GameplayCameraController>();
    // Setup of the controllers reads these two, so it can only come after this.
    standard.GameplayCamera = gameplay_;
    standard.UltimateCamera = ultimate_;
    auto& shooter = gameplayShooter_->Owner().Add<GameplayShooterCameraController>();
    shooter.GameplayCamera = gameplayShooter_;
    shooter.UltimateCamera = ultimateShooter_;
    SetScheme(Scheme::MetagameStandard);
}

void CameraManager::SetScheme(Scheme scheme) {
    const bool shooter = scheme == Scheme::GameplayShooter || scheme == Scheme::GameplayShooterUltimate;
    const bool standard = scheme == Scheme::GameplayStandard || scheme == Scheme::GameplayUltimate;
    if (shooter) {
        const engine::Vec2 screen = engine::Ui::Current().GetScreen().size;
        // Half the view's width is size * x / y, so this is the size at which the road just fits.
        // A screen of 1080 by 2400 gives 2.85 * 2400 / 1080 = 6.33; 1080 by 1440 gives 3.8, and
        // ShooterSize wins.
        const float size = std::max(ShooterSize, RoadHalfWidth * screen.y / screen.x);
        // Has to precede the shooter controller's ResetPositionAndSize, which takes this size into
        // the base pose that is written back each frame.
        for (const auto& camera : {gameplayShooter_, ultimateShooter_}) camera->Lens().orthographicSize = size;
    }
    ui_->SetEnabled(true);
    metagame_->SetEnabled(!shooter && !standard);
    gameplay_->SetEnabled(standard);
    gameplayShooter_->SetEnabled(shooter);
    ultimate_->SetEnabled(scheme == Scheme::GameplayUltimate);
    if (scheme != Scheme::GameplayUltimate) ultimateShooter_->SetEnabled(scheme == Scheme::GameplayShooterUltimate);
}

// Saves whatever pose the metagame camera has now, so a virtual camera that is still set must be
// reset first, or its pose would be saved as the metagame's own. The clear color is copied just
// here, not in the later syncs.
void CameraManager::SetVirtualCamera(WorldCamera& camera) {
    const engine::Node& node = metagame_->Owner();
    saved_ = {metagame_->Lens().orthographicSize, node.WorldPosition(), node.WorldRotation(),
              metagame_->Lens().clearColor};
    virtualCamera_ = &camera;
    metagame_->Lens().clearColor = camera.Lens().clearColor;
    SyncVirtualCamera();
}

void CameraManager::SyncVirtualCamera() {
    if (!virtualCamera_) return;
    metagame_->Lens().orthographicSize = virtualCamera_->Lens().orthographicSize;
    metagame_->Owner().SetWorldPosition(virtualCamera_->Owner().WorldPosition());
    metagame_->Owner().SetWorldRotation(virtualCamera_->Owner().WorldRotation());
}

void CameraManager::ResetVirtualCamera() {
    virtualCamera_ = nullptr;
    if (!saved_) return;
    metagame_->Lens().orthographicSize = saved_->fov;
    metagame_->Owner().SetWorldPosition(saved_->position);
    metagame_->Owner().SetWorldRotation(saved_->rotation);
    metagame_->Lens().clearColor = saved_->clearColor;
    // A second reset without a new SetVirtualCamera then changes nothing.
    saved_.reset();
}

engine::Task<> CameraManager::RecordFrame() {
    const engine::CancellationToken life = LifeToken();
    if (!toTexture_->Lens().target) {
        const engine::Vec2 size = engine::Ui::Current().GetScreen().size;
        // Made once, in the screen's size at the first call, and reused from then on.
        toTexture_->Lens().target = engine::Texture::Target(static_cast<int>(size.x), static_cast<int>(size.y));
    }
    toTexture_->Owner().SetWorldPosition(gameplay_->Owner().WorldPosition());
    toTexture_->Owner().SetWorldRotation(gameplay_->Owner().WorldRotation());
    toTexture_->Lens().orthographicSize = gameplay_->Lens().orthographicSize;
    toTexture_->SetEnabled(true);
    // The camera draws only while enabled, so it stays on until the frame is over.
    co_await engine::EndOfFrame(life);
    toTexture_->SetEnabled(false);
}

engine::TextureRef CameraManager::GetRecordedFrame() const {
    return toTexture_->Lens().target;
}

void CameraManager::OnLateUpdate() {
    // Late in the frame, to copy the pose after the ordinary updates have moved it.
    SyncVirtualCamera();
}

void CameraManager::OnDestroyed() {
    // A newer rig may have taken the place already; it must stay.
    if (current_ == this) current_ = nullptr;
}

}  // namespace battle
