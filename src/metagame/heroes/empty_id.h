#pragma once

#include <string_view>

namespace metagame {

// Stands for nobody: in the empty slots of decks, on gear that nobody wears. An empty text means the same.
inline constexpr std::string_view EmptyId = "00000000-0000-0000-0000-000000000000";

constexpr bool IsEmptyId(std::string_view id) {
    return id.empty() || id == EmptyId;
}

}  // namespace metagame
