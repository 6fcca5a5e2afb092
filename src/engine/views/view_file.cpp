/*
 * Reads one XML file, checks it and parses it in the constructor, so an object that exists holds a
 * parsed document. The text is kept beside the document, because a line number is found by
 * counting the line breaks before a node's byte offset.
 */
#include "engine/views/view_file.h"

#include <algorithm>

#include "engine/core/utf8.h"
#include "engine/device/files.h"
#include "engine/views/views.h"

namespace engine {

ViewFile::ViewFile(const std::filesystem::path& path) : path_(path), name_(path.stem().string()) {
    std::error_code error;
    // Taken before the text is read: a write that comes in between leaves an older time here, and
    // HasChanged notices it.
    time_ = std::filesystem::last_write_time(path, error);
    std::optional<std::string> text = ReadFile(path);
    if (!text) throw ViewError(path.string() + ": is gone");
    text_ = *std::move(text);
    if (!IsUtf8(text_)) throw ViewError(path.string() + ": is not UTF-8");
    const auto result = document_.load_buffer(text_.data(), text_.size());
    if (!result) FailAt(static_cast<std::size_t>(result.offset), result.description());
}

bool ViewFile::HasChanged() const {
    std::error_code error;
    const auto time = std::filesystem::last_write_time(path_, error);
    // A file whose time can't be read counts as unchanged, so the parsed one stays in use.
    return !error && time != time_;
}

void ViewFile::Fail(pugi::xml_node element, std::string_view attribute, const std::string& message) const {
    const auto begin = static_cast<std::size_t>(std::max<std::ptrdiff_t>(element.offset_debug(), 0));
    const std::size_t place = attribute.empty() ? begin : text_.find(" " + std::string(attribute) + "=", begin);
    FailAt(place == std::string::npos ? begin : place, message);
}

int ViewFile::LineOf(pugi::xml_node element) const {
    return LineAt(static_cast<std::size_t>(std::max<std::ptrdiff_t>(element.offset_debug(), 0)));
}

int ViewFile::LineAt(std::size_t offset) const {
    const auto end = text_.begin() + static_cast<std::ptrdiff_t>(std::min(offset, text_.size()));
    return static_cast<int>(std::count(text_.begin(), end, '\n')) + 1;
}

void ViewFile::FailAt(std::size_t offset, const std::string& message) const {
    throw ViewError(path_.string() + ":" + std::to_string(LineAt(offset)) + ": " + message);
}

}  // namespace engine
