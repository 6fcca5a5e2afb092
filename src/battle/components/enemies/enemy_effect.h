#pragma once

#include "battle/components/stat_change.h"
#include "battle/simulation/core/recycler.h"
#include "battle/simulation/data/attack_block_data.h"

namespace battle {

class EnemyComponent;
class StateHash;

/// How much of an effect an enemy's resistance lets through.
struct EffectFactors {
    Fix64 Value = 1;
    Fix64 Duration = 1;
};

/// A status effect on one enemy. This one only counts: stuns, freezes and paralyses hold an enemy by being there.
class EnemyEffect : public Recycled {
public:
    EnemyEffect(EnemyComponent& enemy, const AttackEffectData& data, EffectFactors factors);
    virtual ~EnemyEffect() = default;

    AttackEffectType Type() const { return data_.Effect; }

    void Start(int tick);
    void Stop(int tick);
    virtual void Update(int /*tick*/) {}
    /// An effect lasts through the tick at which its duration ends; a negative duration never does.
    virtual bool ShouldStop(int tick) const { return duration_ >= 0 && startTick_ + int64_t{duration_} < tick; }
    virtual void HashState(StateHash& hash) const;

protected:
    EnemyComponent& Enemy() const { return enemy_; }
    Fix64 EffectValue() const { return value_; }

    virtual void StartInternal(int /*tick*/) {}
    virtual void StopInternal(int /*tick*/) {}

private:
    EnemyComponent& enemy_;
    const AttackEffectData& data_;
    Fix64 value_;
    int duration_;
    int startTick_ = 0;
};

/// Changes one of the enemy's values while it lasts. Slows, vulnerabilities and weaker attacks are this.
class StatEnemyEffect final : public EnemyEffect {
public:
    /// `sign` says whether the effect's value raises or lowers the stat.
    StatEnemyEffect(EnemyComponent& enemy, const AttackEffectData& data, EffectFactors factors, Fix64Modifiable& stat,
                    int sign);

private:
    void StartInternal(int tick) override;
    void StopInternal(int tick) override;

    Fix64Modifiable& stat_;
    StatChange change_;
};

}  // namespace battle
