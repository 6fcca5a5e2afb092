#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>

namespace foundation {

struct TextHash {
    using is_transparent = void;
    std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};

// The texts of one language by their keys.
using StringTable = std::unordered_map<std::string, std::string, TextHash, std::equal_to<>>;

// The entry of a strings file that tells its version. Files that ship with the game may go without.
inline constexpr char StringsVersionKey[] = "qel_i18n_version";

// Reads the JSON object of a strings file. Throws std::runtime_error when it is none.
StringTable ParseStrings(const std::string& json);

}  // namespace foundation
