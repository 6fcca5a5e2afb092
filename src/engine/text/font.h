#pragma once

#include <array>
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

namespace engine {

class FontFace;

// A typeface as labels name it: up to four files for its forms, and behind them the fonts that all typefaces fall back
// on for characters which they lack. Files are opened when they are first needed. Main thread only.
class Font {
public:
    // File names below a font folder. Only the regular form is required; missing ones are replaced by a near one.
    struct Files {
        std::string regular{}, bold{}, italic{}, boldItalic{};
    };
    Font(std::string name, Files files);

    const std::string& Name() const { return name_; }

    // Whether a label can show this character, in this font or in one that it falls back on.
    bool CanDraw(char32_t character) const;

    // Where font files are looked for, the first folder first.
    static void SetFolders(std::vector<std::filesystem::path> folders);
    // The fonts that all others fall back on, in this order. A name may end in "#2": the third font of a collection.
    static void SetFallbacks(std::vector<std::string> files);

    // For the layout. The form itself, and the face that draws a character: the form, a fallback, or the form again
    // with its mark for unknown characters.
    FontFace& Form(bool bold, bool italic) const;
    static FontFace& FaceFor(char32_t character, FontFace& form, bool preferEmoji);
    bool HasItalic() const { return !files_.italic.empty(); }

private:
    std::string name_;
    Files files_;
    mutable std::array<FontFace*, 4> forms_{};
};
using FontRef = std::shared_ptr<const Font>;

}  // namespace engine
