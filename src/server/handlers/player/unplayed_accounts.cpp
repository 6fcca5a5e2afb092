#include <algorithm>

#include "foundation/time/date_time.h"
#include "protocol/data_friends.pb.h"
#include "server/bounds.h"
#include "server/document_list.h"
#include "server/records/account.pb.h"
#include "server/records/social.pb.h"
#include "server/route.h"

namespace server {

namespace {

// Nothing was done with the account, and nothing leads to it.
bool IsUnplayed(Document& account) {
    const auto& player = account.Read<protos::AuthenticatePayload>().dataplayer();
    if (player.campaignstageid() > 1 || !player.numberoftriespermatchtype().empty()) return false;
    const auto& credentials = account.Read<records::Credentials>();
    return credentials.accounts_size() == 1 && credentials.identities().empty() &&
           account.Read<protos::DataFriends>().friends().empty();
}

// Those that were left longest ago come first.
std::optional<DocumentList::Entry> Describe(Document& account) {
    if (!IsUnplayed(account)) return {};
    return DocumentList::Entry{.Score = -std::max(account.Read<protos::AuthenticatePayload>().createdat(),
                                                  account.Read<records::Presence>().last_online())};
}

const DocumentList unplayed("unplayed accounts", "accounts", Describe);

}  // namespace

// Anybody can make accounts without end. Each log-in removes more of them than it can have made.
const AtLogin removeUnplayed([](RouteContext& context) {
    constexpr std::size_t atOnce = 10;
    const std::int64_t latest = context.Now() - Bounds::DaysUnplayedAccountsStay * foundation::SecondsPerDay;
    // An earlier version of the server may have run meanwhile, which doesn't keep the list: the account itself tells.
    const auto isAbandoned = [&](const std::string& id) {
        Document* account = context.Documents().Find("accounts/" + id);
        const auto entry = account ? Describe(*account) : std::nullopt;
        return entry && -entry->Score < latest;
    };
    std::vector<std::string> abandoned;
    unplayed.ForEach(context.Documents(), [&](const DocumentList::Entry& entry) {
        if (-entry.Score >= latest || abandoned.size() == atOnce) return false;
        if (entry.Id != context.PlayerId() && !context.IsOnline(entry.Id) && isAbandoned(entry.Id)) {
            abandoned.push_back(entry.Id);
        }
        return true;
    });
    for (const std::string& id : abandoned) context.Documents().Delete("accounts/" + id);
});

}  // namespace server
