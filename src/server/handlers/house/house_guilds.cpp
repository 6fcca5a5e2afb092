/*
 * Founds those guilds from the house's plans that can't be found yet. A plan names its clubs,
 * while guilds take account ids, so each name is turned into an id by its place in the house's
 * list of clubs.
 */
#include "server/handlers/house/house_guilds.h"

#include <algorithm>

#include "metagame/social/guild/guild.h"
#include "metagame/social/guild/guild_member.h"
#include "server/handlers/guild/guild.h"
#include "server/handlers/house/house.h"
#include "server/handlers/house/house_clubs.h"
#include "server/route.h"

namespace server {

void FoundHouseGuilds(RouteContext& context) {
    const House& house = House::Get(context);
    const std::vector<std::string> ids = GetHouseClubIds(context);
    const auto idOf = [&](const std::string& name) -> const std::string& {
        // Clubs and ids must run in the same order: the third club has the third id.
        const auto club = std::ranges::find(house.Clubs, name, &House::Club::Name);
        return ids.at(static_cast<std::size_t>(club - house.Clubs.begin()));
    };
    for (const House::OpenGuild& plan : house.Guilds) {
        // The guild is looked up by its first club, so running this again doesn't found it twice.
        if (Guild::Find(context, idOf(plan.Clubs.at(0)))) continue;
        Guild guild = Guild::Create(context);
        guild.Data().set_name(plan.Name);
        guild.Data().set_badgemask(plan.BadgeId);
        guild.Data().set_announcement(plan.Announcement);
        guild.Data().set_exp(plan.Exp);
        guild.Data().set_language("en");
        guild.Data().set_type(std::string(metagame::Guild::TypeOpen));
        for (const std::string& name : plan.Clubs) {
            using metagame::GuildMember;
            // Whoever joins while the guild is empty owns it, so the order in the plan decides.
            guild.AddMember(idOf(name), guild.Members().empty() ? GuildMember::RoleOwner : GuildMember::RoleMember);
        }
    }
}

}  // namespace server
