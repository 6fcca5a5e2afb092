#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/ordered_map.h"
#include "battle/simulation/data/match_type.h"
#include "metagame/economy/rewards/reward.h"
#include "metagame/framework/player/club.h"
#include "metagame/progression/match/buff_info.h"
#include "metagame/progression/stages/stage_parts.h"

namespace protos {
class DataStageConfig;
}

namespace metagame {

class MetagameProvider;
struct MetagameVIPConfig;

// The fixed stages of every mode.
struct MetagameStagesConfig {
    // The idle rewards that have a counter.
    static constexpr std::array<std::string_view, 4> TimerRewardTypes{"soft", "hero-exp", "exp", "currency_dust"};

    // Rewards that gather with time while this is the player's stage.
    struct TimerRewardConfig : Reward {
        std::int64_t Cooldown = 0;  // seconds for one amount
        FIELDS(Category, Type, Amount, Tier, Id, Faction, DurationSeconds, UnixExpiresAt, DoubleRewards, Cooldown)
    };

    // One battle that can be fought.
    struct StageConfig {
        StageConfig() = default;
        // Of modes whose stages the server puts together.
        explicit StageConfig(const protos::DataStageConfig& message);
        virtual ~StageConfig() = default;
        StageConfig(const StageConfig&) = default;
        StageConfig& operator=(const StageConfig&) = default;

        // "2-10"; the number alone where stages have no chapters.
        std::string StageCode() const;
        std::string ChapterName() const;
        // The other side is a team of heroes.
        bool HasOpponent() const { return OpponentInfo.has_value(); }
        // An opponent who is met in several battles has a stage for each.
        const std::vector<SimpleHeroConfig>& OpponentHeroes() const;
        // Null when nothing of this type gathers.
        const TimerRewardConfig* GetTimerRewardByType(std::string_view type) const;
        std::int32_t GetNumberOfMatches() const { return NumberOfMatches < 2 ? 1 : NumberOfMatches; }
        std::array<std::int32_t, 3> GetHeroesCountToStars() const {
            return {HeroesCountToStar1, HeroesCountToStar2, HeroesCountToStar3};
        }

        std::int32_t Id = 0;
        std::int32_t Chapter = 0;
        std::int32_t Stage = 0;  // within its chapter
        bool Boss = false;
        std::int32_t EnemiesMult = 0;         // percent of their power
        std::int32_t EnemiesAttemptMult = 0;  // percent for each attempt lost
        std::int32_t MatchDurationSeconds = 0;
        std::int32_t InitialEnergy = 0;
        std::vector<Reward> Rewards;
        std::vector<TimerRewardConfig> TimerRewards;
        std::string StageName;
        std::string SceneId;
        std::int32_t WaveLevel = 0;  // of a boss that screens show
        std::int32_t WaveTier = 0;
        std::string EnemyPlayerId;
        std::vector<WaveConfig> Waves;
        std::vector<PropConfig> Props;
        std::vector<HeroTargetSpawnConfig> HeroTargetSpawns;
        std::vector<WaveDynamicEnemyConfig> DynamicEnemies;
        std::vector<BuffInfo> BuffInfos;  // chosen before
        std::optional<Club> OpponentInfo;
        std::vector<std::vector<SimpleHeroConfig>> OpponentHeroesPerMatch;
        std::int32_t HeroesCountToStar1 = 0;
        std::int32_t HeroesCountToStar2 = 0;
        std::int32_t HeroesCountToStar3 = 0;
        base::OrderedMap<std::string, std::int32_t> VisitorPortraitStatMap;
        std::int32_t NumberOfMatches = 0;
        FIELDS(Id, Chapter, Stage, Boss, EnemiesMult, EnemiesAttemptMult, MatchDurationSeconds, InitialEnergy, Rewards,
               TimerRewards, StageName, SceneId, WaveLevel, WaveTier, EnemyPlayerId, Waves, Props, HeroTargetSpawns,
               DynamicEnemies, BuffInfos, OpponentInfo, OpponentHeroesPerMatch, HeroesCountToStar1, HeroesCountToStar2,
               HeroesCountToStar3, VisitorPortraitStatMap, NumberOfMatches)
    };

    // Null when the mode has no such stage.
    const StageConfig* GetStageConfig(battle::MatchType matchType, std::int32_t stageId) const;
    const StageConfig* GetStageConfig(battle::MatchType matchType, std::int32_t chapter, std::int32_t stage) const;
    // Where a player stands in the campaign: past its end, that is the last stage. Throws when there is no campaign.
    const StageConfig& GetCampaignStage(std::int32_t stageId) const;
    std::vector<const StageConfig*> GetStageConfigsForChapter(battle::MatchType matchType, std::int32_t chapter) const;
    const StageConfig* GetFirstStageConfigsForChapter(battle::MatchType matchType, std::int32_t chapter) const;

    // What gathers while the player is away, with what the VIP level adds: soft currency, hero experience and
    // experience in a minute, dust in a day.
    std::array<std::int32_t, 4> GetRewardRates(std::int32_t campaignStageId, const MetagameProvider& provider) const;
    std::array<std::int32_t, 4> GetRewardRates(std::int32_t campaignStageId, const MetagameVIPConfig& vip,
                                               std::int64_t vipExp) const;
    // In seconds, in the same order.
    std::array<std::int64_t, 4> GetRewardCooldowns(std::int32_t campaignStageId) const;

    std::vector<StageConfig> CampaignStages;
    std::vector<StageConfig> WorldTowerStages;
    std::vector<StageConfig> FactionTowerStages;
    std::vector<StageConfig> ShooterStages;
    base::OrderedMap<std::string, std::vector<ClusterEnemyConfig>> EnemyClusters;
    FIELDS(CampaignStages, WorldTowerStages, FactionTowerStages, ShooterStages, EnemyClusters)
};

}  // namespace metagame
