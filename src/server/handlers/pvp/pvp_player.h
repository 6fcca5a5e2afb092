#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "battle/simulation/data/match_type.h"
#include "metagame/economy/rewards/reward.h"
#include "protocol/data_pvp_arena.pb.h"
#include "protocol/set_pvp_legends_match_enemy.pb.h"
#include "server/records/competition.pb.h"

namespace server {

class Document;
class Ladder;
class RouteContext;

// What the server remembers of a player in the arena or the legends.
class PvPPlayer {
public:
    PvPPlayer(RouteContext& context, std::string playerId, battle::MatchType matchType);
    // The logged-in player; refuses the request when they have yet to reach the mode.
    static PvPPlayer Enter(RouteContext& context, battle::MatchType matchType);

    // What the player's places on the ladder have earned since they last looked.
    std::vector<metagame::Reward> GetDueRewards(const Ladder& current) const;
    // They have them, and are on the ladder of the present season.
    void Join(Ladder& current);

    // The free ones that are left of today's.
    const protos::DataPlayerPvPArena& ShowTickets(const Ladder& current);
    // False when there is none.
    bool UseFreeTicket();

    // Only those whom the server has proposed can be fought, and those who have won when they attacked.
    void Offer(const std::vector<std::string>& opponents);
    // This one too, until others are proposed: whoever loses may adjust their team and try again.
    void OfferAgain(const std::string& opponentId);
    bool CanFight(const std::string& opponentId) const;
    // The stages of the next battles.
    protos::SetPvPLegendsMatchEnemyResponse& Enemy();
    // Without an id when there is none.
    records::UnreportedBattle& Unreported() { return *Standing().mutable_unreported(); }

    const google::protobuf::RepeatedPtrField<protos::DataPvPArenaMatchRecord>& Records() const;
    // In the place of an earlier one of the same battle.
    void AddRecord(const protos::DataPvPArenaMatchRecord& record);
    bool HasNewRecords() const { return Standing().has_new_records(); }
    void SetHasNewRecords(bool has) { Standing().set_has_new_records(has); }

private:
    records::PvPStanding& Standing() const;
    // With those of a new day, if one has begun.
    protos::DataPlayerPvPArena& Tickets();

    RouteContext& context_;
    const std::string playerId_;
    const battle::MatchType matchType_;
    Document& document_;
};

}  // namespace server
