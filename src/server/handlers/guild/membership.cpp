/*
 * Covers how players come into a guild and leave it: founding, joining, applying, leaving and
 * disbanding, and what happens at login and logout. Founding and joining start with RequireNoGuild
 * and end in Guild::AddMember, which writes both the guild's list and the player's record. Leaving
 * and disbanding clear that record and then note the time in it, which joinGuild reads to make the
 * player wait.
 */
#include <algorithm>

#include "metagame/framework/config/metagame_player_level_config.h"
#include "metagame/social/guild/guild.h"
#include "metagame/social/guild/guild_member.h"
#include "protocol/create_guild.pb.h"
#include "protocol/join_guild.pb.h"
#include "protocol/online_status.pb.h"
#include "protocol/routes/guild.h"
#include "server/handlers/chat/guild_news.h"
#include "server/handlers/economy/balances.h"
#include "server/handlers/guild/guild.h"
#include "server/handlers/guild/guild_texts.h"
#include "server/handlers/player/progress.h"
#include "server/handlers/quests/quest_steps.h"
#include "server/moments.h"
#include "server/records/social.pb.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

using metagame::GuildMember;

namespace {

void RequireNoGuild(RouteContext& context) {
    Require(IsFeatureOpen(context, metagame::FeatureFlag::Guild), "Guilds aren't open to this player");
    // Goes by Find, so a record that names a guild whose list lacks the player doesn't block them.
    Require(!Guild::Find(context, context.PlayerId()), "A player has one guild at most");
}

// Does nothing for players without a guild, as it runs at each login and logout.
void TellOnlineStatus(RouteContext& context, protos::OnlineStatus status) {
    const std::optional<Guild> guild = Guild::Find(context, context.PlayerId());
    if (!guild) return;
    protos::OnlineStatusPush push;
    push.set_playerid(context.PlayerId());
    push.set_status(status);
    guild->ForOthers([&](const protos::DataGuildMember& member) {
        context.Push<routes::GuildOnlineStatusUpdated>(member.playerid(), push);
    });
}

// Writes the application on both sides, the player's record and the guild's list, because
// AddMember and RemoveApplication find it through either. Nothing is written until both checks
// have passed.
void Apply(RouteContext& context, Guild& guild) {
    auto& appliedTo = *context.Own<records::GuildMembership>().mutable_applied_to();
    Check(std::ranges::find(appliedTo, guild.Data().id()) == appliedTo.end(), "error_guild_application_exists");
    constexpr int mostApplications = 100;
    // With 99 applications waiting one more is taken; with 100 it is refused.
    Check(guild.Applications().size() < mostApplications, "error_guild_already_full_unable_to_join");
    *appliedTo.Add() = guild.Data().id();
    guild.Applications().Add()->set_playerid(context.PlayerId());
    guild.TellLeadersOfApplications();
}

}  // namespace

const AtLogin waitNoLonger([](RouteContext& context) {
    auto& membership = context.Own<records::GuildMembership>();
    // joinGuild adds the waiting time to these moments, so one that lies in the future would make
    // the player wait longer than the rules say.
    membership.set_left_at(NoLaterThan(context.Now(), membership.left_at()));
    membership.set_removed_at(NoLaterThan(context.Now(), membership.removed_at()));
});

// As with friends. A lost owner keeps the place: a guild always has one.
const AtLogin forgetLostMembers([](RouteContext& context) {
    std::optional<Guild> guild = Guild::Find(context, context.PlayerId());
    if (!guild) return;
    // Takes members and applications alike, as both have a player id.
    const auto isLost = [&](const auto& each) { return !context.HasAccount(each.playerid()); };
    // Collected first, because RemoveMember erases from the list that the loop walks.
    std::vector<std::string> lost;
    for (const protos::DataGuildMember& member : guild->Members()) {
        if (isLost(member) && member.role() != GuildMember::RoleOwner) lost.push_back(member.playerid());
    }
    for (const std::string& id : lost) guild->RemoveMember(id);
    auto& applications = guild->Applications();
    // Erased directly rather than with RemoveApplication, which would also change the account, and
    // these players have none.
    applications.erase(std::remove_if(applications.begin(), applications.end(), isLost), applications.end());
});

const AtLogin greetGuild([](RouteContext& context) { TellOnlineStatus(context, protos::OnlineStatus::online); });
const AtLogout partFromGuild([](RouteContext& context) { TellOnlineStatus(context, protos::OnlineStatus::offline); });

