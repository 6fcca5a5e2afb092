#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class FontFace;

// A typeface as labels name it: up to four files for the regular, bold and italic forms, and the fonts that all others
// fall back on for characters which these lack. Files are opened when first needed. Main thread only.
class Font {
public:
    struct Files {
        std::string regular, bold, italic, boldItalic;  // file names without folder; only the first is required
    };
    Font(std::string name, Files files);
    ~Font();

    const std::string& Name() const { return name_; }

    // Whether a label could show this character, in this font or in a fallback.
    bool CanDraw(char32_t character) const;

    // The faces that every font falls back on, in this order.
    static void SetFallbacks(std::vector<std::string> files);

    // For the layout: the face that draws a character, and the one for a form whatever it draws.
    FontFace& FaceFor(char32_t character, bool bold, bool italic) const;
    FontFace& Form(bool bold, bool italic) const;

private:
    std::string name_;
    Files files_;
    mutable FontFace* forms_[4] = {};
};
using FontRef = std::shared_ptr<const Font>;

}  // namespace engine
