#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

std::string Gzip(std::string_view bytes);

// Nothing when the data is damaged or incomplete, or would unpack to more than the limit.
std::optional<std::string> Gunzip(std::string_view bytes, std::size_t sizeLimit = std::size_t{256} << 20);

}  // namespace engine
