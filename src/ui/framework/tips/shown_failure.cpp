/*
 * Searches the nodes below the root for popups that tell of a failure and state views that stand
 * at Failed; one of either is enough, and with none the answer is false.
 */
#include "ui/framework/tips/shown_failure.h"

#include <algorithm>
#include <vector>

#include "ui/components/display/state_view.h"
#include "ui/framework/popups/generic_popup.h"

namespace ui {

bool IsFailureShown(const Node& root) {
    std::vector<GenericPopupView*> popups;
    root.CollectInChildren(popups);
    std::vector<StateView*> states;
    root.CollectInChildren(states);
    return std::ranges::any_of(popups, &GenericPopupView::tellsOfFailure) ||
           std::ranges::any_of(states, [](const auto* state) { return state->Current() == StateView::State::Failed; });
}

}  // namespace ui
