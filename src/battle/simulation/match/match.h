#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "base/ordered_map.h"
#include "battle/simulation/data/match_type.h"
#include "battle/simulation/match/hero_attack_block_model.h"
#include "battle/simulation/match/skill_data.h"

/// The description of one battle as it is built by the metagame, reported to the server and kept for replays: plain
/// values, no rules. What FIELDS lists is written into its JSON form, in that order; an absent optional isn't.
namespace battle {

using TextList = std::optional<std::vector<std::optional<std::string>>>;

struct MatchClub {
    std::optional<std::string> Name;
    uint64_t BadgeId = 0;

    FIELDS(Name, BadgeId)
};

struct MatchHero {
    std::optional<std::string> Class;
    std::optional<std::string> HeroKey;
    std::optional<std::string> AssetKey;
    int Level = 0;
    int TierNum = 0;
    bool IsResonated = false;
    std::optional<std::string> HeroType;
    std::optional<std::string> Role1;
    std::optional<std::string> Role2;
    std::optional<std::string> Target;
    int PowerATK = 0;
    int PowerDEF = 0;
    std::optional<std::string> Faction;
    int FactionIndex = 0;
    /// For each faction the damage against it, in percent: 100 is neutral.
    std::optional<std::vector<int>> FactionAffinity;
    int AtkTeamBonus = 0;
    int DefTeamBonus = 0;
    int InitialStamina = 0;
    /// The battle uses the match's own value.
    int InitialEnergy = 0;
    /// HP, Damage, AttackCooldown (milliseconds), AttackSpeed, CritChance, CritMultiplier, EnergyRecover, Radius.
    std::optional<std::vector<int>> Stats;
    /// Added to each of them.
    std::optional<std::vector<int>> FlatStats;
    int DiceRollFactor = 0;
    float DiceRollAttemptFactor = 0;
    std::optional<std::vector<SkillData>> Skills;
    /// The tiles of the attack range, as offsets from the hero's tile.
    std::optional<std::vector<std::pair<int, int>>> AttackPattern;
    std::optional<std::vector<HeroAttackBlockModel>> AttackChain;
    /// Indexes into AttackChain.
    std::optional<std::vector<int>> AutoAttackChain;
    std::optional<std::vector<int>> UltimateChain;

    FIELDS(Class, HeroKey, AssetKey, Level, TierNum, HeroType, Role1, Role2, Target, PowerATK, PowerDEF, Faction,
           FactionIndex, FactionAffinity, AtkTeamBonus, DefTeamBonus, Stats, FlatStats, DiceRollFactor,
           DiceRollAttemptFactor, Skills, AttackPattern, AttackChain, AutoAttackChain, UltimateChain)
};

/// Enemies of one kind that come out of one portal in one wave.
struct MatchWave {
    /// The portal, 0 to 4.
    int Slot = 0;
    int Wave = 0;
    /// Milliseconds.
    int InitialDelay = 0;
    int SpawnDelay = 0;
    int HomeTier = 0;
    int HomeLevel = 0;
    int VisitorTier = 0;
    int VisitorLevel = 0;
    int Quantity = 0;
    std::optional<std::string> EnemyId;

    FIELDS(Slot, Wave, InitialDelay, SpawnDelay, HomeTier, HomeLevel, VisitorTier, VisitorLevel, Quantity, EnemyId)
};

struct MatchEnemy {
    std::optional<std::string> EnemyKey;
    std::optional<std::string> AssetKey;
    int Level = 0;
    int TierNum = 0;
    bool IsBoss = false;
    bool IsRanged = false;
    bool IsCollidable = false;
    std::optional<std::string> Faction;
    int FactionIndex = 0;
    /// "Down" or "Zigzag".
    std::optional<std::string> Path;
    /// Radius, Scale, HP, Damage, AtkCooldown (milliseconds), Speed, Range.
    std::optional<std::vector<int64_t>> Stats;
    std::optional<base::OrderedMap<std::string, std::optional<std::string>>> Abilities;
    std::optional<base::OrderedMap<std::string, int>> EffectResist;
    int DiceRollFactor = 0;
    float DiceRollAttemptFactor = 0;

    FIELDS(EnemyKey, AssetKey, Level, TierNum, IsBoss, IsRanged, IsCollidable, Faction, FactionIndex, Path, Stats,
           Abilities, EffectResist, DiceRollFactor)
};

/// Which enemies the spawn ability of another enemy brings.
struct MatchDynamicEnemy {
    std::optional<std::string> OriginEnemyId;
    int OriginLevel = 0;
    int OriginTier = 0;
    std::optional<std::string> DynamicEnemyId;
    int DynamicLevel = 0;
    int DynamicTier = 0;
    int Quantity = 0;
    /// "DeathSpawn" or "IntervalSpawn".
    std::optional<std::string> Ability;

