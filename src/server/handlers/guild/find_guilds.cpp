/*
 * Answers requests for guilds: one by its id, that of a player, recommended ones and those that
 * match a search. Two document lists are derived from the stored guilds, one with folded names for
 * searching and one with short descriptions for recommending. Recommendations are built from the
 * second list alone, while a search finds ids in the first and then loads those guilds.
 */
#include <algorithm>
#include <optional>
#include <utility>

#include "foundation/time/date_time.h"
#include "foundation/util/text_case.h"
#include "metagame/framework/config/metagame_player_level_config.h"
#include "metagame/social/guild/guild.h"
#include "protocol/codec.h"
#include "protocol/get_guild_for_player.pb.h"
#include "protocol/get_recommended_guilds.pb.h"
#include "protocol/routes/guild.h"
#include "protocol/search_guilds.pb.h"
#include "server/accounts.h"
#include "server/document_list.h"
#include "server/handlers/guild/guild.h"
#include "server/handlers/house/house_clubs.h"
#include "server/handlers/player/find_player.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

namespace {

constexpr int PageSize = 10;

const DocumentList guildNames("guild names without accents", "guilds", [](Document& guild) {
    const std::string& name = guild.Read<protos::GetGuildResponse>().dataguild().name();
    return DocumentList::Entry{.Text = foundation::FoldAccents(name)};
});

// With the guild as searches show it.
const DocumentList guildsThatTakeMembers("guilds that take members", "guilds", [](Document& document) {
    const auto& kept = document.Read<protos::GetGuildResponse>();
    protos::DataGuild guild = kept.dataguild();
    // Taken from the member list itself, as the members aren't part of what is encoded here and
    // Recommend needs their number.
    guild.set_memberscount(kept.dataguildmembers_size());
    // The experience is the score by which the list is ordered. The text is the whole encoded
    // guild, which Recommend decodes instead of reading the document.
    const DocumentList::Entry entry{static_cast<std::int64_t>(guild.exp()), protocol::Encode(guild)};
    // A closed guild gets no entry, so it can't be recommended. A search by name still finds it.
    return guild.type() == metagame::Guild::TypeClosed ? std::nullopt : std::optional(entry);
});

// Guilds that would take the player, the liveliest first.
protos::GetRecommendedGuildsResponse Recommend(RouteContext& context, std::uint32_t wantedPage) {
    const std::int32_t level = Config<metagame::MetagamePlayerLevelConfig>(context).GetLevel(context.Player().exp());
    const auto& rules = Config<metagame::MetagameGuildConfig>(context);
    protos::GetRecommendedGuildsResponse answer;
    std::int64_t page = 1;
    // Beyond the last page it comes again: the game sees by it that it has to begin anew.
    guildsThatTakeMembers.ForEach(context.Documents(), [&](const DocumentList::Entry& entry) {
        protos::DataGuild guild;
        protocol::DecodeInto(guild, entry.Text);
        const bool isFull = guild.memberscount() >= rules.GetMaxMembers(rules.GetLevel(guild.exp()));
        // Returning true goes on to the next guild. Those that can't take the player don't count
        // towards a page.
        if (isFull || guild.minplayerlevel() > level) return true;
        // A full page is dropped only when one more guild fits. With 23 that fit, page 3 is
        // emptied at the 11th and the 21st and ends with three; page 5 gives the same three. Page
        // 1 stops at the 11th with its ten. Page 0 does the same.
        if (answer.guilds_size() == PageSize) {
            // The two numbers differ in sign and width, and cmp_greater compares their true
            // values.
            if (std::cmp_greater(++page, wantedPage)) return false;
            answer.clear_guilds();
        }
        *answer.add_guilds() = std::move(guild);
        return true;
    });
    return answer;
}

// Nobody else has been on this server for a month.
bool IsAlone(RouteContext& context) {
    const std::int64_t lately = context.Now() - 30 * foundation::SecondsPerDay;
    const std::vector<std::string> own = AccountsOfPerson(context);
    // Stays true if nobody has visited within the 30 days.
    bool isAlone = true;
    playersByLastVisit.ForEach(context.Documents(), [&](const DocumentList::Entry& entry) {
        // The latest visits come first, so the first one that is too old ends the search.
        if (entry.Score < lately) return false;
        // The person's other accounts are no company either. The first stranger makes this false,
        // which also stops the loop.
        isAlone = IsHouseClub(entry.Id) || std::ranges::find(own, entry.Id) != own.end();
        return isAlone;
    });
    return isAlone;
}

}  // namespace

const Serve<routes::GetGuild> getGuild([](RouteContext& context, const protos::GetGuildArgs& args) {
    const Guild guild(context, args.guildid());
    protos::GetGuildResponse answer;
    *answer.mutable_dataguild() = guild.DescribeGuild();
    *answer.mutable_dataguildmembers() = guild.DescribeMembers();
    return answer;
});

const Serve<routes::GetGuildForPlayer> getGuildForPlayer([](RouteContext& context,
                                                            const protos::GetGuildForPlayerArgs& args) {
    protos::GetGuildForPlayerResponse answer;
    const std::optional<Guild> guild = Guild::Find(context, args.playerid());
    // A player without a guild is no error: hasguild keeps its default of false.
    if (!guild) return answer;
    answer.set_hasguild(true);
    *answer.mutable_dataguild() = guild->DescribeGuild();
    *answer.mutable_dataguildmembers() = guild->DescribeMembers();
    return answer;
});

const Serve<routes::GetRecommendedGuilds> getRecommendedGuilds([](RouteContext& context,
                                                                  const protos::GetRecommendedGuildsArgs& args) {
    return Recommend(context, args.page());
});

// Nobody could join a guild that a lone player founds. None for those who have company.
const Serve<routes::GetGuildsForLonePlayer> getGuildsForLonePlayer([](RouteContext& context,
                                                                      const protos::DefaultArgs&) {
    // Asks for the first page only, as this request carries no page number.
    return IsAlone(context) ? Recommend(context, 1) : protos::GetRecommendedGuildsResponse();
});

// By a part of the name, or by the beginning of the id, which may stand behind a "#".
const Serve<routes::SearchGuild> searchGuild([](RouteContext& context, const protos::SearchGuildsArgs& args) {
    constexpr std::size_t most = 50;
    // Folded like the names in the list, or a search with an accent would find nothing.
    const std::string wanted = foundation::FoldAccents(args.name());
    // For "#ab1" the id is searched as "ab1", while the name is still searched with the "#", since
    // a guild's name may contain one.
    const std::string id = wanted.starts_with('#') ? wanted.substr(1) : wanted;
    protos::SearchGuildsResponse answer;
    // The limit matters because each guild found is loaded in full.
    for (const std::string& found : guildNames.Search(context.Documents(), wanted, id, most)) {
        *answer.add_guilds() = Guild(context, found).DescribeGuild();
    }
    return answer;
});

}  // namespace server
