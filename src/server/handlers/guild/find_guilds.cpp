#include <algorithm>

#include "foundation/util/text_case.h"
#include "metagame/framework/config/metagame_player_level_config.h"
#include "metagame/social/guild/guild.h"
#include "protocol/get_guild_for_player.pb.h"
#include "protocol/get_recommended_guilds.pb.h"
#include "protocol/search_guilds.pb.h"
#include "server/handlers/guild/guild.h"
#include "server/handlers/house/house_guilds.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

namespace {

constexpr std::size_t PageSize = 10;

std::vector<Guild> GetAllGuilds(RouteContext& context) {
    FoundHouseGuilds(context);
    std::vector<Guild> guilds;
    for (const std::string& name : context.Documents().Names("guilds")) {
        guilds.emplace_back(context, name.substr(name.find('/') + 1));
    }
    return guilds;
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
    if (!guild) return answer;
    answer.set_hasguild(true);
    *answer.mutable_dataguild() = guild->DescribeGuild();
    *answer.mutable_dataguildmembers() = guild->DescribeMembers();
    return answer;
});

// Guilds that would take the player, the liveliest first.
const Serve<routes::GetRecommendedGuilds> getRecommendedGuilds([](RouteContext& context,
                                                                  const protos::GetRecommendedGuildsArgs& args) {
    const std::int32_t level = Config<metagame::MetagamePlayerLevelConfig>(context).GetLevel(context.Player().exp());
    std::vector<Guild> guilds = GetAllGuilds(context);
    std::erase_if(guilds, [&](const Guild& guild) {
        return guild.Data().type() == metagame::Guild::TypeClosed || guild.IsFull() ||
               guild.Data().minplayerlevel() > level;
    });
    std::ranges::stable_sort(guilds, std::greater(), [](const Guild& guild) { return guild.Data().exp(); });
    protos::GetRecommendedGuildsResponse answer;
    // Beyond the last page it comes again: the game sees by it that it has to begin anew.
    const std::size_t lastPage = guilds.empty() ? 1 : (guilds.size() - 1) / PageSize + 1;
    const std::size_t first = (std::clamp<std::size_t>(args.page(), 1, lastPage) - 1) * PageSize;
    for (std::size_t i = first; i < std::min(first + PageSize, guilds.size()); ++i) {
        *answer.add_guilds() = guilds[i].DescribeGuild();
    }
    return answer;
});

// By a part of the name, or by the beginning of the id, which may stand behind a "#".
const Serve<routes::SearchGuild> searchGuild([](RouteContext& context, const protos::SearchGuildsArgs& args) {
    constexpr int most = 50;
    const std::string wanted = foundation::ToLower(args.name());
    const std::string id = wanted.starts_with('#') ? wanted.substr(1) : wanted;
    protos::SearchGuildsResponse answer;
    for (const Guild& guild : GetAllGuilds(context)) {
        const bool isFound = foundation::ToLower(guild.Data().name()).find(wanted) != std::string::npos ||
                             (!id.empty() && guild.Data().id().starts_with(id));
        if (isFound && answer.guilds_size() < most) *answer.add_guilds() = guild.DescribeGuild();
    }
    return answer;
});

}  // namespace server
