/*
 * Serves what a guild's leaders do: editing it, removing and promoting members, answering
 * applications and writing mail to all. The handlers that change something load the player's guild
 * with OfPlayer and call GetLeader before anything else, which lets owners and deputies pass. They
 * then check the arguments, change the guild and push an update to the other members. What only
 * the owner may do is checked further on, in HandOver.
 */
#include <algorithm>
#include <array>

#include "foundation/time/safe_clock.h"
#include "metagame/social/guild/guild.h"
#include "metagame/social/guild/guild_member.h"
#include "metagame/social/mailbox/mailbox_entry.h"
#include "protocol/create_guild.pb.h"
#include "protocol/edit_guild_announcement.pb.h"
#include "protocol/kick_member.pb.h"
#include "protocol/manage_applications.pb.h"
#include "protocol/promote_guid_member.pb.h"
#include "protocol/routes/guild.h"
#include "protocol/send_guild_community_mail.pb.h"
#include "server/bounds.h"
#include "server/handlers/chat/guild_news.h"
#include "server/handlers/guild/guild.h"
#include "server/handlers/guild/guild_texts.h"
#include "server/handlers/mailbox/mail.h"
#include "server/handlers/player/presence.h"
#include "server/handlers/quests/quest_steps.h"
#include "server/records/social.pb.h"
#include "server/route.h"

