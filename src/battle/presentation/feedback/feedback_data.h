#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/named_enum.h"
#include "battle/presentation/pools/instance_pool.h"
#include "battle/presentation/vfx/vfx_design.h"
#include "battle/presentation/vfx/vfx_player.h"
#include "engine/assets/assets.h"

namespace battle {

/// What a feedback answers to.
NAMED_ENUM(FeedbackEvent, int32_t, OnCast, OnTargetHit, OnProjectileSpawn, OnTargetStatusEffect, OnPropDestroyed)
NAMED_ENUM(FeedbackAction, int32_t, Vfx, Audio, Camera, Animation, ColorOverlay)
/// What a feedback asks of the camera.
NAMED_ENUM(CameraFeedback, int32_t, None, LightShake, MediumShake, StrongShake, PunchDowShake, DisplacementX)

/// One thing that a feedback does; the action tells which of the values count.
struct EventAction {
    FeedbackAction Action = FeedbackAction::Vfx;
    VfxDesign Vfx;
    /// Audio events; 0: none.
    uint32_t AudioStart = 0, AudioStop = 0;
    CameraFeedback Camera = CameraFeedback::None;
    /// Parameters of the entity's animator; 0: none.
    int32_t AnimationBool = 0, AnimationTrigger = 0;
    bool AnimTimeScaleIndependent = false;
    engine::Color ColorOverlay{0, 0, 0, 1};
};

/// A file of assets/feedbacks: what is seen, heard and felt at each event, in this order.
///
///     {"OnProjectileSpawn": [{"vfx": {"parts": […]}}, {"audio": "PLAY_SFX_CHAR_ARCHER_SHOOT", "stop": "…"}],
///      "OnTargetHit": [{"camera": "LightShake"}, {"overlay": "#FF0000"}, {"trigger": "TakeDamage", "bool": "…",
///                       "independent": true}]}
struct FeedbackDesign {
    std::map<FeedbackEvent, std::vector<EventAction>> Events;

    static std::shared_ptr<const FeedbackDesign> Read(std::string_view json);
};

/// A feedback that a battle has loaded, with the pools of its effects.
class FeedbackData {
public:
    struct Action {
        const EventAction* What;
        /// Only for effects.
        std::unique_ptr<GameComponentPool<VfxPlayer>> Pool;
    };

    FeedbackData(std::string key, std::shared_ptr<const FeedbackDesign> design, engine::Scene& home);

    const std::string Key;

    /// Null for an event that has none.
    std::vector<Action>* TryGetActions(FeedbackEvent event);

private:
    std::shared_ptr<const FeedbackDesign> design_;
    std::map<FeedbackEvent, std::vector<Action>> actions_;
};

}  // namespace battle

template <>
struct engine::AssetType<battle::FeedbackDesign> {
    static constexpr std::string_view folder = "feedbacks";
    static std::shared_ptr<const battle::FeedbackDesign> Load(const AssetLocation& location);
};
