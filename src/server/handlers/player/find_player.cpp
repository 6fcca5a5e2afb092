/*
 * Finds and lists players for whoever keeps the server, by going through a list of all accounts in
 * the order of their last visit. Clubs of the house are in that list, and both functions skip
 * them.
 */
#include "server/handlers/player/find_player.h"

#include <fmt/chrono.h>

#include "foundation/util/text_case.h"
#include "server/handlers/house/house_clubs.h"
#include "server/records/social.pb.h"
#include "server/route.h"

namespace server {

namespace {

constexpr std::size_t ShownOfId = 8;

}  // namespace

const DocumentList playersByLastVisit("players by last visit, with names", "accounts", [](Document& account) {
    return DocumentList::Entry{.Score = account.Read<records::Presence>().last_online(),
                               .Text = account.Read<protos::AuthenticatePayload>().dataplayer().username()};
});

std::string FindPlayer(RouteContext& context, const std::string& called) {
    // The "#" is dropped for the comparison with ids only, so a name that starts with one can
    // still be found.
    const std::string id = called.substr(called.starts_with('#') ? 1 : 0);
    const std::string name = foundation::FoldCase(called);
    std::string found, shown;
    playersByLastVisit.ForEach(context.Documents(), [&](const DocumentList::Entry& entry) {
        const bool isMeant =
            (id.size() >= ShownOfId && entry.Id.starts_with(id)) || foundation::FoldCase(entry.Text) == name;
        if (!isMeant || IsHouseClub(entry.Id)) return true;
        found = entry.Id;
        shown += " " + entry.Id.substr(0, ShownOfId);
        // The search goes on after a match, since a second one has to be noticed.
        return true;
    });
    // An empty request would match accounts that have no name yet, so it is refused on its own.
    if (called.empty() || found.empty()) throw Refusal{"404", "There is no player " + called};
    // Each match adds a space and eight characters: one makes 9, which passes, and two make 18,
    // which is refused with the ids to choose from.
    if (shown.size() > ShownOfId + 1) throw Refusal{"409", "There are several players " + called + ":" + shown};
    return found;
}

std::string DescribePlayers(RouteContext& context) {
    std::string lines;
    playersByLastVisit.ForEach(context.Documents(), [&](const DocumentList::Entry& entry) {
        if (IsHouseClub(entry.Id)) return true;
        const std::string seen =
            context.IsOnline(entry.Id) ? "online" : fmt::format("{:%F %R}", fmt::localtime(entry.Score));
        lines += fmt::format("{}{}  {:16}  {}", lines.empty() ? "" : "\n", entry.Id.substr(0, ShownOfId), seen,
                             entry.Text.empty() ? "(no name yet)" : entry.Text);
        return true;
    });
    return lines.empty() ? "Nobody has played here yet" : lines;
}

}  // namespace server
