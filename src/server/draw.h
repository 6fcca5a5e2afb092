#pragma once

#include <algorithm>
#include <cstddef>
#include <functional>
#include <iterator>
#include <vector>

#include "server/route_context.h"

namespace server {

// Chooses so many by chance. What the player had a moment ago comes last: whoever waits for something else, or pays for
// it, gets it as long as there is anything else.
template <class T, class IsKnown>
std::vector<T> DrawOthers(RouteContext& context, std::vector<T> from, std::ptrdiff_t most, IsKnown isKnown) {
    const auto known = std::ranges::stable_partition(from, std::not_fn(isKnown));
    std::vector<T> drawn;
    std::ranges::sample(from.begin(), known.begin(), std::back_inserter(drawn), most, context.Random());
    std::ranges::sample(known, std::back_inserter(drawn), most - std::ssize(drawn), context.Random());
    return drawn;
}

}  // namespace server
