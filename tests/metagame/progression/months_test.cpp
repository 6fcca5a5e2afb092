/*
 * Takes one player through weeks of the unchanged content: events with their seasons and offers,
 * the clubs and guilds of the server, and a few things that the content promises about heroes.
 * Change edits the account inside the server and StayAway moves the clock; both end with
 * BeginAnew, so a test then looks at the caches of a fresh log-in. They also replace the player,
 * so whatever was taken from Provider() before has to be fetched again.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "foundation/time/date_time.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/rewards/rewards_output.h"
#include "metagame/economy/seasons/metagame_seasons_client.h"
#include "metagame/economy/store/metagame_store_client.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/local_game.h"
#include "metagame/progression/battles.h"
#include "metagame/progression/events/metagame_events_config.h"
#include "metagame/progression/events/metagame_player_event_client.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "metagame/progression/match/stage_match.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "metagame/social/friends/friends.h"
#include "metagame/social/friends/metagame_friends_cache.h"
#include "metagame/social/friends/metagame_friends_client.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "metagame/social/guild/metagame_guild_client.h"
#include "protocol/authenticate_payload.pb.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/handlers/guild/activity.h"
#include "server/handlers/quests/quest_steps.h"
#include "server/route_context.h"

// The game's own content, as a player meets it who is alone and stays for long.
namespace {

class Months : public testing::Test {
protected:
    void SetUp() override { BeginAnew(); }

    metagame::MetagameProvider& Provider() { return player_->Provider(); }
    // The old player goes before the new one comes, because both use the same account. The seasons
    // are asked for here without callbacks, and Settle waits until that refresh and what follows
    // from it are done.
    void BeginAnew() {
        player_.reset();
        player_ = game_.LogIn();
        Provider().SeasonsClient().Refresh({}, {});
        Settle();
    }
    // A failed ASSERT leaves only this function: the test is marked as failed, while its caller
    // goes on.
    void Settle() { ASSERT_TRUE(game_.Settle(*player_)); }
    void Change(const std::function<void(server::RouteContext&)>& change) {
        game_.Server().As(Provider().PlayerCache().PublicId(), change);
        BeginAnew();
    }
    void OpenEverything() {
        Change([](server::RouteContext& context) {
            context.Player().set_campaignstageid(61);
            context.Player().set_exp(20000);
        });
    }
    // The clock jumps while nobody is connected, so the client meets the new day by logging in.
    // Parts of days count too: 3.5 days are 302400 seconds. A test that wants time to pass during
    // play calls game_.Advance itself.
    void StayAway(double days) {
        player_.reset();
        game_.Advance(days * foundation::SecondsPerDay);
        BeginAnew();
    }
    const metagame::PlayerEvent* FindEvent(std::string_view key) {
        return Provider().PlayerEventsCache().TryGetPlayerEventByKey(key);
    }

    // Declared before the player and therefore destroyed after it, so the server and the device
    // outlast the client that uses them.
    testing::LocalGame game_;
    std::unique_ptr<metagame::HeadlessPlayer> player_;
};

TEST_F(Months, EventsRunOnAnyDayWithTheirSeasonsAndOffers) {
    OpenEverything();
    // After a year the event for new players is over, which is why the count at the end is one
    // short of all that are planned.
    StayAway(365.5);
    std::set<std::string> met;
    // Looks at fourteen days, from day 0 to day 26. Staying away is the step of the loop, so the
    // first look comes before any of it.
    for (int day = 0; day < 28; day += 2, StayAway(2)) {
        SCOPED_TRACE(day);
        EXPECT_GE(Provider().PlayerEventsCache().GetAvailableEvents(Provider().SafeClock().Now(), false).size(), 2u);
        for (const auto& planned : Provider().ConfigCache().EventsConfig().GetAllEvents()) {
            const metagame::PlayerEvent* event = FindEvent(planned.EventKey);
            if (event) met.insert(event->Key);
            // Events of these kinds must have a season that ends when they do. For other kinds,
            // and for events that aren't running, seasonEnd has to stay 0, which means that no
            // season was found.
            const bool hasSeason = planned.EventKind == "kings_road" || planned.EventKind == "season_heroexp_pass" ||
                                   planned.EventKind == "hero_growth_bundles";
            std::int64_t seasonEnd = 0;
            for (const auto& season : Provider().SeasonsCache().GetAllSeasons()) {
                // A season's kind begins with the key of its event but may go on after it.
                if (season->Kind.starts_with(planned.EventKey)) seasonEnd = season->EndsAt;
            }
            EXPECT_EQ(seasonEnd, event && hasSeason ? event->EventEnd : 0) << planned.EventKey;
        }
        const metagame::PlayerEvent* limited = FindEvent("limited_offers_1");
        const auto offers = Provider().StoreCache().GetProductsBySectionId("limited_offers");
        // Offers are there exactly while their event runs, and each ends together with it.
        EXPECT_EQ(offers.empty(), !limited);
        for (const auto& offer : offers) EXPECT_EQ(offer->AvailabilityEnd, limited ? limited->EventEnd : 0);
    }
    // All but the one that greets new players.
    EXPECT_EQ(met.size(), Provider().ConfigCache().EventsConfig().GetAllEvents().size() - 1);
}

TEST_F(Months, ARoundOfAnEventKeepsNothingOfTheOneBefore) {
    OpenEverything();
    StayAway(3.5);
    // Taking the free offer uses up its supply, which is the third number compared below.
    Provider().StoreClient().BuyProduct("limited_free", {}, {});
    Settle();
    Change([](server::RouteContext& context) {
        server::NotifyQuestStep(context, "start_match", 2);
        server::GrantRewards(context, {metagame::Reward("currency", "currency_kings_road_coin", 30)});
    });
    // Reads the caches anew at each call, so it also works after StayAway has replaced the player.
    // The -1 tells a quest or season that is missing from one that stands at 0.
    const auto progress = [&] {
        std::int64_t steps = -1;
        std::int64_t coins = -1;
        for (const auto& quest : Provider().QuestCache().GetQuests()) {
            if (quest->QuestId == "quest_exploration_1") steps = quest->Missions().front().Progress;
        }
        for (const auto& season : Provider().SeasonsCache().GetAllSeasons()) {
            if (season->Kind == "kings_road_1") coins = season->Score;
        }
        const auto offer = Provider().StoreCache().GetProductsBySectionId("limited_offers").at(0);
        return std::array<std::int64_t, 3>{steps, coins, offer->Supply};
    };
    EXPECT_EQ(progress(), (std::array<std::int64_t, 3>{2, 30, 0}));
    // Four weeks later the same events run in another round: the steps and coins are back at 0 and
    // the offer can be had again, so {2, 30, 0} becomes {0, 0, 1}.
    StayAway(28);
    EXPECT_EQ(progress(), (std::array<std::int64_t, 3>{0, 0, 1}));
}

TEST_F(Months, ARoundThatBeginsDuringPlayIsTold) {
    // The round begins between day 16.9 and day 17.1, so it is closed at this log-in and open
    // after the 0.2 days that pass during play.
    StayAway(16.9);
    ASSERT_FALSE(FindEvent("limited_offers_1"));
    game_.Advance(0.2 * foundation::SecondsPerDay);
    // The answer isn't looked at. News of the event has to reach a client that asks for something
    // else and doesn't log in again.
    Provider().FriendsClient().GetFriends({}, {});
    EXPECT_TRUE(game_.Until([&] {
        return FindEvent("limited_offers_1") &&
               !Provider().StoreCache().GetProductsBySectionId("limited_offers").empty();
    }));
}

TEST_F(Months, TheLastPrizeOfABoardHasToBeEarned) {
    StayAway(3);
    ASSERT_TRUE(FindEvent("quest_exploration_1"));
    bool isRefused = false;
    // Nothing has been done for the event yet, so the failure callback is the expected one.
    Provider().PlayerEventClient().CollectPlayerEventRewards(
        *FindEvent("quest_exploration_1"), {}, metagame::Unguarded([&](const std::string&) { isRefused = true; }));
    EXPECT_TRUE(game_.Until([&] { return isRefused; }));
    // The new log-in shows what the server holds: the two heroes of a new club and no prize.
    BeginAnew();
    EXPECT_EQ(Provider().HeroCache().Count(), 2u);
}

TEST_F(Months, AClubOfTheHouseBecomesAFriendAndReturnsGifts) {
    OpenEverything();
    auto& client = Provider().FriendsClient();
    metagame::FriendList found;
    client.SearchPlayersByName("moonh", metagame::Unguarded([&](const metagame::FriendList& all) { found = all; }), {});
    ASSERT_TRUE(game_.Until([&] { return !found.empty(); }));
    EXPECT_GT(found[0]->Power, 0);
    client.RequestFriendship(found[0]->PlayerId, {}, {});
    client.SendGift(found[0]->PlayerId, {}, {});
    // The other club acts without a client of its own. The pending action is the sign that there
    // is something to collect from it.
    EXPECT_TRUE(game_.Until([&] { return Provider().FriendsCache().HasPendingAction(); }));
    client.CollectGift(found[0]->PlayerId, {}, {});
    Settle();
    BeginAnew();
    EXPECT_EQ(Provider().CurrenciesCache().GetCurrencyAmount("currency_friendship"), 1);
}

TEST_F(Months, AGuildOfTheHouseTakesThePlayerAndUnlocksItsBoss) {
    OpenEverything();
    // Asks twice, since a repeated question has to bring three guilds as well.
    for (int i = 0; i < 2; ++i) ASSERT_EQ(game_.Wait(Provider().GuildClient().GetRecommendedGuilds(1)).Data.size(), 3u);
    ASSERT_TRUE(game_.Wait(
        Provider().GuildClient().JoinGuild(game_.Wait(Provider().GuildClient().SearchGuild("ogre")).Data.at(0))));
    // Five clubs do as much as the player.
    for (const bool isUnlocked : {false, true}) {
        StayAway(1);
        // The first day's activity leaves the boss locked, and the same amount on the second day
        // opens it.
        Change([](server::RouteContext& context) { server::EarnGuildActivity(context, 100); });
        // Being settled doesn't promise that the guild is in the cache, so the test waits for it
        // before asking about the boss.
        ASSERT_TRUE(game_.Until([&] { return Provider().GuildCache().HasGuild(); }));
        EXPECT_EQ(Provider().GuildCache().IsGuildBossUnlocked("boss2"), isUnlocked);
    }
}

// The tutorial of the second battle points at the last of three heroes, who stand in the order of their power.
TEST_F(Months, TheThirdHeroIsTheStrongest) {
    // A copy, because Change ends the player whose config cache this comes from, and the rewards
    // are needed again below.
    const auto rewards = Provider().ConfigCache().StagesConfig().GetCampaignStage(1).Rewards;
    Change([&](server::RouteContext& context) { server::GrantRewards(context, rewards); });
    const metagame::HeroList heroes = Provider().HeroCache().GetAllHeroes();
    ASSERT_EQ(heroes.size(), 3u);
    // The last reward of the first stage is the third hero, and has to be the one with the most
    // power.
    EXPECT_EQ(std::ranges::max(heroes, {}, &metagame::Hero::Power)->HeroKey(), rewards.back().Type);
}

TEST_F(Months, StoneWallHelpsABarrierThatIsBeingHit) {
    Change([](server::RouteContext& context) {
        protos::DataInventoryHero& hero = *context.State().mutable_heroes(0);
        hero.set_iteminfoid("hero_ice_frostbrow");
        hero.set_baselevel(11);
    });
    const auto& stage = Provider().ConfigCache().StagesConfig().GetCampaignStage(10);
    // Plays the same battle from the same seed, with or without the last skill of the front hero.
    // The enemies are made too tough to fall, so the final tick tells how long the player's side
    // held out, and the skill is all that can make a difference.
    const auto ticksHeld = [&](bool hasTrait) {
        const auto match = metagame::BuildPlayerMatch(Provider(), battle::MatchType::Campaign, 0, stage);
        match->Seed = 1;
        // Enemies who never fall, and hit softly.
        for (auto& enemy : *match->Enemies) {
            (*enemy.Stats)[2] *= 1000;
            (*enemy.Stats)[3] /= 20;
        }
        auto& skills = *match->HomeHeroes->front()->Skills;
        if (!hasTrait) skills.pop_back();
        return testing::Play(*match).FinalTick;
    };
    EXPECT_GT(ticksHeld(true), ticksHeld(false));
}

}  // namespace
