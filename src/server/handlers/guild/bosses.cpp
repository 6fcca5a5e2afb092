/*
 * Runs the fights of a guild against its bosses: unlocking them with activity points, counting
 * each player's tries and paying for the damage dealt. Unlock times and points belong to the
 * guild, tries to the player, and GetTries brings the two together. For a normal fight, the game
 * first names the boss, which is kept in the player's membership; the stage and the outcome of the
 * match then read it from there. Quick matches skip the match and repeat the last damage, but pass
 * through the same Fight.
 */
#include "server/handlers/guild/bosses.h"

#include <algorithm>

#include "foundation/time/safe_clock.h"
#include "metagame/economy/vip/metagame_vip_config.h"
#include "metagame/social/guild/guild_member.h"
#include "metagame/social/mailbox/mailbox_entry.h"
#include "protocol/get_guild_bosses.pb.h"
#include "protocol/play_guild_boss_quick_match.pb.h"
#include "protocol/report_match.pb.h"
#include "protocol/routes/guild.h"
#include "protocol/set_playing_boss.pb.h"
#include "protocol/unlock_guild_boss.pb.h"
#include "server/handlers/earlier/earlier.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/handlers/guild/boss_rewards.h"
#include "server/handlers/guild/guild.h"
#include "server/handlers/guild/hunts.h"
#include "server/handlers/house/house_clubs.h"
#include "server/handlers/mailbox/mail.h"
#include "server/handlers/match/match_outcome.h"
#include "server/handlers/match/stage_source.h"
#include "server/handlers/quests/quest_steps.h"
#include "server/moments.h"
#include "server/records/progression.pb.h"
#include "server/records/social.pb.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

using BossStage = metagame::MetagameGuildBossesConfig::MetagameGuildBossStageConfig;

