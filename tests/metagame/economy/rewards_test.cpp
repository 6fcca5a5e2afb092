/*
 * Checks how rewards reach a player's caches and how those caches are put right once the server
 * has answered. The fixture starts a local game, logs one player in and builds a reward applier on
 * that player's provider. A test applies rewards or sets balances, hands the applier what was
 * delivered next to what the server gave, and reads the result from the caches. The cases of one
 * test share that player, so expected values are mostly measured against a balance or count taken
 * just before.
 */
#include <gmock/gmock.h>

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/currencies/metagame_currencies_config.h"
#include "metagame/economy/premium/metagame_premium_cache.h"
#include "metagame/economy/rewards/reward_applier.h"
#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/economy/seasons/metagame_seasons_client.h"
#include "metagame/economy/seasons/season_items.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/config/metagame_player_level_config.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/portrait/metagame_portrait_cache.h"
#include "metagame/local_game.h"
#include "metagame/social/mailbox/metagame_mailbox_cache.h"
#include "protocol/data_season.pb.h"

namespace {

using metagame::Reward;
using Rewards = std::vector<Reward>;

class RewardsOfAPlayer : public testing::Test {
protected:
    // The members below are initialised before this body runs, so the player is already logged in
    // when the game settles.
    RewardsOfAPlayer() { EXPECT_TRUE(game_.Settle(*player_)); }

