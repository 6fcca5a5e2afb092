#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "engine/ui/label.h"
#include "engine/ui/list_view.h"
#include "ui/framework/forward.h"

namespace ui {

// How often each value came out, in the order of the bars.
using Spread = std::vector<std::pair<std::string, int>>;
// The damage of the home team and of the visitors, for each battle.
using SimulationScores = std::vector<std::pair<std::int64_t, std::int64_t>>;

// "+12", "+0", "-7": the lowest first.
Spread GetScoreDiffs(const SimulationScores& scores);
// "1200x800": the rarest first.
Spread GetScoreAggregation(const SimulationScores& scores);

class SimulationBar final : public Widget {
public:
    Ref<RectTransform> bar;
    Ref<Label> countLabel, label;
};

// A chart that scrolls sideways.
class SimulationBars final : public Widget {
public:
    Ref<ListView> list;

    void Setup(Spread spread);
};

}  // namespace ui
