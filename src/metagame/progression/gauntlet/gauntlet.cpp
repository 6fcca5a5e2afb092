/*
 * Tracks a player's way through a gauntlet, whose waves form stages and whose stages form a phase,
 * and works out the rewards. AdvanceStage and LoseStage both compute rewards from the old progress
 * first and only then move CurrentWave, MaxWave and the state. MaxWave remembers the furthest
 * wave, so repeated waves aren't paid again. Rewards come from the phase's config, scaled by the
 * timer rewards of one campaign stage.
 */
#include "metagame/progression/gauntlet/gauntlet.h"

#include <algorithm>
#include <stdexcept>

#include "metagame/economy/currencies/currencies.h"
#include "metagame/economy/rewards/reward_helper.h"
#include "protocol/data_gauntlet.pb.h"

namespace metagame {

namespace {

// The index counts from zero. A negative one turns into a huge unsigned number, so it yields 0
// just like one past the end.
std::int64_t AtWave(const std::vector<std::int64_t>& values, std::int32_t wave) {
    const auto index = static_cast<std::size_t>(wave);
    return index < values.size() ? values[index] : 0;
}

void Merge(std::vector<Reward>& rewards, const Reward& reward) {
    if (reward.Amount > 0) RewardHelper::MergeRewards(rewards, reward);
}

// The order must match the values of State, which serve as indexes here and in GetStateName.
constexpr const char* StateTexts[] = {"started", "finished-by-win", "lost-stage"};

}  // namespace

Gauntlet::Gauntlet(const protos::DataGauntlet& message)
    : GauntletNumber(message.gauntletnumber()),
      CampaignStageId(message.campaignstageid()),
      CurrentPhase(message.currentphase()),
      CurrentWave(message.currentwave()),
      MaxWave(message.maxwave()),
      UnixStartedAt(message.unixstartedat()),
      UnixFinishAt(message.unixfinishat()),
      BuffInfos(ToModels(message.buffinfos())),
      StageConfigs(message.stageconfigs().begin(), message.stageconfigs().end()) {
    // Started isn't looked for: any other text leaves CurrentState at its default.
    for (const State state : {State::FinishedByWin, State::LostStage}) {
        if (message.currentstate() == StateTexts[static_cast<int>(state)]) CurrentState = state;
    }
    for (const auto& stage : message.stageinfos()) {
        auto& waves = StageInfos.emplace_back();
        for (const auto& wave : stage.waveinfos()) {
            waves.emplace_back(wave.enemyclusterids().begin(), wave.enemyclusterids().end());
        }
    }
}

// Only what a run changes is written; the message's other fields stay as they are.
void Gauntlet::SaveTo(protos::DataGauntlet& message) const {
    message.set_currentwave(CurrentWave);
    message.set_maxwave(MaxWave);
    message.set_currentstate(StateTexts[static_cast<int>(CurrentState)]);
    *message.mutable_buffinfos() = ToProtos(BuffInfos);
}

std::int32_t Gauntlet::GetCurrentStage(const MetagameGauntletConfig& config) const {
    // Waves and stages count from one. With 5 waves per stage, wave 5 gives 4 / 5 + 1 = 1 and wave
    // 6 gives 5 / 5 + 1 = 2. The lower bound of 1 prevents a division by zero.
    return (CurrentWave - 1) / std::max(1, config.WavesPerStage) + 1;
}

const MetagameStagesConfig::StageConfig& Gauntlet::GenerateStageConfig(const MetagameGauntletConfig& config) {
    // This throws when the current stage has no config. The buffs are written into the stored
    // config itself, and the returned reference points there.
    auto& stage = StageConfigs.at(static_cast<std::size_t>(GetCurrentStage(config)) - 1);
    stage.BuffInfos = BuffInfos;
    return stage;
}

std::string_view Gauntlet::GetStateName(State state) {
    constexpr std::string_view names[] = {"Started", "FinishedByWin", "LostStage"};
    return names[static_cast<int>(state)];
}

Gauntlet::Win Gauntlet::AdvanceStage(const std::vector<BuffInfo>& buffs, const GauntletRules& rules) {
    const std::int32_t stage = GetCurrentStage(rules.Config);
    Win win;
    // This has to come before the progress changes, because GenerateRewards reads the old MaxWave
    // and CurrentWave. With 5 waves per stage and both at 6, the stage is 2 and waves 6 to 10 are
    // paid; afterwards both stand at 11, or at 10 if the phase is complete.
    win.Rewards = GenerateRewards(rules.Config.WavesPerStage * stage, true, rules);
    CurrentWave = rules.Config.WavesPerStage * stage;
    BuffInfos.insert(BuffInfos.end(), buffs.begin(), buffs.end());
    win.IsPhaseComplete = stage == rules.Config.GetPhase(CurrentPhase - 1, *this).NumberOfStages();
    if (win.IsPhaseComplete) {
        win.PhaseRewards = GetPhaseRewards(rules);
        CurrentState = State::FinishedByWin;
    } else {
        CurrentState = State::Started;
        ++CurrentWave;
    }
    MaxWave = std::max(MaxWave, CurrentWave);
    return win;
}

std::vector<Reward> Gauntlet::LoseStage(std::int32_t stageWaveIndex, const GauntletRules& rules) {
    const std::int32_t stage = GetCurrentStage(rules.Config);
    // The index equals the number of waves cleared in this stage. With 5 waves per stage, index 2
    // in stage 2 makes 2 + 5 = 7 cleared waves, and CurrentWave becomes 8. A negative index counts
    // as none.
    const std::int32_t cleared = std::max(0, stageWaveIndex) + rules.Config.WavesPerStage * (stage - 1);
    std::vector<Reward> rewards = GenerateRewards(cleared, false, rules);
    CurrentWave = cleared + 1;
    MaxWave = std::max(MaxWave, CurrentWave);
    CurrentState = State::LostStage;
    return rewards;
}

std::vector<Reward> Gauntlet::GenerateRewards(std::int32_t rewardWaveNumber, bool hasCompletedStage,
                                              const GauntletRules& rules) const {
    const auto phase = rules.Config.GetPhase(CurrentPhase - 1, *this);
    const auto& campaignStage = rules.Stages.GetCampaignStage(CampaignStageId);
    std::vector<Reward> rewards;
    // MaxWave was reached but not yet paid, so the loop starts at its zero-based index. After a
    // loss at wave 8, winning that stage pays indexes 7 to 9, which are waves 8 to 10.
    for (std::int32_t wave = std::max(0, MaxWave - 1); wave < rewardWaveNumber; ++wave) {
        Merge(rewards, GetOneHourTimerReward(Currencies::Soft, AtWave(phase.WaveOxiGoldMult, wave), campaignStage));
        Merge(rewards,
              GetOneHourTimerReward(Currencies::HeroExp, AtWave(phase.WaveOxiHeroXpMult, wave), campaignStage));
        const std::int64_t tokens = AtWave(phase.WaveGauntletTokens, wave);
        if (tokens > 0) Merge(rewards, Reward(Categories::Currency, Currencies::GauntletToken, tokens));
    }
    if (hasCompletedStage) {
        const auto stage = static_cast<std::size_t>(GetCurrentStage(rules.Config)) - 1;
        // Stage rewards are appended as separate entries, not merged with the wave rewards. A
        // stage without an entry throws.
        for (const Reward& reward : phase.StagesRewards.at(stage)) {
            // The pass is held back until the campaign stage lies beyond GauntletPassStageId: with
            // 20 there, stage 20 gets none and stage 21 does.
            const bool isLocked = reward.Type == "season_gauntlet_pass" && rules.GauntletPassStageId >= CampaignStageId;
            if (!isLocked) rewards.push_back(reward);
        }
    }
    return RewardHelper::LocalDoubleReward(rewards, rules.IsDoubled);
}

std::vector<Reward> Gauntlet::GetPhaseRewards(const GauntletRules& rules) const {
    return RewardHelper::LocalDoubleReward(rules.Config.GetPhase(CurrentPhase - 1, *this).Rewards, rules.IsDoubled);
}

Reward Gauntlet::GetOneHourTimerReward(std::string_view type, std::int64_t multiplier,
                                       const MetagameStagesConfig::StageConfig& stage) {
    Reward reward;
    const auto* timerReward = stage.GetTimerRewardByType(type);
    // A missing timer reward or a cooldown of zero returns the untouched default, which also keeps
    // the division below from failing.
    if (!timerReward || timerReward->Cooldown <= 0) return reward;
    reward.Category = timerReward->Category;
    reward.Type = type;
    // The multiplier counts in thousandths. With multiplier 1500, amount 10 and cooldown 60, this
    // is 1500 * 10 * 60 / 1000 = 900. The number of cooldowns per hour is rounded down first, so a
    // cooldown above 3600 gives 0.
    reward.Amount = multiplier * timerReward->Amount * (3600 / timerReward->Cooldown) / 1000;
    return reward;
}

}  // namespace metagame
