/*
 * Finds font files and chooses the face that draws a character. The folders and the fallbacks are
 * lists that all fonts share, while each font remembers the faces of its own four forms. FaceFor
 * tries the form first and then walks the fallbacks, opening them as it gets to them.
 */
#include "engine/text/font.h"

#include <algorithm>
#include <system_error>
#include <utility>

#include "engine/text/font_face.h"
#include "engine/text/font_files.h"

namespace engine {

namespace {

constexpr const char* SystemFolder = "/usr/share/fonts";

std::vector<std::filesystem::path>& Folders() {
    static std::vector<std::filesystem::path> folders{SystemFolder};
    return folders;
}

std::vector<std::string>& Fallbacks() {
    static std::vector<std::string> files;
    return files;
}

// Characters that are emoji unless something else is asked for.
bool IsEmoji(char32_t c) {
    return (c >= 0x1F000 && c <= 0x1FBFF) || (c >= 0x2614 && c <= 0x2615) || (c >= 0x23E9 && c <= 0x23FA) ||
           c == 0x2705 || c == 0x2728 || c == 0x274C || c == 0x26A1 || c == 0x26BD || c == 0x2B50;
}

}  // namespace

// A name that begins with a slash is a full path and skips the folders. The error code keeps a
// folder that cannot be read from throwing; it counts as a miss and the search goes on.
std::string FindFontFile(const std::string& name) {
    std::error_code error;
    if (name.starts_with('/')) return std::filesystem::exists(name, error) ? name : std::string();
    for (const auto& folder : Folders())
        if (auto path = folder / name; std::filesystem::exists(path, error)) return path;
    return {};
}

Font::Font(std::string name, Files files) : name_(std::move(name)), files_(std::move(files)) {}

void Font::SetFolders(std::vector<std::filesystem::path> folders) {
    Folders() = std::move(folders);
    // Added last, so that a file in the caller's folders wins over one of the same name here.
    Folders().emplace_back(SystemFolder);
}

void Font::SetFallbacks(std::vector<std::string> files) {
    Fallbacks() = std::move(files);
}

FontFace& Font::Form(bool bold, bool italic) const {
    // Bold counts 1 and italic 2, so bold italic lies at 3. The slot is taken by reference, so
    // that the face stays in it for the next call.
    FontFace*& face = forms_[(bold ? 1 : 0) + (italic ? 2 : 0)];
    if (face) return *face;
    // Later lines overrule earlier ones: bold italic without a file of its own takes bold, then
    // italic, then regular.
    const std::string* file = &files_.regular;
    if (italic && !files_.italic.empty()) file = &files_.italic;
    if (bold && !files_.bold.empty()) file = &files_.bold;
    if (bold && italic && !files_.boldItalic.empty()) file = &files_.boldItalic;
    face = &FontFace::Open(*file);
    return *face;
}

FontFace& Font::FaceFor(char32_t character, FontFace& form, bool preferEmoji) {
    preferEmoji = preferEmoji || IsEmoji(character);
    if (!preferEmoji && form.Has(character)) return form;
    // Second choice, if no fallback is of the wanted kind: the form when it has the character,
    // otherwise the first fallback that has it.
    FontFace* other = form.Has(character) ? &form : nullptr;
    for (const std::string& file : Fallbacks()) {
        FontFace& face = FontFace::Open(file);
        if (!face.Has(character)) continue;
        if (face.IsColored() == preferEmoji) return face;
        if (!other) other = &face;
    }
    return other ? *other : form;
}

bool Font::CanDraw(char32_t character) const {
    FontFace& form = Form(false, false);
    // FaceFor hands back the form even when no face has the character, so its answer has to be
    // asked again.
    return FaceFor(character, form, false).Has(character);
}

}  // namespace engine
