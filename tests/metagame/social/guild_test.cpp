/*
 * Plays guilds from end to end: headless players send requests through their own guild clients to
 * one shared server, and the checks read each player's own cache. The sender's result is there as
 * soon as Do returns, while the other players learn of a change later, so their caches are polled
 * with Until. Situations that would take long to play are written straight into the server's state
 * through Change. The boss tests add simulated fights whose damage decides the payment, and the
 * last test checks the level tables with no server at all.
 */
#include "server/handlers/guild/guild.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

#include <algorithm>
#include <functional>
#include <set>

#include "battle/simulation/match/match.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/economy_game.h"
#include "metagame/framework/badges/metagame_notification_badge_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/local_game.h"
#include "metagame/progression/battles.h"
#include "metagame/progression/match/metagame_match_client.h"
#include "metagame/progression/match/stage_match.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "metagame/social/guild/metagame_guild_client.h"
#include "metagame/social/guild/metagame_guild_config.h"
#include "metagame/social/mailbox/metagame_mailbox_cache.h"
#include "protocol/authenticate_payload.pb.h"
#include "server/handlers/guild/activity.h"

namespace {

using enum metagame::BadgeType;
using battle::MatchType;
using metagame::HeadlessPlayer;
using metagame::MetagameGuildCache;
using metagame::MetagameGuildClient;
using testing::ElementsAre;

// Players far enough for guilds, each with a game of their own, on one server.
class Guilds : public testing::Test {
protected:
    // The options go straight to the game, because the server must have them before the first
    // player logs in; a derived fixture can thus swap the content for its own.
    explicit Guilds(server::ServerOptions options = {}) : game_(std::move(options)) {}

    // Makes an account in two logins: the first creates it on the server, Change then edits it
    // there, and the second returns a player whose caches start from the edited account. Calling
    // it again with the same name logs in to the same account.
    std::unique_ptr<HeadlessPlayer> NewMember(const std::string& name) {
        auto player = game_.LogIn(name);
        Change(*player, [&](server::RouteContext& context) {
            context.Player().set_username(name);
            context.Player().set_campaignstageid(61);
            context.Player().set_exp(20000);
            // Only currencies the account already holds are raised. 5000 of each is ample for a
            // founding, which costs 500 hard.
            for (auto& currency : *context.State().mutable_datacurrencies()) currency.set_amount(5000);
        });
        // The first session has to end before the second login, since its caches were filled
        // before the edit.
        player.reset();
        return game_.LogIn(name);
    }
    static std::string IdOf(HeadlessPlayer& player) { return player.Provider().PlayerCache().PublicId(); }
    static MetagameGuildClient& Client(HeadlessPlayer& player) { return player.Provider().GuildClient(); }
    static MetagameGuildCache& Cache(HeadlessPlayer& player) { return player.Provider().GuildCache(); }
    // Runs the callback on the server in the player's name. It doesn't write to the client's
    // cache, so a test has to wait for an update or log in again before it looks there.
    void Change(HeadlessPlayer& player, const std::function<void(server::RouteContext&)>& change) {
        game_.Server().As(IdOf(player), change);
    }
    // What the refusal tells; nothing when it went well.
    std::string Do(const engine::Task<metagame::Result<>>& task) { return game_.Wait(task).Error.Message; }
    // This looks at ann's badges whoever acted last, so a test about bob can't use it.
    bool IsLit(metagame::BadgeType type) {
        return ann_->Provider().NotificationBadgeCache().GetBadgeStatusBinary(type);
    }

    // Gives "name role" strings in a sorted set. The order in which the cache lists members
    // therefore doesn't matter, and ElementsAre can expect them alphabetically, with "ann owner"
    // before "bob member".
    static std::set<std::string> Members(HeadlessPlayer& player) {
        std::set<std::string> members;
        for (const auto& member : Cache(player).Members()) members.insert(member->Username + " " + member->Role);
        return members;
    }

