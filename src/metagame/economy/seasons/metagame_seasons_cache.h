#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "metagame/economy/seasons/player_seasons.h"
#include "metagame/framework/metagame_cache.h"
#include "metagame/progression/refresh_wait.h"

namespace metagame {

// The player's seasons: passes, growth bundles, pack offers… The server tells them after the log-in.
class MetagameSeasonsCache final : public MetagameCache {
public:
    explicit MetagameSeasonsCache(MetagameProvider& provider);

    std::size_t Count() const override { return seasons_.Count(); }
    void Dispose() override { refreshWait_.Reset(); }
    // Throws, and keeps the seasons that were there, when one makes no sense.
    void UpdateCache(const protos::DataSeasons& seasons);

    // Null when there is none of exactly that kind.
    SeasonRef GetSeason(const std::string& kind) const { return seasons_.Find(kind); }
    std::vector<SeasonRef> GetAllSeasons() const;
    std::vector<SeasonRef> GetPackOfferSeasons() const;
    std::vector<SeasonRef> GetActiveSeasonsWithKindPrefix(std::string_view prefix) const;
    bool HasActiveSeasonWithKindPrefix(std::string_view prefix) const {
        return !GetActiveSeasonsWithKindPrefix(prefix).empty();
    }
    // Those whose score also grows by what the player earns of a currency.
    const std::vector<SeasonRef>& GetSeasonsWithLinkedCurrencies() const { return seasons_.WithLinkedCurrency(); }

    // By kind, or by what several kinds begin with (see PlayerSeasons).
    void EarnScore(const SeasonScores& scores);
    void EarnMaxScore(const SeasonScores& scores);
    void EarnPremium(const std::string& kind);
    // What the score has unlocked, counted as collected from now on. Throws std::out_of_range for a season that isn't
    // there.
    std::vector<Reward> OptCollectRewards(const std::string& kind);
    // The product that sells an entry of a lane has been made. Nothing happens when the entry is gone.
    void SetProductId(const std::string& kind, bool isPremiumLane, std::int32_t index, const std::string& productId);

    // Whether the season is missing or over, so that the server may know a newer one.
    bool ShouldRefresh(const std::string& kind) const;
    // An answer with seasons is on its way.
    bool IsRefreshing() const { return isRefreshing_; }
    void SetIsRefreshing(bool isRefreshing) { isRefreshing_ = isRefreshing; }

private:
    void WaitForNextEnd();

    PlayerSeasons seasons_;
    RefreshWait refreshWait_;
    bool isRefreshing_ = false;
};

}  // namespace metagame
