/*
 * Keeps gameplay figures as the text found in JSON and turns one into a number each time it is
 * asked for. A malformed figure therefore goes unnoticed at loading and throws only when it is
 * read.
 */
#include "metagame/progression/match/gameplay_config.h"

#include <charconv>
#include <stdexcept>

#include "base/parse_number.h"
#include "metagame/framework/config/configuration.h"

namespace metagame {

float GameplayConfig::GetConfigValue(const std::string& name) const {
    const auto* value = Values.Find(name);
    // A name that is there without a text counts as missing, too.
    if (!value || !*value) throw std::out_of_range("There is no gameplay value " + name);
    std::string_view text = base::TrimBlanks(**value);
    // std::from_chars takes a minus sign but no plus, so "+1.5" has to lose its sign first.
    if (text.starts_with('+')) text.remove_prefix(1);
    float number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // Parsing stops quietly at the first character that doesn't fit, so the end is checked as
    // well: "1.5x" would otherwise pass as 1.5. Blank text fails here, too.
    if (error != std::errc() || end != text.data() + text.size()) {
        throw std::invalid_argument("The gameplay value " + name + " is no number: " + **value);
    }
    return number;
}

void FillValue(base::JsonValue json, GameplayConfig& config) {
    // Names are taken as they come, without a fixed list. A name that occurs twice keeps its last
    // value.
    json.ForEachMember(
        [&](std::string_view name, base::JsonValue value) { config.Values[std::string(name)] = value.AsText(); });
}

}  // namespace metagame

template struct metagame::Configuration<metagame::GameplayConfig>;
