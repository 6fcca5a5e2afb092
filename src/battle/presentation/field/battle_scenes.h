#pragma once

#include <string>

#include "engine/core/task.h"
#include "engine/scene/node.h"

namespace battle {

/// The places where battles are fought. Each has a map object that carries the tag IMapInitializer::Tag.
class BattleScenes {
public:
    /// Puts a scene below a parent. Never within the call. A place that nobody has drawn looks like the first one.
    static engine::Task<engine::Ref<engine::Node>> Load(std::string sceneId, engine::Ref<engine::Node> parent,
                                                        engine::CancellationToken token);
    /// Done when it is gone.
    static engine::Task<> Unload(engine::Ref<engine::Node> scene);
};

}  // namespace battle
