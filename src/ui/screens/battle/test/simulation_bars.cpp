/*
 * Counts how often each outcome occurs in a run of battles and draws the counts as bars. Either
 * function makes a Spread, and Setup draws it in the order it arrives, so any sorting has to
 * happen before.
 */
#include "ui/screens/battle/test/simulation_bars.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>

#include "engine/views/element.h"

namespace ui {

ELEMENT(SimulationBar, Widget, bar, countLabel, label)
ELEMENT(SimulationBars, Widget, list)

Spread GetScoreDiffs(const SimulationScores& scores) {
    // Keyed by number to sort by value: as text, "+10" would come before "+2".
    std::map<std::int64_t, int> counts;
    for (const auto& [home, visitor] : scores) ++counts[home - visitor];
    Spread spread;
    for (const auto& [difference, count] : counts) spread.emplace_back(fmt::format("{:+}", difference), count);
    return spread;
}

Spread GetScoreAggregation(const SimulationScores& scores) {
    std::map<std::string, int> counts;
    for (const auto& [home, visitor] : scores) ++counts[fmt::format("{}x{}", home, visitor)];
    Spread spread(counts.begin(), counts.end());
    // Being stable, it leaves results with equal counts in the map's text order.
    std::ranges::stable_sort(spread, {}, &Spread::value_type::second);
    return spread;
}

void SimulationBars::Setup(Spread spread) {
    // Starting at 1 keeps the divisor above zero. With counts of 2 and 8, the bars reach 0.25 and
    // 1 of the height.
    int most = 1;
    for (const auto& [value, count] : spread) most = std::max(most, count);
    list->Show<SimulationBar>(static_cast<int>(spread.size()), [spread, most](SimulationBar& cell, int index) {
        const auto& [value, count] = spread[static_cast<std::size_t>(index)];
        cell.bar->SetAnchors({0, 0}, {1, static_cast<float>(count) / static_cast<float>(most)});
        cell.countLabel->SetText(std::to_string(count));
        cell.label->SetText(value);
    });
}

}  // namespace ui
