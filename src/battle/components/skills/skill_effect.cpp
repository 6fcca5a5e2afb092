/*
 * Makes the changes of a skill to heroes, enemies and barriers, and takes them back. DoCast notes
 * the id of each thing it reaches and calls the matching CastOn method; UndoCast looks the noted
 * ids up in the entity pool and calls the UndoOn methods. Derived effects override these and
 * remember what they need to reverse their change, adding it to the state hash where it can differ
 * during a battle. Both calls end by publishing an event. CreateSkillEffect picks the class by the
 * type named in the data.
 */
#include "battle/components/skills/skill_effect.h"

#include <algorithm>
#include <functional>
#include <stdexcept>
#include <string>
#include <vector>

#include "base/json_fill.h"
#include "base/letters.h"
#include "battle/components/heroes/hero_attack_component.h"
#include "battle/components/heroes/hero_energy_component.h"
#include "battle/components/stat_change.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/core/state_hash.h"
#include "battle/simulation/data/attack_chain.h"
#include "battle/simulation/data/simulation_data.h"
#include "battle/simulation/match/skill_data.h"

namespace battle {

namespace {

// A number that the data leaves out means no change.
Fix64 ParseOr0(const std::optional<std::string>& text) {
    return text ? Fix64::Parse(*text) : Fix64::Zero;
}

bool Contains(const EntityIds& ids, int16_t id) {
    return std::ranges::find(ids, id) != ids.end();
}

}  // namespace

// The damage multiplier is parsed here so that a bad number shows up when the skill is built and
// not at a cast. The effect keeps a reference to the data and a view of the skill's id, so both
// must outlive it.
SkillEffect::SkillEffect(const Context& context)
    : data_(context.Data),
      skillId_(context.SkillId),
      isUltimate_(context.IsUltimate),
      owner_(context.Owner),
      simulation_(context.Simulation),
      target_(context.Data.Target, context.Owner, context.Simulation.EntityPool()),
      damageMulti_(context.Data.CastOverride ? ParseOr0(context.Data.CastOverride->DamageMulti) : Fix64::Zero) {}

void SkillEffect::DoCast(int tick, SkillCastData cast) {
    // Ultimates reach the whole field.
    static const TileRange Everything;
    if (isUltimate_) cast.Range = &Everything;
    if (const auto& change = data_.CastOverride) {
        cast.ApplyStatsModifier(damageMulti_, change->Penetration, change->MultiCast, change->ReCast);
    }
    lastCastTick_ = tick;
    casterId_ = cast.EntityId;
    // The lists describe one cast only. After two casts in a row, UndoCast reaches just the
    // targets of the second.
    heroIds_.clear();
    enemyIds_.clear();
    barrierIds_.clear();
    if (!target_.SelectsNothing()) {
        // The range is dereferenced, so for a skill that isn't an ultimate the caller must have
        // set it.
        const SkillReach reach{.Range = *cast.Range, .Position = cast.Position, .LastHitEntity = cast.LastHitEntity};
        target_.ForEach(reach, simulation_.Rng(), [this]<class Component>(Component& component) {
            if constexpr (std::is_same_v<Component, HeroComponent>) {
                heroIds_.push_back(component.EntityId());
                CastOnHero(component);
            } else if constexpr (std::is_same_v<Component, EnemyComponent>) {
                enemyIds_.push_back(component.EntityId());
                CastOnEnemy(component);
            } else {
                barrierIds_.push_back(component.EntityId());
                CastOnBarrier(component);
            }
            // Goes on to the next target, since an effect is meant for all of them.
            return true;
        });
    }
    // Goes out after the changes are made, and also when nobody was reached; the three lists are
    // empty then.
    simulation_.Events().Publish(casterId_, tick,
                                 OnSkillEffectDoCastEvent{.OwnerId = casterId_,
                                                          .SkillID = skillId_,
                                                          .SkillEffectData = &data_,
                                                          .TargetHeroIds = heroIds_,
                                                          .TargetEnemiesIds = enemyIds_,
                                                          .TargetBarriersIds = barrierIds_,
                                                          .IsUltimate = isUltimate_});
}

void SkillEffect::UndoCast(int tick) {
    // The changes stay for good in this case, and no undo event is published either.
    if (data_.UndoDisabled.value_or(false)) return;
    // Only ids are kept between cast and undo, no pointers. Whatever has left the pool since the
    // cast is simply not found, so its undo is skipped. The lists are not cleared here, so a
    // second call for the same cast would run the undo methods again.
    const GameEntityPool& pool = simulation_.EntityPool();
    if (!barrierIds_.empty()) {
        for (BarrierComponent* barrier : pool.BarriersComponents()) {
            if (Contains(barrierIds_, barrier->EntityId())) UndoOnBarrier(*barrier);
        }
    }
    if (!heroIds_.empty()) {
        for (HeroComponent* hero : pool.HeroesComponents()) {
            if (Contains(heroIds_, hero->EntityId())) UndoOnHero(*hero);
        }
    }
    if (!enemyIds_.empty()) {
        for (EnemyComponent* enemy : pool.EnemyComponents()) {
            if (Contains(enemyIds_, enemy->EntityId())) UndoOnEnemy(*enemy);
        }
    }
    // The duration runs from the latest cast: cast at tick 100 and undone at tick 160, it is 60.
    simulation_.Events().Publish(casterId_, tick,
                                 OnSkillEffectUndoCastEvent{.OwnerId = casterId_,
                                                            .SkillID = skillId_,
                                                            .SkillEffectData = &data_,
                                                            .TargetHeroIds = heroIds_,
                                                            .TargetEnemiesIds = enemyIds_,
                                                            .TargetBarriersIds = barrierIds_,
                                                            .IsUltimate = isUltimate_,
                                                            .TicksDuration = tick - lastCastTick_});
}

void SkillEffect::HashState(StateHash& hash) const {
    hash.Add(lastCastTick_, casterId_);
    for (const EntityIds* ids : {&heroIds_, &enemyIds_, &barrierIds_}) {
        // The size marks where one list ends. Without it, heroes 1 and 2 with no enemies would add
        // the same numbers as hero 1 with enemy 2.
        hash.Add(ids->size());
        for (const int16_t id : *ids) hash.Add(id);
    }
}

namespace {

StatChange ChangeOf(const SkillEffectData& data) {
    return {.Base = ParseOr0(data.BaseValue),
            .Absolute = ParseOr0(data.AbsoluteValue),
            .Percent = ParseOr0(data.PercentValue)};
}

/// What an effect has to remember of each hero it changed.
template <class T>
class MemoryPerHero {
public:
    void Remember(const HeroComponent& hero, T value) {
        // Drops an older value first, so there is at most one entry per hero.
        Take(hero);
        values_.emplace_back(hero.EntityId(), std::move(value));
    }
    // Hands the value out and removes the entry, so a second undo finds nothing to take back.
    std::optional<T> Take(const HeroComponent& hero) {
        const auto found = std::ranges::find(values_, hero.EntityId(), &std::pair<int16_t, T>::first);
        if (found == values_.end()) return std::nullopt;
        std::optional<T> value = std::move(found->second);
        values_.erase(found);
        return value;
    }
    void HashState(StateHash& hash) const {
        // The entries lie in the order in which they were remembered, so equal battles add them in
        // the same order.
        for (const auto& [heroId, value] : values_) {
            hash.Add(heroId);
            if constexpr (std::is_same_v<T, std::vector<int>>) {
                for (const int id : value) hash.Add(id);
            } else {
                hash.Add(value);
            }
        }
    }

private:
    std::vector<std::pair<int16_t, T>> values_;
};

/// Changes a value that belongs to a hero, to the whole match or to an enemy.
class ValueSkillEffect final : public SkillEffect {
public:
    using HeroValue = std::function<Fix64Modifiable&(HeroComponent&)>;
    using EnemyValue = std::function<Fix64Modifiable&(EnemyComponent&)>;

