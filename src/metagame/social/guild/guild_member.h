#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "metagame/social/online_status.h"

namespace foundation {
class SafeClock;
}
namespace protos {
class DataGuildApplication;
class DataGuildMember;
}  // namespace protos

namespace metagame {

class MetagameProvider;

// A player who wants to join.
struct GuildApplication {
    explicit GuildApplication(const protos::DataGuildApplication& message);

    std::string PlayerId;
    std::string Username;
    std::uint64_t ClubBadgeMask = 0;
    std::int32_t ServerNumber = 0;
};

struct GuildMember {
    static constexpr std::string_view RoleOwner = "owner";
    static constexpr std::string_view RoleDeputy = "deputy";
    static constexpr std::string_view RoleMember = "member";

    explicit GuildMember(const protos::DataGuildMember& message);
    // An applicant who was accepted.
    GuildMember(std::string guildId, const GuildApplication& application);

    bool IsRoleOwner() const { return Role == RoleOwner; }
    bool IsRoleDeputy() const { return Role == RoleDeputy; }
    bool IsRoleMember() const { return Role == RoleMember; }
    std::string GetRoleLocalizationKey() const;
    std::string GetRoleDescriptionLocalizationKey() const { return "guild_role_description_" + Role; }
    void SetOnlineStatus(metagame::OnlineStatus status, const foundation::SafeClock& clock);

    std::string PlayerId;
    std::string GuildId;
    std::string Role;
    std::string Username;  // a default for players without a name
    std::uint64_t ClubBadgeMask = 0;
    std::int32_t ServerNumber = 0;
    std::int32_t ActivityPoints = 0;  // that they have earned for the guild
    std::int64_t UnixLastOnlineAt = 0;
    metagame::OnlineStatus OnlineStatus = metagame::OnlineStatus::Offline;
    std::map<std::string, std::int64_t, std::less<>> LastDamagePerBossKey;
};

// A member as lists show them.
struct EnrichedGuildMember : GuildMember {
    EnrichedGuildMember(const GuildMember& member, const MetagameProvider& provider);

    bool IsLocalPlayer = false;
};

// Shared, since screens hold on to whom they show while the guild changes.
using GuildMemberPtr = std::shared_ptr<GuildMember>;

std::int32_t SumActivityPoints(const std::vector<GuildMemberPtr>& members);

}  // namespace metagame
