#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "metagame/framework/metagame_cache.h"
#include "metagame/social/guild/guild.h"
#include "metagame/social/guild/guild_member.h"
#include "metagame/social/guild/metagame_guild_bosses_config.h"

namespace google::protobuf {
template <typename Element>
class RepeatedPtrField;
}
namespace protos {
class CreateGuildArgs;
class DataGuildBoss;
class EditGuildAnnouncementArgs;
class KickMemberArgs;
class ManageApplicationsArgs;
class PromoteGuildMemberArgs;
}  // namespace protos

namespace metagame {

// The player's fights against one boss of the guild. Times are seconds since 1970.
struct GuildBossMatch {
    std::int32_t Trials = 0;  // used up in the boss's present period
    std::int64_t LastTrial = 0;
    std::int64_t UnixStartedAt = 0;
    std::int64_t UnixEndsAt = 0;
};

// The player's guild, who is in it and who wants to be, and the hunt for its bosses. Filled after each log-in and
// whenever the server tells of a change. Questions about a boss take a key of the configuration's Bosses.
class MetagameGuildCache final : public MetagameCache {
public:
    using Messages = google::protobuf::RepeatedPtrField<protos::DataGuildMember>;
    using MetagameCache::MetagameCache;

    void Dispose() override;
    std::size_t Count() const override { return members_.size(); }

    // Null when the player has no guild.
    const GuildPtr& Guild() const { return guild_; }
    bool HasGuild() const { return guild_ != nullptr; }
    const std::vector<GuildMemberPtr>& Members() const { return members_; }
    const std::vector<GuildApplication>& Applications() const { return applications_; }
    bool IsOwner() const { return isOwner_; }
    bool IsDeputy() const { return isDeputy_; }
    bool CanManageGuild() const { return isOwner_ || isDeputy_; }
    // Null when there is none.
    GuildMemberPtr GetMemberById(std::string_view playerId) const;
    // Whether the server has told of the guild since the game started.
    bool HasRefreshedGuild() const { return hasRefreshedGuild_; }
    // True once after the player has lost the guild by somebody else's doing: for whoever tells them.
    bool TakeNewsOfLoss() { return std::exchange(hasNewsOfLoss_, false); }
    // The same for a guild that the player has got. Whoever joins by themselves needs no news of it.
    bool TakeNewsOfEntry() { return std::exchange(hasNewsOfEntry_, false); }

    // The guild is null for a player without one.
    void UpdateCache(const protos::DataGuild* guild, const Messages& members);
    void UpdateApplicationsCache(const google::protobuf::RepeatedPtrField<protos::DataGuildApplication>& applications);
    void UpdateGuildBossesCache(const google::protobuf::RepeatedPtrField<protos::DataGuildBoss>& bosses);
    void OnlineStatusUpdated(std::string_view playerId, OnlineStatus status);

    // The latest fights, by the boss's key.
    const std::map<std::string, GuildBossMatch, std::less<>>& BossMatches() const { return bossMatches_; }
    // Whether they need not be asked for again.
    bool HasRefreshedBossMatches() const;
    std::int64_t GetBossUnixStartedAt(std::string_view bossKey) const { return GetMatch(bossKey).UnixStartedAt; }
    std::int64_t GetBossUnixEndsAt(std::string_view bossKey) const { return GetMatch(bossKey).UnixEndsAt; }
    bool IsGuildBossUnlocked(const std::string& bossKey) const;
    // The player may, and the guild has the points.
    bool CanUnlockGuildBoss(const std::string& bossKey) const;
    std::int64_t GetBossLastDamage(std::string_view bossKey) const;
    // How many rewards that damage has reached.
    std::int32_t GetBossLastRewardCount(const std::string& bossKey) const;
    // In a day; and how many of them are left, which may be less than none.
    std::int32_t GetGuildBossTries(const std::string& bossKey) const;
    std::int32_t GetRemainingTrials(const std::string& bossKey) const;

    // Changes that the server has accepted.
    void OptEditGuild(const protos::CreateGuildArgs& args);
    void OptEditGuildAnnouncement(const protos::EditGuildAnnouncementArgs& args);
    void OptLeaveGuild();
    void OptDisbandGuild() { OptLeaveGuild(); }
    void OptKickMember(const protos::KickMemberArgs& args);
    void OptPromoteGuildMember(const protos::PromoteGuildMemberArgs& args);
    void OptManageApplications(const protos::ManageApplicationsArgs& args);
    // The player has fought a boss.
    void OptReportMatch(const std::string& bossKey, std::int64_t damage);

private:
    using BossStage = MetagameGuildBossesConfig::MetagameGuildBossStageConfig;

    void EmptyGuild();
    void UpdateRoles();
    GuildMemberPtr GetOwnMember() const;
    GuildBossMatch GetMatch(std::string_view bossKey) const;
    const BossStage& GetBoss(const std::string& bossKey) const;

    GuildPtr guild_;
    std::vector<GuildMemberPtr> members_;
    std::vector<GuildApplication> applications_;
    std::map<std::string, GuildBossMatch, std::less<>> bossMatches_;
    bool hasRefreshedGuild_ = false;
    bool hasRefreshedBossMatches_ = false;
    bool hasNewsOfLoss_ = false;
    bool hasNewsOfEntry_ = false;
    bool isOwner_ = false;
    bool isDeputy_ = false;
};

}  // namespace metagame
