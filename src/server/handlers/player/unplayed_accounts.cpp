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
const DocumentList unplayed("unplayed accounts", "accounts",
                            [](Document& account) -> std::optional<DocumentList::Entry> {
                                if (!IsUnplayed(account)) return {};
                                return DocumentList::Entry{
                                    .Score = -std::max(account.Read<protos::AuthenticatePayload>().createdat(),
                                                       account.Read<records::Presence>().last_online())};
                            });

}  // namespace

// Anybody can make accounts without end. Each log-in removes more of them than it can have made.
const AtLogin removeUnplayed([](RouteContext& context) {
    constexpr std::size_t atOnce = 10;
    const std::int64_t latest = context.Now() - Bounds::DaysUnplayedAccountsStay * foundation::SecondsPerDay;
    std::vector<std::string> abandoned;
    unplayed.ForEach(context.Documents(), [&](const DocumentList::Entry& entry) {
        if (-entry.Score >= latest || abandoned.size() == atOnce) return false;
        if (entry.Id != context.PlayerId() && !context.IsOnline(entry.Id)) abandoned.push_back(entry.Id);
        return true;
    });
    for (const std::string& id : abandoned) context.Documents().Delete("accounts/" + id);
});

}  // namespace server
