#pragma once

#include <cstdint>
#include <vector>

#include "base/named_enum.h"
#include "battle/presentation/vfx/transform_params.h"
#include "engine/scene/node.h"

namespace battle {

/// What of a part follows the effect's parameters.
NAMED_ENUM(TransformType, int32_t, None, Scale, ScaleX, ScaleZ, Rotation, Length, MaxLength)

struct ShapeTransform {
    engine::Ref<engine::Node> Transform;
    TransformType Type = TransformType::None;
    /// The part's length at scale 1.
    float CurrentLength = 1;
};

/// One part of an effect. Parts are played, shaped and stopped together by the effect's VfxPlayer.
class Vfx : public engine::Component {
public:
    std::vector<ShapeTransform> TransformElements;

    virtual void Play() = 0;
    /// At a speed of its own while the game's time may stand still.
    virtual void PlayTimeScaleIndependent(float timeScale) = 0;
    virtual void Stop() = 0;
    virtual void SetRenderLayer(int32_t layer) = 0;
    virtual void ApplyTransform(const TransformParams& parameters);
};

/// Puts a node and all below it on a layer.
void SetLayerBelow(engine::Node& node, int32_t layer);

}  // namespace battle
