/*
 * Checks guild rules on plain data, with no game running: which actions a role allows, how members
 * are sorted, and how chests and the progress bar follow from the damage done to a boss. The tests
 * build members or a boss in memory, pass them to functions of the ui namespace and compare the
 * results with written tables or orders.
 */
#include <gmock/gmock.h>

#include "protocol/data_guild.pb.h"
#include "ui/screens/guild/boss/guild_chest_area.h"
#include "ui/screens/guild/members/member_rules.h"

namespace {

metagame::GuildMemberPtr Member(const std::string& id, const std::string& role = "member", int points = 0,
                                int seenAt = 0) {
    const auto member = std::make_shared<metagame::GuildMember>(protos::DataGuildMember());
    // The id doubles as the username, so an order by name can be read off the ids.
    member->PlayerId = member->Username = id;
    member->Role = role;
    member->ActivityPoints = points;
    member->UnixLastOnlineAt = seenAt;
    return member;
}

TEST(GuildRules, WhoMayDoWhatAboutWhom) {
    const struct {
        const char *viewer, *member;
        std::vector<std::string_view> newRoles;
    } cases[] = {{"owner", "member", {"owner", "deputy", ""}},
                 {"owner", "deputy", {"owner", "member", ""}},
                 {"deputy", "member", {"deputy", ""}},
                 {"deputy", "deputy", {"member", ""}},
                 {"deputy", "owner", {}},
                 {"member", "member", {}}};
    for (const auto& each : cases) {
        std::vector<std::string_view> roles;
        for (const auto& action : ui::GetMemberActions(*Member("a", each.viewer), *Member("b", each.member)))
            roles.push_back(action.NewRole);
        EXPECT_EQ(roles, each.newRoles) << each.viewer << " about " << each.member;
    }
    // Equal ids make both the same person. A deputy has actions about another deputy, but none
    // about themselves.
    EXPECT_TRUE(ui::GetMemberActions(*Member("a", "deputy"), *Member("a", "deputy")).empty());
}

TEST(GuildRules, MembersAreSortedAndEqualsKeepTheirOrder) {
    const auto sorted = [](ui::MemberOrder order) {
        std::string ids;
        for (const auto& member : ui::SortMembers(
                 {Member("c", "member", 5, 1), Member("a", "member", 5, 3), Member("B", "member", 9, 2)}, order))
            ids += member->PlayerId;
        return ids;
    };
    // B leads with 9 points, while c and a tie at 5 and stay in the order they were given.
    EXPECT_EQ(sorted(ui::MemberOrder::ActivityPoints), "Bca");
    // Case is ignored: by character code, B would come before a.
    EXPECT_EQ(sorted(ui::MemberOrder::Name), "aBc");
    // Whoever was online last comes first, here with the times 3, 2 and 1.
    EXPECT_EQ(sorted(ui::MemberOrder::LastOnline), "aBc");
}

TEST(GuildRules, ChestsOfCoinsGiveNoGear) {
    const metagame::Reward coins("currency", "soft", 500), gear("chest", "chest_guildboss_a1", 1);
    ui::GuildBoss boss;
    boss.DamageRewardConfigs = {{100, {coins}}, {400, {coins, gear}}, {900, {gear}}};
    // The first chest holds only coins. Of all three, the second and the third hold gear.
    EXPECT_EQ(ui::CountChestsWithGear(boss, 1), 0u);
    EXPECT_EQ(ui::CountChestsWithGear(boss, 3), 2u);
}

TEST(GuildRules, TheBarEndsOnTheFirstChestThatWasMissed) {
    ui::GuildBoss boss;
    boss.DamageRewardConfigs = {{100, {}}, {400, {}}};
    // A segment reads start, shown value, end. Damage of exactly 100 earns the first chest, so the
    // bar moves on to the stretch from 100 to 400. Damage of 9000 is past the last chest, so the
    // bar stays on that stretch, full at 400.
    const std::pair<std::int64_t, ui::ChestSegment> cases[] = {
        {0, {0, 0, 100}}, {99, {0, 99, 100}}, {100, {100, 100, 400}}, {400, {100, 400, 400}}, {9000, {100, 400, 400}}};
    for (const auto& [damage, segment] : cases)
        EXPECT_EQ(ui::GetChestSegment(boss, static_cast<std::size_t>(boss.GetRewardCount(damage)), damage), segment)
            << damage;
}

}  // namespace