    FIELDS(OriginEnemyId, OriginLevel, OriginTier, DynamicEnemyId, DynamicLevel, DynamicTier, Quantity, Ability)
};

struct MatchProp {
    std::optional<std::string> PropKey;
    std::optional<std::string> AssetKey;
    std::optional<std::string> Type;
    int Hp = 0;
    /// Hundredths, as the two after it.
    int Speed = 0;
    int DamagePercent = 0;
    int Radius = 0;
    bool IsInvincible = false;
    std::optional<std::string> PrizeType;
    std::optional<std::string> PrizeKey;
    int PrizeValue = 0;

    FIELDS(PropKey, AssetKey, Type, Hp, Speed, DamagePercent, Radius, IsInvincible, PrizeType, PrizeKey, PrizeValue)
};

/// When and where a shooter run places an enemy or a prop.
struct MatchHeroTargetSpawn {
    std::optional<std::string> TargetKey;
    /// Milliseconds from the start of the run.
    int SpawnDelay = 0;
    /// Hundredths of a field unit.
    int SpawnPosX = 0;
    int SpawnPosY = 0;

    FIELDS(TargetKey, SpawnDelay, SpawnPosX, SpawnPosY)
};

/// What buff offers are made from: every effect with every fitting target in every rarity.
struct MatchBuffsConfig {
    struct Effect {
        std::optional<std::string> Type;
        int BaseValue = 0;
        FIELDS(Type, BaseValue)
    };
    struct Rarity {
        std::optional<std::string> Type;
        int Multiplier = 0;
        /// How many offers of each effect and target have this rarity.
        int Distribution = 0;
        FIELDS(Type, Multiplier, Distribution)
    };
    struct Target {
        std::optional<std::string> Type;
        int Multiplier = 0;
        FIELDS(Type, Multiplier)
    };

    std::optional<std::vector<Effect>> Effects;
    std::optional<std::vector<Rarity>> Rarities;
    std::optional<std::vector<Target>> Targets;

    FIELDS(Effects, Rarities, Targets)
};

/// A deck in slot order; an empty slot has no hero.
using MatchDeck = std::vector<std::optional<MatchHero>>;

struct Match {
    uint64_t Seed = 0;
    std::optional<std::string> MatchId;
    std::optional<std::string> SceneId;
    battle::MatchType MatchType = battle::MatchType::None;
    std::optional<std::string> MatchTitle;
    int MatchIndex = 0;
    int MatchDurationSeconds = 0;
    bool IsPlayerInputEnabled = false;
    bool IsBuffsInputEnabled = false;
    bool IsVisitorsEnabled = false;
    bool IsContinuousWavesEnabled = false;
    /// The recorded inputs, each as the JSON text of an InputData. Absent until the battle has ended.
    TextList InputsData;
    /// Buffs as index and target key: before the battle those that apply from the start, after it the chosen ones.
    std::optional<std::vector<std::pair<int, std::optional<std::string>>>> BuffInputsData;
    std::optional<MatchClub> HomeClub;
    std::optional<MatchDeck> HomeHeroes;
    int HomePower = 0;
    std::optional<MatchClub> VisitorClub;
    std::optional<MatchDeck> VisitorHeroes;
    int VisitorPower = 0;
    /// Heroes that can join the home team during a shooter run.
    std::optional<MatchDeck> DynamicHeroes;
    /// Percent of a full energy bar that every hero starts with.
    int InitialEnergy = 0;
    std::optional<std::string> HomePlayerId;
    std::optional<base::OrderedMap<std::string, std::optional<std::string>>> Configs;
    std::optional<MatchBuffsConfig> BuffsConfig;
    TextList HeroFactions;
    TextList HeroClasses;
    TextList HeroTypes;
    int HomeUnionBarrierHP = 0;
    int VisitorUnionBarrierHP = 0;
    std::optional<std::string> EngineHash;
    std::optional<std::vector<MatchWave>> Waves;
    std::optional<std::vector<MatchEnemy>> Enemies;
    std::optional<std::vector<MatchDynamicEnemy>> DynamicEnemies;
    std::optional<std::vector<MatchProp>> Props;
    std::optional<std::vector<MatchHeroTargetSpawn>> HeroTargetSpawns;

    FIELDS(Seed, MatchId, SceneId, MatchType, MatchTitle, MatchIndex, MatchDurationSeconds, IsPlayerInputEnabled,
           IsBuffsInputEnabled, IsVisitorsEnabled, IsContinuousWavesEnabled, InputsData, BuffInputsData, HomeClub,
           HomeHeroes, HomePower, VisitorClub, VisitorHeroes, VisitorPower, DynamicHeroes, InitialEnergy, HomePlayerId,
           Configs, BuffsConfig, HeroFactions, HeroClasses, HeroTypes, HomeUnionBarrierHP, VisitorUnionBarrierHP,
           EngineHash, Waves, Enemies, DynamicEnemies, Props, HeroTargetSpawns)
};

}  // namespace battle
