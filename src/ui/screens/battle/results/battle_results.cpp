/*
 * Prepares what a results screen shows: the home team with its damage, the best hero, the
 * missions, the score text and the steps of a counting total. Of bundles a match with its outcome,
 * and GetHomeTeam then joins the match's heroes to the damage found under their keys.
 */
#include "ui/screens/battle/results/battle_results.h"

#include <fmt/format.h>

#include <algorithm>

namespace ui {

BattleResults BattleResults::Of(std::shared_ptr<const battle::Match> match, Stages stageConfigs,
                                metagame::MatchResult result, Damages stats) {
    BattleResults results;
    // What is read from the match and the stages must be read before both are moved away below.
    results.MatchId = match->MatchId.value_or("");
    results.StageCode = stageConfigs.empty() ? "" : stageConfigs.front().StageCode();
    results.HomeClub = match->HomeClub;
    results.VisitorClub = match->VisitorClub;
    results.StageConfigs = std::move(stageConfigs);
    results.Match = std::move(match);
    results.MatchResult = std::move(result);
    results.Stats = std::move(stats);
    return results;
}

std::int64_t DamageOf(const BattleResults::Damages& stats, const std::string& heroKey) {
    const std::int64_t* damage = stats.Find(heroKey);
    return damage ? *damage : 0;
}

ResultTeam GetHomeTeam(const BattleResults& results) {
    ResultTeam team;
    if (!results.Match->HomeHeroes) return team;
    for (const auto& hero : *results.Match->HomeHeroes) {
        // An empty place stays in the team, so that indices still match the squad's places.
        auto& place = team.emplace_back();
        if (!hero) continue;
        const std::string key = hero->HeroKey.value_or("");
        place = {key, hero->AssetKey.value_or(""), hero->Faction.value_or(""), hero->Level,
                 DamageOf(results.Stats, key)};
    }
    return team;
}

std::optional<std::size_t> FindMostDamaging(const ResultTeam& team) {
    std::optional<std::size_t> best;
    for (std::size_t i = 0; i < team.size(); ++i) {
        // Only a greater damage replaces the best: 50, 80, 80 gives index 1. Empty places don't
        // count.
        if (team[i] && (!best || team[i]->Damage > team[*best]->Damage)) best = i;
    }
    return best;
}

TrackedMissions ListMissions(TrackedMissions tracked) {
    using Mission = TrackedMissions::value_type;
    // Descending by the pair: a complete mission comes before an incomplete one, whatever their
    // progress, and equals keep their order.
    std::ranges::stable_sort(tracked, std::greater(),
                             [](const Mission& one) { return std::pair(one.IsComplete, one.Progress); });
    TrackedMissions listed;
    for (const Mission& one : tracked) {
        const bool isListed = std::ranges::count(listed, one.LocalizedMissionName, &Mission::LocalizedMissionName) > 0;
        // As the list is sorted, the entry kept for a name is its foremost one. Progress beyond
        // the milestone is left out, so 12 of 10 goes and 10 of 10 stays.
        if (one.Progress <= one.Milestone && !isListed) listed.push_back(one);
    }
    return listed;
}

std::string ToScoreLine(std::int64_t score, std::int64_t delta) {
    return fmt::format("{} <color={}>({:+})</color>", score, delta < 0 ? "#FFAEAE" : "#BCFFAE", delta);
}

std::int64_t CountOn(std::int64_t shown, std::int64_t target) {
    // A third of the way, at least 13, and never past the target: 0 to 100 goes 33, 55, 70, 83,
    // 96, 100. A target below the shown value is reached in one step.
    return shown + std::min(target - shown, std::max<std::int64_t>(13, (target - shown) / 3));
}

}  // namespace ui
