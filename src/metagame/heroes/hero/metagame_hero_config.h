#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/named_enum.h"
#include "base/ordered_map.h"
#include "base/record.h"
#include "metagame/economy/currencies/cost_config.h"
#include "metagame/economy/rewards/reward.h"
#include "metagame/framework/config/indexed_list.h"
#include "metagame/heroes/tier_type.h"

namespace metagame {

class MetagameProvider;

// What a formation's factions are worth: three, four or five heroes of one faction, or three and two. Light and dark
// heroes count as whatever is missing.
NAMED_ENUM(TeamBonusType, std::int32_t, Team_3 = 0, Team_3_2 = 1, Team_4 = 2, Team_5 = 3, Disabled = -1)

// What the rules look at by which heroes appear in the game one after the other.
struct CollectableContext {
    static CollectableContext Of(const MetagameProvider& provider);

    std::int64_t Now = 0;
    std::int32_t CampaignStageId = 0;
    std::int64_t AccountCreatedAt = 0;
};

// Every hero and enemy, tiers, costs and summons.
struct MetagameHeroConfig {
    struct HeroItemInfo {
        struct HeroItemInfoMetadata {
            std::string AssetKey;
            std::string Faction;
            std::int32_t Rarity = 0;  // 2 is rare, 3 elite, below 2 common
            std::string Class;
            std::string Type;  // chaos, order or balance
            std::string Role1;
            std::string Role2;
            std::string Target;
            std::string Collectable;          // from when on the hero is in the game
            std::vector<std::int32_t> Stats;  // see HeroAttributes
            std::string AttackPatternId;
            std::string AttackChainId;
            std::vector<std::int32_t> AutoAttackChain;
            std::vector<std::int32_t> UltimateChain;
            std::vector<std::string> Skills;  // the ultimate, the attack, then the others
            FIELDS(AssetKey, Faction, Rarity, Class, Type, Role1, Role2, Target, Collectable, Stats, AttackPatternId,
                   AttackChainId, AutoAttackChain, UltimateChain, Skills)
        };

        // Stands in for heroes that the configuration lacks.
        static const HeroItemInfo& Fallback();

        std::string Id;  // the hero key
        HeroItemInfoMetadata Metadata;
        FIELDS(Id, Metadata)
    };
    struct EnemyItemInfo {
        struct EnemyItemInfoMetadata {
            std::string AssetKey;
            std::string Faction;
            std::string Path;
            bool IsBoss = false;
            bool IsRanged = false;
            bool IsCollidable = false;
            base::OrderedMap<std::string, std::string> Abilities;
            base::OrderedMap<std::string, std::int32_t> EffectResist;
            std::vector<std::int64_t> Stats;
            FIELDS(AssetKey, Faction, Path, IsBoss, IsRanged, IsCollidable, Abilities, EffectResist, Stats)
        };

        std::string Id;
        EnemyItemInfoMetadata Metadata;
        FIELDS(Id, Metadata)
    };
    struct TierConfig {
        TierType Id = TierType::X;
        std::int32_t MaxLevel = 0;
        // Stats grow by AscMult × the level's multiplier + AscAddMult.
        float AscMult = 0;
        float AscAddMult = 0;
        // What the next ascension consumes: so many heroes of that tier; "same" takes copies of the hero, "any" heroes
        // of its faction, and anything else those of any tier.
        std::string NextRule;
        std::int32_t NextAmount = 0;
        TierType NextReq = TierType::X;
        FIELDS(Id, MaxLevel, AscMult, AscAddMult, NextRule, NextAmount, NextReq)
    };
    struct RarityConfig {
        std::int32_t Id = 0;
        TierType InitialTier = TierType::X;
        TierType LastTier = TierType::X;
        FIELDS(Id, InitialTier, LastTier)
    };
    struct FactionConfig {
        std::vector<std::string> Factions;  // by their index
        std::vector<std::vector<std::int32_t>> FactionsAffinity;
        std::vector<std::int32_t> TeamBonusAtk;  // by TeamBonusType
        std::vector<std::int32_t> TeamBonusDef;
        FIELDS(Factions, FactionsAffinity, TeamBonusAtk, TeamBonusDef)
    };
    struct ResetConfig {
        // Free until the campaign has passed the stage.
        Currency GetCostForStageId(std::int32_t campaignStageId) const;