namespace {

const BossStage& GetBoss(const RouteContext& context, const std::string& bossKey) {
    const BossStage* boss = Config<metagame::MetagameGuildBossesConfig>(context).Bosses.Find(bossKey);
    Require(boss != nullptr, "No such boss");
    return *boss;
}

// Zero stands for a boss that this guild has never unlocked.
std::int64_t GetUnlockTime(const Guild& guild, const std::string& bossKey) {
    const auto& times = guild.Data().bossesunixunlockedat();
    const auto unlocked = times.find(bossKey);
    return unlocked == times.end() ? 0 : unlocked->second;
}

// The player's tries against a boss. They begin anew with each of its days: a boss that is unlocked has one from then
// on, others have the days of the calendar. Whoever changes guilds takes their tries along until a whole day is over.
protos::DataGuildBoss& GetTries(RouteContext& context, const Guild& guild, const BossStage& boss) {
    auto& all = *context.Own<protos::GetGuildBossesResponse>().mutable_bosses();
    const auto found = std::ranges::find(all, boss.BossKey, &protos::DataGuildBoss::key);
    protos::DataGuildBoss& tries = found == all.end() ? *all.Add() : *found;
    // A boss that costs no points follows the calendar and needs no unlock time.
    const std::int64_t start = boss.UnlockActivityPoints < 1 ? foundation::SafeClock::Midnight(context.Now())
                                                             : GetUnlockTime(guild, boss.BossKey);
    const std::int64_t end = start + foundation::SecondsPerDay;
    // Holds the end of the day that the tries were last counted for, and is zero at first. It is
    // kept apart from the end shown to the player, which follows the guild they are in now.
    std::int64_t& counted = (*context.Own<records::BossDays>().mutable_end_at())[boss.BossKey];
    // Gets the tries while they still hold their earlier start and end, which are overwritten
    // below.
    TakeOverBossDay(counted, tries);
    counted = NoLaterThan(context.Now() + foundation::SecondsPerDay, counted);
    // The counted day must be over and a later one must have come. Say a boss is unlocked at hour
    // 10: the tries count until hour 34. If the player then joins a guild that unlocked it at hour
    // 20, they keep their used tries until 34, and the next day counts until 58. Without a new
    // unlock, nothing is reset at 34.
    if (counted <= context.Now() && counted < end) {
        tries.set_trials(0);
        counted = std::max(start, counted) + foundation::SecondsPerDay;
    }
    tries.set_key(boss.BossKey);
    tries.set_unixstartedat(start);
    tries.set_unixendsat(end);
    return tries;
}

std::int32_t GetVIPValue(RouteContext& context, std::string_view key) {
    return Config<metagame::MetagameVIPConfig>(context).GetVIPValue(key, context.Player().vipexp());
}

// Reads the count through GetTries, since that first clears the tries of a day that is over.
std::int32_t CountTriesLeft(RouteContext& context, const Guild& guild, const BossStage& boss) {
    return boss.DailyLimit + GetVIPValue(context, "vip_guild_boss") - GetTries(context, guild, boss).trials();
}

// The given time decides only whether the boss is open. Tries are counted by the present time,
// whatever the caller passes.
void RequireOpen(RouteContext& context, const Guild& guild, const BossStage& boss, std::int64_t now) {
    Check(boss.IsUnlocked(GetUnlockTime(guild, boss.BossKey), now), "guild_boss_is_closed");
    Check(CountTriesLeft(context, guild, boss) > 0, "challenge_exhausted");
}

std::vector<metagame::Reward> Fight(RouteContext& context, Guild& guild, const BossStage& boss, std::int64_t damage,
                                    std::int64_t beganAt) {
    // Has to come first: it brings end_at up to date and makes sure that the boss has an entry,
    // without which at() below would throw.
    protos::DataGuildBoss& tries = GetTries(context, guild, boss);
    // A fight takes its try from the day that it began on.
    const std::int64_t today = context.Own<records::BossDays>().end_at().at(boss.BossKey) - foundation::SecondsPerDay;
    // If a fight against a calendar boss begins at 23:50 and ends at 00:10, the count has already
    // begun anew at midnight. The fight began before that, so it takes no try from the new day,
    // but it is still paid.
    if (beganAt >= today) tries.set_trials(tries.trials() + 1);
    // The damage is kept next to this, as the quick match repeats it later.
    tries.set_lastplayed(context.Now());
    (*guild.GetActor().mutable_lastdamageperbosskey())[boss.BossKey] = damage;
    JoinHunt(context, guild, tries, damage);
    return GetBossRewards(context, boss, damage);
}

// Callers have to check the price first, as nothing here keeps the guild's points from falling
// below zero.
void Unlock(RouteContext& context, Guild& guild, const BossStage& boss, const protos::DataGuildMember& leader) {
    guild.Data().set_activitypoints(guild.Data().activitypoints() - boss.UnlockActivityPoints);
    (*guild.Data().mutable_bossesunixunlockedat())[boss.BossKey] = context.Now();

    metagame::MailboxEntry mail = WriteMail(context, metagame::MailboxMessageType::GuildBossUnlocked);
    mail.Metadata = {{"BossKey", boss.BossKey},
                     {"MemberRole", leader.role()},
                     {"MemberUsername", context.For(leader.playerid()).Player().username()}};
    for (const protos::DataGuildMember& member : guild.Members()) {
        // The leader knows already, and clubs of the house read no mail.
        if (member.playerid() == leader.playerid() || IsHouseClub(member.playerid())) continue;
        SendMail(context, member.playerid(), mail);
        context.Push<routes::GuildUpdated>(member.playerid(), {});
    }
}

}  // namespace

void LetHouseUnlockBosses(RouteContext& context, Guild& guild) {
    const auto owner =
        std::ranges::find(guild.Members(), metagame::GuildMember::RoleOwner, &protos::DataGuildMember::role);
    // A guild led by a player is left alone, since its leaders choose for themselves.
    if (owner == guild.Members().end() || !IsHouseClub(owner->playerid())) return;
    for (const auto& [key, boss] : Config<metagame::MetagameGuildBossesConfig>(context).Bosses) {
        const bool isOpen = boss.IsUnlocked(GetUnlockTime(guild, key), context.Now());
        // Each boss is paid for at once, so the next is measured against what is left. With 500
        // points and two bosses at 300, the first is unlocked and the second has to wait.
        if (!isOpen && guild.Data().activitypoints() >= boss.UnlockActivityPoints) Unlock(context, guild, boss, *owner);
    }
}

const AtLogin endFutureHunts([](RouteContext& context) {
    std::optional<Guild> guild = Guild::Find(context, context.PlayerId());
    if (!guild) return;
    // The times belong to the guild, so the login of one member changes them for all.
    for (auto& [key, unlockedAt] : *guild->Data().mutable_bossesunixunlockedat()) {
        unlockedAt = NoLaterThan(context.Now(), unlockedAt);
    }
});

