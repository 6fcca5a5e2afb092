/*
 * Checks when products and seasons appear, change and leave as a player moves on and time passes,
 * with a local server that runs on content made for these tests. Most tests change the player's
 * stages on the server, ask it for something unrelated and wait until the news shows in the
 * client's caches. Others buy, customise or refresh through the clients and let the game settle
 * before they read what the server has made of it. The last test asks for nothing and leaves it to
 * the server's rounds to bring the news.
 */
#include <gmock/gmock.h>

#include <optional>
#include <set>

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/economy_game.h"
#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/economy/seasons/metagame_seasons_client.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/economy/store/metagame_store_client.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/hero/metagame_hero_client.h"
#include "protocol/authenticate_payload.pb.h"

namespace {

using testing::GameContent;
using testing::IsEmpty;
using testing::LocalGame;
using testing::UnorderedElementsAre;

// The club gives way to the sword when stage 2 is passed. The guild store shows three of its four
// products, and the stick goes with stage 2, so exactly three remain. The deal waits for stage 4
// of the tower, lasts an hour and can be had once; its second price is 7 soft instead of 100 hard.
// The pack offer has two steps: the first is a gift, and the second makes a product whose purchase
// brings the next point.
const std::map<std::string, std::string> NewsContent = {
    {"server/store", R"({"Sections": [{"Id": "main_store", "RefreshDays": 1}, {"Id": "contextual_deals"},
                     {"Id": "guild_store", "RefreshDays": 7, "Shown": 3}],
        "Products": [
            {"Id": "club", "SectionId": "main_store", "UntilStage": 2},
            {"Id": "sword", "SectionId": "main_store", "AfterStage": 2,
             "Rewards": [{"Category": "chest", "Type": "chest_randomgear_r", "Amount": 2}, {"Category": "chest", "Type": "chest_gearset_r_chaos", "Amount": 1}]},
            {"Id": "bread", "SectionId": "main_store", "InitialSupply": 1},
            {"Id": "stick", "SectionId": "guild_store", "Price": {"Currencies": {"soft": 1}}, "UntilStage": 2},
            {"Id": "axe", "SectionId": "guild_store", "Price": {"Currencies": {"soft": 1}}},
            {"Id": "bow", "SectionId": "guild_store", "Price": {"Currencies": {"soft": 1}}},
            {"Id": "cap", "SectionId": "guild_store", "Price": {"Currencies": {"soft": 1}}},
            {"Id": "deal", "SectionId": "contextual_deals", "Duration": 3600, "InitialSupply": 1, "Price": {"Currencies": {"hard": 100}},
             "Rewards": [{"Category": "currency", "Type": "soft", "Amount": 1}],
             "Metadata": {"Reason": "tower", "ReasonData": 4,
                "FlexPrice": [{"Currencies": [{"Type": "hard", "Amount": 100}]}, {"Currencies": [{"Type": "soft", "Amount": 7}]}],
                "FlexSlots": [[[{"Category": "currency", "Type": "soft", "Amount": 1}]],
                              [[{"Category": "currency", "Type": "hard", "Amount": 1}, {"Category": "currency", "Type": "hard", "Amount": 2}]]]}}]})"},
    {"season", R"({"Seasons": [{"Kind": "season_gauntlet_pass", "Duration": 3600},
        {"Kind": "packoffer.tower.floor_20", "Duration": 3600, "RewardsAmount": 2, "RewardsScoreStep": 1, "StaticRewards": {"BasicRewards": {"FreeLane": [
            {"Progress": "0", "Rewards": [{"Category": "currency", "Type": "soft", "Amount": 1}]},
            {"Progress": "1", "NewProduct": [{"SectionId": "packoffer", "InitialSupply": 1, "Price": {"Currencies": {"soft": 1}},
             "Rewards": [{"Category": "season", "Type": "packoffer.tower.floor_20", "Amount": 1}]}]}]}}}]})"},
};

class StoreNews : public testing::Test {
protected:
    // Without rounds the server only has requests to tell news after.
    explicit StoreNews(int roundMilliseconds = 1'000'000)
        : game_({.ContentFolder = content_.Folder(), .RoundMilliseconds = roundMilliseconds}) {
        // The log-in waits for the body, after game_ has been built with the chosen length of a
        // round.
        player_ = game_.LogIn();
        EXPECT_TRUE(game_.Settle(*player_));
    }

