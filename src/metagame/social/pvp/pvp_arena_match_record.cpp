/*
 * Copies a match record out of the server's message, so that it can outlive the message. The
 * fields are taken over as they come, except for the opponent's name, which goes through
 * NameOrDefault.
 */
#include "metagame/social/pvp/pvp_arena_match_record.h"

#include "metagame/framework/player/player_name.h"
#include "protocol/data_pvp_arena.pb.h"

namespace metagame {

PvPArenaMatchRecord::PvPArenaMatchRecord(const protos::DataPvPArenaMatchRecord& message)
    : PlayerId(message.playerid()),
      OpponentId(message.opponentid()),
      MatchId(message.matchid()),
      HasWon(message.haswon()),
      HasPlayerStartedMatch(message.hasplayerstartedmatch()),
      PlayerScoreDelta(message.playerscoredelta()),
      UnixPlayedAt(message.unixplayedat()),
      CanPlayAgain(message.canplayagain()),
      OpponentUsername(NameOrDefault(message.opponentusername())),
      OpponentBadgeMask(message.opponentbadgemask()) {}

}  // namespace metagame
