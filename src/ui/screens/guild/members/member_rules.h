#pragma once

#include <string_view>
#include <vector>

#include "metagame/social/guild/guild_member.h"

namespace ui {

// The numbers are stored on the device.
enum class MemberOrder { ActivityPoints, Name, LastOnline };

// Equals keep their order.
std::vector<metagame::GuildMemberPtr> SortMembers(std::vector<metagame::GuildMemberPtr> members, MemberOrder order);

// What a leader can do about a member.
struct MemberAction {
    std::string_view Button, Question;
    std::string_view NewRole;  // none: out of the guild
};
std::vector<MemberAction> GetMemberActions(const metagame::GuildMember& viewer, const metagame::GuildMember& member);

}  // namespace ui