    metagame::MetagameProvider& Provider() { return player_->Provider(); }
    // A set, since the order on the shelf doesn't matter to the tests.
    std::set<std::string> Shown(const char* section) {
        std::set<std::string> ids;
        for (const auto& product : Provider().StoreCache().GetProductsBySectionId(section)) ids.insert(product->Id);
        return ids;
    }
    // Changes the stages on the server only. The client's caches don't hear of it until the server
    // next tells its news, so a request or a refresh has to follow.
    void Reach(int campaignStage, int towerStage) {
        game_.Server().As(Provider().PlayerCache().PublicId(), [&](server::RouteContext& context) {
            context.Player().set_campaignstageid(campaignStage);
            context.Player().set_worldtowerstageid(towerStage);
        });
    }
    // Something else is asked of the server, which has news to tell.
    void AskForSomething() { Provider().HeroClient().SetAutoRetire(false, {}, {}); }
    // The request before it doesn't wait for its answer, so the cache is asked until the product
    // is there. False means that it didn't come in time.
    bool Gets(const char* productId) {
        return game_.Until([&] { return Provider().StoreCache().GetProduct(productId) != nullptr; });
    }

    // Has to stand before game_, which takes its folder when it is built, and has to outlive it.
    const GameContent content_{NewsContent};
    LocalGame game_;
    std::unique_ptr<metagame::HeadlessPlayer> player_;
};

TEST_F(StoreNews, BetterThingsComeWithTheStagesThatAreWon) {
    // Uses up the only bread before the stages change. It stays on the shelf with a supply of 0,
    // which later tells a changed section from a renewed one.
    Provider().StoreClient().BuyProduct("bread", {}, {});
    EXPECT_TRUE(game_.Settle(*player_));
    EXPECT_THAT(Shown("main_store"), UnorderedElementsAre("bread", "club"));
    // Stage 3 is past 2, so the club's time is over and the sword's has begun.
    Reach(3, 1);
    AskForSomething();
    EXPECT_TRUE(Gets("sword"));
    EXPECT_THAT(Shown("main_store"), UnorderedElementsAre("bread", "sword"));
    EXPECT_EQ(Provider().StoreCache().GetProduct("bread")->Supply, 0) << "the section is not renewed";
    // Without the stick just these three are left for three places, so the check holds whichever
    // three were shown before.
    EXPECT_THAT(Shown("guild_store"), UnorderedElementsAre("axe", "bow", "cap")) << "a shelf stays full";

    // What is in a chest is in the bag once the server has opened it.
    Provider().StoreClient().BuyProduct("sword", {}, {});
    EXPECT_TRUE(game_.Settle(*player_));
    // Two chests give one piece each and the third gives a set of four. The sum also relies on a
    // new player having no other gear in the bag.
    EXPECT_EQ(Provider().GearCache().GetAllUnequippedGearsWithoutGrouping().size(), 2u + 4u);
}

// The deal comes with stage 4 of the tower, goes after its 3600 seconds, and doesn't return when
// the player climbs on to stage 5.
TEST_F(StoreNews, DealsWaitForTheirOccasionAndComeOnce) {
    EXPECT_THAT(Shown("contextual_deals"), IsEmpty());
    Reach(1, 4);
    AskForSomething();
    EXPECT_TRUE(Gets("deal"));
    game_.Advance(3601);
    // The refresh is waited for, so the empty section is the server's answer and not just a cache
    // that hasn't heard yet.
    EXPECT_TRUE(game_.Wait(Provider().StoreClient().RefreshStore(true)));
    EXPECT_THAT(Shown("contextual_deals"), IsEmpty());
    Reach(1, 5);
    EXPECT_TRUE(game_.Wait(Provider().StoreClient().RefreshStore(true)));
    EXPECT_THAT(Shown("contextual_deals"), IsEmpty());
}

