/*
 * Sorts a guild's members for display and decides what one member may do to another. Both
 * functions work from their arguments alone and keep no state. The actions carry text keys and the
 * new role, and the caller does the asking and the sending.
 */
#include "ui/screens/guild/members/member_rules.h"

#include <algorithm>
#include <utility>

#include "foundation/util/text_case.h"

namespace ui {

using metagame::GuildMember;

std::vector<metagame::GuildMemberPtr> SortMembers(std::vector<metagame::GuildMemberPtr> members, MemberOrder order) {
    // Names are compared in lower case, so "anna" comes before "Bob".
    if (order == MemberOrder::Name)
        std::ranges::stable_sort(members, {}, [](const auto& member) { return foundation::ToLower(member->Username); });
    else if (order == MemberOrder::LastOnline)
        std::ranges::stable_sort(members, std::greater(), [](const auto& member) {
            // The status decides first and the time only among equals; with std::greater the
            // higher status and the later time lead.
            return std::pair(member->OnlineStatus, member->UnixLastOnlineAt);
        });
    else
        std::ranges::stable_sort(members, std::greater(), &GuildMember::ActivityPoints);
    return members;
}

std::vector<MemberAction> GetMemberActions(const GuildMember& viewer, const GuildMember& member) {
    const bool leads = viewer.IsRoleOwner() || viewer.IsRoleDeputy();
    // Nobody can act on the owner or on themselves. Deputies can act on each other: one sees
    // demotion and kicking for another, but not the handing over of the guild.
    if (!leads || member.PlayerId == viewer.PlayerId || member.IsRoleOwner()) return {};
    std::vector<MemberAction> actions;
    if (viewer.IsRoleOwner())
        actions.push_back({"promote_to_guild_master", "confirm_promote_to_guild_master", GuildMember::RoleOwner});
    if (member.IsRoleDeputy())
        actions.push_back({"demote_from_guild_deputy", "confirm_demote_from_guild_deputy", GuildMember::RoleMember});
    else
        actions.push_back({"promote_to_guild_deputy", "confirm_promote_to_guild_deputy", GuildMember::RoleDeputy});
    actions.push_back({"kick_from_guild", "kick_x_from_guild", {}});
    return actions;
}

}  // namespace ui
