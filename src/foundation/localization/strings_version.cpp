/*
 * Converts versions between dotted text and a list of numbers.
 */
#include "foundation/localization/strings_version.h"

#include <charconv>

namespace foundation {

std::optional<StringsVersion> StringsVersion::Parse(std::string_view text) {
    // The inner braces start with an empty list; the default {0, 0} would put two zeros before the
    // parsed numbers.
    StringsVersion version{{}};
    while (true) {
        int part = -1;
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), part);
        // Refuses an empty part, as in "1." or "1..2", a negative number and one too large for
        // int.
        if (error != std::errc() || part < 0) return std::nullopt;
        version.Parts.push_back(part);
        text.remove_prefix(static_cast<std::size_t>(end - text.data()));
        if (text.empty()) break;
        if (text.front() != '.') return std::nullopt;
        text.remove_prefix(1);
    }
    if (version.Parts.size() < 2 || version.Parts.size() > 4) return std::nullopt;
    return version;
}

std::string StringsVersion::ToString() const {
    std::string text;
    // No dot precedes the first number: {1, 2, 0} gives "1.2.0".
    for (const int part : Parts) text += (text.empty() ? "" : ".") + std::to_string(part);
    return text;
}

}  // namespace foundation