TEST_F(StoreNews, PackOffersComeOnceAndOpenStepByStep) {
    const std::string kind = "packoffer.tower.floor_20";
    const auto offer = [&] { return Provider().SeasonsCache().GetSeason(kind); };
    EXPECT_FALSE(offer());
    // Floor 20 is won when the player stands at 21.
    Reach(1, 21);
    AskForSomething();
    ASSERT_TRUE(game_.Until([&] { return offer() != nullptr; }));
    // Collects the free first step. The score is read right after it without waiting, so the
    // client has to raise it by itself.
    Provider().SeasonsClient().CollectRewards(kind, {}, {});
    EXPECT_EQ(offer()->Score, 1u);
    // The second step has nothing to collect but a product to buy. The server makes it and answers
    // with its id.
    const auto product = game_.Wait(Provider().SeasonsClient().TryCreateSeasonStoreProduct(kind, false, 1, {}));
    ASSERT_TRUE(product);
    // The purchase goes through the store, so the store has to learn of the new product first.
    EXPECT_TRUE(game_.Wait(Provider().StoreClient().RefreshStore(true)));
    Provider().StoreClient().BuyProduct(product.Data, {}, {});
    EXPECT_TRUE(game_.Settle(*player_));
    // Buying the product pays one point of the season. Asking the server again shows that the
    // point is counted there too.
    EXPECT_TRUE(game_.Wait(Provider().SeasonsClient().Refresh(engine::CancellationToken())));
    EXPECT_EQ(offer()->Score, 2u);

    // One second past the hour, both the offer and the product made for it are gone. The seasons
    // and the store are refreshed one by one, since they come from different clients.
    game_.Advance(3601);
    EXPECT_TRUE(game_.Wait(Provider().SeasonsClient().Refresh(engine::CancellationToken())));
    EXPECT_FALSE(offer());
    EXPECT_TRUE(game_.Wait(Provider().StoreClient().RefreshStore(true)));
    EXPECT_FALSE(Provider().StoreCache().GetProduct(product.Data));
}

// The picks are all index 1. The second price is 7 soft, and the second entry of the slots offers
// a choice of 1 or 2 hard, of which the second is taken. So the player pays 7 soft and gains 2
// hard, and the listed price of 100 hard isn't touched.
TEST_F(StoreNews, ADealCostsAndGivesWhatWasChosen) {
    Reach(1, 4);
    AskForSomething();
    ASSERT_TRUE(Gets("deal"));
    const std::int64_t hard = Provider().CurrenciesCache().Hard();
    const std::int64_t soft = Provider().CurrenciesCache().Soft();
    std::string failure;
    Provider().StoreClient().CustomizeBundle("deal", {1}, 1, {},
                                             metagame::Unguarded([&](const std::string& code) { failure = code; }));
    // The choice has to reach the server before the purchase, which names nothing but the product.
    EXPECT_TRUE(game_.Settle(*player_));
    Provider().StoreClient().BuyProduct("deal", {},
                                        metagame::Unguarded([&](const std::string& text) { failure = text; }));
    // The balances are read before the game settles, so the client books the chosen price and
    // contents at once.
    EXPECT_EQ(Provider().CurrenciesCache().Hard(), hard + 2);
    EXPECT_EQ(Provider().CurrenciesCache().Soft(), soft - 7);
    EXPECT_TRUE(game_.Settle(*player_));
    // Both callbacks write into this one text, so it is checked only after the last answer is in.
    EXPECT_EQ(failure, "");
}

// The same content and player, but with rounds of 20 milliseconds, so the server gets to tell news
// on its own.
struct StoreNewsOnRounds : StoreNews {
    StoreNewsOnRounds() : StoreNews(20) {}
};

TEST_F(StoreNewsOnRounds, ReachWhoAsksForNothing) {
    // Asks the cache anew each time, since the season may be replaced by a later one while the
    // test waits.
    const auto season = [&] { return Provider().SeasonsCache().GetSeason("season_gauntlet_pass"); };
    const std::int64_t end = season()->EndsAt;
    const std::int64_t renewal = Provider().StoreCache().GetStoreOffer("main_store").UnixRefreshAt;
    // A day is longer than the season's 3600 seconds and as long as the main store's renewal, so
    // both have to start over.
    game_.Advance(86400);
    // No request is made here. Both later times have to show in the caches through the server's
    // rounds alone.
    EXPECT_TRUE(game_.Until([&] {
        return season()->EndsAt > end && Provider().StoreCache().GetStoreOffer("main_store").UnixRefreshAt > renewal;
    }));
}

}  // namespace
