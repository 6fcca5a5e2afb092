/*
 * Keeps a player's run through the gauntlet in their own DataGauntlet record and moves it on. A
 * refresh replaces a run whose time is over: BeginRun picks the phase, AddStage takes its strength
 * from a campaign stage, and AddWave fills in the enemies of groups drawn at random. Fetching the
 * next stage, winning it and losing it work on a Gauntlet made from that record and fail if it has
 * no stages, so a refresh that begins a run has to come first. A win or a loss lasts only because
 * SaveTo writes it back.
 */
#include "server/handlers/gauntlet/gauntlet_run.h"

#include <algorithm>

#include "protocol/refresh_gauntlet.pb.h"
#include "protocol/routes/gauntlet.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/handlers/player/progress.h"
#include "server/handlers/player_events/player_events.h"
#include "server/handlers/quests/quest_steps.h"
#include "server/moments.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

using metagame::FeatureFlag;
using metagame::Gauntlet;
using metagame::GauntletRules;
using metagame::MetagameGauntletConfig;
using metagame::MetagameStagesConfig;
using metagame::Reward;
using StageConfig = MetagameStagesConfig::StageConfig;

namespace {

constexpr std::int32_t Portals = 5;

GauntletRules GetRules(RouteContext& context) {
    const auto& flags = Config<metagame::MetagameFeatureFlagConfig>(context);
    return {.Config = Config<MetagameGauntletConfig>(context),
            .Stages = Config<MetagameStagesConfig>(context),
            .GauntletPassStageId = flags.GetEnabledStageId(FeatureFlag::StoreSectionGauntletPass),
            .IsDoubled = IsEventFlagActive(context, "double_gauntlet_rewards", context.Now())};
}

// An untouched record has no stages, so their number tells whether a run has ever begun.
Gauntlet GetRun(RouteContext& context) {
    const auto& run = context.Own<protos::DataGauntlet>();
    Require(run.stageconfigs_size() > 0, "No run through the gauntlet");
    return Gauntlet(run);
}

// The list must not be empty: a remainder by zero is undefined, and at() comes too late to catch
// it.
template <class T>
const T& PickOne(RouteContext& context, const std::vector<T>& list) {
    return list.at(context.Random()() % list.size());
}

// The groups of enemies grow with the stages; the last stage ends with a boss.
const std::vector<std::string>& GetClusters(const MetagameGauntletConfig::GauntletClusters& clusters,
                                            std::int32_t stage, std::int32_t stages, bool isLastWave) {
    // SuperBos is for the last wave of the last stage, Boss for the last wave of the one before.
    // If such a list is empty, that wave gets an ordinary group instead.
    if (isLastWave && stage == stages - 1 && !clusters.SuperBos.empty()) return clusters.SuperBos;
    if (isLastWave && stage == stages - 2 && !clusters.Boss.empty()) return clusters.Boss;
    const std::vector<std::string>* byQuality[] = {&clusters.Quality1, &clusters.Quality2, &clusters.Quality3};
    // Splits the stages into three parts: of 10, stages 0 to 3 take Quality1, 4 to 6 Quality2 and
    // 7 to 9 Quality3. The max avoids a division by zero, and the min keeps the index inside the
    // array.
    return *byQuality[std::min(stage * 3 / std::max(1, stages), 2)];
}

void AddWave(RouteContext& context, const std::string& clusterId, std::int32_t wave,
             const metagame::WaveConfig& strength, protos::DataStageConfig& stage) {
    const auto* cluster = Config<MetagameStagesConfig>(context).EnemyClusters.Find(clusterId);
    if (!cluster) throw std::out_of_range("There is no group of enemies " + clusterId);
    // The first enemy gets a random portal and each further one the portal two places on. As 5 is
    // odd, all portals are used before one repeats: from 3 it goes on to 0, 2, 4 and 1.
    auto portal = static_cast<std::int32_t>(context.Random()() % Portals);
    for (const metagame::ClusterEnemyConfig& enemy : *cluster) {
        protos::DataWaves& data = *stage.add_waves();
        data.set_slot(portal);
        data.set_wave(wave + 1);
        data.set_initialdelay(enemy.InitialDelay);
        data.set_spawndelay(enemy.SpawnDelay);
        // A delta below zero can't push the tier under 0 or the level under 1.
        data.set_hometier(std::max(0, strength.HomeTier + enemy.DeltaTier));
        data.set_homelevel(std::max(1, strength.HomeLevel + enemy.DeltaLevel));
        data.set_quantity(enemy.Quantity);
        data.set_enemyid(enemy.EnemyID);
        portal = (portal + 2) % Portals;
    }
}

// A stage as strong as one of the campaign near the player's own.
void AddStage(RouteContext& context, const MetagameGauntletConfig::GauntletPhaseConfig& phase, std::int32_t index,
              protos::DataGauntlet& run) {
    const auto& stages = Config<MetagameStagesConfig>(context);
    std::int32_t campaignStageId = run.campaignstageid();
    // Stages beyond the end of the list get no shift and keep the player's own campaign stage. A
    // shift may lead below the first stage, which the max further down catches.
    if (static_cast<std::size_t>(index) < phase.DeltaCampaignStages.size()) {
        campaignStageId += PickOne(context, phase.DeltaCampaignStages[static_cast<std::size_t>(index)]);
    }
    const StageConfig& model = stages.GetCampaignStage(std::max(1, campaignStageId));
    // The first wave of the model sets the strength for all waves of this stage. A model without
    // waves leaves the defaults of WaveConfig, to which the deltas of the enemies are still added.
    const metagame::WaveConfig strength = model.Waves.empty() ? metagame::WaveConfig() : model.Waves.front();

    protos::DataStageConfig& stage = *run.add_stageconfigs();
    stage.set_id(index + 1);
    stage.set_stage(index + 1);
    stage.set_enemiesmult(model.EnemiesMult);
    stage.set_enemiesattemptmult(model.EnemiesAttemptMult);
    stage.set_matchdurationseconds(model.MatchDurationSeconds);
    stage.set_initialenergy(model.InitialEnergy);
    stage.set_sceneid(model.SceneId);
    stage.set_numberofmatches(1);
    auto& info = *run.add_stageinfos();
    const std::int32_t waves = Config<MetagameGauntletConfig>(context).WavesPerStage;
    for (std::int32_t wave = 0; wave < waves; ++wave) {
        // Drawn once and used twice: the group named in the stage's info has to be the one whose
        // enemies are added.
        const std::string& cluster =
            PickOne(context, GetClusters(phase.Clusters, index, phase.NumberOfStages(), wave == waves - 1));
        info.add_waveinfos()->add_enemyclusterids(cluster);
        AddWave(context, cluster, wave, strength, stage);
    }
}

// Who has won the last phase goes on to the next one.
void BeginRun(RouteContext& context) {
    const auto& config = Config<MetagameGauntletConfig>(context);
    auto& kept = context.Own<protos::DataGauntlet>();
    const auto phases = static_cast<std::int32_t>(config.Phases.size());
    const bool hasWon = Gauntlet(kept).CurrentState == Gauntlet::State::FinishedByWin;
    // The kept phase counts from 1, and 0 means that there was none. With three phases, a first
    // run gets phase 1, a win in phase 2 leads to 3, and a win in phase 3 stays there. The inner
    // max keeps the upper bound from falling below the lower one, which clamp doesn't allow.
    const std::int32_t phase = std::clamp(kept.currentphase() + (hasWon ? 1 : 0), 1, std::max(1, phases));

    // Built apart from the kept run, so that no stages or results of the old one remain in it.
    protos::DataGauntlet run;
    run.set_gauntletnumber(kept.gauntletnumber() + 1);
    run.set_campaignstageid(context.Player().campaignstageid());
    run.set_currentphase(phase);
    run.set_currentwave(1);
    run.set_maxwave(1);
    run.set_currentstate("started");
    run.set_unixstartedat(context.Now());
    run.set_unixfinishat(context.Now() + config.Duration);
    // GetPhase counts from 0 and is given the new run, so the fields above have to be set before
    // this.
    const auto phaseConfig = config.GetPhase(phase - 1, Gauntlet(run));
    for (std::int32_t stage = 0; stage < phaseConfig.NumberOfStages(); ++stage)
        AddStage(context, phaseConfig, stage, run);
    kept = run;
}

}  // namespace

