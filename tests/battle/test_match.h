#pragma once

#include "battle/simulation/match/match.h"

namespace battle::test {

/// A hero with one plain shot at the closest enemy, neutral in everything: 100 hit points, 10 damage, one attack a
/// second, a range that covers the whole field.
inline MatchHero Archer() {
    HeroAttackBlockModel shot;
    shot.Duration = 5.0f;
    shot.HpMult = shot.DamageMult = shot.CritChanceMult = shot.CritMultiplierMult = shot.PenetrationDecayMult = 1.0f;
    shot.Shape = "Circle";
    shot.ShapeValue = 0.5f;
    shot.OriginType = "Hero";
    shot.TargetType = "ClosestWall";
    shot.RangeType = "FullScreen";
    shot.MovementType = "Ballistic";
    shot.CollisionType = "Single";
    shot.Effects = shot.EffectsChance = shot.EffectsDuration = shot.EffectsValue.emplace();
    shot.EndTrigger = "OnFirstCollision, OnHitWall";

    MatchHero hero;
    hero.HeroKey = "archer";
    hero.Faction = "nature";
    hero.Class = "ranger";
    hero.HeroType = "damage";
    hero.FactionAffinity = {100, 100};
    //             Hp   Damage AtkCooldown AtkSpeed Crit CritMult Energy Radius
    hero.Stats = {100, 10, 1000, 10000, 0, 200, 1000, 50};
    hero.FlatStats = {0, 0, 0, 0, 0, 0, 0, 0};
    hero.DiceRollFactor = 100;
    hero.DiceRollAttemptFactor = 1.0f;
    hero.AttackPattern.emplace();
    hero.AttackChain = {shot};
    hero.AutoAttackChain = {0};
    hero.UltimateChain = {0};
    return hero;
}

/// Walks down slowly and hits the barrier for 10 every second.
inline MatchEnemy Walker() {
    MatchEnemy enemy;
    enemy.EnemyKey = "walker";
    enemy.IsCollidable = true;
    enemy.Path = "Down";
    //             Radius Scale Hp   Damage AtkCooldown Speed Range
    enemy.Stats = {50, 100, 3000, 1000, 1000, 100, 50};
    enemy.Abilities.emplace();
    enemy.EffectResist.emplace();
    enemy.DiceRollFactor = 1;
    return enemy;
}

/// `quantity` walkers out of the middle portal, against the given heroes.
inline Match SmallMatch(MatchDeck heroes, int quantity) {
    Match match;
    match.Seed = 7;
    match.MatchType = MatchType::Campaign;
    match.MatchDurationSeconds = 120;
    match.Configs = {{"EnergyPerAutoAttack", "70"}, {"EnergyPerKill", "15"}, {"EnergyHpNormalizer", "50"}};
    match.HomeHeroes = std::move(heroes);
    match.Enemies = {Walker()};
    MatchWave wave;
    wave.Slot = 2;
    wave.Wave = 1;
    wave.SpawnDelay = 1000;
    wave.Quantity = quantity;
    wave.EnemyId = "walker";
    match.Waves = {wave};
    return match;
}

}  // namespace battle::test
