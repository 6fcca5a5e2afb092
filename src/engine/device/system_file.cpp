/*
 * Reads up to 4096 bytes of a file into a fixed buffer and finds numbers in its text by the name
 * before them.
 */
#include "engine/device/system_file.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <charconv>

namespace engine {

SystemFile::SystemFile(const char* path) {
    const int file = ::open(path, O_RDONLY | O_CLOEXEC);
    if (file < 0) return;
    size_ = static_cast<std::size_t>(std::max<ssize_t>(::read(file, bytes_.data(), bytes_.size()), 0));
    ::close(file);
}

std::optional<std::int64_t> SystemFile::Number(std::string_view name) const {
    const std::string_view text = Text();
    const std::size_t named = text.find(name);
    if (named == std::string_view::npos) return std::nullopt;
    // With "MemFree:  512 kB" and the name "MemFree:" this is the place of the 5. A name at the
    // very end gives an empty range, hence no number.
    const std::size_t first = std::min(text.find_first_not_of(" \t", named + name.size()), text.size());
    std::int64_t number = 0;
    if (std::from_chars(text.data() + first, text.data() + text.size(), number).ec != std::errc()) return std::nullopt;
    return number;
}

}  // namespace engine
