/*
 * Spends the quiet part of a visit. Some steps run a named action through Visit::Do, others call
 * the metagame clients directly and settle the visit afterwards, so that the next step reads
 * caches that the answers have already changed. Friends, guild and store are passed over while
 * their feature is closed. DoChores takes income first, then gifts and the guild; the shop comes
 * last and can spend what the earlier steps brought in.
 */
#include "chores.h"

#include <algorithm>

#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/rewards/rewards_output.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/economy/store/metagame_store_client.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/progression/timer/metagame_timer_cache.h"
#include "metagame/social/friends/friends.h"
#include "metagame/social/friends/metagame_friends_client.h"
#include "metagame/social/friends/metagame_friends_config.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "metagame/social/guild/metagame_guild_client.h"

namespace bot {

namespace {

// The answer arrives through a callback that writes to the local pointer, so Settle has to come
// before the return. Without an answer the caller gets the empty object made here, not null.
std::shared_ptr<metagame::Friends> GetFriends(Visit& visit) {
    auto friends = std::make_shared<metagame::Friends>();
    visit->FriendsClient().GetFriends(metagame::Unguarded([&](const auto& all) { friends = all; }), {});
    visit.Settle();
    return friends;
}

void ExchangeGifts(Visit& visit) {
    if (!visit->FeatureFlagCache().IsFriendsUnlocked()) return;
    auto& client = visit->FriendsClient();
    if (GetFriends(visit)->FriendList.empty()) {
        const auto befriend = metagame::Unguarded([&](const metagame::FriendList& found) {
            for (const auto& club : found) client.RequestFriendship(club->PlayerId, {}, {});
        });
        client.SearchPlayersByName("", befriend, {});
        visit.Settle();
    }
    // Read afresh, since the requests above may have led to friendships that the first list lacks.
    const auto friends = GetFriends(visit);
    const auto& rules = visit->ConfigCache().FriendsConfig();
    std::int32_t collected = 0;
    std::int32_t sent = 0;
    for (const auto& club : friends->FriendList) {
        collected += friends->CanReceiveFrom(*club, rules.ReceiveGiftsDailyLimit);
        sent += friends->CanSentTo(*club, rules.SendGiftsDailyLimit);
    }
    // One request carries both counts; when nobody can give or be given to, none is sent.
    if (collected + sent > 0) client.SendAndCollectGift(collected, sent, {}, {});
    visit.Settle();
}

// Leaves quietly when the request fails or recommends nothing. The client is held by reference
// across the waits, so it has to outlive the task.
engine::Task<> JoinFirstGuild(metagame::MetagameGuildClient& client) {
    auto asking = client.GetRecommendedGuilds(1);
    const auto guilds = co_await asking;
    if (!guilds || guilds.Data.empty()) co_return;
    auto joining = client.JoinGuild(guilds.Data.front());
    co_await joining;
    auto refreshing = client.RefreshGuild();
    co_await refreshing;
}

void Shop(Visit& visit) {
    if (!visit->FeatureFlagCache().IsStoreEnabled()) return;
    const auto isWanted = [&](const auto& product) {
        // Each price has to pass, so one part in gold rules a product out. A product without a
        // price passes as well.
        const auto canSpare = [&](const auto& price) {
            return price.Type != "hard" && price.Type != "soft" &&
                   visit->CurrenciesCache().GetCurrencyAmount(price.Type) >= price.Amount;
        };
        return !product->IsIap() && metagame::HasAvailability(*product, visit->SafeClock().Now()) &&
               (!product->IsSupplyLimited || product->Supply > 0) &&
               visit->FeatureFlagCache().IsStoreSectionEnabled(product->SectionId) &&
               std::ranges::all_of(product->Price.Currencies, canSpare);
    };
    // Picks anew after each purchase, because balance and supply have changed. The cap ends the
    // loop when a product stays wanted, as a free one may.
    for (int most = 20; most > 0; --most) {
        const auto product = (*visit).Pick(visit->StoreCache().GetAllProducts(), isWanted);
        if (!product) return;
        visit->StoreClient().BuyProduct((*product)->Id, {}, (*visit).Failure());
        visit.Settle();
    }
}

}  // namespace

void DoChores(Visit& visit) {
    visit.Do("collect idle rewards");
    // The free one.
    if (visit->TimerCache().FastRewardUses() == 0) visit.Do("collect fast rewards");
    // The actions pick by chance, and may pick what can't be done.
    for (int tries = 0; tries < 4; ++tries) visit.Do("collect bounties");
    // A false result is ignored here, where Repeat would stop at the first one.
    for (int tries = 0; tries < 10; ++tries) visit.Do("send heroes on a bounty");
    ExchangeGifts(visit);
    if (visit->FeatureFlagCache().IsGuildEnabled() && !visit->GuildCache().HasGuild()) {
        const engine::Task<> joining = JoinFirstGuild(visit->GuildClient());
        (*visit).Await([joining] { return joining.IsDone(); });
        visit.Settle();
    }
    Shop(visit);
}

void CollectPrizes(Visit& visit) {
    // The names have to match those of the actions to the letter: Visit::Do throws on an unknown
    // one.
    for (const char* action :
         {"collect missions", "collect the prize of a group of missions", "collect a quest's prizes",
          "collect an event's rewards", "collect a season's rewards", "claim all mail", "use time consumables",
          "open a currency", "collect a portrait's prizes"}) {
        visit.Repeat(action);
    }
}

}  // namespace bot