const Serve<routes::GetGuildBosses> getGuildBosses([](RouteContext& context, const protos::DefaultArgs&) {
    const Guild guild = Guild::OfPlayer(context);
    protos::GetGuildBossesResponse answer;
    // Lists locked bosses too; one that has to be unlocked and never was shows a start of zero.
    // Looking is enough to begin a new day's tries, as GetTries writes to the player's record.
    for (const auto& [key, boss] : Config<metagame::MetagameGuildBossesConfig>(context).Bosses) {
        *answer.add_bosses() = GetTries(context, guild, boss);
    }
    return answer;
});

const Serve<routes::UnlockGuildBoss> unlockGuildBoss([](RouteContext& context,
                                                        const protos::UnlockGuildBossArgs& args) {
    Guild guild = Guild::OfPlayer(context);
    const protos::DataGuildMember& leader = guild.GetLeader();
    const BossStage& boss = GetBoss(context, args.bosskey());
    // Another leader may have been faster.
    Check(!boss.IsUnlocked(GetUnlockTime(guild, boss.BossKey), context.Now()), "guild_boss_is_open");
    // Unlock takes the points without asking, so they have to be there.
    Check(guild.Data().activitypoints() >= boss.UnlockActivityPoints, "insufficient_guild_activity_points");
    Unlock(context, guild, boss, leader);
});

const Serve<routes::SetPlayingGuildBoss> setPlayingGuildBoss([](RouteContext& context,
                                                                const protos::SetPlayingGuildBossArgs& args) {
    RequireOpen(context, Guild::OfPlayer(context), GetBoss(context, args.bosskey()), context.Now());
    // Set only once the boss has proved open. The handlers of the match get no boss key and rely
    // on this one.
    context.Own<records::GuildMembership>().set_playing_boss(args.bosskey());
});

const StageSource guildBossStage(battle::MatchType::Guild, [](RouteContext& context, std::int32_t) {
    // A fight may end after the boss's day has.
    constexpr std::int64_t longestFight = 60 * 60;
    const BossStage& boss = GetBoss(context, context.Own<records::GuildMembership>().playing_boss());
    // Only the opening time is judged an hour back; a try must still be left now.
    RequireOpen(context, Guild::OfPlayer(context), boss, context.Now() - longestFight);
    return StageSource::StageConfig(boss);
});

const MatchOutcome guildBossFight(battle::MatchType::Guild, [](RouteContext& context, const StageSource::StageConfig&,
                                                               protos::DataMatchResult& result) {
    Guild guild = Guild::OfPlayer(context);
    const BossStage& boss = GetBoss(context, context.Own<records::GuildMembership>().playing_boss());
    // The home score of the first match is the damage. The time at which the match was announced
    // decides which day's try it takes.
    return Fight(context, guild, boss, result.allmatchesscores(0).scorehome(),
                 context.Own<records::AnnouncedMatch>().began_at());
});

// Repeats the last fight for every try that is left.
const Serve<routes::PlayGuildBossQuickMatch> playQuickMatch([](RouteContext& context,
                                                               const protos::PlayGuildBossQuickMatchArgs& args) {
    Guild guild = Guild::OfPlayer(context);
    const BossStage& boss = GetBoss(context, args.bosskey());
    Require(GetVIPValue(context, "vip_guild_quick_battle") > 0, "Quick battles aren't open to this player");
    RequireOpen(context, guild, boss, context.Now());
    // A boss that the player has never fought gives zero here, and the next line refuses damage
    // that reaches no reward.
    const std::int64_t damage = (*guild.GetActor().mutable_lastdamageperbosskey())[boss.BossKey];
    Require(boss.GetRewardCount(damage) > 0, "No fight to repeat");

    protos::PlayGuildBossQuickMatchResponse answer;
    // Counted once before the loop, because each Fight uses up a try. Asked anew each time, four
    // tries would end after two fights, when i and the rest meet at 2.
    const std::int32_t tries = CountTriesLeft(context, guild, boss);
    NotifyQuestStep(context, "start_guild_hunt", tries);
    for (std::int32_t i = 0; i < tries; ++i) {
        *answer.add_rewardslist()->mutable_rewards() =
            GrantRewards(context, Fight(context, guild, boss, damage, context.Now()));
    }
    return answer;
});

}  // namespace server
