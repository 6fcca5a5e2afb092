/*
 * Keeps what one player has in one mode, the arena or the legends, in a single document: season
 * and reward times, free tickets, proposed opponents and battle records. Rewards are worked out
 * from the season and the midnight stored there, and Join then moves both forward, so
 * GetDueRewards has to come before it. Tickets are filled up when they are first looked at on a
 * new day.
 */
#include "server/handlers/pvp/pvp_player.h"

#include <algorithm>

#include "foundation/time/safe_clock.h"
#include "metagame/economy/rewards/reward_helper.h"
#include "metagame/heroes/deck/deck.h"
#include "protocol/get_pvp_arena_match_records.pb.h"
#include "server/handlers/player/progress.h"
#include "server/handlers/pvp/ladder.h"
#include "server/handlers/pvp/pvp_rules.h"
#include "server/route.h"

namespace server {

using foundation::SafeClock;

// Nothing here checks that the player has reached the mode, as Enter does. The path is built from
// playerId_, since the parameter has been moved from by then; playerId_ must stay declared before
// document_.
PvPPlayer::PvPPlayer(RouteContext& context, std::string playerId, battle::MatchType matchType)
    : context_(context),
      playerId_(std::move(playerId)),
      matchType_(matchType),
      document_(
          context.Documents().Open("pvp/" + std::string(metagame::GetDeckKey(matchType)) + "/players/" + playerId_)) {}

PvPPlayer PvPPlayer::Enter(RouteContext& context, battle::MatchType matchType) {
    const bool isArena = matchType == battle::MatchType::PvpArena;
    Require(IsFeatureOpen(context, isArena ? metagame::FeatureFlag::PvPArena : metagame::FeatureFlag::PvPLegends),
            "A mode that wasn't reached");
    return PvPPlayer(context, context.PlayerId(), matchType);
}

// Const, yet what it returns can be changed: document_ is a reference, and the object's constness
// doesn't reach through it.
records::PvPStanding& PvPPlayer::Standing() const {
    return document_.Get<records::PvPStanding>();
}

// Changes nothing, so that it can also be asked whether there is anything to collect. With rewards
// given until midnight of day 3 and a look at noon of day 5, the midnights of days 4 and 5 both
// pay, for the places held then.
std::vector<metagame::Reward> PvPPlayer::GetDueRewards(const Ladder& current) const {
    std::vector<metagame::Reward> rewards;
    // A later season than the present one has begun by a clock that ran ahead.
    if (Standing().season() == 0 || Standing().season() > current.StartsAt()) return rewards;
    const Ladder ladder(context_, matchType_, Standing().season());
    const bool isOver = ladder.StartsAt() != current.StartsAt();
    // A finished season pays for no midnight after its end, and a running one for none that has
    // yet to come.
    const std::int64_t end = std::min(ladder.FinishesAt(), SafeClock::Midnight(context_.Now()));
    const PvPRules::Mode& rules = PvPRules::Get(context_).GetMode(matchType_);
    const auto add = [&](const auto& places, std::int64_t time) {
        for (const metagame::Reward& reward : PvPRules::GetRewards(places, ladder.GetPositionAt(time, playerId_)))
            metagame::RewardHelper::MergeRewards(rewards, reward);
    };
    for (std::int64_t midnight = Standing().rewarded_until() + foundation::SecondsPerDay; midnight <= end;
         midnight += foundation::SecondsPerDay) {
        add(rules.DailyRewards, midnight);
    }
    // Once for a season: Join sets the new one, and from then on this is false.
    if (isOver) add(rules.SeasonRewards, end);
    return rewards;
}

// Starts the count of midnights afresh, so that a second call on the same day earns nothing. The
// season is compared before it is set, or old records would keep their chance of another battle.
void PvPPlayer::Join(Ladder& current) {
    current.AddScore(playerId_, 0);
    if (Standing().season() != current.StartsAt()) {
        // What was lost in an old season can't be won back.
        auto& records = *document_.Get<protos::GetPvPArenaMatchRecordsResponse>().mutable_matchrecords();
        for (protos::DataPvPArenaMatchRecord& record : records) record.set_canplayagain(false);
    }
    Standing().set_season(current.StartsAt());
    Standing().set_rewarded_until(SafeClock::Midnight(context_.Now()));
}

protos::DataPlayerPvPArena& PvPPlayer::Tickets() {
    protos::DataPlayerPvPArena& player =
        *document_.Get<protos::GetPvPArenaMatchRecordsResponse>().mutable_dataplayerarena();
    const std::int64_t today = SafeClock::Midnight(context_.Now());
    // Set, not added to: with 5 a day, 2 left from yesterday make 5 today and not 7.
    if (Standing().tickets_day() != today) {
        Standing().set_tickets_day(today);
        player.set_freetickets(PvPRules::Get(context_).GetMode(matchType_).DailyTickets);
    }
    return player;
}

const protos::DataPlayerPvPArena& PvPPlayer::ShowTickets(const Ladder& current) {
    protos::DataPlayerPvPArena& player = Tickets();
    player.set_leaderboardid(std::to_string(current.StartsAt()));
    return player;
}

bool PvPPlayer::UseFreeTicket() {
    protos::DataPlayerPvPArena& player = Tickets();
    if (player.freetickets() < 1) return false;
    player.set_freetickets(player.freetickets() - 1);
    return true;
}

// Takes the place of the whole list, with those whom OfferAgain has put there.
void PvPPlayer::Offer(const std::vector<std::string>& opponents) {
    Standing().mutable_offered()->Assign(opponents.begin(), opponents.end());
}

void PvPPlayer::OfferAgain(const std::string& opponentId) {
    auto& offered = *Standing().mutable_offered();
    if (std::ranges::find(offered, opponentId) == offered.end()) *offered.Add() = opponentId;
}

bool PvPPlayer::CanFight(const std::string& opponentId) const {
    const auto& offered = Standing().offered();
    return std::ranges::find(offered, opponentId) != offered.end() ||
           std::ranges::any_of(Records(), [&](const protos::DataPvPArenaMatchRecord& record) {
               return record.opponentid() == opponentId && record.canplayagain();
           });
}

protos::SetPvPLegendsMatchEnemyResponse& PvPPlayer::Enemy() {
    return document_.Get<protos::SetPvPLegendsMatchEnemyResponse>();
}

const google::protobuf::RepeatedPtrField<protos::DataPvPArenaMatchRecord>& PvPPlayer::Records() const {
    return document_.Get<protos::GetPvPArenaMatchRecordsResponse>().matchrecords();
}

void PvPPlayer::AddRecord(const protos::DataPvPArenaMatchRecord& record) {
    constexpr int mostKept = 30;
    auto& records = *document_.Get<protos::GetPvPArenaMatchRecordsResponse>().mutable_matchrecords();
    // A report that comes late has the match id of the record it replaces, and goes to the front
    // as the newest.
    const auto earlier = std::ranges::find(records, record.matchid(), &protos::DataPvPArenaMatchRecord::matchid);
    if (earlier != records.end()) records.erase(earlier);
    *records.Add() = record;
    std::rotate(records.begin(), records.end() - 1, records.end());  // the newest comes first
    if (records.size() > mostKept) records.DeleteSubrange(mostKept, records.size() - mostKept);
    // Whoever has fought back has had their revenge.
    for (protos::DataPvPArenaMatchRecord& each : records) {
        // The new record is among these, so its own chance goes too.
        if (record.hasplayerstartedmatch() && each.opponentid() == record.opponentid()) each.set_canplayagain(false);
    }
}

}  // namespace server
