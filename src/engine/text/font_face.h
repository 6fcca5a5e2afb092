#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>

#include "engine/core/geometry.h"
#include "engine/render/texture.h"

struct FT_FaceRec_;
struct hb_blob_t;
struct hb_font_t;

namespace engine {

// Distance fields are drawn for letters of this many texels and reach this far beyond their outline.
inline constexpr int FieldSize = 64;
inline constexpr int FieldReach = 10;

// Where a glyph's picture lies, and where it belongs; lengths in parts of the font size, from the pen on the baseline.
struct GlyphPicture {
    TextureRef texture;  // none: nothing to see, such as a space
    Rect uv;
    Rect box;
};

// One font file. Glyphs are drawn into shared textures when they are first shown.
class FontFace {
public:
    ~FontFace();

    // Opened once and kept. A file that is missing or no font is logged, and a face without glyphs stands in for it.
    static FontFace& Open(const std::string& file);
    static FontFace& Number(std::uint32_t number);

    std::uint32_t Number() const { return number_; }
    bool Has(char32_t character) const;
    std::uint32_t GlyphOf(char32_t character) const;
    float Advance(std::uint32_t glyph) const;
    // Pictures in their own colours: emoji.
    bool IsColored() const { return colored_; }
    // In parts of the font size.
    float Ascent() const { return ascent_; }
    float Descent() const { return descent_; }
    // Lengths that it gives are in 1/1000 of the font size. Null for a broken file.
    hb_font_t* Shaper() const { return shaper_; }

    const GlyphPicture& Picture(std::uint32_t glyph);

    // A fully covered spot of the first field texture, for lines.
    static GlyphPicture Solid();

private:
    explicit FontFace(const std::string& file);
    bool OpenOutlines();
    GlyphPicture DrawField(std::uint32_t glyph);
    GlyphPicture DrawColored(std::uint32_t glyph);

    std::uint32_t number_ = 0;
    std::string file_;
    unsigned index_ = 0;
    bool colored_ = false;
    bool triedOutlines_ = false;
    float ascent_ = 0.9f, descent_ = 0.25f;
    hb_blob_t* data_ = nullptr;
    hb_font_t* shaper_ = nullptr;
    FT_FaceRec_* outlines_ = nullptr;
    std::unordered_map<std::uint32_t, GlyphPicture> pictures_;
};

}  // namespace engine
