#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string_view>

namespace engine {

// One of the short texts in which the system tells about itself, under /proc and /sys. Some are read every few seconds
// for as long as the game runs, so this needs no heap. A file that can't be read is empty.
class SystemFile {
public:
    explicit SystemFile(const char* path);

    std::string_view Text() const { return {bytes_.data(), size_}; }
    std::string_view FirstLine() const { return Text().substr(0, Text().find('\n')); }
    // The whole number that follows `name`, or that the file begins with.
    std::optional<std::int64_t> Number(std::string_view name = {}) const;

private:
    std::array<char, 4096> bytes_;
    std::size_t size_ = 0;
};

}  // namespace engine
