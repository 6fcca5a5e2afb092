/*
 * Changes a player's progress once a stage has been decided, and works out what a win pays without
 * granting it. Advance picks the way by match type: campaign and world tower go to the next
 * configured stage, shooter and faction towers keep progress of their own, and the rest pay the
 * stage's rewards, to which the gauntlet adds more. FallBack is the counterpart for a loss. A
 * login step uses the same MoveOn for players who had won what was then the last stage.
 */
#include "server/handlers/match/mode_progress.h"

#include <algorithm>

#include "metagame/heroes/hero/factions.h"
#include "metagame/progression/shooter/shooter_progress.h"
#include "metagame/progression/stages/final_stage.h"
#include "metagame/progression/stages/next_stage.h"
#include "metagame/progression/towers/faction_tower.h"
#include "server/handlers/earlier/earlier.h"
#include "server/handlers/faction_tower/faction_towers.h"
#include "server/handlers/gauntlet/gauntlet_run.h"
#include "server/handlers/player/accomplishments.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

using battle::MatchType;
using metagame::GetFinalStageAccomplishment;
using metagame::MatchResult;
using metagame::MetagameStagesConfig;
using metagame::Reward;
using StageConfig = MetagameStagesConfig::StageConfig;

namespace {

// False for the last stage: who has won it stays there.
bool MoveOn(RouteContext& context, MatchType matchType, std::int32_t wonId) {
    // Goes by the stage that was won, not by the one the player stands on. Nothing is written
    // unless a next stage exists.
    const auto next = metagame::GetNextStage(Config<MetagameStagesConfig>(context), matchType, wonId);
    if (!next) return false;
    if (matchType == MatchType::Campaign) {
        context.Player().set_campaignstageid(next->Id);
        // Stays set until the advanceChapter route clears it.
        context.Player().set_pendingchapter(next->BeginsChapter);
    } else {
        context.Player().set_worldtowerstageid(next->Id);
    }
    return true;
}

// In the campaign or the world tower. The last stage can be won again, but pays once.
std::vector<Reward> AdvanceStage(RouteContext& context, MatchType matchType, const StageConfig& won) {
    if (MoveOn(context, matchType, won.Id)) return won.Rewards;
    // Reached only when no stage follows. The first win records the accomplishment and pays; later
    // wins find it and return no rewards. The same record lets the login step tell who has won the
    // last stage from who merely stands on it.
    const std::string final = GetFinalStageAccomplishment(matchType, won.Id);
    if (HasAccomplished(context, final)) return {};
    CountAccomplishment(context, final);
    return won.Rewards;
}

// When the content has grown, those who were at its end go on from there.
const AtLogin moveOnToNewStages([](RouteContext& context) {
    TakeOverFinalStages(context);
    // Does nothing for a player who hasn't won the stage they stand on. If there is still no next
    // stage, MoveOn changes nothing, so this can run again at a later login.
    const auto moveOn = [&](MatchType matchType, std::int32_t reached) {
        if (HasAccomplished(context, GetFinalStageAccomplishment(matchType, reached)))
            MoveOn(context, matchType, reached);
    };
    moveOn(MatchType::Campaign, context.Player().campaignstageid());
    moveOn(MatchType::WorldTower, context.Player().worldtowerstageid());
});

std::vector<Reward> AdvanceShooter(RouteContext& context, std::int32_t heroesCount) {
    metagame::ShooterProgress progress(context.State().datashooter());
    const std::int32_t reached = context.Player().shooterstageid();
    // Advances from the stage reached, not from the one just fought, and takes its rewards from
    // the progress instead of the stage. The result has to be written back to the state below, or
    // the win would be lost.
    metagame::ShooterProgress::Win win =
        progress.AdvanceStage(Config<MetagameStagesConfig>(context), reached,
                              metagame::ShooterProgress::GetForestStageId(reached), heroesCount);
    if (win.NextStageId) context.Player().set_shooterstageid(*win.NextStageId);
    *context.State().mutable_datashooter() = progress.ToProto();
    return win.Rewards;
}

std::vector<Reward> AdvanceFactionTower(RouteContext& context, MatchType matchType, const StageConfig& won) {
    protos::DataFactionTower& tower =
        GetFactionTower(context, std::string(metagame::Factions::GetFactionNameForMatchType(matchType)));
    // The rewards are read while the tower still stands on the floor that was won. Then floor 12
    // with 3 challenges left becomes floor 13 with 2. A loss costs no challenge, as FallBack
    // leaves towers alone.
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
    if (matchType == MatchType::Campaign || matchType == MatchType::WorldTower)
        return AdvanceStage(context, matchType, stage);

    std::vector<Reward> rewards = stage.Rewards;
    if (matchType == MatchType::Gauntlet) {
        std::ranges::move(AdvanceGauntlet(context, buffs), std::back_inserter(rewards));
    }
    return rewards;
}

// In the other modes a loss leaves the player where they are.
void FallBack(RouteContext& context, MatchType matchType, const MatchResult::MatchScore& score) {
    if (matchType == MatchType::Gauntlet) LoseGauntletStage(context, score.WaveIndex);
}

}  // namespace server
