/*
 * Shows a row of matches as nodes joined by lines, with the count of wins and losses.
 * MatchSequenceList derives each node's state from the scores, and NextMatchNode switches its
 * icon, label and line to match. Nodes are created when first needed and used again by later
 * calls.
 */
#include "ui/screens/battle/view/match_sequence_list.h"

#include "engine/views/element.h"
#include "engine/views/views.h"

namespace ui {

ELEMENT(NextMatchNode, Widget, connectionLineNonComplete, connectionLineComplete, scoreLabel, states)
ELEMENT(MatchSequenceList, Widget, lines, winsLabel, lossesLabel, maxPerLine)

void NextMatchNode::SetState(State state, bool hasNext) {
    for (std::size_t i = 0; i < states.size(); ++i) states[i]->SetActive(i == static_cast<std::size_t>(state));
    const bool finished = state == State::Victory || state == State::Defeat;
    scoreLabel->SetKey(!finished ? "" : state == State::Victory ? "results_victory" : "results_defeat");
    connectionLineComplete->SetActive(hasNext && finished);
    connectionLineNonComplete->SetActive(hasNext && !finished);
}

void MatchSequenceList::Setup(const Scores& allMatchesScores) {
    using enum NextMatchNode::State;
    bool currentSet = false;
    int wins = 0, losses = 0;
    for (std::size_t i = 0; i < allMatchesScores.size(); ++i) {
        // Needs two entries in lines. With a maxPerLine of 4, matches 0 to 3 go to the first and
        // all later ones to the second.
        Node& line = *lines[std::cmp_less(i, maxPerLine) ? 0 : 1];
        if (i == nodes_.size()) nodes_.emplace_back(&Views::Current().Create<NextMatchNode>(line));
        const auto& score = allMatchesScores[i];
        // The first match without a score is the current one, and the exchange marks it as found.
        // A win followed by two empty scores gives Victory, CurrentMatch, NotPlayed.
        const auto state = score                             ? (score->Won ? Victory : Defeat)
                           : std::exchange(currentSet, true) ? NotPlayed
                                                             : CurrentMatch;
        // The last match has nothing to be joined to, so both of its lines stay off.
        nodes_[i]->SetState(state, i + 1 < allMatchesScores.size());
        if (score) ++(score->Won ? wins : losses);
    }
    winsLabel->SetText(std::to_string(wins));
    lossesLabel->SetText(std::to_string(losses));
}

}  // namespace ui
