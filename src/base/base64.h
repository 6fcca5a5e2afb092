#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace base {

std::string ToBase64(std::string_view bytes);

// Nothing when the text is no Base64. White space between the characters is skipped.
std::optional<std::string> FromBase64(std::string_view text);

}  // namespace base
