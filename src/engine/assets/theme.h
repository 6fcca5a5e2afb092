#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/text/text_style.h"

namespace engine {

class ThemeReader;

// The look that all screens share: colours, lengths, fonts and styles of text, by name, from assets/theme/theme.xml.
class Theme {
public:
    // Reads a theme file. Throws AssetError with file and line when something in it is wrong.
    explicit Theme(const std::string& file);

    // The game's theme, read when it is first asked for.
    static const Theme& Current();
    // Reads the game's theme again after a change of its file.
    static void Reload();

    // Null when the theme has none of that name.
    const Color* FindColor(std::string_view name) const;
    const float* FindSize(std::string_view name) const;
    const TextStyle* FindTextStyle(std::string_view name) const;
    FontRef FindFont(std::string_view name) const;

    // A colour by name, or as #RGB, #RGBA, #RRGGBB, #RRGGBBAA. False when it is neither.
    bool ReadColor(std::string_view text, Color& color) const;

    // The width and height of the canvas that all lengths refer to.
    Vec2 CanvasSize() const { return canvas_; }

private:
    friend class ThemeReader;
    template <class T>
    using Names = std::map<std::string, T, std::less<>>;

    Vec2 canvas_{1080, 1920};
    Names<Color> colors_;
    Names<float> sizes_;
    Names<FontRef> fonts_;
    Names<TextStyle> styles_;
};

}  // namespace engine