    ValueSkillEffect(const Context& context, HeroValue value)
        : SkillEffect(context), change_(ChangeOf(context.Data)), heroValue_(std::move(value)) {
        // The owner serves as a sample here, and the value itself is not used.
        heroValue_(Owner());  // throws for a name that doesn't exist
    }
    // There is no enemy at hand to try the function on, so the name has to be checked before this
    // is called, as CreateSkillEffect does.
    ValueSkillEffect(const Context& context, EnemyValue value)
        : SkillEffect(context), change_(ChangeOf(context.Data)), enemyValue_(std::move(value)) {}

private:
    void CastOnHero(HeroComponent& hero) override {
        // Only one of the two functions is set. A target may still select the other kind of
        // entity, and calling an empty std::function would throw.
        if (heroValue_) change_.Apply(heroValue_(hero));
    }
    void UndoOnHero(HeroComponent& hero) override {
        if (heroValue_) change_.Revert(heroValue_(hero));
    }
    void CastOnEnemy(EnemyComponent& enemy) override {
        if (!enemyValue_) return;
        change_.Apply(enemyValue_(enemy));
        // Comes after the change so that the enemy works with the new value; the undo keeps the
        // same order.
        enemy.OnStatsChanged();
    }
    void UndoOnEnemy(EnemyComponent& enemy) override {
        if (!enemyValue_) return;
        change_.Revert(enemyValue_(enemy));
        enemy.OnStatsChanged();
    }

