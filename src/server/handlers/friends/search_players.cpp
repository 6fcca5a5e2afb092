#include "server/handlers/friends/search_players.h"

#include <algorithm>

#include "foundation/time/date_time.h"
#include "foundation/util/text_case.h"
#include "protocol/routes/friends.h"
#include "protocol/search_friends.pb.h"
#include "server/accounts.h"
#include "server/document_list.h"
#include "server/handlers/friends/friendships.h"
#include "server/handlers/house/house_clubs.h"
#include "server/records/social.pb.h"
#include "server/route.h"

namespace server {

using protos::FriendshipStatus;

namespace {

constexpr std::size_t MostFound = 30;

const DocumentList playerNames("player names", "accounts", [](Document& account) {
    const std::string& name = account.Read<protos::AuthenticatePayload>().dataplayer().username();
    return DocumentList::Entry{.Text = foundation::ToLower(name)};
});

const DocumentList playersByLastVisit("players by last visit", "accounts", [](Document& account) {
    return DocumentList::Entry{.Score = account.Read<records::Presence>().last_online()};
});

// Those who were here last, and have nothing to do with the player yet.
std::vector<std::string> SuggestPlayers(RouteContext& context, const Friendships& friendships) {
    std::vector<std::string> ids;
    playersByLastVisit.ForEach(context.Documents(), [&](const DocumentList::Entry& entry) {
        const bool isNew = entry.Id != context.PlayerId() && friendships.GetStatus(entry.Id) == FriendshipStatus::none;
        if (isNew) ids.push_back(entry.Id);
        return ids.size() < MostFound;
    });
    std::ranges::stable_partition(ids, [&](const std::string& id) { return context.IsOnline(id); });
    return ids;
}

// The players that fit best come first: by name, then by id.
std::vector<std::string> FindPlayers(RouteContext& context, const Friendships& friendships, const std::string& text) {
    if (text.empty()) return SuggestPlayers(context, friendships);
    const std::string wanted = foundation::ToLower(text);
    std::vector<std::string> hidden = friendships.GetAll(FriendshipStatus::blockedBy);
    hidden.push_back(context.PlayerId());
    std::vector<std::string> ids = playerNames.Search(context.Documents(), wanted, wanted, MostFound + hidden.size());
    std::erase_if(ids, [&](const std::string& id) { return std::ranges::find(hidden, id) != hidden.end(); });
    ids.resize(std::min(ids.size(), MostFound));
    return ids;
}

}  // namespace

bool IsAlone(RouteContext& context) {
    const std::int64_t lately = context.Now() - 30 * foundation::SecondsPerDay;
    const std::vector<std::string> own = AccountsOfPerson(context);
    bool isAlone = true;
    playersByLastVisit.ForEach(context.Documents(), [&](const DocumentList::Entry& entry) {
        if (entry.Score < lately) return false;
        isAlone = IsHouseClub(entry.Id) || std::ranges::find(own, entry.Id) != own.end();
        return isAlone;
    });
    return isAlone;
}

const Serve<routes::SearchPlayersByName> searchPlayersByName([](RouteContext& context,
                                                                const protos::SearchFriendsArgs& args) {
    const Friendships friendships(context);
    protos::SearchFriendsResponse answer;
    for (const std::string& id : FindPlayers(context, friendships, args.name())) {
        protos::DataFriend found;
        found.set_playerid(id);
        found.set_status(friendships.GetStatus(id));
        *answer.add_friends() = friendships.Describe(found);
    }
    return answer;
});

}  // namespace server
