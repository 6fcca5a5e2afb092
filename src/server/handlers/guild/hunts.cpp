/*
 * Keeps the boss hunts of a guild in a message of its document and pays out shares by mail.
 * JoinHunt records a fight: it raises the best damage and lists the player as a hunter. Once the
 * hunt has ended, the reward route takes the asking player off that list and mails the share, so
 * the list holds those who are still to be paid.
 */
#include "server/handlers/guild/hunts.h"

#include <algorithm>

#include "foundation/time/date_time.h"
#include "metagame/social/guild/guild_member.h"
#include "metagame/social/guild/metagame_guild_bosses_config.h"
#include "metagame/social/mailbox/mailbox_entry.h"
#include "protocol/get_guild_bosses.pb.h"
#include "protocol/routes/guild.h"
#include "server/handlers/guild/guild.h"
#include "server/handlers/mailbox/mail.h"
#include "server/records/social.pb.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

namespace {

// Everybody who took part shares in the best fight: what its damage has reached last.
void MailShare(RouteContext& context, Guild& guild, const records::GuildHunts::Hunt& hunt) {
    const auto* boss = Config<metagame::MetagameGuildBossesConfig>(context).Bosses.Find(hunt.boss_key());
    // An unknown boss counts as nothing reached, so the return below also guards the uses of boss
    // after it.
    const std::int32_t reached = boss ? boss->GetRewardCount(hunt.best_damage()) : 0;
    if (reached == 0) return;
    metagame::MailboxEntry mail = WriteMail(context, metagame::MailboxMessageType::GuildBossDailyReward);
    // Only the highest step reached pays, not the sum of all steps: with 3 reached, the rewards at
    // index 2 are mailed. Chests are left out.
    for (const metagame::Reward& reward : boss->DamageRewardConfigs[static_cast<std::size_t>(reached - 1)].Rewards) {
        if (reward.Category != metagame::Categories::Chest) mail.Rewards.push_back(reward);
    }
    // The best player may have left the guild, and then counts as a plain member here. Their name
    // is added only if the account still exists.
    const protos::DataGuildMember* best = guild.FindMember(hunt.best_player());
    mail.Metadata["BossKey"] = hunt.boss_key();
    mail.Metadata["BestMemberRole"] = best ? best->role() : std::string(metagame::GuildMember::RoleMember);
    if (context.HasAccount(hunt.best_player())) {
        mail.Metadata["BestMemberUsername"] =
            context.Account(hunt.best_player()).Get<protos::AuthenticatePayload>().dataplayer().username();
    }
    mail.Metadata["BestMemberDamage"] = std::to_string(hunt.best_damage());
    SendMail(context, context.PlayerId(), mail);
}

// Members get their share however long they are away; who has left, only if they are back within a week.
bool IsOwed(const RouteContext& context, Guild& guild, const records::GuildHunts::Hunt& hunt) {
    constexpr std::int64_t kept = 7 * foundation::SecondsPerDay;
    // During the week after its end, a hunt is kept for any unpaid hunter. Later it takes at least
    // one who is still a member.
    if (context.Now() <= hunt.ends_at() + kept) return !hunt.hunters().empty();
    return std::ranges::any_of(hunt.hunters(), [&](const std::string& hunter) { return guild.FindMember(hunter); });
}

}  // namespace

void JoinHunt(RouteContext& context, const Guild& guild, const protos::DataGuildBoss& tries, std::int64_t damage) {
    // A fight may end after its hunt, when the share for an earlier one may have been paid.
    const bool mayHaveShare = tries.unixendsat() <= context.Now() && tries.trials() > 1;
    auto& hunts = *guild.Own<records::GuildHunts>().mutable_hunts();
    // The same boss with another end time is another hunt.
    auto hunt = std::ranges::find_if(hunts, [&](const records::GuildHunts::Hunt& each) {
        return each.boss_key() == tries.key() && each.ends_at() == tries.unixendsat();
    });
    if (hunt == hunts.end()) {
        records::GuildHunts::Hunt& begun = *hunts.Add();
        begun.set_boss_key(tries.key());
        begun.set_ends_at(tries.unixendsat());
        hunt = std::prev(hunts.end());
    }
    // With equal damage the later fight wins, which also gives a new hunt a best player when the
    // first fight did 0 damage.
    if (damage >= hunt->best_damage()) {
        hunt->set_best_damage(damage);
        hunt->set_best_player(context.PlayerId());
    }
    // If the hunt ended at 1000 and a second trial finishes at 1005, its damage counts but the
    // player isn't listed again, since that could pay them twice. A first trial that ends late is
    // still listed.
    if (!mayHaveShare && std::ranges::find(hunt->hunters(), context.PlayerId()) == hunt->hunters().end()) {
        hunt->add_hunters(context.PlayerId());
    }
}

const Serve<routes::SendDailyGuildBossRewards> sendDailyRewards([](RouteContext& context, const protos::DefaultArgs&) {
    std::optional<Guild> guild = Guild::Find(context, context.PlayerId());
    if (!guild) return;
    auto& hunts = *guild->Own<records::GuildHunts>().mutable_hunts();
    for (records::GuildHunts::Hunt& hunt : hunts) {
        auto& hunters = *hunt.mutable_hunters();
        const auto player = std::ranges::find(hunters, context.PlayerId());
        if (hunt.ends_at() > context.Now() || player == hunters.end()) continue;
        // Taken off before the mail, so asking again finds no share in this hunt.
        hunters.erase(player);
        MailShare(context, *guild, hunt);
    }
    // Runs after the payments, so a hunt goes as soon as its last hunter has been paid. Hunts
    // still under way stay even if nobody is listed.
    hunts.erase(std::remove_if(hunts.begin(), hunts.end(),
                               [&](const records::GuildHunts::Hunt& hunt) {
                                   return hunt.ends_at() <= context.Now() && !IsOwed(context, *guild, hunt);
                               }),
                hunts.end());
});

}  // namespace server
