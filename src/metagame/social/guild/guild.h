#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>

namespace protos {
class DataGuild;
}

namespace metagame {

struct MetagameGuildConfig;

// One guild. What depends on its level is looked up in the rules of guilds, which have to outlive it.
struct Guild {
    static constexpr std::string_view TypeOpen = "guild_open";
    static constexpr std::string_view TypeApplication = "guild_application";
    static constexpr std::string_view TypeClosed = "guild_closed";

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

    bool IsTypeOpen() const { return Type == TypeOpen; }
    bool IsTypeApplicationsOnly() const { return Type == TypeApplication; }
    bool IsTypeClosed() const { return Type == TypeClosed; }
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

// Shared, since screens hold on to what they show while the guild changes.
using GuildPtr = std::shared_ptr<Guild>;

}  // namespace metagame