StageConfig GetGauntletStage(RouteContext& context) {
    Gauntlet run = GetRun(context);
    Require(run.CurrentState != Gauntlet::State::FinishedByWin, "A run that was won already");
    return run.GenerateStageConfig(Config<MetagameGauntletConfig>(context));
}

std::vector<Reward> AdvanceGauntlet(RouteContext& context, const std::vector<metagame::BuffInfo>& buffs) {
    Gauntlet run = GetRun(context);
    Gauntlet::Win win = run.AdvanceStage(buffs, GetRules(context));
    run.SaveTo(context.Own<protos::DataGauntlet>());
    if (win.IsPhaseComplete) {
        NotifyQuestStep(context, "complete_gauntlet");
        GrantRewards(context, win.PhaseRewards);
    }
    return win.Rewards;
}

void LoseGauntletStage(RouteContext& context, std::int32_t waveIndex) {
    Gauntlet run = GetRun(context);
    const std::vector<Reward> rewards = run.LoseStage(waveIndex, GetRules(context));
    run.SaveTo(context.Own<protos::DataGauntlet>());
    GrantRewards(context, rewards);
}

const Serve<routes::RefreshGauntlet> refreshGauntlet([](RouteContext& context, const protos::DefaultArgs&) {
    protos::RefreshGauntletResponse answer;
    // While the feature is closed, the answer stays empty and no run begins.
    if (!IsFeatureOpen(context, FeatureFlag::Gauntlet)) return answer;
    auto& run = context.Own<protos::DataGauntlet>();
    const auto [start, end] = BegunBy(context.Now(), run.unixstartedat(), run.unixfinishat());
    run.set_unixstartedat(start);
    run.set_unixfinishat(end);
    // A run that was won also stays until its finish has passed, and only then does the next phase
    // begin. BeginRun writes to the same record that is copied into the answer below.
    if (run.unixfinishat() < context.Now()) BeginRun(context);
    *answer.mutable_datagauntlet() = run;
    return answer;
});

}  // namespace server
