/*
 * Splits a comma-separated list of field names and finds names in it, and holds the throwing
 * helpers for JSON errors.
 */
#include "foundation/json/fill.h"

#include <algorithm>

#include "base/letters.h"

namespace foundation {

FieldNames::FieldNames(std::string_view commaSeparated) {
    while (!commaSeparated.empty()) {
        const std::size_t end = std::min(commaSeparated.find(','), commaSeparated.size());
        names_.push_back(commaSeparated.substr(0, end));
        // For "a, b" this drops three characters and leaves "b"; after the last name it drops the
        // rest, which ends the loop.
        commaSeparated.remove_prefix(std::min(commaSeparated.find_first_not_of(", \n", end), commaSeparated.size()));
    }
}

std::size_t FieldNames::Find(std::string_view name, std::size_t first) const {
    for (std::size_t step = 0; step < names_.size(); ++step) {
        // Starts at the expected field and wraps round: with three names and first 2 the order is
        // 2, 0, 1. Names that come in order are found at once.
        const std::size_t field = (first + step) % names_.size();
        if (base::SameLetters(names_[field], name)) return field;
    }
    return names_.size();
}

namespace detail {

void ThrowUnknownName(std::string_view name) {
    throw JsonError("there is no \"" + std::string(name) + "\"");
}
void ThrowTooLarge() {
    throw JsonError("the number is too large");
}

}  // namespace detail

}  // namespace foundation
