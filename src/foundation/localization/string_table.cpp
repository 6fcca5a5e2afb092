/*
 * Turns the JSON object of a strings file into a flat table of keys and texts. An entry that is an
 * array or object rejects the whole file, so a caller never gets a partial table.
 */
#include "foundation/localization/string_table.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

namespace foundation {

StringTable ParseStrings(const std::string& json) {
    const auto document = nlohmann::json::parse(json);
    if (!document.is_object()) throw std::runtime_error("the file holds no table of strings");
    StringTable table;
    table.reserve(document.size());
    for (const auto& [key, text] : document.items()) {
        if (text.is_structured()) throw std::runtime_error("the text of '" + key + "' is no text");
        // A null entry is left out, so its key counts as missing. Numbers and booleans become
        // their JSON text: 7 turns into "7".
        if (!text.is_null()) table.emplace(key, text.is_string() ? text.get<std::string>() : text.dump());
    }
    return table;
}

}  // namespace foundation