    StatChange change_;
    HeroValue heroValue_;
    EnemyValue enemyValue_;
};

/// Gives a hero other attack blocks.
class AttackChainEffect final : public SkillEffect {
public:
    AttackChainEffect(const Context& context, AttackType type) : SkillEffect(context), type_(type) {
        // The key holds the block ids as JSON, so [4, 7] gives a chain of two blocks. A chain that
        // is too long is refused here, before any hero can get it.
        base::FillFromJson(blockIds_, context.Data.Key.value_or(""));
        if (blockIds_.size() > AttackChain::MaxSteps) throw std::invalid_argument("too many attack steps");
    }
    void HashState(StateHash& hash) const override {
        SkillEffect::HashState(hash);
        previous_.HashState(hash);
    }

private:
    void CastOnHero(HeroComponent& hero) override {
        if (const auto* attack = hero.Entity()->GetComponent<HeroAttackComponent>()) {
            // The old chain must be read before it is replaced, or there would be nothing to go
            // back to. A hero without an attack component is neither changed nor remembered.
            previous_.Remember(hero, attack->GetAttackChainBlockIds(type_));
            attack->SetAttackChainBlockIds(type_, blockIds_);
        }
    }
    void UndoOnHero(HeroComponent& hero) override {
        const auto* attack = hero.Entity()->GetComponent<HeroAttackComponent>();
        // Take runs before the check of the component, so the entry is removed even if the chain
        // can't be put back.
        if (auto ids = previous_.Take(hero); ids && attack) attack->SetAttackChainBlockIds(type_, std::move(*ids));
    }

    AttackType type_;
    std::vector<int> blockIds_;
    MemoryPerHero<std::vector<int>> previous_;
};

/// Gives or takes energy, as much as the bar has room for.
class EnergySkillEffect final : public SkillEffect {
public:
    explicit EnergySkillEffect(const Context& context) : SkillEffect(context), change_(ChangeOf(context.Data)) {}
    void HashState(StateHash& hash) const override {
        SkillEffect::HashState(hash);
        given_.HashState(hash);
    }

private:
    void CastOnHero(HeroComponent& hero) override {
        // The percentage is a fraction of the hero's full energy bar: with a maximum of 100, a
        // base of 10 and 0.25 percent value, 35 is wanted.
        const Fix64 wanted = change_.Base + change_.Absolute + hero.MaxEnergy() * change_.Percent;
        // Limits a gain to the room left and a loss to the energy there is. With 35 wanted and 80
        // of 100 in the bar, 20 is given; with -30 wanted and 10 in the bar, it is -10.
        const Fix64 given =
            wanted > Fix64::Zero ? Min(wanted, hero.MaxEnergy() - hero.Energy()) : Max(wanted, -hero.Energy());
        // Remembers the limited amount, not the wanted one, so that the undo in the example takes
        // back 20 and not 35.
        given_.Remember(hero, given);
        hero.EnergyComponent().Add(given);
    }
    void UndoOnHero(HeroComponent& hero) override {
        if (const auto given = given_.Take(hero)) hero.EnergyComponent().Add(-*given);
    }

