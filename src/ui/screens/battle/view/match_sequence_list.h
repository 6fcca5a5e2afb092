#pragma once

#include <optional>
#include <vector>

#include "engine/ui/widget.h"
#include "foundation/ui/smart_text.h"
#include "metagame/progression/match/match_result.h"
#include "ui/framework/forward.h"

namespace ui {

// One battle of a row, and the line to the next.
class NextMatchNode final : public Widget {
public:
    enum class State { CurrentMatch, NotPlayed, Victory, Defeat };

    Ref<Node> connectionLineNonComplete, connectionLineComplete;
    Ref<foundation::SmartText> scoreLabel;
    std::vector<Ref<Node>> states;  // in the order of State

    void SetState(State state, bool hasNext);
};

// Between two battles of a row: which were won or lost, and which comes next.
class MatchSequenceList final : public Widget {
public:
    using Scores = std::vector<std::optional<metagame::MatchResult::MatchScore>>;

    std::vector<Ref<Node>> lines;
    Ref<Label> winsLabel, lossesLabel;
    int maxPerLine = 4;

    void Setup(const Scores& allMatchesScores);

private:
    std::vector<Ref<NextMatchNode>> nodes_;
};

}  // namespace ui
