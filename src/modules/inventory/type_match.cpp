/*
 * Chooses the class for an item by its flags. The constructor folds the matches into one entry per
 * type, in order of first appearance, and the lookup depends on that order for ties.
 */
#include "modules/inventory/type_match.h"

#include <fmt/ranges.h>

#include <algorithm>

namespace modules::inventory {

MissingType::MissingType(const std::vector<std::string>& flags)
    : std::logic_error(
          fmt::format("Could not find a matching type for flags: {}. Make sure to add a corresponding TypeMatch.",
                      fmt::join(flags, ", "))) {}

TypeMatcher::TypeMatcher(const std::vector<TypeMatch>& matches) {
    for (const TypeMatch& match : matches) {
        const auto known = std::ranges::find(matches_, match.Type, &TypeMatch::Type);
        if (known == matches_.end()) {
            matches_.push_back(match);
        } else {
            // The function pointers stay: For makes them from the type alone, so they still fit.
            known->Flags = match.Flags;
        }
    }
}

const TypeMatch& TypeMatcher::GetMatchingType(const std::vector<std::string>& flags) const {
    const TypeMatch* best = nullptr;
    for (const TypeMatch& match : matches_) {
        // With no flags every entry serves, and the one with the fewest flags wins.
        const bool serves = std::ranges::all_of(
            flags, [&](const std::string& flag) { return std::ranges::find(match.Flags, flag) != match.Flags.end(); });
        // For flag A and entries {A,B,C}, {A,B}, {A,D}, the second replaces the first and the
        // third, no smaller, doesn't replace it.
        if (serves && (!best || match.Flags.size() < best->Flags.size())) best = &match;
    }
    if (!best) throw MissingType(flags);
    return *best;
}

}  // namespace modules::inventory
