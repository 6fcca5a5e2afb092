/*
 * Brings a client's caches up to date by asking each area whether its data is due. Calls without
 * co_await are only started here; the others run one after another, so the returned task can be
 * done while some of the former are still open. The provider is held by reference and has to
 * outlive the task.
 */
#include "bot/refresh.h"

#include <algorithm>

#include "foundation/time/safe_clock.h"
#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/economy/seasons/metagame_seasons_client.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/economy/store/metagame_store_client.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/heroes/summon/metagame_faction_summon_cache.h"
#include "metagame/heroes/summon/metagame_faction_summon_client.h"
#include "metagame/progression/bounties/metagame_bounty_cache.h"
#include "metagame/progression/bounties/metagame_bounty_client.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_cache.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_client.h"
#include "metagame/progression/towers/metagame_tower_faction_client.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "metagame/social/guild/metagame_guild_client.h"
#include "metagame/social/mailbox/metagame_mailbox_client.h"

namespace bot {

engine::Task<> RefreshAsScreensDo(metagame::MetagameProvider& provider) {
    // Read once, so the store at the end is judged by the time at which the refresh began, however
    // long the calls before it took.
    const auto now = provider.SafeClock().Now();
    if (provider.BountyCache().ShouldRefresh()) provider.BountyClient().GetBounties({}, {});
    if (now >= provider.FactionSummonCache().UnixRefreshAt()) provider.FactionSummonClient().GetFactionSummon();
    const auto seasons = provider.SeasonsCache().GetAllSeasons();
    // One outdated season is enough, and a single call then serves them all.
    if (std::ranges::any_of(seasons,
                            [&](const auto& season) { return provider.SeasonsCache().ShouldRefresh(season->Kind); })) {
        provider.SeasonsClient().Refresh({}, {});
    }
    if (provider.MailboxCache().ShouldUpdateMail()) provider.MailboxClient().GetAllValid({}, {});
    if (provider.FeatureFlagCache().IsGauntletEnabled() && provider.GauntletCache().ShouldRefresh()) {
        co_await provider.GauntletClient().RefreshGauntlet();
    }
    co_await provider.TowerFactionClient().RefreshFactionTowers();
    if (provider.GuildCache().HasGuild()) co_await provider.GuildClient().RefreshGuildBossMatches();
    const auto& offers = provider.ConfigCache().StoreConfig().Offers;
    // An offer whose time is exactly now counts as old. With 100 as now, times of 150 and 100 give
    // true, 150 and 101 give false. The store is asked in both cases; the flag only tells which.
    const bool isStoreOld = std::ranges::any_of(
        offers, [&](const auto& offer) { return provider.StoreCache().GetStoreOffer(offer.Id).UnixRefreshAt <= now; });
    co_await provider.StoreClient().RefreshStore(isStoreOld);
}

}  // namespace bot
