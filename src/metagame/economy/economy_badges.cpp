/*
 * Decides, from the caches, the clock and the record of what the player has seen, whether
 * something in the economy should show a badge. The methods keep no result and change nothing, so
 * an answer holds only for the state at the time of the call. Broad questions are built on narrow
 * ones: store sections rest on the test for free products, passes and events on the season tests.
 * Checks for an event look it up among the available ones first. In several methods the order of
 * the early returns sets the priority, since a prize may override a reminder already seen today.
 */
#include "metagame/economy/economy_badges.h"

#include <algorithm>
#include <optional>

#include "foundation/storage/local_persistence_player.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/monthly_cards/metagame_monthly_card_cache.h"
#include "metagame/economy/premium/metagame_premium_cache.h"
#include "metagame/economy/premium/metagame_purchase_gift_cache.h"
#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/economy/seasons/season_kinds.h"
#include "metagame/economy/store/metagame_advancement_rewards_config.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/economy/store/store_product.h"
#include "metagame/framework/badges/custom_flags_helper.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "metagame/progression/progression_badges.h"
#include "metagame/progression/quests/quests.h"
#include "metagame/progression/stages/campaign_place.h"

namespace metagame {

namespace {

// Compared with >= wherever it is used: 59 shards give no badge, 60 do.
constexpr std::int64_t ShardsForHero = 60;

// Of those that run for the player and are open to them.
std::optional<PlayerEvent> FindAvailableEvent(const MetagameProvider& provider, std::string_view eventKey) {
    const auto events = provider.PlayerEventsCache().GetAvailableEvents(provider.SafeClock().Now(), false);
    const PlayerEvent* event = TryGetEventByKey(events, eventKey);
    // Returned by value, so the caller doesn't depend on the local list that was searched.
    return event ? std::optional(*event) : std::nullopt;
}

// Dereferences the product without a test, so null has to be ruled out before, as
// IsFreeStoreProduct does. A free product with no supplies left doesn't count.
bool IsFreeAndLeft(const modules::store::ProductRef& product) {
    return HasSupplies(*product) && IsFree(*product);
}

}  // namespace

bool EconomyBadges::WasSeenToday(std::string_view id) const {
    return provider_.SafeClock().IsToday(provider_.LocalPersistence().GetUnixSeen(id));
}

bool EconomyBadges::GetItemBadgeStatus(std::string_view currency) const {
    const std::int64_t amount = provider_.CurrenciesCache().GetCurrencyAmount(currency);
    const bool isEliteCard = Currencies::IsSummonCard(currency) && currency.starts_with("currency_summon_card_elite_");
    // The conditional binds last: one elite card is enough, while everything else must be a shard
    // and reach the threshold. A currency that is neither gives false, however much of it there
    // is.
    return isEliteCard ? amount >= 1 : Currencies::IsShard(currency) && amount >= ShardsForHero;
}

bool EconomyBadges::HasImportantStuffInBag(const MetagameProvider& provider) {
    // Each currency is measured by itself, so 40 shards of one type and 30 of another don't add up
    // to a hero. Elite summon cards are not considered here.
    return std::ranges::any_of(provider.CurrenciesCache().GetAllCurrencies(), [](const Currency& currency) {
        return Currencies::IsShard(currency.Type()) && currency.Amount() >= ShardsForHero;
    });
}

bool EconomyBadges::HasBagNotification() const {
    return !custom_.HasSeenBagNotification() && HasImportantStuffInBag(provider_);
}

bool EconomyBadges::IsFreeStoreProduct(std::string_view productId) const {
    const auto product = provider_.StoreCache().GetProduct(productId);
    return product && IsFreeAndLeft(product);
}

bool EconomyBadges::HasAnyFreeProduct(const std::string& sectionId) const {
    return std::ranges::any_of(provider_.StoreCache().GetProductsBySectionId(sectionId), IsFreeAndLeft);
}

bool EconomyBadges::HasFreeStoreProductOnSection(const std::string& sectionId) const {
    // An empty section never calls, not even one that was never looked at. Once the tab was seen,
    // only a free product that is left keeps the badge on.
    return provider_.StoreCache().HasAnyProductOnSectionId(sectionId) &&
           (!provider_.LocalPersistence().GetOfferTabSeen(sectionId) || HasAnyFreeProduct(sectionId));
}

bool EconomyBadges::CanClaimPurchaseGift(std::string_view key) const {
    const PurchaseGift* gift = provider_.PurchaseGiftCache().FindPurchaseGift(key);
    // This branch takes in the missing gift as well as the default one, hence the second null
    // test. The default gift calls only while it can be claimed.
    if (!gift || key == "default") return gift && gift->CanClaim;
    // Other gifts also call before they can be claimed, until their own tab was seen. A claimed
    // gift stays quiet even if its tab never was.
    return !gift->HasClaimed() &&
           (gift->CanClaim || !provider_.LocalPersistence().GetViewSeen("PurchaseGiftTabView." + gift->Key));
}

bool EconomyBadges::HasOtherGiftToClaim() const {
    return std::ranges::any_of(provider_.PurchaseGiftCache().PurchaseGifts(), [&](const PurchaseGift& gift) {
        // Goes back through the lookup by key, so that the rules for a single gift stay in one
        // place.
        return gift.Key != "default" && CanClaimPurchaseGift(gift.Key);
    });
}

bool EconomyBadges::HasAdvancementRewardsToCollect() const {
    constexpr std::string_view kind = "advancement_rewards";
    // An unseen tab calls before ownership is checked, so players without the premium get the
    // badge once too.
    if (!provider_.LocalPersistence().GetOfferTabSeen(kind)) return true;
    if (provider_.PremiumCache().GetPremiumAmount(kind) < 1) return false;
    const auto& rewards = provider_.ConfigCache().AdvancementRewardsConfig().Rewards;
    const std::int64_t next = provider_.PremiumCache().GetPremiumPrizeProgress(kind);
    // The progress is the index of the next reward, so with 5 rewards a progress of 5 means that
    // all are collected. The range test must come before the access. The chapter has to be passed,
    // not just reached: a reward of chapter 3 is due from chapter 4 on, the same rule as in
    // CollectAdvancementRewards.
    return next >= 0 && next < std::ssize(rewards) &&
           rewards[static_cast<std::size_t>(next)].Chapter < GetCampaignPlace(provider_).Chapter;
}

bool EconomyBadges::HasLimitedOffersNotification() const {
    return !custom_.HasOpenedView("limited_offers") && HasFreeStoreProductOnSection("limited_offers");
}

bool EconomyBadges::HasContextualDeal() const {
    // Any supply in the section will do here; the deal needn't be free.
    return !custom_.HasViewedContextualDeal() && provider_.StoreCache().HasAnySupplyOnSection("contextual_deals");
}

bool EconomyBadges::HasMonthlyCardDailyRewards(std::string_view cardKey) const {
    return provider_.MonthlyCardCache().HasDailyRewardToCollect(cardKey);
}

bool EconomyBadges::HasAnyMonthlyCardDailyRewards() const {
    return !provider_.LocalPersistence().GetOfferTabSeen("monthly_cards") ||
           HasMonthlyCardDailyRewards(MonthlyCard::Standard) || HasMonthlyCardDailyRewards(MonthlyCard::Deluxe);
}

bool EconomyBadges::HasSeasonPendingDot(const std::string& kind, std::int32_t lastDays) const {
    SeasonRef season = provider_.SeasonsCache().GetSeason(kind);
    if (!season) {
        // No season has exactly this kind, so it is tried as a prefix, and the first active match
        // stands for all of them.
        const auto active = provider_.SeasonsCache().GetActiveSeasonsWithKindPrefix(kind);
        if (active.empty()) return false;
        season = active.front();
    }
    // An ended season is dropped even with prizes uncollected. The second of EndsAt itself still
    // counts as running.
    if (season->EndsAt < provider_.SafeClock().Now()) return false;
    // Stands before the daily check on purpose: a prize keeps calling although the season was
    // already seen today, while the reminders below rest until tomorrow.
    if (season->HasPrizeToCollect(provider_.PlayerCache().VipLevel())) return true;
    if (WasSeenToday(SeasonKinds::GetUnixSeenKey(season->Kind))) return false;
    // All free rewards are taken and the premium ones are still locked, so this reminds of the
    // purchase, whatever time is left.
    if (!season->Premium && season->HasPremiumRewards() && season->HasCollectedAllNonPremiumRewards()) return true;
    const std::int64_t lastMidnight = foundation::SafeClock::Midnight(season->EndsAt);
    // Both sides are midnights, so the reminder starts with a new day and not at the hour at which
    // the season ends. With lastDays at 7, a season that ends at any time on the 20th calls from
    // the 13th on.
    return lastMidnight - provider_.SafeClock().SameDayMidnight() <= std::int64_t{lastDays} * foundation::SecondsPerDay;
}

bool EconomyBadges::HasGauntletPassPendingDot() const {
    // The unseen tab is tested first and calls by itself, whether or not a season of this kind is
    // found.
    return !provider_.LocalPersistence().GetOfferTabSeen("gauntlet_pass") ||
           HasSeasonPendingDot(std::string(SeasonKinds::GauntletPass), 7);
}

bool EconomyBadges::HasSeasonHeroExpPassPendingDot() const {
    return !provider_.LocalPersistence().GetOfferTabSeen("season_heroexp_pass") ||
           HasSeasonPendingDot(std::string(SeasonKinds::HeroExpPass), 7);
}

// Prizes only: the daily and last-days reminders of HasSeasonPendingDot have no part in this.
bool EconomyBadges::HasPrize(const PlayerSeason& season) const {
    return season.EndsAt >= provider_.SafeClock().Now() && season.HasPrizeToCollect(provider_.PlayerCache().VipLevel());
}

bool EconomyBadges::HasPackOfferSeasonNotification(std::string_view kind) const {
    return std::ranges::any_of(provider_.SeasonsCache().GetPackOfferSeasons(), [&](const SeasonRef& season) {
        // What comes next may be for sale, and no prize.
        const auto& lane = season->Config.Rewards.BasicRewards.FreeLane.Entries();
        // The score serves as index of the next free entry: a score of 2 looks at the third one. A
        // score at the end of the lane has nothing left to show, and this test must precede the
        // access after it.
        return (kind.empty() || kind == season->Kind) && HasPrize(*season) && season->Score < lane.size() &&
               !lane[season->Score].HasProduct();
    });
}

bool EconomyBadges::HasGameEventSeasonNotification(const std::string& eventKey) const {
    const auto event = FindAvailableEvent(provider_, eventKey);
    if (!event) return false;
    const ProgressionBadges progression(provider_, custom_);
    if (progression.HasGameEventNotification(eventKey, EventNotificationFrequency::Once)) return true;
    const bool isBundle = event->Kind() == PlayerEvents::Kind::HeroGrowthBundles;
    // The season of a bundle goes by a tier kind derived from the event key; for other events the
    // event key is itself the season's kind.
    return HasSeasonPendingDot(isBundle ? SeasonKinds::GetHeroGrowthBundleTierKind(eventKey) : eventKey, 3);
}

bool EconomyBadges::AdvancedShips() const {
    const auto events = provider_.PlayerEventsCache().GetAvailableEvents(provider_.SafeClock().Now(), false);
    return std::ranges::any_of(events, [&](const PlayerEvent& event) {
        return event.Kind() == PlayerEvents::Kind::HeroGrowthBundles && HasGameEventSeasonNotification(event.Key);
    });
}

bool EconomyBadges::HasEventSideBarNotification() const {
    const auto events = provider_.PlayerEventsCache().GetAvailableEvents(provider_.SafeClock().Now(), false);
    // Takes the first event of this kind; further ones would not be asked.
    const auto event = std::ranges::find_if(
        events, [](const PlayerEvent& each) { return each.Kind() == PlayerEvents::Kind::KingsRoad; });
    return event != events.end() &&
           (HasKingsRoadViewNotification(event->Key) || HasKingsRoadHailToTheKingViewNotification(event->Key));
}

bool EconomyBadges::HasKingsRoadViewNotification(const std::string& eventKey) const {
    if (!FindAvailableEvent(provider_, eventKey)) return false;
    const ProgressionBadges progression(provider_, custom_);
    if (progression.HasGameEventNotification(eventKey, EventNotificationFrequency::Once)) return true;
    const SeasonRef season = provider_.SeasonsCache().GetSeason(eventKey);
    // Season and event share the key. An event without a season is no error and just gives no
    // badge.
    return season && HasPrize(*season);
}

bool EconomyBadges::HasKingsRoadHailToTheKingViewNotification(const std::string& eventKey) const {
    const auto event = FindAvailableEvent(provider_, eventKey);
    // One reading of the clock serves both timers, so they are judged at the same moment.
    const std::int64_t now = provider_.SafeClock().Now();
    // The coins no longer drop and can still be spent.
    if (!event || event->GetEventEndTimer(now) <= 0 || event->GetDropEndTimer(now) != 0) return false;
    if (WasSeenToday("EventKingsRoadHailToTheKingView")) return false;
    const std::int64_t coins = provider_.CurrenciesCache().GetCurrencyAmount(Currencies::KingsRoadCoin);
    return std::ranges::any_of(provider_.StoreCache().GetProductsBySectionId("kings_road"), [&](const auto& product) {
        // The test for an empty price list protects the call to front() below.
        if (product->IsIap() || product->Price.Currencies.empty()) return false;
        const std::int64_t price = product->Price.Currencies.front().Amount;
        // Something costing 1 doesn't call, however many coins there are. With 50 coins a price of
        // 50 counts and 51 does not.
        return price >= 2 && price <= coins;
    });
}

}  // namespace metagame
