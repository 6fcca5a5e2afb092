/*
 * Mirrors the heroes and enemies of a running battle into plain records. Setup binds the context,
 * builds one record per hero and subscribes to that hero's skill events; from then on ResetData
 * copies the current values over the same records, whether a frame or a skill event calls for it.
 * Hero records pair with the context's heroes by index, so both lists must keep the same order.
 */
#include "battle/presentation/match/match_debug_controller.h"

#include <algorithm>

#include "battle/components/enemies/enemy_component.h"
#include "battle/components/enemies/enemy_effect_component.h"
#include "battle/components/heroes/hero_component.h"
#include "battle/simulation/core/simulation_context.h"
#include "battle/simulation/events/skill_events.h"
#include "battle/simulation/match/skill_data.h"

namespace battle {
namespace {

constexpr int EnemyIds = 4096;
constexpr int EnemyRecords = 512;
// Free enemy records point at this text instead of holding a copy, so it has to outlive them.
const std::string NoEnemy = "null";

}  // namespace

void MatchDebugController::Setup(const SimulationContext& context, IEventSub& futureEventBus) {
    context_ = &context;
    cachedIds_.clear();
    for (int i = 0; i < EnemyIds; ++i) cachedIds_.push_back("Id: " + std::to_string(i));
    Heroes.clear();
    const engine::Ref<MatchDebugController> self(this);
    for (const HeroComponent* hero : context.Heroes()) {
        const std::size_t index = Heroes.size();
        for (const SkillData& skill : hero->HeroData().HeroSkills) {
            // The first skill creates the record, and a hero without skills gets one after the
            // loop, so each hero ends up with exactly one at this index.
            if (index == Heroes.size()) Heroes.emplace_back();
            Heroes.back().Skills.push_back({skill.Metadata ? skill.Metadata->Id.value_or("") : ""});
        }
        if (index == Heroes.size()) Heroes.emplace_back();
        // The handlers capture the index, not a pointer to the record, because Heroes still grows
        // in this loop and may move its records.
        futureEventBus.Subscribe<OnSkillActivateEvent>(hero->EntityId(), [self, index](const OnSkillActivateEvent& e) {
            if (self) self->SetActivated(index, e.SkillID, true);
        });
        futureEventBus.Subscribe<OnSkillDeactivateEvent>(hero->EntityId(),
                                                         [self, index](const OnSkillDeactivateEvent& e) {
                                                             if (self) self->SetActivated(index, e.SkillID, false);
                                                         });
    }
    Enemies.assign(EnemyRecords, {});
    ResetData();
}

void MatchDebugController::SetActivated(std::size_t hero, std::string_view skill, bool activated) {
    for (HeroSkillsDebug& record : Heroes[hero].Skills) {
        if (record.Id == skill) record.Activated = activated;
    }
    ResetData();
}

void MatchDebugController::ResetData() {
    if (!context_) return;
    const auto& heroes = context_->Heroes();
    for (std::size_t i = 0; i < std::min(Heroes.size(), heroes.size()); ++i) {
        const HeroData& data = heroes[i]->HeroData();
        HeroDataDebug& record = Heroes[i];
        // The texts are rebuilt only when the team or key differs, so an ordinary frame builds no
        // strings.
        if (record.Team != data.Team || record.HeroKey != data.HeroKey) {
            record.Id = "[" + ToText(data.Team) + "] " + std::string(data.HeroKey);
            record.HeroKey = record.Name = data.HeroKey;
            record.Team = data.Team;
        }
        record.Energy = heroes[i]->Energy().ToFloat();
        const HeroStats& stats = *data.Stats;
        record.Stats = {stats.Damage.Value().ToFloat(), stats.AttacksPerSec.Value().ToFloat(),
                        stats.AttackSpeed.Value().ToFloat(), stats.CritChance.Value().ToFloat(),
                        stats.CritMultiplier.Value().ToFloat()};
    }
    if (!UpdateEnemies) return;
    const auto& enemies = context_->Enemies();
    for (std::size_t i = 0; i < Enemies.size(); ++i) {
        EnemyDataDebug& record = Enemies[i];
        if (i >= enemies.size()) {
            // Only the Id marks a slot as free; the other fields keep what the last enemy left
            // there. With 3 enemies, slots 3 to 511 are free.
            record.Id = &NoEnemy;
            continue;
        }
        const EnemyComponent& enemy = *enemies[i];
        const EnemyStats& stats = enemy.Stats();
        // The entity id is itself the index, so it must lie between 0 and 4095.
        record.Id = &cachedIds_[static_cast<std::size_t>(enemy.EntityId())];
        record.Team = enemy.Team();
        record.Level = enemy.EnemyData().Level;
        record.Stats = {enemy.HP().Hp, stats.Damage.Value().ToFloat(), stats.AtkCooldown.Value().ToFloat(),
                        stats.Speed.Value().ToFloat(), stats.Range.Value().ToFloat()};
        for (std::size_t effect = 0; effect < record.Effects.size(); ++effect) {
            // Slot 0 asks for effect value 1 and slot 10 for value 11; value 0 has no slot.
            record.Effects[effect] = enemy.EffectComponent().HasEffect(static_cast<AttackEffectType>(effect + 1));
        }
    }
}

}  // namespace battle