    // Must stay above the players: NewMember already uses it while they are initialised, and
    // members are destroyed in reverse order, so both players are gone before their game is.
    testing::LocalGame game_;
    std::unique_ptr<HeadlessPlayer> ann_ = NewMember("ann");
    std::unique_ptr<HeadlessPlayer> bob_ = NewMember("bob");
};

TEST_F(Guilds, WhoPlaysAloneIsToldWhichGuildsTakeThem) {
    EXPECT_TRUE(game_.Wait(Client(*ann_).GetGuildsForLonePlayer()).Data.empty()) << "Bob could join ann's own";
    bob_.reset();
    ann_.reset();
    // 31 * 86400 = 2,678,400 seconds, or 31 days, pass while neither is logged in. Bob then no
    // longer counts as company for ann, and the three guilds of the house are offered to her
    // instead.
    game_.Advance(31 * 86400);
    ann_ = game_.LogIn("ann");
    EXPECT_EQ(game_.Wait(Client(*ann_).GetGuildsForLonePlayer()).Data.size(), 3u);
}

TEST_F(Guilds, AGuildIsFoundedAppliedToAndRunByItsLeaders) {
    EXPECT_TRUE(IsLit(HasUnlockedGuild));
    // Read before both attempts, so the check for exactly 500 less also shows that the refused
    // name cost nothing.
    const std::int64_t hard = ann_->Provider().CurrenciesCache().Hard();
    EXPECT_EQ(Do(Client(*ann_).CreateGuild("Fo", 16513)), "error_guild_name_invalid");
    ASSERT_EQ(Do(Client(*ann_).CreateGuild("Foxes", 16513)), "");
    EXPECT_EQ(ann_->Provider().CurrenciesCache().Hard(), hard - 500);
    EXPECT_TRUE(Cache(*ann_).IsOwner());
    // With the type "guild_application" a JoinGuild only files an application. Without this edit
    // bob would be a member at once, as in the boss tests, and there would be nothing to manage.
    ASSERT_EQ(Do(Client(*ann_).EditGuild("Red Foxes", "en", 16513, "guild_application", 10)), "");

    EXPECT_EQ(game_.Wait(Client(*bob_).GetRecommendedGuilds(2)).Data.size(), 4u)
        << "With the three of the house there is no second page";
    // The search ignores case and matches inside a name: "fox" finds "Red Foxes". It also shows
    // that the new name is the one searched.
    const auto found = game_.Wait(Client(*bob_).SearchGuild("fox"));
    ASSERT_EQ(found.Data.size(), 1u);
    EXPECT_EQ(found.Data[0]->Name, "Red Foxes");
    EXPECT_EQ(Do(Client(*bob_).JoinGuild(found.Data[0])), "");
    // The first call succeeded although bob is still outside, so a repeated one has to be told
    // apart by its own refusal.
    EXPECT_EQ(Do(Client(*bob_).JoinGuild(found.Data[0])), "error_guild_application_exists");
    EXPECT_TRUE(game_.Until([&] { return Cache(*ann_).Applications().size() == 1; }));
    // The flag decides for the whole list of ids: true takes the applicants in, false turns them
    // away.
    EXPECT_EQ(Do(Client(*ann_).ManageApplications(true, {IdOf(*bob_)})), "");
    EXPECT_TRUE(game_.Until([&] { return Cache(*bob_).HasGuild(); }));
    EXPECT_THAT(Members(*ann_), ElementsAre("ann owner", "bob member"));
    EXPECT_THAT(Members(*bob_), ElementsAre("ann owner", "bob member"));
    EXPECT_TRUE(Cache(*ann_).Applications().empty());

    EXPECT_EQ(Do(Client(*ann_).PromoteGuildMember(IdOf(*bob_), "deputy")), "");
    EXPECT_TRUE(game_.Until([&] { return Cache(*bob_).CanManageGuild(); }));
    // Sent by bob to show that a deputy has this right. Ann's client only learns that mail is
    // waiting; the letter itself isn't fetched here.
    EXPECT_EQ(Do(Client(*bob_).SendGuildCommunityMail("Hunt", "Tonight!")), "");
    EXPECT_TRUE(game_.Until([&] { return ann_->Provider().MailboxCache().PendingUpdate(); }));
    // An owner can't simply walk out. Ownership has to be handed over first, which the next call
    // does by promoting bob to "owner".
    EXPECT_EQ(Do(Client(*ann_).LeaveGuild()), "error_leave_guild");
    EXPECT_EQ(Do(Client(*ann_).PromoteGuildMember(IdOf(*bob_), "owner")), "");
    EXPECT_TRUE(game_.Until([&] { return Cache(*bob_).IsOwner(); }));
    EXPECT_EQ(Do(Client(*bob_).DisbandGuild()), "error_disband_guild") << "Somebody else would lose it";
    // Ann can be kicked because the promotion took the ownership from her. It also leaves bob
    // alone in the guild, which the disbanding below requires.
    EXPECT_EQ(Do(Client(*bob_).KickMember(IdOf(*ann_))), "");
    EXPECT_TRUE(game_.Until([&] { return !Cache(*ann_).HasGuild(); }));
    EXPECT_THAT(Members(*bob_), ElementsAre("bob owner"));
    EXPECT_EQ(Do(Client(*bob_).DisbandGuild()), "");
    EXPECT_TRUE(game_.Wait(Client(*ann_).SearchGuild("fox")).Data.empty());
}

// With two seats for everybody.
struct SmallGuilds : testing::GameContent, Guilds {
    // GameContent has to stay the first base. Bases are built in the order of their declaration,
    // and Folder() is called for the options of Guilds, so the folder with this configuration must
    // exist by then. The single entry in MaxMembersPerLevel gives a new guild two seats, and the
    // price matches the 500 hard that NewMember's players can pay.
    SmallGuilds()
        : GameContent(std::map<std::string, std::string>{
              {"guild", R"({"MaxMembersPerLevel": [2], "AllowedClubLevels": [3], "ExpToLevelUp": [2000],
                  "CreationCost": {"Currency": "hard", "Amount": 500}})"}}),
          Guilds({.ContentFolder = Folder()}) {}
};

TEST_F(SmallGuilds, TakeAsManyApplicantsAsFit) {
    // A third player is needed: ann takes one of the two seats, so bob and cid compete for the
    // other.
    const auto cid = NewMember("cid");
    ASSERT_EQ(Do(Client(*ann_).CreateGuild("Foxes", 16513)), "");
    ASSERT_EQ(Do(Client(*ann_).EditGuild("Foxes", "en", 16513, "guild_application", 0)), "");
    const auto foxes = game_.Wait(Client(*bob_).SearchGuild("fox")).Data.at(0);
    for (HeadlessPlayer* player : {bob_.get(), cid.get()}) EXPECT_EQ(Do(Client(*player).JoinGuild(foxes)), "");
    EXPECT_TRUE(game_.Until([&] { return Cache(*ann_).Applications().size() == 2; }));
    // The call succeeds though only one of the two fits. Bob, first in the list and first to
    // apply, gets the seat; cid isn't refused but stays an applicant.
    EXPECT_EQ(Do(Client(*ann_).ManageApplications(true, {IdOf(*bob_), IdOf(*cid)})), "");
    EXPECT_TRUE(game_.Until([&] { return Cache(*bob_).HasGuild(); }));
    EXPECT_FALSE(Cache(*cid).HasGuild());
    // Both conditions have to hold at the same moment: one application left, cid's, and two
    // members, ann and bob.
    EXPECT_TRUE(game_.Until([&] { return Cache(*ann_).Applications().size() == 1 && Members(*ann_).size() == 2; }));
    // When nobody in the list can be taken in, the same call is an error, unlike the mixed list
    // above.
    EXPECT_EQ(Do(Client(*ann_).ManageApplications(true, {IdOf(*cid)})), "error_guild_already_full_unable_to_join");
}

TEST_F(Guilds, AnApplicantWithAnotherGuildWaitsNoLonger) {
    ASSERT_EQ(Do(Client(*ann_).CreateGuild("Foxes", 1)), "");
    ASSERT_EQ(Do(Client(*ann_).EditGuild("Foxes", "en", 1, "guild_application", 0)), "");
    EXPECT_EQ(Do(Client(*bob_).JoinGuild(Cache(*ann_).Guild())), "");
    EXPECT_TRUE(game_.Until([&] { return Cache(*ann_).Applications().size() == 1; }));
    // Founding a guild of his own withdraws bob's application, and ann's list empties without any
    // action of hers.
    ASSERT_EQ(Do(Client(*bob_).CreateGuild("Owls", 1)), "");
    EXPECT_TRUE(game_.Until([&] { return Cache(*ann_).Applications().empty(); }));
    // The leader was about to press.
    EXPECT_EQ(Do(Client(*ann_).ManageApplications(true, {IdOf(*bob_)})), "error_guild_applicant_gone");
    // Turning away somebody who has already gone is no error, because the result is what was asked
    // for. Only accepting him has to fail.
    EXPECT_EQ(Do(Client(*ann_).ManageApplications(false, {IdOf(*bob_)})), "");
    EXPECT_THAT(Members(*ann_), ElementsAre("ann owner"));
}

// A refused announcement was shown already: the guild's own comes back.
TEST_F(Guilds, WhatTheServerRefusesIsPutRight) {
    ASSERT_EQ(Do(Client(*ann_).CreateGuild("Foxes", 1)), "");
    EXPECT_EQ(Do(Client(*ann_).EditGuildAnnouncement(std::string(5000, 'x'))), "error_edit_guild_announcement");
    // The client shows the new text before the server has answered, so the 5000 characters have to
    // disappear again. With no announcement of its own the guild shows the default key, which the
    // next check expects.
    EXPECT_TRUE(game_.Until([&] { return Cache(*ann_).Guild()->RawAnnouncement().empty(); }));
    EXPECT_EQ(Cache(*ann_).Guild()->Announcement(), "default_guild_announcement");
    // The guild is fetched anew meanwhile.
    ASSERT_TRUE(game_.Settle(*ann_));

    // The task is kept without waiting for it, so the second call meets a refresh still under way
    // and is refused. The first must finish well all the same. The Settle above matters here: a
    // fetch still running would get this first call refused instead.
    const auto first = Client(*ann_).RefreshGuild();
    EXPECT_EQ(Do(Client(*ann_).RefreshGuild()), "error_refresh_guild");
    EXPECT_EQ(Do(first), "");
    // A cancelled refresh must not leave the client believing that one is still running, or the
    // last call would be refused like the second one above.
    engine::CancellationSource caller;
    const auto cancelled = Client(*ann_).RefreshGuild(caller.Token());
    caller.Cancel();
    EXPECT_TRUE(cancelled.IsCancelled());
    EXPECT_EQ(Do(Client(*ann_).RefreshGuild()), "");
}

TEST_F(Guilds, GuildsTakeOnlyWhomTheyWantAndHaveRoomFor) {
    ASSERT_EQ(Do(Client(*ann_).CreateGuild("Foxes", 1)), "");
    // The cases build on each other, since each edits the same guild. In the second the required
    // level is still 99, yet the refusal is the one for a closed guild, so that rule comes first.
    // The third must therefore reset the level to 0 as well as open the guild.
    const struct {
        std::function<void(protos::DataGuild&)> Change;
        std::string Refusal;
    } cases[] = {
        {[](protos::DataGuild& guild) { guild.set_minplayerlevel(99); }, "error_not_meet_guild_level_requirement"},
        {[](protos::DataGuild& guild) { guild.set_type("guild_closed"); }, "error_join_guild"},
        {[](protos::DataGuild& guild) { guild.set_type("guild_open"), guild.set_minplayerlevel(0); }, ""},
    };
    const auto guild = Cache(*ann_).Guild();
    for (const auto& test : cases) {
        Change(*ann_, [&](server::RouteContext& context) { test.Change(server::Guild::OfPlayer(context).Data()); });
        EXPECT_EQ(Do(Client(*bob_).JoinGuild(guild)), test.Refusal);
    }
    EXPECT_EQ(Do(Client(*bob_).RefreshGuild()), "");
    EXPECT_EQ(Do(Client(*bob_).LeaveGuild()), "");
    EXPECT_FALSE(Cache(*bob_).HasGuild());
    EXPECT_EQ(Do(Client(*bob_).JoinGuild(guild)), "error_guild_left_too_recently");
    // 43200 seconds are 12 hours, after which somebody who left may come back to the same guild.
    game_.Advance(43200);
    EXPECT_EQ(Do(Client(*bob_).JoinGuild(guild)), "");
    EXPECT_EQ(Do(Client(*ann_).KickMember(IdOf(*bob_))), "");
    EXPECT_TRUE(game_.Until([&] { return !Cache(*bob_).HasGuild(); }));
    // Being kicked has a refusal of its own, distinct from having left. It bars bob from this
    // guild only: he can still found another right afterwards.
    EXPECT_EQ(Do(Client(*bob_).JoinGuild(guild)), "error_guild_removed_recently");
    EXPECT_EQ(Do(Client(*bob_).CreateGuild("Owls", 1)), "");
}

class GuildBosses : public Guilds {
protected:
    // Strong enough to reach some of a boss's rewards.
    void Arm(HeadlessPlayer& player) {
        // Every hero is raised, so whichever of them stand in the deck are strong. The change is
        // made on the server, so the player has to log in again before fighting with it.
        Change(player, [](server::RouteContext& context) {
            for (auto& hero : *context.State().mutable_heroes()) {
                hero.set_baselevel(100);
                hero.set_tier(protos::TierType::M);
            }
            // The guild deck is a copy of the first deck with only the key replaced, so an account
            // needs at least one deck for this to give a team.
            auto& deck = *context.State().add_datadecks();
            deck = context.State().datadecks(0);
            deck.set_deckkey("guild");
        });
    }
    // Goes through a whole boss fight in the order the server expects: name the boss, start the
    // match, play it locally, report the result. The same stage serves for building the match and
    // for the report. Failures are EXPECTs because gtest's ASSERT macros need a function that
    // returns void, so a result comes back in any case.
    metagame::MatchResult Fight(HeadlessPlayer& player, const std::string& bossKey) {
        auto& provider = player.Provider();
        const auto& stage = provider.ConfigCache().GuildBossesConfig().Bosses.At(bossKey);
        EXPECT_EQ(Do(Client(player).SetPlayingGuildBoss(bossKey)), "");
        EXPECT_TRUE(game_.Wait(provider.MatchClient().StartMatch(MatchType::Guild, 0)));
        const auto match = metagame::BuildPlayerMatch(provider, MatchType::Guild, 0, stage);
        const auto result = game_.Wait(provider.MatchClient().ReportMatch(testing::Play(*match), &stage));
        EXPECT_TRUE(result) << result.Error.Message;
        return result.Data;
    }
};

TEST_F(GuildBosses, EveryFightPaysByItsDamageAndTheGuildSharesTheBest) {
    Arm(*ann_);
    ann_.reset();
    ann_ = game_.LogIn("ann");
    ASSERT_EQ(Do(Client(*ann_).CreateGuild("Foxes", 1)), "");
    ASSERT_EQ(Do(Client(*bob_).JoinGuild(Cache(*ann_).Guild())), "");
    EXPECT_TRUE(IsLit(HasGuildBossTrial));
    const std::int64_t coins = ann_->Provider().CurrenciesCache().GetCurrencyAmount("currency_guild_coin");
    const metagame::MatchResult result = Fight(*ann_, "boss1");

    const MetagameGuildCache& cache = Cache(*ann_);
    const std::int64_t damage = cache.GetBossLastDamage("boss1");
    // The damage in the cache has to be the damage the simulation itself counted for the home
    // side.
    EXPECT_EQ(damage, result.AllMatchesScores.front()->TotalDamageHome);
    const std::int32_t reached = cache.GetBossLastRewardCount("boss1");
    ASSERT_GT(reached, 0) << damage;
    std::int64_t earned = 0;
    const auto& rewards = ann_->Provider().ConfigCache().GuildBossesConfig().Bosses.At("boss1").DamageRewardConfigs;
    // All rewards up to the one reached are paid, not just the highest: with 3 reached, the
    // amounts at 0, 1 and 2 are added up.
    for (std::int32_t i = 0; i < reached; ++i) earned += rewards[static_cast<std::size_t>(i)].Rewards[0].Amount;
    EXPECT_EQ(ann_->Provider().CurrenciesCache().GetCurrencyAmount("currency_guild_coin"), coins + earned);
    const std::int32_t left = cache.GetRemainingTrials("boss1");
    EXPECT_EQ(left, cache.GetGuildBossTries("boss1") - 1);

    // The rest at once, when the VIP level allows it; then there is none left.
    EXPECT_FALSE(game_.Wait(Client(*ann_).PlayGuildBossQuickMatch("boss1", left)));
    // The level follows from the experience, so a huge amount is enough to unlock quick matches.
    // Ann logs in again to let her client see it.
    Change(*ann_, [](server::RouteContext& context) { context.Player().set_vipexp(1'000'000'000); });
    ann_.reset();
    ann_ = game_.LogIn("ann");
    // The quick match pays by the last damage, so the new session first has to have it back from
    // the server.
    EXPECT_TRUE(game_.Until([&] { return Cache(*ann_).GetBossLastDamage("boss1") == damage; }));
    const auto quick = game_.Wait(Client(*ann_).PlayGuildBossQuickMatch("boss1", 1));
    ASSERT_TRUE(quick) << quick.Error.Message;
    // One try went on the fight by hand and the quick match uses up the others, each paying what
    // that fight paid. With three tries there would be two entries and 2 * earned coins.
    EXPECT_EQ(quick.Data.RewardsPerMatch.size(), static_cast<std::size_t>(Cache(*ann_).GetGuildBossTries("boss1") - 1));
    EXPECT_EQ(quick.Data.Rewards.front().Amount, earned * static_cast<std::int64_t>(quick.Data.RewardsPerMatch.size()));
    EXPECT_EQ(Do(Client(*ann_).RefreshGuildBossMatches()), "");
    EXPECT_EQ(Cache(*ann_).GetRemainingTrials("boss1"), 0);
    EXPECT_FALSE(IsLit(HasGuildBossTrial));

    // Her share waits, whoever of the guild comes first after a holiday.
    ann_.reset();
    bob_.reset();
    // Nine days without anybody of the guild, so the rewards for ann's fight are still to be sent
    // when bob returns. His request has them mailed, and she finds hers at her own login with her
    // tries restored.
    game_.Advance(9 * 24 * 60 * 60);
    bob_ = game_.LogIn("bob");
    ASSERT_EQ(Do(Client(*bob_).SendDailyGuildBossRewards()), "");
    ann_ = game_.LogIn("ann");
    EXPECT_TRUE(game_.Until([&] { return ann_->Provider().MailboxCache().HasActiveMessage(); }));
    EXPECT_EQ(Cache(*ann_).GetRemainingTrials("boss1"), Cache(*ann_).GetGuildBossTries("boss1"));
}

TEST_F(GuildBosses, LeadersOpenABossForADayWithWhatMembersHaveEarned) {
    ASSERT_EQ(Do(Client(*ann_).CreateGuild("Foxes", 1)), "");
    EXPECT_EQ(Do(Client(*bob_).JoinGuild(Cache(*ann_).Guild())), "");
    EXPECT_EQ(Do(Client(*ann_).SetPlayingGuildBoss("boss2")), "guild_boss_is_closed");
    EXPECT_EQ(Do(Client(*ann_).UnlockGuildBoss("boss2")), "insufficient_guild_activity_points");
    // The guild gets 950 points directly, which don't count as bob's. He then earns 60 and,
    // because of the daily limit, only 40 of the next 60: 950 + 100 = 1050 for the guild, and 100
    // beside his own name.
    Change(*bob_, [](server::RouteContext& context) {
        server::Guild::OfPlayer(context).Data().set_activitypoints(950);
        server::EarnGuildActivity(context, 60);
        server::EarnGuildActivity(context, 60);  // no more than 100 a day
    });
    for (HeadlessPlayer* player : {ann_.get(), bob_.get()}) {
        EXPECT_TRUE(game_.Until([&] { return Cache(*player).Guild()->ActivityPoints == 1050; }));
    }
    EXPECT_EQ(Cache(*ann_).GetMemberById(IdOf(*bob_))->ActivityPoints, 100);
    EXPECT_TRUE(Cache(*ann_).CanUnlockGuildBoss("boss2"));

    EXPECT_EQ(Do(Client(*ann_).UnlockGuildBoss("boss2")), "");
    EXPECT_TRUE(game_.Until([&] { return bob_->Provider().MailboxCache().PendingUpdate(); }));
    EXPECT_EQ(Do(Client(*ann_).RefreshGuild()), "");
    // 1050 before and 50 after: opening the boss took 1000 points from the guild, not from the
    // members who earned them.
    EXPECT_EQ(Cache(*ann_).Guild()->ActivityPoints, 50);
    EXPECT_TRUE(Cache(*ann_).IsGuildBossUnlocked("boss2"));
    EXPECT_EQ(Do(Client(*ann_).SetPlayingGuildBoss("boss2")), "");
    // One second past the 24 hours. The boss closes by the clock, with no refresh asked for in
    // between.
    game_.Advance(24 * 60 * 60 + 1);
    EXPECT_FALSE(Cache(*ann_).IsGuildBossUnlocked("boss2"));
}

TEST(GuildRules, LevelsComeFromTables) {
    // The thresholds are total experience: a level is 1 plus the number of thresholds reached, but
    // no more than the table has entries. So 99 is level 1, 100 is level 2, and 9999 passes all
    // three yet stays at level 3. The member table is shorter, and level 3 uses its last entry,
    // 25.
    metagame::MetagameGuildConfig config;
    config.ExpToLevelUp = {100, 300, 600};
    config.MaxMembersPerLevel = {20, 25};
    const struct {
        std::uint64_t Exp;
        std::int32_t Level;
        std::uint64_t End;
        std::int32_t Members;
    } cases[] = {{0, 1, 100, 20}, {99, 1, 100, 20}, {100, 2, 300, 25}, {300, 3, 600, 25}, {9999, 3, 600, 25}};
    for (const auto& test : cases) {
        EXPECT_EQ(config.GetLevel(test.Exp), test.Level);
        EXPECT_EQ(config.GetNextLevelExp(test.Level), test.End);
        EXPECT_EQ(config.GetMaxMembers(test.Level), test.Members);
        EXPECT_EQ(config.IsOnMaxLevel(test.Level), test.Level == 3);
    }
}

}  // namespace
