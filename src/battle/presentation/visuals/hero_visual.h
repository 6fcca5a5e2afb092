#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "battle/presentation/visuals/model_visual.h"

namespace battle {

struct OnAttackEvent;

/// A hero's model on the field. It follows the hero's record, or the player's finger where the player steers it.
class HeroVisual2d final : public ModelVisual<IHeroVisual> {
public:
    using ModelVisual::ModelVisual;

    /// The hero begins its attack with the battle's own bus: ahead of the picture, which shows the results later.
    void Bind(IEventSub& futureEvents, int16_t entityId, std::string_view heroName, std::string heroKey,
              battle::Team team, int64_t maxHP, engine::Vec3 initialPosition);

    void Sync(const HeroSnapshot& me, const Snapshot&, const IQuerySnapshot&, float, bool) override;
    void SetDisplacement(float dx, float dy) override;

    IVisualAnimator& VisualAnimator() override { return *animator_; }
    engine::Vec3 HandPosition() const override;
    std::string Key() const override { return heroKey_; }
    /// The first word of the hero's name.
    const std::string& Name() const { return heroName_; }
    engine::Vec3 TagOffset() const override { return model_ ? model_->TagOffset : engine::Vec3(); }
    int64_t VisualHP() const override { return visualHp_; }
    int64_t VisualMaxHP() const override { return visualMaxHp_; }
    float Cooldown() const override { return cooldown_; }
    float Scale() const override { return 1; }
    float CollisionRadius() const override { return 0; }
    battle::Team Team() const override { return team_; }
    float Energy() const override { return energy_; }
    int32_t EnergyFullCount() const override { return energyFullCount_; }
    bool IsPlayerControllable() const override { return model_ && model_->IsPlayerControllable; }

private:
    void OnAttack(const OnAttackEvent& attack);

    std::string heroKey_, heroName_;
    battle::Team team_ = battle::Team::Home;
    engine::Vec3 initialPosition_, lastDisplacement_;
    int64_t visualHp_ = 0, visualMaxHp_ = 0;
    float energy_ = 0, cooldown_ = 0;
    int32_t energyFullCount_ = 0;
    std::unique_ptr<IVisualAnimator> animator_ = std::make_unique<NullVisualAnimator>();
};

}  // namespace battle
