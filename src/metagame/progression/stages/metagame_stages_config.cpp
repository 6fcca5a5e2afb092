/*
 * Builds stages from server messages, finds them by mode and id or by chapter, and works out what
 * a campaign stage yields over time. Lookups return pointers or references into the stage lists,
 * so those lists must not change while a caller holds one. GetCampaignStage replaces a failed
 * lookup by id with the last stage. The reward methods start from it, so they also give figures
 * for a player who is past the end, in arrays ordered like TimerRewardTypes.
 */
#include "metagame/progression/stages/metagame_stages_config.h"

#include <algorithm>
#include <stdexcept>

#include "foundation/localization/game_localization_extensions.h"
#include "foundation/time/date_time.h"
#include "metagame/economy/vip/metagame_vip_config.h"
#include "metagame/framework/config/configuration.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "protocol/data_stage_config.pb.h"

namespace metagame {

using battle::MatchType;
using StageConfig = MetagameStagesConfig::StageConfig;

namespace {

// What gathers on every campaign stage, in the order in which screens list it.

constexpr std::int32_t ChapterOfShooter = 1000;

// Returns the first match in list order, or null. The pointer refers to the element inside the
// vector, not to a copy.
template <class Condition>
const StageConfig* Find(const std::vector<StageConfig>& stages, Condition condition) {
    const auto stage = std::ranges::find_if(stages, condition);
    return stage == stages.end() ? nullptr : &*stage;
}

// Gears starts empty in the initializer and is filled from the message's repeated field
// afterwards, in the same order.
SimpleHeroConfig ToHero(const protos::DataStageHeroConfig& message) {
    SimpleHeroConfig hero{
        message.id(), static_cast<TierType>(message.tier()), message.level(), message.isresonated(), {}};
    for (const auto& gear : message.datagearconfigs())
        hero.Gears.push_back({gear.gearkey(), gear.exp(), gear.faction()});
    return hero;
}

}  // namespace

// Props and HeroTargetSpawns are not taken from the message and stay empty. Waves and
// DynamicEnemies are built by the range constructor, which creates each element directly from its
// message and so can use their explicit constructors.
StageConfig::StageConfig(const protos::DataStageConfig& message)
    : Id(message.id()),
      Chapter(message.chapter()),
      Stage(message.stage()),
      Boss(message.hasboss()),
      EnemiesMult(message.enemiesmult()),
      EnemiesAttemptMult(message.enemiesattemptmult()),
      MatchDurationSeconds(message.matchdurationseconds()),
      InitialEnergy(message.initialenergy()),
      StageName(message.stagename()),
      SceneId(message.sceneid()),
      WaveLevel(message.wavelevel()),
      WaveTier(message.wavetier()),
      EnemyPlayerId(message.enemyplayerid()),
      Waves(message.waves().begin(), message.waves().end()),
      DynamicEnemies(message.dynamicenemies().begin(), message.dynamicenemies().end()),
      BuffInfos(ToModels(message.buffinfos())),
      HeroesCountToStar1(message.heroescounttostar1()),
      HeroesCountToStar2(message.heroescounttostar2()),
      HeroesCountToStar3(message.heroescounttostar3()),
      NumberOfMatches(message.numberofmatches()) {
    for (const protos::Reward& reward : message.rewards()) Rewards.emplace_back(reward);
    for (const auto& reward : message.timerrewards()) {
        TimerRewardConfig& timerReward = TimerRewards.emplace_back();
        // The cast selects the Reward base, so the assignment replaces that part alone and
        // Cooldown keeps its default of 0.
        static_cast<Reward&>(timerReward) = Reward(reward.category(), reward.type(), reward.amount(),
                                                   static_cast<TierType>(reward.tier()), reward.id());
    }
    // The check matters because HasOpponent() asks only whether the optional is filled. Reading an
    // unset message field yields a default object, which would give an opponent to stages that
    // have none.
    if (message.has_opponentinfo()) OpponentInfo = Club(message.opponentinfo());
    for (const auto& heroes : message.opponentheroespermatch()) {
        // A team is added for each match even when it has no heroes, so that the index in the list
        // remains the index of the match.
        auto& team = OpponentHeroesPerMatch.emplace_back();
        for (const protos::DataStageHeroConfig& hero : heroes.heroes()) team.push_back(ToHero(hero));
    }
    for (const auto& [stat, value] : message.visitorportraitstatmap()) VisitorPortraitStatMap[stat] = value;
}

// Chapter 0 and the shooter chapter leave the prefix out: chapter 3, stage 4 gives "3-4", while
// chapter 1000, stage 4 gives "4".
std::string StageConfig::StageCode() const {
    const std::string stage = std::to_string(Stage);
    return Chapter == 0 || Chapter == ChapterOfShooter ? stage : std::to_string(Chapter) + "-" + stage;
}

std::string StageConfig::ChapterName() const {
    return foundation::ToLocalizedChapterName(Chapter);
}

// Gives the team of the first match. The static empty list lets the method return a reference even
// when there are no teams.
const std::vector<SimpleHeroConfig>& StageConfig::OpponentHeroes() const {
    static const std::vector<SimpleHeroConfig> nobody;
    return OpponentHeroesPerMatch.empty() ? nobody : OpponentHeroesPerMatch.front();
}

const MetagameStagesConfig::TimerRewardConfig* StageConfig::GetTimerRewardByType(std::string_view type) const {
    const auto reward = std::ranges::find(TimerRewards, type, &TimerRewardConfig::Type);
    return reward == TimerRewards.end() ? nullptr : &*reward;
}

// The mode picks the list and the id is then searched in that list alone, so equal ids in
// different modes do not clash.
const StageConfig* MetagameStagesConfig::GetStageConfig(MatchType matchType, std::int32_t stageId) const {
    const auto find = [stageId](const std::vector<StageConfig>& stages) {
        return Find(stages, [stageId](const StageConfig& stage) { return stage.Id == stageId; });
    };
    switch (matchType) {
        case MatchType::Campaign:
            return find(CampaignStages);
        case MatchType::WorldTower:
            return find(WorldTowerStages);
        case MatchType::Shooter:
            return find(ShooterStages);
        default:
            // Faction towers share one list, so among them the id alone decides which stage is
            // found. Modes without a list here give null.
            return battle::IsFactionTower(matchType) ? find(FactionTowerStages) : nullptr;
    }
}

// Searches by position within the campaign, not by id; for other modes the answer is null.
const StageConfig* MetagameStagesConfig::GetStageConfig(MatchType matchType, std::int32_t chapter,
                                                        std::int32_t stage) const {
    if (matchType != MatchType::Campaign) return nullptr;
    return Find(CampaignStages,
                [=](const StageConfig& config) { return config.Chapter == chapter && config.Stage == stage; });
}

// The fallback is the last entry of the list, not the one with the highest id, so the order of
// CampaignStages matters.
const StageConfig& MetagameStagesConfig::GetCampaignStage(std::int32_t stageId) const {
    if (const StageConfig* stage = GetStageConfig(MatchType::Campaign, stageId)) return *stage;
    // Calling back() on an empty vector is undefined, so this case has to be caught first.
    if (CampaignStages.empty()) throw std::out_of_range("There are no campaign stages");
    return CampaignStages.back();
}

// Keeps list order. The result is empty for another mode or a chapter without stages.
std::vector<const StageConfig*> MetagameStagesConfig::GetStageConfigsForChapter(MatchType matchType,
                                                                                std::int32_t chapter) const {
    std::vector<const StageConfig*> stages;
    if (matchType != MatchType::Campaign) return stages;
    for (const StageConfig& stage : CampaignStages) {
        if (stage.Chapter == chapter) stages.push_back(&stage);
    }
    return stages;
}

// "First" means first in the list; the Stage numbers are not compared.
const StageConfig* MetagameStagesConfig::GetFirstStageConfigsForChapter(MatchType matchType,
                                                                        std::int32_t chapter) const {
    if (matchType != MatchType::Campaign) return nullptr;
    return Find(CampaignStages, [chapter](const StageConfig& stage) { return stage.Chapter == chapter; });
}

// Takes the VIP configuration and the player's VIP experience from the provider and leaves the
// calculation to the other overload.
std::array<std::int32_t, 4> MetagameStagesConfig::GetRewardRates(std::int32_t campaignStageId,
                                                                 const MetagameProvider& provider) const {
    return GetRewardRates(campaignStageId, provider.ConfigCache().VIPConfig(), provider.PlayerCache().VIPExp());
}

std::array<std::int32_t, 4> MetagameStagesConfig::GetRewardRates(std::int32_t campaignStageId,
                                                                 const MetagameVIPConfig& vip,
                                                                 std::int64_t vipExp) const {
    // Seconds that each rate covers, matched by index with TimerRewardTypes: a minute for the
    // first three, a day for the last.
    constexpr std::array<std::int64_t, 4> periods = {60, 60, 60, foundation::SecondsPerDay};
    // A VIP value is a percentage on top of 100, so a value of 20 gives 120. Only the first two
    // types get one.
    const std::array<std::int64_t, 4> percents = {100 + vip.GetVIPValue("vip_oxi_gold", vipExp),
                                                  100 + vip.GetVIPValue("vip_oxi_hero_exp", vipExp), 100, 100};
    const StageConfig& stage = GetCampaignStage(campaignStageId);
    std::array<std::int32_t, 4> rates{};
    for (std::size_t i = 0; i < rates.size(); ++i) {
        const TimerRewardConfig* reward = stage.GetTimerRewardByType(TimerRewardTypes[i]);
        // Skipping leaves the rate at the 0 it was initialized with. The test for the cooldown
        // also prevents a division by zero below.
        if (!reward || reward->Cooldown <= 0) continue;
        // Only whole cooldowns within the period count. With 120 percent, an amount of 5 and a
        // cooldown of 25 seconds, 60 / 25 gives 2, and 120 * 5 * 2 / 100 = 12. A cooldown longer
        // than the period gives 0. Dividing by 100 last keeps the fraction until the end.
        rates[i] = static_cast<std::int32_t>(percents[i] * reward->Amount * (periods[i] / reward->Cooldown) / 100);
    }
    return rates;
}

std::array<std::int64_t, 4> MetagameStagesConfig::GetRewardCooldowns(std::int32_t campaignStageId) const {
    const StageConfig& stage = GetCampaignStage(campaignStageId);
    std::array<std::int64_t, 4> cooldowns{};
    for (std::size_t i = 0; i < cooldowns.size(); ++i) {
        const TimerRewardConfig* reward = stage.GetTimerRewardByType(TimerRewardTypes[i]);
        // A type that the stage does not have is reported as 0, so callers must check before they
        // divide by a cooldown.
        cooldowns[i] = reward ? reward->Cooldown : 0;
    }
    return cooldowns;
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagameStagesConfig>;