const Serve<routes::CreateGuild> createGuild([](RouteContext& context, const protos::CreateGuildArgs& args) {
    RequireNoGuild(context);
    // The name is checked before the price is paid.
    CheckGuildName(args.guildname());
    Spend(context, Config<metagame::MetagameGuildConfig>(context).CreationCost);
    Guild guild = Guild::Create(context);
    guild.Data().set_name(args.guildname());
    guild.Data().set_badgemask(args.guildbadgemask());
    guild.Data().set_language(args.guildlanguage());
    guild.Data().set_type(std::string(metagame::Guild::TypeOpen));
    // Comes after the guild has its id, and also withdraws the applications the founder has made
    // elsewhere.
    guild.AddMember(context.PlayerId(), GuildMember::RoleOwner);
    NotifyQuestStep(context, "join_guild");

    // The answer carries the described guild, so its member count is already 1 and the founder's
    // name is filled in.
    protos::CreateGuildResponse answer;
    *answer.mutable_dataguild() = guild.DescribeGuild();
    *answer.mutable_dataguildmembers() = guild.DescribeMembers();
    return answer;
});

// Open guilds take the player at once; others decide about the application.
const Serve<routes::JoinGuild> joinGuild([](RouteContext& context, const protos::JoinGuildArgs& args) {
    RequireNoGuild(context);
    Guild guild(context, args.guildid());
    const auto& membership = context.Own<records::GuildMembership>();
    // Zero means it never happened. With 3600 seconds to wait, a player who left at 10000 is
    // refused until 13599 and may join from 13600.
    const auto hasWaited = [&](std::int64_t since) {
        return since == 0 || since + guild.Rules().TimeToRejoin <= context.Now();
    };
    // Leaving by choice blocks every guild for that time, while a removal below blocks only the
    // guild that did it.
    Check(hasWaited(membership.left_at()), "error_guild_left_too_recently");
    // Whoever was removed may look for another guild at once.
    Check(membership.removed_from() != args.guildid() || hasWaited(membership.removed_at()),
          "error_guild_removed_recently");
    Check(guild.Data().type() != metagame::Guild::TypeClosed, "error_join_guild");
    // Checked before the type is, so a full guild takes no applications either.
    Check(!guild.IsFull(), "error_guild_already_full_unable_to_join");
    const std::int32_t level = Config<metagame::MetagamePlayerLevelConfig>(context).GetLevel(context.Player().exp());
    Check(level >= guild.Data().minplayerlevel(), "error_not_meet_guild_level_requirement");
    // The level and waiting rules apply to applications too, but aren't looked at again when a
    // leader accepts.
    if (guild.Data().type() != metagame::Guild::TypeOpen) return Apply(context, guild);
    guild.AddMember(context.PlayerId(), GuildMember::RoleMember);
    // Comes after AddMember; the new member is the logged-in player and is left out.
    guild.TellOthers();
    NotifyQuestStep(context, "join_guild");
    TellGuildChat(context, guild, GuildNews::GuildMemberJoined, context.PlayerId());
});

const Serve<routes::LeaveGuild> leaveGuild([](RouteContext& context, const protos::DefaultArgs&) {
    Guild guild = Guild::OfPlayer(context);
    // The owner has to hand the guild over or disband it, so it isn't left without one.
    Check(guild.GetActor().role() != GuildMember::RoleOwner, "guild_master_cant_leave_guild");
    guild.TellOthers();
    guild.RemoveMember(context.PlayerId());
    TellGuildChat(context, guild, GuildNews::GuildMemberLeft, context.PlayerId());
    // RemoveMember clears the record, so the time has to be set after it or the wait would be
    // lost.
    context.Own<records::GuildMembership>().set_left_at(context.Now());
});

const Serve<routes::DisbandGuild> disbandGuild([](RouteContext& context, const protos::DefaultArgs&) {
    Guild guild = Guild::OfPlayer(context);
    Require(guild.GetActor().role() == GuildMember::RoleOwner, "Only its owner may disband a guild");
    // Somebody may have joined a moment ago.
    Check(guild.Members().size() == 1, "guild_master_cant_leave_guild");
    guild.Disband();
    // Founding and disbanding doesn't get round the wait: after this the player can't join another
    // guild at once, though founding one isn't held up.
    context.Own<records::GuildMembership>().set_left_at(context.Now());
});

}  // namespace server
