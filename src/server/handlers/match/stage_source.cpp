/*
 * Finds the stage that a player's next battle is fought on. Each StageSource object puts a
 * function for its match type into a shared map when the program starts, and Get calls the one
 * that fits; faction towers bypass the map. The sources take the stage from the player's own
 * progress and ignore the match index, so a client can't name a stage by it and the battles of a
 * row share one.
 */
#include "server/handlers/match/stage_source.h"

#include <map>

#include "metagame/heroes/hero/factions.h"
#include "metagame/progression/shooter/metagame_shooter_config.h"
#include "metagame/progression/shooter/shooter_progress.h"
#include "server/handlers/faction_tower/faction_towers.h"
#include "server/handlers/gauntlet/gauntlet_run.h"
#include "server/handlers/player/progress.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

using battle::MatchType;

namespace {

std::map<MatchType, StageSource::Find>& Sources() {
    // A static inside the function is made at first use. Sources defined in other .cpp files may
    // register before this one's globals exist, as C++ sets no order between them.
    static std::map<MatchType, StageSource::Find> sources;
    return sources;
}

StageSource::StageConfig GetFixedStage(RouteContext& context, MatchType matchType, std::int32_t stageId) {
    const auto* stage = Config<metagame::MetagameStagesConfig>(context).GetStageConfig(matchType, stageId);
    Require(stage, "No such stage");
    return *stage;
}

StageSource::StageConfig GetTowerFloor(RouteContext& context, MatchType matchType) {
    Require(IsFeatureOpen(context, metagame::FeatureFlag::FactionTower), "Towers that weren't reached");
    const std::string faction(metagame::Factions::GetFactionNameForMatchType(matchType));
    const protos::DataFactionTower& tower = GetFactionTower(context, faction);
    // Asked at the start and again at the report, so the challenge that AdvanceFactionTower takes
    // off is there to be taken.
    Check(tower.remainingchallenges() > 0, "already_used_cumulative_challenge_attempts_today");
    return GetFixedStage(context, matchType, tower.stageid());
}

}  // namespace

StageSource::StageSource(MatchType matchType, Find find) {
    // A second source for the same type would be ignored, since emplace keeps the entry that is
    // there.
    Sources().emplace(matchType, std::move(find));
}

StageSource::StageConfig StageSource::Get(RouteContext& context, MatchType matchType, std::int32_t matchIndex) {
    // One function serves all the towers, as the match type gives the faction and the faction the
    // floor.
    if (battle::IsFactionTower(matchType)) return GetTowerFloor(context, matchType);
    const auto source = Sources().find(matchType);
    Require(source != Sources().end(), "No battles of this kind");
    return source->second(context, matchIndex);
}

const StageSource campaign(MatchType::Campaign, [](RouteContext& context, std::int32_t) {
    return GetFixedStage(context, MatchType::Campaign, context.Player().campaignstageid());
});

const StageSource worldTower(MatchType::WorldTower, [](RouteContext& context, std::int32_t) {
    Require(IsFeatureOpen(context, metagame::FeatureFlag::WorldTower), "A tower that wasn't reached");
    return GetFixedStage(context, MatchType::WorldTower, context.Player().worldtowerstageid());
});

const StageSource gauntlet(MatchType::Gauntlet,
                           [](RouteContext& context, std::int32_t) { return GetGauntletStage(context); });

const StageSource shooter(MatchType::Shooter, [](RouteContext& context, std::int32_t) {
    const std::int32_t playing = context.State().datashooter().playingstageid();
    const std::int32_t reached = context.Player().shooterstageid();
    // The stage to play is kept in the state apart from the one reached, so it is held to a limit
    // worked out from the latter.
    Require(playing <= metagame::ShooterProgress::GetForestStageId(reached), "A shooter stage that wasn't reached");
    // Below 1 no stage has been picked: with 5 reached, 0 gives stage 5 and 3 gives stage 3.
    auto stage = GetFixedStage(context, MatchType::Shooter, playing < 1 ? reached : playing);
    // Shooter stages also depend on how far the campaign has come, so having reached one isn't
    // enough.
    Require(Config<metagame::MetagameShooterConfig>(context).IsStageAvailable(stage.Stage,
                                                                              context.Player().campaignstageid()),
            "A shooter stage that isn't open");
    return stage;
});

// Needs no stage from the configs, but without an entry here Get would refuse friendly matches.
const StageSource friendly(MatchType::Friendly, [](RouteContext&, std::int32_t) { return StageSource::StageConfig(); });

}  // namespace server
