/*
 * Keeps one lookup for the whole program and hands it each key; without a lookup, nothing is
 * found.
 */
#include "engine/ui/strings.h"

#include <utility>

namespace engine {

namespace {
StringLookup g_lookup;
}

void SetStringLookup(StringLookup lookup) {
    g_lookup = std::move(lookup);
}

bool HasStrings() {
    return g_lookup != nullptr;
}

const std::string* FindString(std::string_view key) {
    return g_lookup ? g_lookup(key) : nullptr;
}

}  // namespace engine
