/*
 * Placeholders that answer the battle's questions about an entity with no model to show, or none
 * yet. The template holds place, rotation, id and a null animator; the final classes override what
 * their kind needs to answer differently. Enemy and prop placeholders also keep an AttachmentList:
 * Attach records the child together with the visual's position, Attached returns the nodes that
 * are still as they were recorded, and Detach or Release empties the list. Whoever moves effects
 * over to a loaded model must therefore read Attached before either of those calls.
 */
#pragma once

#include <vector>

#include "battle/presentation/visuals/visual_animators.h"
#include "battle/presentation/visuals/visual_contracts.h"
#include "engine/scene/ref.h"

namespace battle {

/// What all visuals without a model have in common: they stand in one place and take commands without effect.
template <class Contract>
class NullVisual : public Contract {
public:
    engine::Vec3 VisualPosition() const override { return position_; }
    int16_t Id() const override { return id_; }
    // The reference points into this visual, so it must not be used after the visual is gone.
    IVisualAnimator& VisualAnimator() override { return animator_; }
    engine::Quat CurrentRotation() const override { return rotation_; }
    void Attach(engine::Node&) override {}
    void Detach(engine::Node*) override {}
    void SetColorOverlay(engine::Color) override {}
    void SetRenderLayer(int32_t) override {}
    void Release() override {}
    engine::Vec3 TagOffset() const override { return {}; }
    // Scale and radius of zero mean no extent; the prop and the barrier override the scale with 1.
    float Scale() const override { return 0; }
    float CollisionRadius() const override { return 0; }

protected:
    // All zeros is not a unit quaternion, so this value differs from every real rotation, the
    // identity included.
    static constexpr engine::Quat NoRotation{0, 0, 0, 0};

    engine::Vec3 position_;
    engine::Quat rotation_ = NoRotation;
    // Remains -1 until a subclass sets it; a hero gets its id through Bind, after construction.
    int16_t id_ = -1;

private:
    NullVisualAnimator animator_;
};

/// Remembers what was attached while a model loads, so that it can move to the model.
class AttachmentList {
public:
    // Room for three avoids repeated allocation in the usual small case; a fourth entry still
    // fits, since the vector grows.
    AttachmentList() { items_.reserve(3); }
    void Add(engine::Node& child, engine::Vec3 position);
    // Only forgets the records: no node is moved or unparented here.
    void Clear() { items_.clear(); }
    /// Those that nobody has moved or taken elsewhere since.
    std::vector<engine::Node*> Untouched() const;

private:
    // Parent and move count are kept beside the node so that a later look can tell whether it
    // still hangs where it was recorded.
    struct Item {
        engine::Ref<engine::Node> node;
        engine::Node* parent;
        uint32_t moves;
    };
    std::vector<Item> items_;
};

/// A hero without a model, or one whose model loads.
class NoVisualHero final : public NullVisual<IHeroVisual> {
public:
    NoVisualHero(engine::Vec3 position, engine::Quat rotation, std::string key, battle::Team team,
                 engine::Vec3 initialPosition);
    void Bind(int16_t entityId) { id_ = entityId; }

    void Sync(const HeroSnapshot& me, const Snapshot&, const IQuerySnapshot&, float, bool) override;
    std::string Key() const override { return key_; }
    int64_t VisualHP() const override { return 0; }
    // With 0 of 1 the share of health comes out as 0, and a division by the maximum stays defined.
    int64_t VisualMaxHP() const override { return 1; }
    float Cooldown() const override { return cooldown_; }
    battle::Team Team() const override { return team_; }
    float Energy() const override { return energy_; }
    int32_t EnergyFullCount() const override { return energyFullCount_; }
    bool IsPlayerControllable() const override { return false; }
    void SetDisplacement(float, float) override {}
    engine::Vec3 InitialPosition() const { return initialPosition_; }

private:
    std::string key_;
    battle::Team team_;
    engine::Vec3 initialPosition_;
    float energy_ = 0;
    float cooldown_ = 0;
    int32_t energyFullCount_ = 0;
};

/// Stands in while an enemy's model loads.
class NullEnemyVisual final : public NullVisual<IEnemyVisual> {
public:
    NullEnemyVisual(engine::Vec3 position, int16_t id);

    void Sync(const EnemySnapshot&, const Snapshot&, const IQuerySnapshot&, float, bool) override {}
    std::string Key() const override { return "loading"; }
    int64_t VisualHP() const override { return 0; }
    int64_t VisualMaxHP() const override { return 1; }
    void Attach(engine::Node& child) override { attached_.Add(child, position_); }
    // The argument is ignored: one call forgets every recorded child, whichever parent is named.
    void Detach(engine::Node*) override { attached_.Clear(); }
    void Release() override { attached_.Clear(); }
    std::vector<engine::Node*> Attached() const { return attached_.Untouched(); }

    /// The enemy is gone before its model came: it is never shown.
    void Leave() { hasLeft_ = true; }
    // Nothing in the class clears the flag, so a visual that has left stays so.
    bool HasLeft() const { return hasLeft_; }

private:
    AttachmentList attached_;
    bool hasLeft_ = false;
};

/// Stands in while a prop's model loads.
class NullPropVisual final : public NullVisual<IPropVisual> {
public:
    NullPropVisual(engine::Vec3 position, int16_t id);

    void Sync(const PropSnapshot&, const Snapshot&, const IQuerySnapshot&, float, bool) override {}
    std::string Key() const override { return {}; }
    // The same offset as PropVisual2d gives, so a tag placed by it keeps its height when the model
    // takes over.
    engine::Vec3 TagOffset() const override { return {0, 1.5f, 0}; }
    int64_t VisualHP() const override { return 0; }
    // PropVisual2d answers 0 here too, so code that wants a share of health must expect a maximum
    // of zero for props.
    int64_t VisualMaxHP() const override { return 0; }
    float Scale() const override { return 1; }
    void Attach(engine::Node& child) override { attached_.Add(child, position_); }
    void Detach(engine::Node*) override { attached_.Clear(); }
    void Release() override { attached_.Clear(); }
    std::vector<engine::Node*> Attached() const { return attached_.Untouched(); }

private:
    AttachmentList attached_;
};

/// A barrier without a model.
class NoVisualBarrier final : public NullVisual<IBarrierVisual> {
public:
    NoVisualBarrier(engine::Vec3 position, engine::Vec3 tagOffset, int16_t id);

    engine::Vec3 TagOffset() const override { return tagOffset_; }
    void Sync(const BarrierSnapshot& me, const Snapshot&, const IQuerySnapshot&, float, bool) override;
    std::string Key() const override { return {}; }
    int64_t VisualHP() const override { return hp_; }
    int64_t VisualMaxHP() const override { return maxHp_; }
    float Scale() const override { return 1; }

private:
    engine::Vec3 tagOffset_;
    int64_t hp_ = 0;
    int64_t maxHp_ = 0;
};

}  // namespace battle
