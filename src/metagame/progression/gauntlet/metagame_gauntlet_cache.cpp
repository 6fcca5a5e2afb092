/*
 * Keeps the player's present run through the gauntlet, answers questions about it and moves it on
 * when a stage is won or lost. UpdateCache takes in the run that the server sent and sets an alarm
 * for its end. The sums are left to the Gauntlet, which is handed fresh rules from GetRules where
 * rewards are at stake. A win or a loss changes the run first and is reported and paid afterwards.
 * What was paid for a phase or a lost stage waits here until a screen consumes it.
 */
#include "metagame/progression/gauntlet/metagame_gauntlet_cache.h"

#include "analytics/catalogue/analytics_wrapper.h"
#include "foundation/storage/account_store.h"
#include "foundation/storage/local_persistence_player.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/rewards/reward_applier.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/config/metagame_feature_flag_config.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "protocol/data_gauntlet.pb.h"

namespace metagame {

namespace {

// The events for a finished and a lost run take the same arguments, so the event itself is passed
// in. Apart from the stage, the run's figures are read as they stand after the change that is
// being reported.
template <class Event>
void Report(const Event& event, const Gauntlet& gauntlet, std::int32_t stage, const MetagameProvider& provider) {
    const foundation::LocalPersistencePlayer& counted = provider.LocalPersistence();
    event(counted.StartGauntletCounter(), gauntlet.CampaignStageId, gauntlet.CurrentPhase, stage,
          std::string(Gauntlet::GetStateName(gauntlet.CurrentState)), gauntlet.UnixFinishAt, provider.SafeClock().Now(),
          counted.GauntletRetryCounter());
}

void Append(std::vector<Reward>& list, const std::vector<Reward>& rewards) {
    list.insert(list.end(), rewards.begin(), rewards.end());
}

}  // namespace

MetagameGauntletCache::MetagameGauntletCache(MetagameProvider& provider)
    : MetagameCache(provider), end_(provider.SafeClock()) {}

void MetagameGauntletCache::OnLogin(const LoginData& login) {
    // The exchange stores the new id and yields the old one. Another player's log-in thus drops
    // the run and the rewards still to be shown, while the same player keeps both.
    if (std::exchange(playerId_, login.Account.Id) != login.Account.Id) ClearCache();
}

void MetagameGauntletCache::UpdateCache(const protos::DataGauntlet* gauntlet) {
    gauntlet_.reset();
    if (gauntlet) gauntlet_.emplace(*gauntlet);
    // The run's last second is still its own.
    if (gauntlet) end_.Set(gauntlet_->UnixFinishAt + 1, [this] { NotifyObservers(); });
    NotifyObservers();
}

void MetagameGauntletCache::ClearCache() {
    // Otherwise the alarm would still ring for a run that is gone.
    end_.Stop();
    gauntlet_.reset();
    lostStageRewards_.clear();
    completePhaseRewards_.clear();
    NotifyObservers();
}

// The rules hold references to the configs and a flag that is true only for this moment, so they
// are built anew for each call and not kept.
GauntletRules MetagameGauntletCache::GetRules() const {
    const MetagameConfigCache& configs = Provider().ConfigCache();
    const std::int64_t now = Provider().SafeClock().Now();
    return {.Config = configs.GauntletConfig(),
            .Stages = configs.StagesConfig(),
            .GauntletPassStageId = configs.FeatureFlagConfig().GetEnabledStageId(FeatureFlag::StoreSectionGauntletPass),
            .IsDoubled = Provider().PlayerEventsCache().IsFlagActive("double_gauntlet_rewards", now)};
}

std::int32_t MetagameGauntletCache::CurrentStage() const {
    return gauntlet_.value().GetCurrentStage(Provider().ConfigCache().GauntletConfig());
}

// Keeps step with the alarm: a run that finishes at 1000 is still good at 1000 and stale at 1001,
// when the alarm is due.
bool MetagameGauntletCache::ShouldRefresh() const {
    return !gauntlet_ || gauntlet_->UnixFinishAt < Provider().SafeClock().Now();
}

Result<> MetagameGauntletCache::ValidateHasGauntlet() const {
    return HasGauntlet() ? Result<>() : Result<>(Error("error_generic_desc"));
}

// Counts the stages after any override for this run, since an overrider brings its own list of
// stage rewards. Phase 3 is looked up at index 2.
std::int32_t MetagameGauntletCache::CalculateNumberOfStages() const {
    return Provider().ConfigCache().GauntletConfig().GetPhase(CurrentPhaseIndex(), *gauntlet_).NumberOfStages();
}

std::vector<Reward> MetagameGauntletCache::GetCurrentPhaseRewards() const {
    return gauntlet_.value().GetPhaseRewards(GetRules());
}

std::vector<Reward> MetagameGauntletCache::GenerateGauntletRewards(std::int32_t rewardWaveNumber,
                                                                   bool hasCompletedStage) const {
    return gauntlet_.value().GenerateRewards(rewardWaveNumber, hasCompletedStage, GetRules());
}

const MetagameStagesConfig::StageConfig& MetagameGauntletCache::GenerateStageConfig() {
    return gauntlet_.value().GenerateStageConfig(Provider().ConfigCache().GauntletConfig());
}

std::vector<Reward> MetagameGauntletCache::OptAdvanceStage(const std::vector<BuffInfo>& buffs, RewardApplier& applier) {
    // Read before the run advances, so that the report names the stage that was played. It also
    // throws when there is no run, which is why the run can be used unchecked below.
    const std::int32_t stage = CurrentStage();
    Gauntlet::Win win = gauntlet_->AdvanceStage(buffs, GetRules());
    if (win.IsPhaseComplete) {
        Provider().QuestCache().OptNotifyStep("complete_gauntlet", 1);
        Report(analytics::AnalyticsWrapper::GauntletFinish, *gauntlet_, stage, Provider());
        // Phase rewards are applied here, while the stage's own go back to the caller. What was
        // delivered is added to whatever no screen has consumed yet.
        Append(completePhaseRewards_, applier.ApplyRewards(win.PhaseRewards, "GauntletCompleted", true).Delivered);
    }
    NotifyObservers();
    return win.Rewards;
}

void MetagameGauntletCache::OptLoseStage(std::int32_t stageWaveIndex, RewardApplier& applier) {
    // Throws without a run, before anything is reported or paid.
    const std::vector<Reward> rewards = gauntlet_.value().LoseStage(stageWaveIndex, GetRules());
    Report(analytics::AnalyticsWrapper::GauntletLost, *gauntlet_, CurrentStage(), Provider());
    NotifyObservers();
    Append(lostStageRewards_, applier.ApplyRewards(rewards, "GauntletLostStage", true).Delivered);
}

}  // namespace metagame
