/*
 * Works on a guild as a stored document found by its id, with the membership record in a player's
 * account as the other half. A Guild object only points at messages inside that document, so its
 * copies change the same guild. AddMember, RemoveMember and RemoveApplication update both halves,
 * and Find accepts a player only when the two agree. Pushes go to whoever is in the member list at
 * that moment, so it matters whether a caller tells before or after it removes somebody.
 */
#include "server/handlers/guild/guild.h"

#include <algorithm>

#include "engine/device/guid.h"
#include "metagame/social/guild/guild_member.h"
#include "protocol/routes/guild.h"
#include "server/chat/chat_rooms.h"
#include "server/handlers/guild/activity.h"
#include "server/handlers/player/presence.h"
#include "server/records/social.pb.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

namespace {

std::string NameOf(const std::string& guildId) {
    return "guilds/" + guildId;
}

// Never creates a document: a new guild has to go through Guild::Create, which opens one first.
Document& Open(RouteContext& context, const std::string& guildId) {
    Document* document = context.Documents().Find(NameOf(guildId));
    // Somebody may have disbanded it a moment ago.
    Check(document != nullptr, "error_get_guild");
    return *document;
}

// Empty for a player without a guild. The reference reaches into the player's record, so it
// doesn't outlast a Clear of it.
const std::string& GetGuildId(RouteContext& context, const std::string& playerId) {
    return context.Account(playerId).Get<records::GuildMembership>().guild_id();
}

bool Leads(const protos::DataGuildMember& member) {
    return member.role() == metagame::GuildMember::RoleOwner || member.role() == metagame::GuildMember::RoleDeputy;
}

}  // namespace

// The members are set in the order the class declares them. Own reads document_, so that has to
// stay declared before guild_ and applications_.
Guild::Guild(RouteContext& context, const std::string& id)
    : context_(&context),
      id_(id),
      document_(&Open(context, id)),
      guild_(&Own<protos::GetGuildResponse>()),
      applications_(&Own<protos::GetApplicationsResponse>()) {}

std::optional<Guild> Guild::Find(RouteContext& context, const std::string& playerId) {
    const std::string& id = GetGuildId(context, playerId);
    // The document is looked for first because the constructor would refuse the whole request,
    // where callers of Find expect nothing instead.
    if (id.empty() || !context.Documents().Find(NameOf(id))) return std::nullopt;
    // Both sides have to agree: a folder from before 2026-12-27 may hold half a change.
    Guild guild(context, id);
    return guild.FindMember(playerId) ? std::optional(guild) : std::nullopt;
}

Guild Guild::OfPlayer(RouteContext& context) {
    const std::optional<Guild> guild = Find(context, context.PlayerId());
    // The player may have been removed a moment ago.
    Check(guild.has_value(), "error_refresh_guild");
    return *guild;
}

Guild Guild::Create(RouteContext& context) {
    const std::string id = engine::RandomGuid();
    // The document has to exist before the constructor looks for it. The new guild has no members
    // yet; the caller adds the owner.
    context.Documents().Open(NameOf(id));
    Guild guild(context, id);
    guild.Data().set_id(id);
    return guild;
}

const metagame::MetagameGuildConfig& Guild::Rules() const {
    return Config<metagame::MetagameGuildConfig>(*context_);
}

// Points into the stored list, so writes through it change the guild. Don't use it after a member
// has been erased, as the entries move.
protos::DataGuildMember* Guild::FindMember(const std::string& playerId) {
    auto& members = *guild_->mutable_dataguildmembers();
    const auto member = std::ranges::find(members, playerId, &protos::DataGuildMember::playerid);
    return member == members.end() ? nullptr : &*member;
}

protos::DataGuildMember& Guild::GetActor() {
    protos::DataGuildMember* member = FindMember(context_->PlayerId());
    Check(member != nullptr, "error_refresh_guild");
    return *member;
}

protos::DataGuildMember& Guild::GetLeader() {
    protos::DataGuildMember& member = GetActor();
    Require(Leads(member), "Only the guild's leaders may do this");
    return member;
}

void Guild::AddMember(const std::string& playerId, std::string_view role) {
    auto& membership = context_->Account(playerId).Get<records::GuildMembership>();
    // A copy, because RemoveApplication erases from applied_to while the loop runs.
    const std::vector<std::string> appliedTo(membership.applied_to().begin(), membership.applied_to().end());
    for (const std::string& other : appliedTo) {
        // A guild that has been disbanded since is passed over; constructing it would refuse the
        // request.
        if (!context_->Documents().Find(NameOf(other))) continue;
        Guild guild(*context_, other);
        guild.RemoveApplication(playerId);
        // This guild's leaders hear of their new member anyway.
        if (other != id_) guild.TellLeadersOfApplications();
    }
    // Drops an entry left over in this guild's list, so that nobody is listed twice.
    RemoveMember(playerId);
    // Also forgets open applications, left_at and the marks of a removal. The new guild id has to
    // be set after this.
    membership.Clear();
    membership.set_guild_id(id_);
    protos::DataGuildMember& member = *guild_->add_dataguildmembers();
    member.set_playerid(playerId);
    member.set_guildid(id_);
    member.set_role(std::string(role));
    AuthorizeChatRoom(*context_, playerId, GuildChatRoom(id_));
}

