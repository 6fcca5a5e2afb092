#include "server/handlers/pvp/choose_opponents.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <random>
#include <set>
#include <string>
#include <utility>

#include "foundation/time/date_time.h"
#include "metagame/heroes/deck/deck.h"
#include "protocol/authenticate_payload.pb.h"
#include "server/document_list.h"
#include "server/handlers/house/house_clubs.h"
#include "server/handlers/player/presence.h"
#include "server/handlers/pvp/defence.h"
#include "server/handlers/pvp/ladder.h"
#include "server/records/social.pb.h"
#include "server/route.h"

namespace server {

using battle::MatchType;

namespace {

// Only who has saved a team for a mode can be fought in it. Those who were here last come first.
DocumentList::Describe DescribeDefender(MatchType matchType) {
    return [matchType](Document& account) -> std::optional<DocumentList::Entry> {
        const auto& decks = account.Read<protos::AuthenticatePayload>().datadecks();
        if (std::ranges::count(decks, metagame::GetDeckKey(matchType), &protos::DataDeck::deckkey) == 0) return {};
        return DocumentList::Entry{.Score = account.Read<records::Presence>().last_online()};
    };
}

const DocumentList arenaDefenders("arena defenders by last visit", "accounts", DescribeDefender(MatchType::PvpArena));
const DocumentList legendsDefenders("legends defenders by last visit", "accounts",
                                    DescribeDefender(MatchType::PvpLegends));

// The player's neighbours on the ladder, and a few others: on a small server they may have yet to enter this season.
std::vector<std::string> GetDefenders(RouteContext& context, MatchType matchType, const Ladder& ladder) {
    constexpr int few = 50;
    const DocumentList& defenders = matchType == MatchType::PvpArena ? arenaDefenders : legendsDefenders;
    std::set<std::string> ids;
    defenders.ForEach(context.Documents(), [&](const DocumentList::Entry& entry) {
        if (!IsHouseClub(entry.Id)) ids.insert(entry.Id);
        return ids.size() < few;
    });
    for (const Scoreboard::Entry& entry : ladder.GetNeighbours(context.PlayerId(), few)) {
        if (!IsHouseClub(entry.Id) && defenders.Contains(context.Documents(), entry.Id)) ids.insert(entry.Id);
    }
    ids.erase(context.PlayerId());
    return {ids.begin(), ids.end()};
}

bool IsPlayed(RouteContext& context, const std::string& playerId) {
    constexpr std::int64_t longestBreak = 14 * foundation::SecondsPerDay;
    return context.Now() - GetLastOnline(context, playerId) <= longestBreak;
}

struct Candidate {
    Scoreboard::Entry Entry;
    double Strength = 0;  // as a part of the player's own
    double Distance = 0;  // the nearer, the better
};

// Players near the player's own score, and all clubs of the house.
std::vector<Candidate> FindCandidates(RouteContext& context, MatchType matchType, const Ladder& ladder) {
    constexpr std::size_t mostPlayers = 10;
    // A club of the house that is just as strong is no nearer than a player half or twice as strong.
    const double strange = std::log(2);
    const double own = std::max(1, GetBestPower(context, context.PlayerId(), matchType));
    const std::int64_t score = ladder.GetScore(context.PlayerId());
    std::uniform_real_distribution<double> chance(0, 0.5);
    std::vector<Candidate> found;
    const auto add = [&](const std::string& id) {
        const double strength = GetDefencePower(context, id, matchType) / own;
        if (strength <= 0) return;
        const double distance = std::abs(std::log(strength)) + (IsHouseClub(id) ? strange : 0);
        found.push_back({{id, ladder.GetScore(id)}, strength, distance + chance(context.Random())});
    };
    std::vector<std::pair<std::int64_t, std::string>> players;
    for (const std::string& id : GetDefenders(context, matchType, ladder)) {
        players.emplace_back(std::abs(ladder.GetScore(id) - score), id);
    }
    std::ranges::sort(players);
    for (const auto& [distance, id] : players) {
        if (found.size() == mostPlayers) break;
        if (IsPlayed(context, id)) add(id);
    }
    for (const std::string& id : GetHouseClubIds(context)) add(id);
    return found;
}

}  // namespace

std::vector<Scoreboard::Entry> ChooseOpponents(RouteContext& context, MatchType matchType, const Ladder& ladder) {
    constexpr std::size_t wanted = 5;
    std::vector<Candidate> candidates = FindCandidates(context, matchType, ladder);
    // Against so much of one's own strength battles are won, against half as much again they are lost. The weakest club
    // finds the next one.
    double beatable = 0.8;
    const auto weakest = std::ranges::min_element(candidates, {}, &Candidate::Strength);
    if (weakest != candidates.end()) beatable = std::max(beatable, weakest->Strength);
    std::ranges::sort(candidates, {}, &Candidate::Distance);
    const auto admit = [&](int most, const auto& isWanted) {
        for (Candidate& candidate : candidates) {
            if (most > 0 && isWanted(candidate)) candidate.Distance = 0, --most;
        }
    };
    admit(2, [=](const Candidate& candidate) { return candidate.Strength <= beatable; });
    admit(1, [](const Candidate& candidate) { return !IsHouseClub(candidate.Entry.Id); });
    std::ranges::sort(candidates, {}, &Candidate::Distance);
    candidates.resize(std::min(candidates.size(), wanted));
    std::vector<Scoreboard::Entry> chosen;
    for (const Candidate& candidate : candidates) chosen.push_back(candidate.Entry);
    std::ranges::sort(chosen, {}, [](const Scoreboard::Entry& entry) { return std::pair(-entry.Score, entry.Id); });
    return chosen;
}

}  // namespace server
