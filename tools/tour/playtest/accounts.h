#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace server {
class RouteContext;
}

namespace tour {

// A club that was just made on the server, among others.
struct MadeAccount {
    std::string Id;
    // The other clubs of the server: friends first, who are in the guild too; then one who asks to be a friend, then
    // strangers, of whom one leads a guild that is open to all.
    std::vector<std::string> Others;
};

// Makes one of the accounts "day", "week" and "late", by rules that follow the content. Throws for other names.
MadeAccount MakeAccount(server::RouteContext& context, std::string_view name);

// What follows changes the context's player.

// A currency, a hero or a piece of gear by its key; any other reward as "category:type".
void Give(server::RouteContext& context, const std::string& thing, std::int64_t amount, std::string_view tier = {});
void SetBalance(server::RouteContext& context, const std::string& currency, std::int64_t amount);
// Of the five heroes of the campaign's team, with the tier that it takes.
void SetTeamLevel(server::RouteContext& context, std::int32_t level);
// With a thing as Give takes it, unless that is empty.
void Mail(server::RouteContext& context, const std::string& title, const std::string& thing, std::int64_t amount);
// "guild", "friends", "mail", "gear" or "portraits".
void TakeAway(server::RouteContext& context, std::string_view what);

}  // namespace tour
