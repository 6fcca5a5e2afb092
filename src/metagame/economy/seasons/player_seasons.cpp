/*
 * Keeps a player's seasons by kind and spreads earned scores and premium unlocks over them. Keys
 * are matched against kinds, in full or as a beginning, and the matching seasons are changed in
 * place through shared pointers. The list of linked seasons points at the same objects, so it sees
 * those changes too. SaveTo carries them back into a message.
 */
#include "metagame/economy/seasons/player_seasons.h"

#include <algorithm>
#include <limits>

#include "protocol/data_season.pb.h"

namespace metagame {

PlayerSeasons::PlayerSeasons(const protos::DataSeasons& message) {
    for (const protos::PlayerSeason& season : message.seasons()) {
        seasons_[season.kind()] = std::make_shared<PlayerSeason>(season);
    }
    // Must follow the loop, as it selects from the seasons stored there. Linked currencies are not
    // looked at again later.
    linked_ = Select([](const PlayerSeason& season) { return !season.Config.LinkedCurrencyType.empty(); });
}

void PlayerSeasons::SaveTo(protos::DataSeasons& message) const {
    // Updates seasons that the message already has and adds none. One whose kind is unknown here
    // keeps its saved values.
    for (protos::PlayerSeason& saved : *message.mutable_seasons()) {
        const auto season = Find(saved.kind());
        if (!season) continue;
        saved.set_score(season->Score);
        saved.set_collectedrewardsindex(season->CollectedRewardsIndex);
        saved.set_collectedpremiumrewardsindex(season->CollectedPremiumRewardsIndex);
        saved.set_haspremium(season->Premium);
    }
}

std::shared_ptr<PlayerSeason> PlayerSeasons::Find(const std::string& kind) const {
    const auto* season = seasons_.Find(kind);
    return season ? *season : nullptr;
}

void PlayerSeasons::EarnScore(const SeasonScores& scores) {
    for (const auto& [key, amount] : scores) {
        // An exact kind takes the whole amount, and longer kinds that begin with it get nothing.
        if (const auto exact = Find(key)) {
            exact->AddScore(amount);
            continue;
        }
        for (const auto& [kind, season] : seasons_) {
            if (kind.starts_with(key)) season->AddScore(amount);
        }
    }
}

bool PlayerSeasons::EarnMaxScore(const SeasonScores& scores) {
    bool changed = false;
    for (const auto& [key, amount] : scores) {
        // Clamped before the cast, so a negative amount becomes 0 and lifts no score instead of
        // wrapping to a huge one. Unlike EarnScore, a key that is itself a kind also reaches
        // longer kinds.
        const auto score =
            static_cast<std::uint32_t>(std::clamp<std::int64_t>(amount, 0, std::numeric_limits<std::uint32_t>::max()));
        for (const auto& [kind, season] : seasons_) {
            if (!kind.starts_with(key) || season->Score >= score) continue;
            season->Score = score;
            changed = true;
        }
    }
    return changed;
}

void PlayerSeasons::EarnPremium(const std::string& key, std::int64_t now) {
    if (const auto exact = Find(key)) {
        exact->Premium = true;
        return;
    }
    for (const auto& [kind, season] : seasons_) {
        if (kind.starts_with(key) && season->IsAvailable(now)) season->Premium = true;
    }
}

}  // namespace metagame
