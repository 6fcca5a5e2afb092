#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/cancellation.h"
#include "engine/core/geometry.h"
#include "engine/core/task.h"
#include "engine/motion/animator.h"
#include "engine/motion/particles.h"
#include "engine/motion/world_figure.h"
#include "engine/scene/node.h"
#include "engine/world/world_label.h"

namespace battle {

/// What a model brings along for its visual: its parts, and how it wants to be moved. It sits on the model's root,
/// whose first child is the body.
class VisualModel final : public engine::Component {
public:
    /// Carries the figure and turns.
    engine::Ref<engine::Node> Body;
    /// What is drawn; it is tilted towards the camera.
    engine::Ref<engine::Node> Mesh;
    engine::Vec3 TagOffset;
    std::vector<engine::Ref<engine::WorldGraphic>> Renderers;

    /// How it is animated: by a controller, by baked clips, or else by stretching the body.
    engine::Ref<engine::Animator> Controller;
    engine::Ref<engine::WorldFigure> BakedFigure;
    /// The controller has a death of its own.
    bool UseDeathAnim = false;

    /// Heroes that the player steers.
    bool IsPlayerControllable = false;

    /// Enemies: the speed at which the walk looks right, and the seconds that an attack and its end take.
    float StandardAnimSpeed = 0.45f;
    float AttackExeTime = 0.1f;
    float AttackBackTime = 0;

    /// Props: a sign with their hit points.
    engine::Ref<engine::WorldLabel> HpText;
    bool HpSignEnabled = false;
    std::vector<engine::Ref<engine::Node>> HpPositiveObjs;
    std::vector<engine::Ref<engine::Node>> HpNegativeObjs;
    std::vector<engine::Ref<engine::Node>> ForceDestroyObjs;

    /// Barriers: how they look down to nothing, by rising shares of their hit points.
    struct BarrierState {
        /// The highest share at which it shows.
        float HpPercent = 1;
        engine::Ref<engine::Node> Visual;
        /// Played when the barrier is hit.
        engine::Ref<engine::WorldParticles> Vfx;
    };
    std::vector<BarrierState> States;
};

/// The battle's models by their keys: figures with what the battle adds to them.
namespace VisualModels {

enum class Kind { Hero, Enemy, Prop, Barrier };

/// The model of a hero who has none of its own.
inline constexpr std::string_view HeroFallback = "hero_fallback_visual";

bool HasLocation(std::string_view key);

/// The figures of a battle, loaded before it begins and drawn with few calls.
class Cast {
public:
    /// Loads what the keys name; those without a figure of their own are left out.
    static engine::Task<std::shared_ptr<const Cast>> Load(std::vector<std::pair<Kind, std::string>> keys,
                                                          engine::CancellationToken token);
    /// Null for one that isn't among them.
    std::shared_ptr<const engine::FigureModel> Find(const std::string& figure) const;

private:
    std::map<std::string, std::shared_ptr<const engine::FigureModel>> figures_;
};

/// Loads a model and puts it below a parent. Never within the call. An enemy or prop without a model of its own gets
/// the nearest that there is. Ends cancelled when the token is cancelled or the parent is gone.
engine::Task<engine::Ref<VisualModel>> Instantiate(Kind kind, std::string key, engine::Vec3 worldPosition,
                                                   engine::Ref<engine::Node> parent, engine::CancellationToken token,
                                                   std::shared_ptr<const Cast> cast = nullptr);
/// Gives a model back. Harmless for one that is gone.
void Release(const engine::Ref<VisualModel>& model);

/// How many are there at present.
int Count();

}  // namespace VisualModels

}  // namespace battle
