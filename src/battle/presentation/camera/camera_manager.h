#pragma once

#include <optional>

#include "base/named_enum.h"
#include "battle/presentation/camera/gameplay_camera_controller.h"
#include "engine/core/task.h"
#include "engine/render/texture.h"
#include "engine/scene/component.h"

namespace battle {

NAMED_ENUM(CameraScheme, int32_t, MetagameStandard, GameplayStandard, GameplayUltimate, GameplayShooter,
           GameplayShooterUltimate)

/// Only serves as a pose for another camera; its own never draws.
class VirtualCamera final : public engine::Component {
public:
    void OnCreated() override;
};

/// The cameras of the whole game. A scheme is the set of them that the present screen needs.
class CameraManager final : public engine::Component {
public:
    using Scheme = CameraScheme;

    /// Null while there is no rig.
    static engine::WorldCamera* UI();
    static engine::WorldCamera* Overlay3D();

    engine::WorldCamera& Metagame() const { return *metagame_; }
    engine::WorldCamera& Gameplay() const { return *gameplay_; }
    engine::WorldCamera& GameplayShooter() const { return *gameplayShooter_; }

    /// A value that is none counts as MetagameStandard.
    void SetScheme(Scheme scheme);

    /// The metagame camera follows another one's pose until it is reset.
    void SetVirtualCamera(engine::WorldCamera& camera);
    void SyncVirtualCamera();
    void ResetVirtualCamera();

    /// Draws the gameplay camera's view into a texture of its own, once.
    engine::Task<> RecordFrame();
    engine::TextureRef GetRecordedFrame() const;

    void OnCreated() override;
    void OnLateUpdate() override;
    void OnDestroyed() override;

private:
    engine::WorldCamera& AddCamera(const char* name, int priority, uint32_t layers, engine::Vec3 euler);

    static engine::Ref<CameraManager> current_;
    engine::Ref<engine::WorldCamera> ui_, metagame_, gameplay_, gameplayShooter_, ultimate_, ultimateShooter_,
        toTexture_, overlay3D_;
    engine::Ref<engine::WorldCamera> virtualCamera_;
    struct Saved {
        float fov;
        engine::Vec3 position;
        engine::Quat rotation;
        std::optional<engine::Color> clearColor;
    };
    std::optional<Saved> saved_;
};

}  // namespace battle
