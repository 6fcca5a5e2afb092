/*
 * Finds players for somebody who looks for new friends. A name is searched in a list of player
 * names without accents; with no name, recent visitors are suggested instead. Either way at most
 * 30 ids come out, and Friendships turns each into a described entry with its status towards the
 * player.
 */
#include <algorithm>

#include "foundation/util/text_case.h"
#include "protocol/routes/friends.h"
#include "protocol/search_friends.pb.h"
#include "server/document_list.h"
#include "server/handlers/friends/friendships.h"
#include "server/handlers/player/find_player.h"
#include "server/route.h"

namespace server {

using protos::FriendshipStatus;

namespace {

constexpr std::size_t MostFound = 30;

const DocumentList playerNames("player names without accents", "accounts", [](Document& account) {
    const std::string& name = account.Read<protos::AuthenticatePayload>().dataplayer().username();
    return DocumentList::Entry{.Text = foundation::FoldAccents(name)};
});

// Those who were here last, and have nothing to do with the player yet.
std::vector<std::string> SuggestPlayers(RouteContext& context, const Friendships& friendships) {
    std::vector<std::string> ids;
    playersByLastVisit.ForEach(context.Documents(), [&](const DocumentList::Entry& entry) {
        const bool isNew = entry.Id != context.PlayerId() && friendships.GetStatus(entry.Id) == FriendshipStatus::none;
        if (isNew) ids.push_back(entry.Id);
        return ids.size() < MostFound;
    });
    // Both groups keep their order: offline A, online B, offline C, online D become B, D, A, C.
    std::ranges::stable_partition(ids, [&](const std::string& id) { return context.IsOnline(id); });
    return ids;
}

// The players that fit best come first: by name, then by id.
std::vector<std::string> FindPlayers(RouteContext& context, const Friendships& friendships, const std::string& text) {
    const std::string wanted = foundation::FoldAccents(text);
    if (wanted.empty()) return SuggestPlayers(context, friendships);
    std::vector<std::string> hidden = friendships.GetAll(FriendshipStatus::blockedBy);
    hidden.push_back(context.PlayerId());
    // Asks for as many more as may be taken out again. With three who blocked the player, and the
    // player, 34 are asked for, so even if all four are among them 30 remain; if fewer are, the
    // resize below cuts the surplus.
    std::vector<std::string> ids = playerNames.Search(context.Documents(), wanted, wanted, MostFound + hidden.size());
    std::erase_if(ids, [&](const std::string& id) { return std::ranges::find(hidden, id) != hidden.end(); });
    ids.resize(std::min(ids.size(), MostFound));
    return ids;
}

}  // namespace

const Serve<routes::SearchPlayersByName> searchPlayersByName([](RouteContext& context,
                                                                const protos::SearchFriendsArgs& args) {
    const Friendships friendships(context);
    protos::SearchFriendsResponse answer;
    for (const std::string& id : FindPlayers(context, friendships, args.name())) {
        // This entry is made only for the answer; nothing is stored for a player who was merely
        // found.
        protos::DataFriend found;
        found.set_playerid(id);
        found.set_status(friendships.GetStatus(id));
        *answer.add_friends() = friendships.Describe(found);
    }
    return answer;
});

}  // namespace server