        CostConfig Cost;
        std::int32_t UnlockCostStageId = 0;
        FIELDS(Cost, UnlockCostStageId)
    };
    struct PoolConfig {
        bool NewHeroesOnly = false;
        std::vector<std::string> Specific;
        std::vector<std::string> ValidFactions;
        std::vector<std::int32_t> OddsPerFaction;
        std::vector<std::int32_t> ValidRarities;
        std::vector<std::int32_t> OddsPerRarity;
        TierType OutputTier = TierType::X;
        FIELDS(NewHeroesOnly, Specific, ValidFactions, OddsPerFaction, ValidRarities, OddsPerRarity, OutputTier)
    };
    struct RewardOddConfig {
        std::int32_t Odd = 0;
        metagame::Reward Reward;
        FIELDS(Odd, Reward)
    };
    struct SummonConfig {
        // In the main currency if the player holds enough of it, else in the other one if there is one.
        Currency GetCost(std::int32_t amount, std::int64_t mainBalance) const;

        CostConfig Cost;
        CostConfig FallbackCost;
        PoolConfig Pool;
        std::vector<RewardOddConfig> RewardOdds;  // drawn instead of the pool; a hero stands for the wished one
        // Each full group of so many summons at once is that much cheaper.
        std::int32_t ApplyDiscountSummonAmount = 0;
        std::int32_t DiscountMainCost = 0;
        std::int32_t DiscountFallbackCost = 0;
        std::int32_t SummonsToUnlock = 0;
        std::int32_t EliteAfter = 0;  // so many without an elite hero, and the next is elite; 0 promises nothing
        FIELDS(Cost, FallbackCost, Pool, RewardOdds, ApplyDiscountSummonAmount, DiscountMainCost, DiscountFallbackCost,
               SummonsToUnlock, EliteAfter)
    };
    struct TavernTokenPrize {
        std::int32_t TokenAmount = 0;
        std::int32_t DeltaTokenAmount = 0;
        std::vector<Reward> Rewards;
        FIELDS(TokenAmount, DeltaTokenAmount, Rewards)
    };
    struct TavernTokenConfig {
        bool IsValidSummonType(std::string_view summonType) const;
        // The next prize; an empty one after the last.
        TavernTokenPrize GetTavernTokenPrize(std::int32_t tavernTokens) const;

        std::vector<std::string> ValidSummonTypes;
        std::vector<TavernTokenPrize> TavernTokenPrizes;
        FIELDS(ValidSummonTypes, TavernTokenPrizes)
    };
    struct HeroSlotsConfig {
        Currency GetCost(std::int64_t purchases) const;
        // Whether a player who has bought so many slots may buy more.
        bool IsMoreForSale(std::int64_t boughtSlots) const;

        std::int32_t SlotsBase = 0;
        std::int32_t SlotsIncrement = 0;   // by each purchase
        CostConfig SlotsPriceProgression;  // by which each purchase costs more
        std::int32_t SlotsPriceCap = 0;
        std::int32_t SlotsIncrementCap = 0;  // how many can be bought in all; 0: without end
        FIELDS(SlotsBase, SlotsIncrement, SlotsPriceProgression, SlotsPriceCap, SlotsIncrementCap)
    };

    // The hero, or else the one of the fallback key, or else a hero without stats and skills, which is noted with
    // `origin`.
    const HeroItemInfo& GetHeroInfo(std::string_view heroKey, std::string_view origin,
                                    std::string_view fallbackKey = {}) const;
    // Null when there is none.
    const HeroItemInfo* FindHero(std::string_view heroKey) const { return Heroes.Find(heroKey); }
    // Throws std::out_of_range.
    const EnemyItemInfo& GetEnemyInfo(std::string_view enemyId) const;

