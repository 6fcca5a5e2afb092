/*
 * Adds activity points to a player's guild and sums up what a member has brought in lately. Points
 * are kept in three places: today's count, which enforces the daily cap, a sum per day in the
 * member's record, and the guild's own experience and points. Days are named by their midnight, so
 * both functions have to derive it in the same way.
 */
#include "server/handlers/guild/activity.h"

#include <algorithm>

#include "foundation/time/safe_clock.h"
#include "server/handlers/guild/bosses.h"
#include "server/handlers/guild/guild.h"
#include "server/handlers/house/house_clubs.h"
#include "server/records/social.pb.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

void EarnGuildActivity(RouteContext& context, std::int32_t points) {
    std::optional<Guild> guild = Guild::Find(context, context.PlayerId());
    if (!guild) return;
    const std::int64_t day = foundation::SafeClock::Midnight(context.Now());
    auto& today = context.Own<records::ActivityToday>();
    if (today.day() != day) today.set_points(0);
    // Cuts the points to what is left of today's cap: with a cap of 100 and 80 earned, 50 more
    // bring 20. The inner max matters if the cap has been lowered below today's points, as the
    // upper bound would then be negative.
    const std::int64_t earned = std::clamp<std::int64_t>(
        points, 0, std::max<std::int64_t>(guild->Rules().ActivityPoints.DailyCap - today.points(), 0));
    today.set_day(day);
    today.set_points(today.points() + earned);
    (*context.Own<records::GuildMembership>().mutable_points_per_day())[day] += earned;

    // Clubs of the house do as much as the player.
    const std::int64_t total =
        earned * (1 + std::ranges::count_if(guild->Members(), IsHouseClub, &protos::DataGuildMember::playerid));
    protos::DataGuild& data = guild->Data();
    data.set_exp(data.exp() + static_cast<std::uint64_t>(total));
    data.set_activitypoints(
        std::min(data.activitypoints() + total, guild->Rules().GetMaxActivityPoints(guild->Level())));
    // Comes after the new points, which may pay for a boss, and before the members are told, so
    // that they hear of both at once.
    LetHouseUnlockBosses(context, *guild);
    // Whoever has done enough for today changes nothing.
    if (earned > 0) guild->TellAll();
}

std::int32_t GetActivityPoints(RouteContext& context, const std::string& playerId) {
    const std::int32_t days = Config<metagame::MetagameGuildConfig>(context).ActivityPoints.DaysTracked;
    // Today is one of the tracked days: with 7 of them, the sum begins at the midnight six days
    // before today's.
    const std::int64_t first = foundation::SafeClock::Midnight(context.Now()) - (days - 1) * foundation::SecondsPerDay;
    auto& pointsPerDay = *context.Account(playerId).Get<records::GuildMembership>().mutable_points_per_day();
    std::int64_t sum = 0;
    for (auto each = pointsPerDay.begin(); each != pointsPerDay.end();) {
        // Days that are too old are dropped while summing, which keeps the record small. Erasing
        // returns the next entry, so the loop must not step on by itself here.
        if (each->first < first) {
            each = pointsPerDay.erase(each);
        } else {
            sum += (each++)->second;
        }
    }
    return static_cast<std::int32_t>(sum);
}

}  // namespace server
