/*
 * Keeps the player's guild, members, applications and boss fights in memory for the screens. The
 * Update methods take over what the server sends, while the Opt methods apply a single change
 * locally without waiting for the next full answer. Roles are derived from the player's own entry
 * among the members, so they are worked out after the list is filled. Observers are notified at
 * the end of a change, when the parts fit together again.
 */
#include "metagame/social/guild/metagame_guild_cache.h"

#include <algorithm>

#include "foundation/time/safe_clock.h"
#include "metagame/economy/vip/metagame_vip_config.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/social/chat/metagame_chat_cache.h"
#include "metagame/social/guild/metagame_guild_config.h"
#include "protocol/create_guild.pb.h"
#include "protocol/edit_guild_announcement.pb.h"
#include "protocol/get_guild_bosses.pb.h"
#include "protocol/kick_member.pb.h"
#include "protocol/manage_applications.pb.h"
#include "protocol/promote_guid_member.pb.h"

namespace metagame {

void MetagameGuildCache::Dispose() {
    guild_.reset();
    members_.clear();
    applications_.clear();
    bossMatches_.clear();
    // With hasRefreshedGuild_ back to false, the first guild received after this isn't reported as
    // newly joined by the client.
    hasRefreshedGuild_ = hasRefreshedBossMatches_ = hasNewsOfLoss_ = hasNewsOfEntry_ = isOwner_ = isDeputy_ = false;
}

GuildMemberPtr MetagameGuildCache::GetMemberById(std::string_view playerId) const {
    const auto found = std::ranges::find(members_, playerId, &GuildMember::PlayerId);
    return found == members_.end() ? nullptr : *found;
}

GuildMemberPtr MetagameGuildCache::GetOwnMember() const {
    return GetMemberById(Provider().PlayerCache().PublicId());
}

void MetagameGuildCache::UpdateCache(const protos::DataGuild* guild, const Messages& members) {
    hasRefreshedGuild_ = true;
    // Both news flags compare the old guild_ with the new message, so they have to be set before
    // guild_ is replaced. News that nobody has taken yet survives further refreshes, unless the
    // opposite happens. After OptLeaveGuild guild_ is null already, so an answer without a guild
    // raises no news of loss.
    hasNewsOfLoss_ = !guild && (guild_ || hasNewsOfLoss_);
    hasNewsOfEntry_ = guild && (!guild_ || hasNewsOfEntry_);
    if (guild) {
        // A new object is made rather than the old one changed, so a screen that holds the former
        // pointer goes on seeing the former guild.
        guild_ = std::make_shared<metagame::Guild>(*guild, Provider().ConfigCache().GuildConfig());
    } else {
        EmptyGuild();
    }
    members_.clear();
    for (const protos::DataGuildMember& member : members) members_.push_back(std::make_shared<GuildMember>(member));
    // This searches members_ for the player and therefore has to follow the loop.
    UpdateRoles();
    NotifyObservers();
}

void MetagameGuildCache::UpdateRoles() {
    const GuildMemberPtr own = GetOwnMember();
    isOwner_ = own && own->IsRoleOwner();
    isDeputy_ = own && own->IsRoleDeputy();
    // Only who can answer applications hears of them from now on.
    if (!CanManageGuild()) applications_.clear();
}

void MetagameGuildCache::EmptyGuild() {
    guild_.reset();
    members_.clear();
    applications_.clear();
    Provider().ChatCache().OptRemoveGuildChat();
}

void MetagameGuildCache::UpdateApplicationsCache(
    const google::protobuf::RepeatedPtrField<protos::DataGuildApplication>& applications) {
    applications_.clear();
    for (const protos::DataGuildApplication& application : applications) applications_.emplace_back(application);
    NotifyObservers();
}

void MetagameGuildCache::UpdateGuildBossesCache(
    const google::protobuf::RepeatedPtrField<protos::DataGuildBoss>& bosses) {
    hasRefreshedBossMatches_ = true;
    // Entries are replaced by key, and bosses that the answer doesn't mention keep what they had.
    for (const protos::DataGuildBoss& boss : bosses) {
        bossMatches_[boss.key()] = {boss.trials(), boss.lastplayed(), boss.unixstartedat(), boss.unixendsat()};
    }
    NotifyObservers();
}

void MetagameGuildCache::OnlineStatusUpdated(std::string_view playerId, OnlineStatus status) {
    const GuildMemberPtr member = GetMemberById(playerId);
    if (!member) return;
    member->SetOnlineStatus(status, Provider().SafeClock());
    NotifyObservers();
}

bool MetagameGuildCache::HasRefreshedBossMatches() const {
    // A fight older than its period means that the numbers may be outdated: a last trial at 1000
    // with a start at 2000 gives false. Without any entries the flag alone decides.
    return hasRefreshedBossMatches_ && std::ranges::all_of(bossMatches_, [](const auto& each) {
               return each.second.LastTrial >= each.second.UnixStartedAt;
           });
}

GuildBossMatch MetagameGuildCache::GetMatch(std::string_view bossKey) const {
    const auto match = bossMatches_.find(bossKey);
    return match == bossMatches_.end() ? GuildBossMatch() : match->second;
}

const MetagameGuildCache::BossStage& MetagameGuildCache::GetBoss(const std::string& bossKey) const {
    return Provider().ConfigCache().GuildBossesConfig().Bosses.At(bossKey);
}

bool MetagameGuildCache::IsGuildBossUnlocked(const std::string& bossKey) const {
    // Without a guild or an entry the time stays 0, which lies far more than a day back, so that
    // just bosses without a price count as open.
    std::int64_t unlockedAt = 0;
    if (guild_) {
        const auto unlocked = guild_->BossesUnixUnlockedAt.find(bossKey);
        if (unlocked != guild_->BossesUnixUnlockedAt.end()) unlockedAt = unlocked->second;
    }
    return GetBoss(bossKey).IsUnlocked(unlockedAt, Provider().SafeClock().Now());
}

bool MetagameGuildCache::CanUnlockGuildBoss(const std::string& bossKey) const {
    // The guild is tested first because its points are read further on.
    return guild_ && CanManageGuild() && !IsGuildBossUnlocked(bossKey) &&
           guild_->ActivityPoints >= GetBoss(bossKey).UnlockActivityPoints;
}

std::int64_t MetagameGuildCache::GetBossLastDamage(std::string_view bossKey) const {
    const GuildMemberPtr own = GetOwnMember();
    if (!own) return 0;
    const auto damage = own->LastDamagePerBossKey.find(bossKey);
    return damage == own->LastDamagePerBossKey.end() ? 0 : damage->second;
}

std::int32_t MetagameGuildCache::GetBossLastRewardCount(const std::string& bossKey) const {
    return GetBoss(bossKey).GetRewardCount(GetBossLastDamage(bossKey));
}

std::int32_t MetagameGuildCache::GetGuildBossTries(const std::string& bossKey) const {
    return GetBoss(bossKey).DailyLimit +
           Provider().ConfigCache().VIPConfig().GetVIPValue("vip_guild_boss", Provider().PlayerCache().VIPExp());
}

std::int32_t MetagameGuildCache::GetRemainingTrials(const std::string& bossKey) const {
    const GuildBossMatch match = GetMatch(bossKey);
    // Tries used in a period that has ended no longer count. With 4 tries a day and 2 used, 2 are
    // left, and 4 once UnixEndsAt has passed. An end of 0 means that no period is known, and then
    // the used tries do count.
    const bool isFromEarlier = match.UnixEndsAt > 0 && match.UnixEndsAt < Provider().SafeClock().Now();
    return GetGuildBossTries(bossKey) - (isFromEarlier ? 0 : match.Trials);
}

void MetagameGuildCache::OptEditGuild(const protos::CreateGuildArgs& args) {
    if (!guild_) return;
    // The guild is changed in place, so screens holding the pointer see the new values too.
    guild_->Name = args.guildname();
    guild_->BadgeMask = args.guildbadgemask();
    guild_->Type = args.guildtype();
    guild_->Language = args.guildlanguage();
    guild_->MinPlayerLevel = args.guildminplayerlevel();
    NotifyObservers();
}

void MetagameGuildCache::OptEditGuildAnnouncement(const protos::EditGuildAnnouncementArgs& args) {
    if (!guild_) return;
    guild_->SetAnnouncement(args.announcement());
    NotifyObservers();
}

void MetagameGuildCache::OptLeaveGuild() {
    // EmptyGuild leaves the roles alone, so they are cleared here.
    isOwner_ = isDeputy_ = false;
    EmptyGuild();
    NotifyObservers();
}

void MetagameGuildCache::OptKickMember(const protos::KickMemberArgs& args) {
    const auto member = std::ranges::find(members_, args.memberid(), &GuildMember::PlayerId);
    if (member == members_.end()) return;
    members_.erase(member);
    // MembersCount is a number of its own, not the size of members_, and has to be kept in step by
    // hand.
    if (guild_) --guild_->MembersCount;
    NotifyObservers();
}

void MetagameGuildCache::OptPromoteGuildMember(const protos::PromoteGuildMemberArgs& args) {
    const std::string& role = args.role();
    const GuildMemberPtr member = GetMemberById(args.memberid());
    // A guild has one owner, so whoever hands the role on becomes a plain member at the same
    // moment.
    if (role == GuildMember::RoleOwner) {
        isOwner_ = false;
        if (const GuildMemberPtr own = GetOwnMember()) own->Role = GuildMember::RoleMember;
    }
    const bool isRole =
        role == GuildMember::RoleOwner || role == GuildMember::RoleDeputy || role == GuildMember::RoleMember;
    // An unknown role or member changes nobody's role here, though observers are still notified.
    if (member && isRole) member->Role = role;
    NotifyObservers();
}

void MetagameGuildCache::OptManageApplications(const protos::ManageApplicationsArgs& args) {
    for (const std::string& playerId : args.playerids()) {
        const auto application = std::ranges::find(applications_, playerId, &GuildApplication::PlayerId);
        if (application == applications_.end()) continue;
        // Somebody who is in the list already is not added twice, but their application goes all
        // the same. Accepting two players of whom one is a member raises the count by 1 and
        // removes both applications.
        if (args.accept() && guild_ && !GetMemberById(playerId)) {
            members_.push_back(std::make_shared<GuildMember>(guild_->Id, *application));
            ++guild_->MembersCount;
        }
        // The new member is made from this entry, so it may be erased only afterwards.
        applications_.erase(application);
    }
    NotifyObservers();
}

void MetagameGuildCache::OptReportMatch(const std::string& bossKey, std::int64_t damage) {
    // The latest damage replaces the former one, even a higher one.
    if (const GuildMemberPtr own = GetOwnMember()) own->LastDamagePerBossKey[bossKey] = damage;
    // A boss without an entry gets one with zeros, so the first fight makes Trials 1.
    GuildBossMatch& match = bossMatches_[bossKey];
    match.LastTrial = Provider().SafeClock().Now();
    ++match.Trials;
    NotifyObservers();
}

}  // namespace metagame