    // Null when the faction's ladder lacks the tier.
    const TierConfig* GetTierConfig(TierType tier, std::string_view faction) const;
    std::int32_t GetMaxLevel(TierType tier, std::string_view faction) const;
    const RarityConfig* GetRarityConfig(std::int32_t rarity) const;
    TierType GetInitialTierByRarity(std::int32_t rarity) const;

    // Of going from one level to the other, one entry for each currency.
    std::vector<Currency> GetLevelUpCost(std::int32_t currentLevel, std::int32_t targetLevel) const;
    std::vector<Currency> GetLevelUpCost(std::int32_t level) const { return GetLevelUpCost(level, level + 1); }

    TeamBonusType GetTeamBonusType(const std::vector<std::string>& factions) const;
    std::int32_t GetTeamBonusAtk(const std::vector<std::string>& factions) const;
    std::int32_t GetTeamBonusDef(const std::vector<std::string>& factions) const;

    const std::string& GetFactionFromInt(std::int32_t index) const;
    std::int32_t GetFactionFromString(std::string_view faction) const;  // -1 when there is none
    const std::vector<std::int32_t>& GetFactionAffinity(std::int32_t factionIndex) const;
    const std::vector<std::int32_t>& GetFactionAffinity(std::string_view faction) const;

    // The hero levels at which a skill rises.
    const std::vector<std::int32_t>& GetSkillUnlockLevels(std::size_t slot, std::int32_t rarity) const;
    std::int32_t GetSkillUnlockLevel(std::size_t slot, std::int32_t rarity) const;
    std::int32_t GetSkillUnlockLevel(std::size_t slot, std::int32_t skillLevel, std::int32_t rarity) const;
    std::int32_t GetSkillLastUnlockLevel(std::size_t slot, std::int32_t rarity) const;
    std::int32_t GetSkillMaxLevel(std::size_t slot, std::int32_t rarity) const;
    std::int32_t GetSkillLevel(std::size_t slot, std::int32_t heroLevel, std::int32_t rarity) const;
    // -1 when the skill can't rise any more.
    std::int32_t GetSkillNextUpgradeHeroLevel(std::size_t slot, std::int32_t heroLevel, std::int32_t rarity) const;

    // What the summon "faction" draws from for one faction. Its prices are those in Summons.
    SummonConfig GetFactionSummon(const std::string& faction) const;

    // Whether heroes are in the game already.
    static bool IsCollectable(const HeroItemInfo& hero, const CollectableContext& context);
    bool IsCollectable(const std::vector<std::string>& heroKeys, const CollectableContext& context) const;
    std::vector<const HeroItemInfo*> GetCollectableHeroes(const CollectableContext& context) const;

    base::OrderedMap<std::string, std::vector<TierConfig>> Tiers;  // "commonFactions" and "lightDarkFactions"
    std::vector<RarityConfig> Rarities;
    base::OrderedMap<std::string, std::vector<std::int64_t>> LevelUpCosts;  // for each currency, of leaving each level
    FactionConfig Factions;
    std::vector<float> LevelMult;
    ResetConfig Reset;
    base::OrderedMap<std::string, SummonConfig> Summons;
    std::vector<std::vector<std::vector<std::int32_t>>> SkillUnlockLevel;  // by rarity and skill slot
    TavernTokenConfig TavernToken;
    HeroSlotsConfig HeroSlots;
    IndexedList<HeroItemInfo> Heroes;
    IndexedList<EnemyItemInfo> Enemies;
    FIELDS(Tiers, Rarities, LevelUpCosts, Factions, LevelMult, Reset, Summons, SkillUnlockLevel, TavernToken, HeroSlots,
           Heroes, Enemies)
};

}  // namespace metagame
