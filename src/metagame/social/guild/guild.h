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
class DataGuild;
class DataGuildApplication;
class DataGuildMember;
}  // namespace protos

namespace metagame {

class MetagameProvider;
struct MetagameGuildConfig;

// One guild. What depends on its level is looked up in the rules of guilds, which have to outlive it.
struct Guild {
    static constexpr std::string_view kTypeOpen = "guild_open";
    static constexpr std::string_view kTypeApplication = "guild_application";
    static constexpr std::string_view kTypeClosed = "guild_closed";

    Guild(const protos::DataGuild& message, const MetagameGuildConfig& config);

    // The key of a text of ours while the guild has none.
    std::string Announcement() const;
    const std::string& RawAnnouncement() const { return announcement_; }
    void SetAnnouncement(std::string announcement) { announcement_ = std::move(announcement); }

    std::int32_t Level() const;
    std::uint64_t NextLevelExp() const;  // at which the level ends
    std::int32_t MaxMembers() const;
    std::int64_t MaxActivityPoints() const;
    bool IsOnMaxLevel() const;
    std::int32_t MaxApplications() const { return 100; }
    std::int64_t HourTimeToRejoin() const;  // how long players wait who have left a guild

    bool IsTypeOpen() const { return Type == kTypeOpen; }
    bool IsTypeApplicationsOnly() const { return Type == kTypeApplication; }
    bool IsTypeClosed() const { return Type == kTypeClosed; }
    std::string GetLanguageDisplayName() const;
    std::string GetRequirementTypeLocalizationKey() const { return "requirement_" + Type; }

    std::string Id;
    std::string Name;
    std::uint64_t BadgeMask = 0;  // packed like a club's, with a symbol of GuildBadgeSymbols
    std::int32_t MembersCount = 0;
    std::string Type;
    std::string Language;
    std::int32_t MinPlayerLevel = 0;
    std::uint64_t Exp = 0;
    std::int64_t ActivityPoints = 0;
    std::map<std::string, std::int64_t, std::less<>> BossesUnixUnlockedAt;
    const MetagameGuildConfig* Config;

private:
    std::string announcement_;
};

// A player who wants to join.
struct GuildApplication {
    explicit GuildApplication(const protos::DataGuildApplication& message);

    std::string PlayerId;
    std::string Username;
    std::uint64_t ClubBadgeMask = 0;
    std::int32_t ServerNumber = 0;
};

struct GuildMember {
    static constexpr std::string_view kRoleOwner = "owner";
    static constexpr std::string_view kRoleDeputy = "deputy";
    static constexpr std::string_view kRoleMember = "member";

    explicit GuildMember(const protos::DataGuildMember& message);
    // An applicant who was accepted.
    GuildMember(std::string guildId, const GuildApplication& application);

    bool IsRoleOwner() const { return Role == kRoleOwner; }
    bool IsRoleDeputy() const { return Role == kRoleDeputy; }
    bool IsRoleMember() const { return Role == kRoleMember; }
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

// Shared, since screens hold on to what they show while the guild changes.
using GuildPtr = std::shared_ptr<Guild>;
using GuildMemberPtr = std::shared_ptr<GuildMember>;

std::int32_t SumActivityPoints(const std::vector<GuildMemberPtr>& members);

}  // namespace metagame