    StatChange change_;
    MemoryPerHero<Fix64> given_;
};

/// Heals the barrier by a fixed amount and a share of the owner's hit points.
class BarrierHealEffect final : public SkillEffect {
public:
    explicit BarrierHealEffect(const Context& context) : SkillEffect(context), change_(ChangeOf(context.Data)) {}
    void HashState(StateHash& hash) const override {
        SkillEffect::HashState(hash);
        hash.Add(healed_);
    }

private:
    void CastOnBarrier(BarrierComponent& barrier) override {
        // The share is taken from the owner's hit points, not from the barrier's: a base of 50 and
        // 0.1 of 1000 hit points heal 150. The amount is kept because the owner's stat may have
        // changed by the time of the undo.
        healed_ = (change_.Base + change_.Absolute + Owner().Stats().Hp * change_.Percent).ToInt();
        barrier.IncreaseHp(healed_);
    }
    void UndoOnBarrier(BarrierComponent& barrier) override { barrier.DecreaseHp(healed_); }

    StatChange change_;
    int healed_ = 0;
};

/// Gives the barrier shields; they stay until hits use them up.
class BarrierShieldSkillEffect final : public SkillEffect {
public:
    explicit BarrierShieldSkillEffect(const Context& context)
        : SkillEffect(context), shieldCount_(ParseOr0(context.Data.BaseValue).ToInt()) {}

private:
    // There is no matching undo method, so the empty one of the base class runs and leaves the
    // shields in place.
    void CastOnBarrier(BarrierComponent& barrier) override { barrier.AddShieldCount(shieldCount_); }

    int shieldCount_;
};

}  // namespace

std::unique_ptr<SkillEffect> CreateSkillEffect(const SkillEffect::Context& context) {
    const std::string key = context.Data.Key.value_or("");
    using enum SkillEffectType;
    switch (ToEnum<SkillEffectType>(context.Data.Type.value_or(""))) {
        case HeroStat:
            return std::make_unique<ValueSkillEffect>(
                context, [stat = base::ToLower(key)](HeroComponent& hero) -> Fix64Modifiable& {
                    return hero.Stats().GetModifiable(stat);
                });
        case AutoAttackChain:
            return std::make_unique<AttackChainEffect>(context, AttackType::AutoAttack);
        case UltimateChain:
            return std::make_unique<AttackChainEffect>(context, AttackType::Ultimate);
        case Dummy:
            // The base class itself changes nothing but still publishes its events, so listeners
            // can react to the cast.
            return std::make_unique<SkillEffect>(context);
        case Energy:
            return std::make_unique<EnergySkillEffect>(context);
        // The enum below is written with battle:: because the using enum above makes plain
        // GameConfig the name of an effect type. The key is converted once, in the capture, so an
        // unknown name throws while the effect is built.
        case HeroConfig:
            return std::make_unique<ValueSkillEffect>(
                context, [config = ToEnum<battle::GameConfig>(key)](HeroComponent& hero) -> Fix64Modifiable& {
                    return hero.Configs().GetModifiable(config);
                });
        // The function ignores the hero it is given and returns the shared value. With three
        // heroes selected and an absolute value of 10, the cast applies the 10 three times, and
        // the undo takes it back once for each of them still in the pool.
        case GameConfig:
            // Every hero that the target selects changes the match's one value again.
            return std::make_unique<ValueSkillEffect>(
                context,
                [&value = context.Simulation.SimulationData().Configs.GetModifiable(ToEnum<battle::GameConfig>(key))](
                    HeroComponent&) -> Fix64Modifiable& { return value; });
        case EnemyStat: {
            const std::string stat = base::ToLower(key);
            // A temporary set of stats is enough to test the name, as there may be no enemy yet.
            EnemyStats().GetModifiable(stat);  // throws for a name that doesn't exist
            return std::make_unique<ValueSkillEffect>(context, [stat](EnemyComponent& enemy) -> Fix64Modifiable& {
                return enemy.Stats().GetModifiable(stat);
            });
        }
        case BarrierHeal:
            return std::make_unique<BarrierHealEffect>(context);
        case BarrierShield:
            return std::make_unique<BarrierShieldSkillEffect>(context);
        // Gives a null pointer, which the caller has to expect.
        case None:
            break;
    }
    return nullptr;
}

}  // namespace battle
