#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "battle/presentation/match/snapshot.h"
#include "battle/simulation/data/team.h"
#include "engine/core/geometry.h"

namespace engine {
class Node;
}

/// What the battle's screen asks of everything that it shows. Each entity on the field has one visual: a model, or a
/// null visual that answers every question and takes every command while there is none.
namespace battle {

class IQuerySnapshot;

/// Anything with a place in the world.
class IVisual {
public:
    virtual ~IVisual() = default;
    virtual engine::Vec3 VisualPosition() const = 0;
};

class IRenderLayerChange {
public:
    virtual ~IRenderLayerChange() = default;
    virtual void SetRenderLayer(int32_t layer) = 0;
};

/// Moves a visual's body. Ids are engine::NameId values: those of AnimationConstants.
class IVisualAnimator {
public:
    virtual ~IVisualAnimator() = default;
    virtual void SetBool(int32_t id, bool value) = 0;
    virtual void SetTrigger(int32_t id) = 0;
    virtual void SetFloat(int32_t id, float value) = 0;
    /// Follows real time at a speed of its own, while the game may stand still.
    virtual void BeginIndependentTimescale(float timescale) = 0;
    virtual void EndIndependentTimescale() = 0;
    virtual void Reset() = 0;
    virtual int32_t CurrentStateHash() const = 0;
};

/// What feedbacks are played on.
class IEntityVisual : public IVisual, public IRenderLayerChange {
public:
    virtual int16_t Id() const = 0;
    virtual IVisualAnimator& VisualAnimator() = 0;
    /// Of the body, in the world.
    virtual engine::Quat CurrentRotation() const = 0;
    /// Where it holds what it shoots with or throws, in the world.
    virtual engine::Vec3 HandPosition() const { return VisualPosition() + engine::Vec3(0, 0.9f, 0.2f); }
    /// Lets an effect follow the visual.
    virtual void Attach(engine::Node& child) = 0;
    /// Takes the effects off before the visual goes away.
    virtual void Detach(engine::Node* parent) = 0;
    /// (0, 0, 0, 1): none.
    virtual void SetColorOverlay(engine::Color color) = 0;
};

/// What the tag that floats above an entity shows.
class ITagInfoProvider : public IEntityVisual {
public:
    virtual std::string Key() const = 0;
    virtual engine::Vec3 TagOffset() const = 0;
    virtual int64_t VisualHP() const = 0;
    virtual int64_t VisualMaxHP() const = 0;
    virtual float Cooldown() const { return 0; }
    virtual float Scale() const = 0;
    virtual float CollisionRadius() const = 0;
};

/// Takes what the frame shows of the entity. The last sync is that of the frame in which the match has ended.
template <class Record>
class IVisualSync {
public:
    virtual ~IVisualSync() = default;
    virtual void Sync(const Record& me, const Snapshot& snapshot, const IQuerySnapshot& query, float alpha,
                      bool isLastSync) = 0;
};

/// An entity's visual, of any kind. Release ends it: the model goes back to where it came from.
template <class Record>
class IFieldVisual : public ITagInfoProvider, public IVisualSync<Record> {
public:
    virtual void Release() = 0;
};

class IHeroVisual : public IFieldVisual<HeroSnapshot> {
public:
    virtual battle::Team Team() const = 0;
    virtual float Energy() const = 0;
    virtual int32_t EnergyFullCount() const = 0;
    /// Whether the player steers the hero, as in a shooter run.
    virtual bool IsPlayerControllable() const = 0;
    /// Moves such a hero away from where it started.
    virtual void SetDisplacement(float dx, float dy) = 0;
};
class IEnemyVisual : public IFieldVisual<EnemySnapshot> {};
class IProjectileVisual : public IFieldVisual<ProjectileSnapshot> {};
class IPropVisual : public IFieldVisual<PropSnapshot> {};
class IBarrierVisual : public IFieldVisual<BarrierSnapshot> {};

using IHeroVisualRef = std::shared_ptr<IHeroVisual>;
using IEnemyVisualRef = std::shared_ptr<IEnemyVisual>;
using IProjectileVisualRef = std::shared_ptr<IProjectileVisual>;
using IPropVisualRef = std::shared_ptr<IPropVisual>;
using IBarrierVisualRef = std::shared_ptr<IBarrierVisual>;

}  // namespace battle
