#include "server/handlers/match/mode_progress.h"

#include <algorithm>

#include "metagame/heroes/hero/factions.h"
#include "metagame/progression/shooter/shooter_progress.h"
#include "metagame/progression/towers/faction_tower.h"
#include "server/handlers/faction_tower/faction_towers.h"
#include "server/handlers/gauntlet/gauntlet_run.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

using battle::MatchType;
using metagame::MatchResult;
using metagame::MetagameStagesConfig;
using metagame::Reward;
using StageConfig = MetagameStagesConfig::StageConfig;

namespace {

// Who has won the last stage stays there.
void AdvanceCampaign(RouteContext& context, const StageConfig& won) {
    const auto* next = Config<MetagameStagesConfig>(context).GetStageConfig(MatchType::Campaign, won.Id + 1);
    if (next) context.Player().set_campaignstageid(next->Id);
    context.Player().set_pendingchapter(next && next->Chapter != won.Chapter);
}

void AdvanceWorldTower(RouteContext& context, const StageConfig& won) {
    const auto* next = Config<MetagameStagesConfig>(context).GetStageConfig(MatchType::WorldTower, won.Id + 1);
    if (next) context.Player().set_worldtowerstageid(next->Id);
}

std::vector<Reward> AdvanceShooter(RouteContext& context, std::int32_t heroesCount) {
    metagame::ShooterProgress progress(context.State().datashooter());
    const std::int32_t reached = context.Player().shooterstageid();
    metagame::ShooterProgress::Win win =
        progress.AdvanceStage(Config<MetagameStagesConfig>(context), reached, std::max(reached, 6), heroesCount);
    if (win.NextStageId) context.Player().set_shooterstageid(*win.NextStageId);
    *context.State().mutable_datashooter() = progress.ToProto();
    return win.Rewards;
}

std::vector<Reward> AdvanceFactionTower(RouteContext& context, MatchType matchType, const StageConfig& won) {
    protos::DataFactionTower& tower =
        GetFactionTower(context, std::string(metagame::Factions::GetFactionNameForMatchType(matchType)));
    std::vector<Reward> rewards = metagame::FactionTower(tower).GetMatchRewards(&won);
    tower.set_stageid(tower.stageid() + 1);
    tower.set_remainingchallenges(tower.remainingchallenges() - 1);
    return rewards;
}

}  // namespace

std::vector<Reward> Advance(RouteContext& context, MatchType matchType, const StageConfig& stage,
                            const MatchResult::MatchScore& score, const std::vector<metagame::BuffInfo>& buffs) {
    if (matchType == MatchType::Shooter) return AdvanceShooter(context, score.HeroesCount);
    if (battle::IsFactionTower(matchType)) return AdvanceFactionTower(context, matchType, stage);

    std::vector<Reward> rewards = stage.Rewards;
    if (matchType == MatchType::Campaign) AdvanceCampaign(context, stage);
    if (matchType == MatchType::WorldTower) AdvanceWorldTower(context, stage);
    if (matchType == MatchType::Gauntlet) {
        std::ranges::move(AdvanceGauntlet(context, buffs), std::back_inserter(rewards));
    }
    return rewards;
}

void FallBack(RouteContext& context, MatchType matchType, const MatchResult::MatchScore& score) {
    if (matchType == MatchType::Gauntlet) LoseGauntletStage(context, score.WaveIndex);
}

}  // namespace server