    testing::LocalGame game_;
    // The order of these members matters: the log-in needs game_, provider_ refers into the
    // player, and the applier is built on provider_. They are destroyed in the opposite order, so
    // the game outlives the player.
    std::unique_ptr<metagame::HeadlessPlayer> player_ = game_.LogIn();
    metagame::MetagameProvider& provider_ = player_->Provider();
    metagame::RewardApplier applier_{provider_};
};

// What was delivered and what was already mailed both count towards the promise. The last number
// counts the rewards that have to be mailed on top, not their amount: 7 of 10 pieces of gear leave
// one reward missing. Pieces are added up first, so 1 + 1 covers a promise of 2. Chests and
// monthly cards don't count as missing even when nothing came.
TEST_F(RewardsOfAPlayer, OnlyWhatIsMissingShowsInTheMailbox) {
    const Reward hard("currency", "hard", 1);
    const struct {
        const char* name;
        Rewards delivered, mailed, promised;
        std::size_t missing;
    } cases[] = {
        {"all there", {hard}, {}, {hard}, 0},
        {"a part", {Reward("gear", "g", 7)}, {}, {Reward("gear", "g", 10)}, 1},
        {"in pieces", {Reward("gear", "g", 1), Reward("gear", "g", 1)}, {}, {Reward("gear", "g", 2)}, 0},
        {"more than promised", {Reward("gear", "g", 3)}, {}, {Reward("gear", "g", 2)}, 0},
        {"another currency was mailed", {}, {hard}, {Reward("currency", "soft", 5)}, 1},
        {"the hero was mailed", {}, {Reward("hero", "h", 1)}, {Reward("hero", "h", 1)}, 0},
        {"what is never delivered", {}, {}, {Reward("chest", "c", 1), Reward("monthlycard", "m", 1)}, 0},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        // The mailbox keeps the mails of earlier cases, so only the growth is compared.
        const std::size_t before = provider_.MailboxCache().Count();
        const auto output = applier_.SyncMailedRewards({each.delivered, each.mailed}, each.promised);
        // The output lists the old mails together with the new ones.
        EXPECT_EQ(output.Mailed.size(), each.mailed.size() + each.missing);
        EXPECT_EQ(provider_.MailboxCache().Count(), before + each.missing);
    }
}

TEST_F(RewardsOfAPlayer, ReachTheirCaches) {
    // Two rewards of one premium key add up: 1 + 2 = 3.
    applier_.ApplyRewards({Reward("premium", "p", 1), Reward("premium", "p", 2)}, "Test", true);
    EXPECT_EQ(provider_.PremiumCache().GetPremiumAmount("p"), 3);

    const std::int64_t soft = provider_.CurrenciesCache().Soft();
    // The known currency stands first on purpose. If the amounts were booked one by one before the
    // unknown key threw, soft would have grown by 1, so the next check shows that a refused list
    // changes nothing.
    EXPECT_THROW(provider_.CurrenciesCache().EarnCurrencies({{"soft", 1}, {"unknown", 1}}, "Test"), std::out_of_range);
    EXPECT_EQ(provider_.CurrenciesCache().Soft(), soft);

    // A hero that was looked at isn't new again when the server has named it.
    const auto given = applier_.ApplyRewards({Reward("hero", "hero_fir_draco", 1)}, "Test", true);
    // Searches again on each call, because a sync may change the list or the hero. The result is
    // dereferenced without a check, so the key must belong to a hero the player owns.
    const auto find = [&](const std::string& key) {
        const auto& heroes = provider_.HeroCache().GetAllHeroes();
        return *std::ranges::find(heroes, key, [](const auto& hero) { return hero->HeroKey(); });
    };
    EXPECT_TRUE(find("hero_fir_draco")->IsNew());
    provider_.PortraitCache().OptMarkHeroSeen("hero_fir_draco");
    // The delivered hero carries no server id, while the server's answer does. The sync has to
    // match the two by hero and take over the id without marking the hero as new again.
    applier_.SyncRewards(given.Delivered, {Reward("hero", "hero_fir_draco", 1, metagame::TierType::E, "its-id")});
    EXPECT_EQ(find("hero_fir_draco")->Id(), "its-id");
    EXPECT_FALSE(find("hero_fir_draco")->IsNew());
}

TEST_F(RewardsOfAPlayer, GoWhenTheServerHasNotGivenThem) {
    metagame::MetagameCurrenciesCache& currencies = provider_.CurrenciesCache();
    const std::int64_t soft = currencies.Soft(), hard = currencies.Hard();
    // Applied before any answer: soft grows by 100 and hard by 5. The syncs that follow compare
    // this same delivery with different answers.
    const auto given =
        applier_.ApplyRewards({Reward("currency", "soft", 100), Reward("currency", "hard", 5)}, "", true);
    // The answer names 15 hard where 5 were delivered, and in another order. The surplus of 10
    // isn't booked by the sync.
    applier_.SyncRewards(given.Delivered, {Reward("currency", "hard", 15), Reward("currency", "soft", 100)});
    EXPECT_EQ(currencies.Hard(), hard + 5) << "new levels bring more than was known";
    // Only 60 of the 100 soft were given, so 40 are taken back. Hard isn't named at all, so its 5
    // go too.
    applier_.SyncRewards(given.Delivered, {Reward("currency", "soft", 60)});
    EXPECT_EQ(currencies.Soft(), soft + 60);
    EXPECT_EQ(currencies.Hard(), hard);
    // Leaves a balance of 1. The next sync wants 100 soft back, and the balance stops at 0 instead
    // of going below.
    currencies.SpendCurrency({"soft", currencies.Soft() - 1}, "");
    applier_.SyncRewards(given.Delivered, {Reward("currency", "hard", 5)});
    EXPECT_EQ(currencies.Soft(), 0) << "it was spent already";
    currencies.EarnCurrency({"soft", 80}, "");
    // Both pieces are taken back, 120 in all, from a balance of 80. Taking back just one of them
    // would leave 20.
    applier_.SyncRewards({Reward("currency", "soft", 60), Reward("currency", "soft", 60)}, {});
    EXPECT_EQ(currencies.Soft(), 0) << "it came in pieces";
}

TEST_F(RewardsOfAPlayer, ABalanceThatIsToldTwiceCountsOnce) {
    metagame::MetagameCurrenciesCache& currencies = provider_.CurrenciesCache();
    // A synced balance replaces the old one, so a repeated entry gives 700 and not 1400. A
    // currency that isn't in the list keeps its amount, as soft does in the second call.
    currencies.SyncPocketCurrencies({{"hard", 700}, {"soft", 5}, {"hard", 700}}, "");
    EXPECT_EQ(currencies.Hard(), 700);
    currencies.SyncPocketCurrencies({{"hard", 600}, {"hard", 600}}, "");
    EXPECT_EQ(currencies.Hard(), 600);
    EXPECT_EQ(currencies.Soft(), 5);
}

// Climbs two levels with room for only gems + 20 more in the purse, so the gems of both levels
// don't fit. The level-up info has to tell what was really taken, which is the room, whether the
// gems are worked out by the client or come in the server's answer.
TEST_F(RewardsOfAPlayer, ANewLevelTellsWhatAFullPurseHasTaken) {
    metagame::MetagameCurrenciesCache& currencies = provider_.CurrenciesCache();
    const auto& levels = provider_.ConfigCache().PlayerLevelConfig();
    const std::int64_t limit = provider_.ConfigCache().CurrenciesConfig().GetCurrencyConfig("hard").Limit;
    for (const bool isOptimistic : {true, false}) {
        SCOPED_TRACE(isOptimistic);
        // Both passes use one player, so the level-up of the pass before is marked as seen first.
        provider_.PlayerCache().MarkSeenLevelUp();
        const std::int64_t gems = levels.LevelUpReward.Amount, room = gems + 20;
        // Brings the balance to exactly limit - room, whatever it was before.
        currencies.EarnCurrency({"hard", limit - room - currencies.GetCurrencyAmount("hard")}, {});
        // The experience starts at 0 and is raised below by one until it lifts the player two
        // levels. That way the test holds for any level table.
        Rewards rewards = {Reward("profile", "exp", 0)};
        const std::int32_t level = levels.GetLevel(provider_.PlayerCache().Exp());
        while (levels.GetLevel(provider_.PlayerCache().Exp() + rewards[0].Amount) < level + 2) ++rewards[0].Amount;
        // The server's answer has the levels' gems in it.
        if (!isOptimistic) rewards.emplace_back("currency", "hard", 2 * gems);
        const auto output = applier_.ApplyRewards(rewards, "Test", isOptimistic);
        // The levels' gems aren't listed as delivered in either pass; only the experience is.
        EXPECT_EQ(output.Delivered.size(), 1u);
        EXPECT_EQ(provider_.PlayerCache().LevelUpInfo(), (metagame::PlayerLevelUpInfo{true, level, room}));
        // Empties the room again for the next pass.
        currencies.SpendCurrency({"hard", room}, {});
    }
}

TEST_F(RewardsOfAPlayer, SeasonsSurviveBadNewsAndBeingLookedAt) {
    metagame::MetagameSeasonsCache& seasons = provider_.SeasonsCache();
    const std::size_t count = seasons.Count();
    protos::DataSeasons broken;
    auto& entry = *broken.add_seasons()->mutable_config()->mutable_rewards()->mutable_basicrewards()->add_freelane();
    // This is neither a number nor "default", so reading the message throws. The list of seasons
    // has to stay as it was, which the count shows.
    entry.set_progress("soon");
    EXPECT_THROW(seasons.UpdateCache(broken), std::invalid_argument);
    EXPECT_EQ(seasons.Count(), count);

    const auto season = seasons.GetSeason("season_gauntlet_pass");
    // Reads the totals anew on each call. If adding up wrote into the season's own items, the
    // second list would be larger than the first.
    const auto amounts = [&] {
        std::vector<std::int64_t> list;
        for (const auto& item : metagame::GetAllPremiumItems(provider_, *season)) list.push_back(item->Amount());
        return list;
    };
    const auto first = amounts();
    EXPECT_EQ(amounts(), first) << "items are added up in copies";

    // A refusal doesn't keep the screens from asking again.
    game_.Server().Inject("metagame.seasonsHandler.refresh",
                          {.Kind = server::FaultKind::Fail, .Times = 1, .Code = "OXI-600"});
    // The injected fault strikes once and makes this refresh fail. The refreshing mark has to be
    // cleared on that path as well, or it would stay set after the failure.
    EXPECT_FALSE(game_.Wait(provider_.SeasonsClient().Refresh(engine::CancellationToken())));
    EXPECT_FALSE(seasons.IsRefreshing());
}

}  // namespace
