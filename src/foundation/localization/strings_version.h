#pragma once

#include <compare>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace foundation {

// The version of a set of strings: two to four numbers. A missing number counts as lower than any: 1.2 < 1.2.0.
struct StringsVersion {
    std::vector<int> Parts{0, 0};

    static std::optional<StringsVersion> Parse(std::string_view text);
    std::string ToString() const;
    auto operator<=>(const StringsVersion&) const = default;
};

}  // namespace foundation
