/*
 * Serves the routes around a battle: announcing it, reporting its end, moving to the next chapter
 * and dropping a row of battles. A start checks that the battle may be fought and writes it to the
 * AnnouncedMatch record; a report has to fit that record and closes it. The report then rebuilds
 * the match, finds the score by replay or from the client, and adds it to the MatchRow. Only when
 * the row is complete are tries counted, progress made, rewards granted and quests told.
 */
#include <algorithm>

#include "metagame/progression/match/match_quests.h"
#include "metagame/progression/match/metagame_match_builder.h"
#include "metagame/progression/quests/quest_utils.h"
#include "protocol/report_match.pb.h"
#include "protocol/routes/match.h"
#include "protocol/start_match.pb.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/handlers/faction_tower/faction_towers.h"
#include "server/handlers/match/match_outcome.h"
#include "server/handlers/match/match_row.h"
#include "server/handlers/match/mode_progress.h"
#include "server/handlers/match/played_match.h"
#include "server/handlers/match/stage_source.h"
#include "server/handlers/pvp/pvp_battles.h"
#include "server/handlers/quests/quest_steps.h"
#include "server/records/progression.pb.h"
#include "server/route.h"

namespace server {

using battle::MatchType;
using metagame::MatchQuests::CountsHeroes;
using metagame::MatchQuests::GetStartStep;
using metagame::MatchQuests::GetWinStep;
using StageConfig = StageSource::StageConfig;

namespace {

// Some battles can't be played again. The player moves the heroes of a shooter run by hand, which isn't recorded; and a
// match between friends, which nobody gains by, is put together by the game. Their results can only be held to what is
// possible at all.
bool IsReplayed(MatchType matchType) {
    return matchType != MatchType::Shooter && matchType != MatchType::Friendly;
}

PlayedMatch GetReportedResult(const protos::ReportMatchArgs& report, const StageConfig& stage) {
    // Holds the count to what the stars can ask for: with stars at 10, 20 and 30 heroes, a report
    // of 99 counts as 30 and one of -5 as 0.
    const std::int32_t most = std::max({stage.HeroesCountToStar1, stage.HeroesCountToStar2, stage.HeroesCountToStar3});
    return {{report.won(), report.waveindex(), report.totaldamagehome(), 0, report.totaldamageonboss(),
             std::clamp(report.heroescount(), 0, most)},
            {}};
}

void CountTry(RouteContext& context, MatchType matchType, bool won) {
    auto& tries = (*context.Player().mutable_numberoftriespermatchtype())[base::ToText(matchType)];
    // Counts the losses since the last win: loss, loss, win gives 1, 2, 0. A mode without an entry
    // begins at 0. BuildMatch hands the number to the next match.
    tries = won ? 0 : tries + 1;
}

void NotifyWin(RouteContext& context, MatchType matchType, const battle::Match& match) {
    metagame::QuestUtils::Steps steps;
    // An empty step means that the mode has no quest for winning.
    if (const auto step = GetWinStep(matchType); !step.empty()) steps.emplace_back(step, 1);
    if (CountsHeroes(matchType)) {
        std::vector<std::string> classes;
        for (const auto& hero : *match.HomeHeroes) {
            // Empty slots are null and count for no class.
            if (hero) classes.push_back(hero->Class.value_or(""));
        }
        std::ranges::copy(metagame::QuestUtils::GetUseClassHeroesSteps(classes), std::back_inserter(steps));
    }
    NotifyQuestSteps(context, steps);
}

// A test battle is on no stage and brings nothing, so the game's word is good enough.
void ConfirmSandboxMatch(RouteContext& context, const protos::ReportMatchArgs& report) {
    protos::ReportMatchResponse verdict;
    verdict.set_ismatchvalid(true);
    verdict.mutable_datamatchresult()->set_matchtype(report.matchtype());
    verdict.mutable_datamatchresult()->set_homewon(report.won());
    verdict.set_newstage(context.Player().campaignstageid());
    verdict.set_pendingchapter(context.Player().pendingchapter());
    CountTry(context, MatchType::Sandbox, report.won());
    context.Push<routes::MatchResult>(context.PlayerId(), verdict);
}

}  // namespace

const Serve<routes::StartMatch> startMatch([](RouteContext& context, const protos::StartMatchArgs& args) {
    const auto matchType = static_cast<MatchType>(args.matchtype());
    // Called for its refusals alone; the report looks the stage up again.
    StageSource::Get(context, matchType, args.matchindex());
    Require(MatchRow(context, matchType).ComesNext(args.matchindex()), "Not the battle that comes next");
    if (battle::IsFactionTower(matchType)) RequireOpenTower(context, matchType);
    if (matchType == MatchType::PvpArena || matchType == MatchType::PvpLegends) {
        BeginPvPMatch(context, matchType, args.matchindex());
    }

    // There is one such record, so a new start replaces a battle that was never reported. It is
    // written after the checks, so that a refused start doesn't get that far.
    auto& announced = context.Own<records::AnnouncedMatch>();
    announced.set_is_open(true);
    announced.set_match_type(args.matchtype());
    announced.set_match_index(args.matchindex());
    announced.set_began_at(context.Now());
    KeepTeam(context, matchType, args.matchindex());
    if (const auto step = GetStartStep(matchType); !step.empty()) NotifyQuestStep(context, step);
});

const Serve<routes::ReportMatch> reportMatch([](RouteContext& context, const protos::ReportMatchArgs& args) {
    const auto matchType = static_cast<MatchType>(args.matchtype());
    auto& announced = context.Own<records::AnnouncedMatch>();
    const bool isAnnounced = announced.is_open() && announced.match_type() == args.matchtype();
    // Only a sandbox battle that wasn't announced takes this short way; an announced one is
    // handled like the others.
    if (matchType == MatchType::Sandbox && !isAnnounced) return ConfirmSandboxMatch(context, args);
    Require(isAnnounced && announced.match_index() == args.matchindex(), "A battle that wasn't announced");
    // A second report of the same battle finds nothing open and can't be paid again.
    announced.set_is_open(false);

    // Looked up before Advance moves the player on, so that the row and the rewards belong to the
    // stage that was fought.
    const StageConfig stage = StageSource::Get(context, matchType, args.matchindex());
    // Built even if it isn't replayed: it refuses heroes who can't fight there, and NotifyWin
    // needs its heroes.
    const auto match = BuildMatch(context, matchType, args.matchindex(), stage);
    const bool isReplayed = IsReplayed(matchType);
    // The seed is the client's, and Replay uses it as it is, so it has to be one that this stage
    // can have.
    Require(!isReplayed || metagame::MetagameMatchBuilder::IsPossibleSeed(matchType, stage, args.seed()),
            "A seed that no battle has");
    const auto [score, buffs] = isReplayed ? Replay(*match, args) : GetReportedResult(args, stage);

    protos::ReportMatchResponse verdict;
    // A game that has seen another end than the server shows things that never happened: it has to start anew.
    const bool sawTheSame = score.Won == args.won() && score.WaveIndex == args.waveindex();
    // A client that skipped the battle has seen no end to compare, but its engine must still be
    // the same. The verdict doesn't hold up what follows, which goes by the score found above.
    verdict.set_ismatchvalid(metagame::MetagameMatchBuilder::IsSameEngine(args.enginehash()) &&
                             (args.clientskipped() || sawTheSame));
    // Refers into the verdict, so the rewards set further down are sent along.
    protos::DataMatchResult& result = *verdict.mutable_datamatchresult();
    result = MatchRow(context, matchType).Add(args.matchindex(), score, stage);
    // No null entry means that this was the last battle. Earlier ones only send the scores so far.
    if (std::ranges::none_of(result.allmatchesscores(), &protos::DataMatchScore::isnull)) {
        CountTry(context, matchType, result.homewon());
        std::vector<metagame::Reward> rewards;
        // A mode with its own settlement handles win and loss alike, and then neither Advance nor
        // FallBack is called.
        if (const MatchOutcome::Settle* settle = MatchOutcome::Find(matchType)) {
            rewards = (*settle)(context, stage, result);
        } else if (result.homewon()) {
            // The win is that of the whole row, while score and buffs are those of its last
            // battle.
            rewards = Advance(context, matchType, stage, score, buffs);
        } else {
            FallBack(context, matchType, score);
        }
        if (result.homewon()) NotifyWin(context, matchType, *match);
        *result.mutable_rewards() = GrantRewards(context, rewards);
    }
    // Read after Advance, so a campaign win already shows the stage that comes next.
    verdict.set_newstage(context.Player().campaignstageid());
    verdict.set_pendingchapter(context.Player().pendingchapter());
    context.Push<routes::MatchResult>(context.PlayerId(), verdict);
});

const Serve<routes::MatchAdvanceChapter> advanceChapter([](RouteContext& context, const protos::DefaultArgs&) {
    // MoveOn has already set the new stage when the flag was raised; this only takes the flag
    // down.
    context.Player().set_pendingchapter(false);
    protos::ReportMatchResponse answer;
    answer.set_newstage(context.Player().campaignstageid());
    return answer;
});

const Serve<routes::DeleteAllMatchesScores> deleteAllMatchesScores([](RouteContext& context,
                                                                      const protos::StartMatchArgs& args) {
    // Clears the row only if it is of this type; one under way in another mode stays.
    MatchRow(context, static_cast<MatchType>(args.matchtype())).Drop();
});

}  // namespace server
