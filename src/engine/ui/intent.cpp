/*
 * Keeps the flaws that an element may have on purpose as one bit per Flaw value, and answers for a
 * node by asking it and then its ancestors.
 */
#include "engine/ui/intent.h"

#include "engine/views/value.h"

namespace engine {

void Intent::SetMeant(std::string_view flaws) {
    // Starts from nothing, so a new list replaces the earlier one.
    meant_ = 0;
    for (const std::string_view name : SplitValues(flaws, ' ')) {
        meant_ |= 1u << static_cast<int>(ParseValue<Flaw>(name));
    }
}

bool Intent::IsMeant(const Node& node, Flaw flaw) {
    for (const Node* place = &node; place; place = place->Parent()) {
        const auto* intent = place->Get<Intent>();
        if (intent && (intent->meant_ >> static_cast<int>(flaw) & 1)) return true;
    }
    return false;
}

}  // namespace engine
