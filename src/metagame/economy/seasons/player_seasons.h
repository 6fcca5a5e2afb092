#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/ordered_map.h"
#include "metagame/economy/seasons/player_season.h"

namespace protos {
class DataSeasons;
}

namespace metagame {

using SeasonRef = std::shared_ptr<const PlayerSeason>;
using SeasonScores = base::OrderedMap<std::string, std::int64_t>;

// All seasons of a player, and how what they earn reaches them. The game and its server both follow these rules.
class PlayerSeasons {
public:
    PlayerSeasons() = default;
    // Throws for a season that makes no sense.
    explicit PlayerSeasons(const protos::DataSeasons& message);
    // Writes back what the following can change.
    void SaveTo(protos::DataSeasons& message) const;

    std::size_t Count() const { return seasons_.Size(); }
    // Null when there is none of exactly that kind.
    std::shared_ptr<PlayerSeason> Find(const std::string& kind) const;
    template <class Condition>
    std::vector<SeasonRef> Select(Condition&& condition) const {
        std::vector<SeasonRef> selected;
        for (const auto& [kind, season] : seasons_) {
            if (condition(*season)) selected.push_back(season);
        }
        return selected;
    }
    // Those whose score also grows by what the player earns of a currency.
    const std::vector<SeasonRef>& WithLinkedCurrency() const { return linked_; }

    // A key is a kind, or when no season has it the beginning of several.
    void EarnScore(const SeasonScores& scores);
    // Lifts lower scores. False when there was none.
    bool EarnMaxScore(const SeasonScores& scores);
    // Unlocks the premium lane; by the beginning of a kind only where the season is running.
    void EarnPremium(const std::string& key, std::int64_t now);

private:
    base::OrderedMap<std::string, std::shared_ptr<PlayerSeason>> seasons_;
    std::vector<SeasonRef> linked_;
};

}  // namespace metagame
