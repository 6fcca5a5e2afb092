/*
 * Answers what players ask about their past battles, with one handler per question that is built
 * for the arena and for the legends alike. The handlers go through PvPPlayer::Enter and then read
 * or change what that player has stored. Asking whether there are new records leaves the mark in
 * place; a separate request takes it away.
 */
#include "protocol/get_pvp_arena_match_records.pb.h"
#include "protocol/has_pvp_arena_new_match_records_response.pb.h"
#include "protocol/routes/pvp_arena.h"
#include "protocol/routes/pvp_legends.h"
#include "server/handlers/pvp/ladder.h"
#include "server/handlers/pvp/pvp_battles.h"
#include "server/handlers/pvp/pvp_player.h"
#include "server/route.h"

namespace server {

using battle::MatchType;
using protos::DefaultArgs;

namespace {

auto GetMatchRecords(MatchType matchType) {
    return [matchType](RouteContext& context, const DefaultArgs&) {
        PvPPlayer player = PvPPlayer::Enter(context, matchType);
        // Comes before the records are read, so that a battle which was begun but never reported
        // is listed as a defeat.
        RecordUnreported(context, matchType);
        protos::GetPvPArenaMatchRecordsResponse answer;
        *answer.mutable_dataplayerarena() = player.ShowTickets(Ladder::Current(context, matchType));
        *answer.mutable_matchrecords() = player.Records();
        return answer;
    };
}

auto HasNewMatchRecords(MatchType matchType) {
    return [matchType](RouteContext& context, const DefaultArgs&) {
        protos::HasPvPArenaNewMatchRecordsResponse answer;
        answer.set_hasnewmatchrecords(PvPPlayer::Enter(context, matchType).HasNewRecords());
        return answer;
    };
}

auto MarkSeenMatchRecords(MatchType matchType) {
    return [matchType](RouteContext& context, const DefaultArgs&) {
        // Only the mark goes; the records themselves stay. It is set again when somebody else's
        // battle against this player is recorded.
        PvPPlayer::Enter(context, matchType).SetHasNewRecords(false);
    };
}

}  // namespace

const Serve<routes::GetPvPArenaMatchRecords> arenaRecords(GetMatchRecords(MatchType::PvpArena));
const Serve<routes::GetPvPLegendsMatchRecords> legendsRecords(GetMatchRecords(MatchType::PvpLegends));
const Serve<routes::HasPvPArenaNewMatchRecords> arenaNewRecords(HasNewMatchRecords(MatchType::PvpArena));
const Serve<routes::HasPvPLegendsNewMatchRecords> legendsNewRecords(HasNewMatchRecords(MatchType::PvpLegends));
const Serve<routes::MarkSeenPvPArenaMatchRecords> arenaSeenRecords(MarkSeenMatchRecords(MatchType::PvpArena));
const Serve<routes::MarkSeenPvPLegendsMatchRecords> legendsSeenRecords(MarkSeenMatchRecords(MatchType::PvpLegends));

}  // namespace server
