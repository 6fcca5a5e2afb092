/*
 * Keeps the player's seasons and tells observers about changes. UpdateCache() replaces all seasons
 * and sets the wait for their ends anew; the Earn methods, OptCollectRewards() and SetProductId()
 * alter the seasons that are there. When the wait is over, the seasons client is asked to refresh.
 */
#include "metagame/economy/seasons/metagame_seasons_cache.h"

#include <stdexcept>

#include "foundation/time/safe_clock.h"
#include "metagame/economy/seasons/metagame_seasons_client.h"
#include "metagame/economy/seasons/season_kinds.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"

namespace metagame {

MetagameSeasonsCache::MetagameSeasonsCache(MetagameProvider& provider)
    : MetagameCache(provider), refreshWait_(provider.SafeClock(), RefreshWait::Fires::At) {}

void MetagameSeasonsCache::UpdateCache(const protos::DataSeasons& seasons) {
    // The new seasons are built before the old ones are replaced, so a throw leaves seasons, wait
    // and observers untouched. The wait reads seasons_ and therefore has to come after this.
    seasons_ = PlayerSeasons(seasons);
    WaitForNextEnd();
    NotifyObservers();
}

// The server knows what follows when a season is over.
void MetagameSeasonsCache::WaitForNextEnd() {
    refreshWait_.Reset();
    for (const SeasonRef& season : GetAllSeasons()) {
        // A season that ends at 1000 is waited for until 1001, the first moment at which
        // ShouldRefresh() says yes. Seasons already over are left out, so that an answer which
        // still holds them doesn't set a wait for a time gone by.
        if (season->EndsAt >= Provider().SafeClock().Now()) refreshWait_.Add(season->EndsAt + 1);
    }
    refreshWait_.Run([this] { Provider().SeasonsClient().Refresh({}, {}); });
}

std::vector<SeasonRef> MetagameSeasonsCache::GetAllSeasons() const {
    return seasons_.Select([](const PlayerSeason&) { return true; });
}

std::vector<SeasonRef> MetagameSeasonsCache::GetPackOfferSeasons() const {
    return seasons_.Select([](const PlayerSeason& season) { return SeasonKinds::IsPackOfferKind(season.Kind); });
}

std::vector<SeasonRef> MetagameSeasonsCache::GetActiveSeasonsWithKindPrefix(std::string_view prefix) const {
    // Read once, so that all seasons are judged by the same moment. An empty prefix fits every
    // kind.
    const std::int64_t now = Provider().SafeClock().Now();
    return seasons_.Select(
        [=](const PlayerSeason& season) { return season.IsAvailable(now) && season.Kind.starts_with(prefix); });
}

void MetagameSeasonsCache::EarnScore(const SeasonScores& scores) {
    seasons_.EarnScore(scores);
    NotifyObservers();
}

void MetagameSeasonsCache::EarnMaxScore(const SeasonScores& scores) {
    // Unlike EarnScore(), this tells observers only if PlayerSeasons returns true.
    if (seasons_.EarnMaxScore(scores)) NotifyObservers();
}

void MetagameSeasonsCache::EarnPremium(const std::string& kind) {
    seasons_.EarnPremium(kind, Provider().SafeClock().Now());
    NotifyObservers();
}

std::vector<Reward> MetagameSeasonsCache::OptCollectRewards(const std::string& kind) {
    const auto season = seasons_.Find(kind);
    if (!season) throw std::out_of_range("There is no season " + kind);
    // Works on the cached season itself, so the steps count as collected before the server has
    // heard of it. The VIP level is the one at the time of this call.
    std::vector<Reward> rewards = season->CollectRewards(Provider().PlayerCache().VipLevel());
    // Also a step without rewards counts as collected.
    NotifyObservers();
    return rewards;
}

void MetagameSeasonsCache::SetProductId(const std::string& kind, bool isPremiumLane, std::int32_t index,
                                        const std::string& productId) {
    const auto season = seasons_.Find(kind);
    // Seasons may have been replaced by UpdateCache() by the time the product is made, so a
    // missing one is passed over here, while OptCollectRewards() throws.
    if (!season) return;
    RewardsLane& lanes = season->Config.Rewards.BasicRewards;
    (isPremiumLane ? lanes.PremiumLane : lanes.FreeLane).SetProductId(index, productId);
    NotifyObservers();
}

bool MetagameSeasonsCache::ShouldRefresh(const std::string& kind) const {
    const SeasonRef season = GetSeason(kind);
    return !season || season->EndsAt < Provider().SafeClock().Now();
}

}  // namespace metagame