namespace server {

using metagame::GuildMember;

namespace {

// Only takes the role from the old owner; promoteMember gives it to the new one afterwards. Both
// steps are needed, or the guild is left without an owner.
void HandOver(RouteContext& context, Guild& guild, protos::DataGuildMember& newOwner) {
    protos::DataGuildMember& owner = guild.GetActor();
    Require(owner.role() == GuildMember::RoleOwner, "Only its owner hands a guild over");
    // The new owner must have been online recently enough: if the rule were 100 seconds, somebody
    // last seen 100 seconds ago would pass and 101 would be refused.
    Check(context.Now() - GetLastOnline(context, newOwner.playerid()) <= guild.Rules().OwnershipTransferTime,
          "error_promote_guild_member");
    // The old owner becomes a plain member, not a deputy, so the limit of deputies can't be
    // exceeded by this.
    owner.set_role(std::string(GuildMember::RoleMember));
}

// The limit is for the guild as a whole, whichever leader writes. The count starts at 0 on each
// new day; with a limit of 3, the third letter passes and makes the count 3, and the fourth is
// refused.
void CountCommunityMail(const RouteContext& context, const Guild& guild) {
    auto& written = guild.Own<records::CommunityMail>();
    const std::int64_t today = foundation::SafeClock::Midnight(context.Now());
    if (written.day() != today) written.set_letters(0);
    written.set_day(today);
    Check(written.letters() < Bounds::CommunityMailPerDay, "guild_mail_limit");
    written.set_letters(written.letters() + 1);
}

}  // namespace

const Serve<routes::EditGuild> editGuild([](RouteContext& context, const protos::CreateGuildArgs& args) {
    constexpr std::array types = {metagame::Guild::TypeOpen, metagame::Guild::TypeApplication,
                                  metagame::Guild::TypeClosed};
    Guild guild = Guild::OfPlayer(context);
    // Called for its refusal; the entry it returns isn't needed.
    guild.GetLeader();
    CheckGuildName(args.guildname());
    // The type comes from the player's game as text, so anything but the three known ones is
    // refused before the first field is written.
    Require(std::ranges::find(types, args.guildtype()) != types.end(), "No type of guilds");
    guild.Data().set_name(args.guildname());
    guild.Data().set_badgemask(args.guildbadgemask());
    guild.Data().set_type(args.guildtype());
    guild.Data().set_minplayerlevel(args.guildminplayerlevel());
    guild.Data().set_language(args.guildlanguage());
    guild.TellOthers();
});

const Serve<routes::EditGuildAnnouncement> editAnnouncement([](RouteContext& context,
                                                               const protos::EditGuildAnnouncementArgs& args) {
    Guild guild = Guild::OfPlayer(context);
    guild.GetLeader();
    // An empty announcement is allowed and removes the old one, so it skips the text check, which
    // refuses blank text.
    if (!args.announcement().empty()) {
        CheckGuildText(args.announcement(), guild.Rules().DescriptionCharactersLimit, "error_edit_guild_announcement");
    }
    // Compares with the stored text, so this has to come before it is replaced. Saving the same
    // text again brings no news to the chat.
    if (!args.announcement().empty() && args.announcement() != guild.Data().announcement()) {
        TellGuildChat(context, guild, GuildNews::GuildAnnouncement, context.PlayerId(), args.announcement());
    }
    guild.Data().set_announcement(args.announcement());
    guild.TellOthers();
});

const Serve<routes::GuildKickMember> kickMember([](RouteContext& context, const protos::KickMemberArgs& args) {
    Guild guild = Guild::OfPlayer(context);
    guild.GetLeader();
    const protos::DataGuildMember* member = guild.FindMember(args.memberid());
    Check(member != nullptr, "error_kick_member");
    // Deputies can remove each other, but not the owner. Those who want to go themselves have to
    // leave, which sets other waiting times.
    Require(member->role() != GuildMember::RoleOwner && args.memberid() != context.PlayerId(),
            "This member can't be removed");
    // Told before the removal, so the removed player gets the update too. The pointer in member is
    // of no use after Expel, hence the id from the arguments below.
    guild.TellOthers();
    guild.Expel(args.memberid());
    TellGuildChat(context, guild, GuildNews::GuildMemberKicked, args.memberid());
});

const Serve<routes::PromoteGuildMember> promoteMember([](RouteContext& context,
                                                         const protos::PromoteGuildMemberArgs& args) {
    Guild guild = Guild::OfPlayer(context);
    guild.GetLeader();
    protos::DataGuildMember* member = guild.FindMember(args.memberid());
    Check(member != nullptr, "error_promote_guild_member");
    // An owner can't be demoted directly, not even by themselves; the role moves only when
    // somebody else is made owner.
    Require(member->role() != GuildMember::RoleOwner, "The owner's role can only be handed over");
    // Remembered before the role is set, because the chat hears only of real changes.
    const bool roleChanges = member->role() != args.role();
    if (args.role() == GuildMember::RoleOwner) {
        HandOver(context, guild, *member);
    } else if (args.role() == GuildMember::RoleDeputy) {
        const auto deputies = std::ranges::count(guild.Members(), args.role(), &protos::DataGuildMember::role);
        // Counts the deputies there are before this change: with room for 3, two let another one
        // in and three don't.
        Check(deputies < guild.Rules().GetMaxDeputies(guild.Level()), "error_guild_has_all_deputies");
    } else {
        Require(args.role() == GuildMember::RoleMember, "No role in guilds");
    }
    member->set_role(args.role());
    if (roleChanges) {
        const bool falls = args.role() == GuildMember::RoleMember;
        TellGuildChat(context, guild, falls ? GuildNews::GuildMemberDemoted : GuildNews::GuildMemberPromoted,
                      args.memberid());
    }
    guild.TellOthers();
});

// Who may not answer them any more has none.
const Serve<routes::GuildGetApplications> getApplications([](RouteContext& context, const protos::DefaultArgs&) {
    protos::GetApplicationsResponse answer;
    std::optional<Guild> guild = Guild::Find(context, context.PlayerId());
    // Find has made sure that the player is listed, so GetActor doesn't refuse here. Plain members
    // get an empty list instead of an error.
    if (!guild || guild->GetActor().role() == GuildMember::RoleMember) return answer;
    for (const protos::DataGuildApplication& application : guild->Applications()) {
        // The stored application holds little more than the player's id, so name and badge are
        // read from the account each time.
        const auto& player = context.Account(application.playerid()).Get<protos::AuthenticatePayload>().dataplayer();
        protos::DataGuildApplication& shown = *answer.add_dataguildapplications();
        shown.set_playerid(application.playerid());
        shown.set_username(player.username());
        shown.set_clubbadgemask(player.clubbadgemask());
        shown.set_servernumber(player.servernumber());
    }
    return answer;
});

const Serve<routes::GuildManageApplications> manageApplications([](RouteContext& context,
                                                                   const protos::ManageApplicationsArgs& args) {
    // Answers several applications at once, either all accepted or all declined. Ids are handled
    // in the order they were sent, which decides who gets the last seats.
    Guild guild = Guild::OfPlayer(context);
    guild.GetLeader();
    bool hasAccepted = false;
    bool isTooLate = false;
    for (const std::string& playerId : args.playerids()) {
        const auto& applications = guild.Applications();
        // Somebody else may have answered, or the player has found another guild.
        if (std::ranges::find(applications, playerId, &protos::DataGuildApplication::playerid) == applications.end()) {
            // An applicant who is already a member isn't too late: another leader has accepted
            // them. When declining, a missing application is simply passed over.
            isTooLate |= args.accept() && !guild.FindMember(playerId);
            continue;
        }
        if (args.accept()) {
            // Those for whom there is no seat left go on waiting.
            if (guild.IsFull() && hasAccepted) break;
            // With two seats and three applicants, the first two join and the third stays on the
            // list. With no seat at all, the request is refused at the first applicant.
            Check(!guild.IsFull(), "error_guild_already_full_unable_to_join");
            hasAccepted = true;
            // Also withdraws the player's applications, the one to this guild included, so the
            // list is looked up afresh for the next id.
            guild.AddMember(playerId, GuildMember::RoleMember);
            TellGuildChat(context, guild, GuildNews::GuildMemberJoined, playerId);
            // The quest step belongs to the new member, not to the leader who accepts, so it needs
            // a context of their own.
            RouteContext joined = context.For(playerId);
            NotifyQuestStep(joined, "join_guild");
        } else {
            guild.RemoveApplication(playerId);
        }
    }
    // Refused only if nobody could be accepted and at least one applicant had gone; a partial
    // success passes.
    Check(hasAccepted || !isTooLate, "error_guild_applicant_gone");
    guild.TellOthers();
    guild.TellLeadersOfApplications();
    // An application doesn't tell when the player was last online, and the guild can't be handed to one long away.
    if (args.accept()) context.Push<routes::GuildUpdated>(context.PlayerId(), {});
});

const Serve<routes::SendGuildCommunityMail> sendCommunityMail([](RouteContext& context,
                                                                 const protos::SendGuildCommunityMailArgs& args) {
    Guild guild = Guild::OfPlayer(context);
    guild.GetLeader();
    const char* refusal = "error_guild_send_community_mail";
    CheckGuildText(args.mailtitle(), guild.Rules().MailTitleCharactersLimit, refusal);
    CheckGuildText(args.mailmessage(), guild.Rules().MailMessageCharactersLimit, refusal);
    // Counted only after both texts have passed, so a refused text doesn't use up one of the day's
    // letters.
    CountCommunityMail(context, guild);
    metagame::MailboxEntry mail = WriteMail(context, metagame::MailboxMessageType::GuildMail);
    mail.Metadata = {
        {"Title", args.mailtitle()}, {"Message", args.mailmessage()}, {"Sender", context.Player().username()}};
    // The sender is a member as well and gets a copy.
    for (const protos::DataGuildMember& member : guild.Members()) SendMail(context, member.playerid(), mail);
});

}  // namespace server
