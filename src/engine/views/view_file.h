#pragma once

#include <filesystem>
#include <memory>
#include <pugixml.hpp>
#include <string>
#include <string_view>

namespace engine {

// The text of one view file, read and taken apart.
class ViewFile {
public:
    // Throws ViewError.
    explicit ViewFile(const std::filesystem::path& path);

    const std::string& Name() const { return name_; }
    pugi::xml_node Root() const { return document_.document_element(); }
    // Whether the file on disk is another one by now.
    bool HasChanged() const;
    const std::filesystem::path& Path() const { return path_; }

    int LineOf(pugi::xml_node element) const;
    // Throws a ViewError that names the line of an element, or of one of its attributes.
    [[noreturn]] void Fail(pugi::xml_node element, std::string_view attribute, const std::string& message) const;

private:
    int LineAt(std::size_t offset) const;
    [[noreturn]] void FailAt(std::size_t offset, const std::string& message) const;

    std::filesystem::path path_;
    std::string name_;
    std::string text_;
    std::filesystem::file_time_type time_;
    pugi::xml_document document_;
};

}  // namespace engine
