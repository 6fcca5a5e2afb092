/*
 * Builds applicants and members from the server's messages, or a member from an applicant who was
 * let in. Names pass through NameOrDefault when a message is read, so a member made from an
 * application takes over a name that is already filled in.
 */
#include "metagame/social/guild/guild_member.h"

#include <utility>

#include "foundation/time/safe_clock.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/framework/player/player_name.h"
#include "metagame/social/guild/guilds.h"
#include "protocol/data_guild.pb.h"

namespace metagame {

GuildApplication::GuildApplication(const protos::DataGuildApplication& message)
    : PlayerId(message.playerid()),
      Username(NameOrDefault(message.username())),
      ClubBadgeMask(message.clubbadgemask()),
      ServerNumber(message.servernumber()) {}

GuildMember::GuildMember(const protos::DataGuildMember& message)
    : PlayerId(message.playerid()),
      GuildId(message.guildid()),
      Role(message.role()),
      Username(NameOrDefault(message.username())),
      ClubBadgeMask(message.clubbadgemask()),
      ServerNumber(message.servernumber()),
      ActivityPoints(message.activitypoints()),
      UnixLastOnlineAt(message.unixlastonlineat()),
      OnlineStatus(static_cast<metagame::OnlineStatus>(message.onlinestatus())),
      LastDamagePerBossKey(message.lastdamageperbosskey().begin(), message.lastdamageperbosskey().end()) {}

// An application knows no points, last visit or damage, so these keep their defaults: zero, zero
// and an empty map, with the status Offline until a push or refresh tells more.
GuildMember::GuildMember(std::string guildId, const GuildApplication& application)
    : PlayerId(application.PlayerId),
      GuildId(std::move(guildId)),
      Role(RoleMember),
      Username(application.Username),
      ClubBadgeMask(application.ClubBadgeMask),
      ServerNumber(application.ServerNumber) {}

std::string GuildMember::GetRoleLocalizationKey() const {
    return Guilds::GetRoleLocalizationKey(Role);
}

void GuildMember::SetOnlineStatus(metagame::OnlineStatus status, const foundation::SafeClock& clock) {
    OnlineStatus = status;
    // The time is stamped for whichever status arrives, also when the player comes online.
    UnixLastOnlineAt = clock.Now();
}

// This copies the member, so later changes to the shared one don't reach the copy.
EnrichedGuildMember::EnrichedGuildMember(const GuildMember& member, const MetagameProvider& provider)
    : GuildMember(member), IsLocalPlayer(member.PlayerId == provider.PlayerCache().PublicId()) {}

// An empty list gives 0. Each pointer is followed, so none may be null.
std::int32_t SumActivityPoints(const std::vector<GuildMemberPtr>& members) {
    std::int32_t sum = 0;
    for (const GuildMemberPtr& member : members) sum += member->ActivityPoints;
    return sum;
}

}  // namespace metagame