// The account is changed only if it names this guild. Should a player of guild B still be listed
// in guild A, removing them from A leaves their membership of B alone.
void Guild::RemoveMember(const std::string& playerId) {
    if (context_->HasAccount(playerId) && GetGuildId(*context_, playerId) == id_) {
        context_->Account(playerId).Get<records::GuildMembership>().Clear();
        UnauthorizeChatRoom(*context_, playerId, GuildChatRoom(id_));
    }
    auto& members = *guild_->mutable_dataguildmembers();
    members.erase(std::remove_if(members.begin(), members.end(),
                                 [&](const protos::DataGuildMember& member) { return member.playerid() == playerId; }),
                  members.end());
}

void Guild::Expel(const std::string& playerId) {
    RemoveMember(playerId);
    if (!context_->HasAccount(playerId)) return;
    auto& membership = context_->Account(playerId).Get<records::GuildMembership>();
    // RemoveMember clears the whole record, so these marks can only be written after it. Joining
    // reads them to make the player wait.
    membership.set_removed_from(id_);
    membership.set_removed_at(context_->Now());
}

// Members are told while the list still has them. Each id is copied before the call, because the
// entry it comes from is erased there. The document goes last of the guild's data, and the chat
// room is found by id_, which the object holds itself.
void Guild::Disband() {
    TellOthers();
    while (!Members().empty()) RemoveMember(std::string(Members()[0].playerid()));
    while (!Applications().empty()) RemoveApplication(std::string(Applications()[0].playerid()));
    context_->Documents().Delete(NameOf(id_));
    DeleteChatHistory(*context_, GuildChatRoom(id_));
}

void Guild::RemoveApplication(const std::string& playerId) {
    auto& applications = Applications();
    applications.erase(std::remove_if(applications.begin(), applications.end(),
                                      [&](const protos::DataGuildApplication& application) {
                                          return application.playerid() == playerId;
                                      }),
                       applications.end());
    // The player's side of the application; if it stayed, Apply would refuse a new one to this
    // guild as a duplicate.
    auto& appliedTo = *context_->Account(playerId).Get<records::GuildMembership>().mutable_applied_to();
    appliedTo.erase(std::remove(appliedTo.begin(), appliedTo.end(), id_), appliedTo.end());
}

protos::DataGuild Guild::DescribeGuild() const {
    protos::DataGuild guild = Data();
    guild.set_memberscount(Members().size());
    return guild;
}

google::protobuf::RepeatedPtrField<protos::DataGuildMember> Guild::DescribeMembers() const {
    // Works on a copy, so looked-up names and online times don't end up in the guild's document.
    auto members = Members();
    for (protos::DataGuildMember& member : members) {
        // A member whose account is gone stays in the answer with just the stored fields.
        if (!context_->HasAccount(member.playerid())) continue;
        const auto& player = context_->Account(member.playerid()).Read<protos::AuthenticatePayload>().dataplayer();
        member.set_username(player.username());
        member.set_clubbadgemask(player.clubbadgemask());
        member.set_servernumber(player.servernumber());
        member.set_activitypoints(GetActivityPoints(*context_, member.playerid()));
        member.set_unixlastonlineat(GetLastOnline(*context_, member.playerid()));
        member.set_onlinestatus(GetOnlineStatus(*context_, member.playerid()));
    }
    return members;
}

// The callback runs while the list is walked, so it must not add or remove members.
void Guild::ForOthers(const std::function<void(const protos::DataGuildMember& member)>& call) const {
    for (const protos::DataGuildMember& member : Members()) {
        if (member.playerid() != context_->PlayerId()) call(member);
    }
}

void Guild::TellOthers() const {
    ForOthers([this](const auto& member) { context_->Push<routes::GuildUpdated>(member.playerid(), {}); });
}

void Guild::TellAll() const {
    TellOthers();
    context_->Push<routes::GuildUpdated>(context_->PlayerId(), {});
}

void Guild::TellLeadersOfApplications() const {
    ForOthers([this](const auto& member) {
        if (Leads(member)) context_->Push<routes::GuildApplicationsUpdated>(member.playerid(), {});
    });
}

}  // namespace server
