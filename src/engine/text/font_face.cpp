/*
 * Opens font files and turns their glyphs into pictures in shared textures. HarfBuzz reads
 * characters, advances and line measures from the file's bytes, and FreeType is set up over the
 * same bytes only when a picture is first wanted. Picture keeps one result for each glyph: for
 * plain fonts the outline is flattened into segments and drawn as a distance field, for coloured
 * fonts a bitmap is scaled down. Open faces stay in one list, and a face's number is its place
 * there.
 */
#include "engine/text/font_face.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <hb-ot.h>
#include <hb.h>

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/core/log.h"
#include "engine/text/distance_field.h"
#include "engine/text/font_files.h"
#include "engine/text/glyph_atlas.h"

namespace engine {

namespace {

// Room for some 500 letters and 200 emoji a texture.
GlyphAtlas& Fields() {
    static GlyphAtlas atlas(2048, 1024, 1, "letters");
    return atlas;
}
GlyphAtlas& Colored() {
    static GlyphAtlas atlas(1024, 1024, 4, "emoji");
    return atlas;
}

// If the start throws, the static stays unset and the next call tries again. The library is not
// shut down here, so that faces destroyed at the program's end can still give back their outlines.
FT_Library Library() {
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        if (FT_Init_FreeType(&made) != 0) throw std::runtime_error("The font library does not start.");
        return made;
    }();
    return library;
}

// Held by pointer, so that references handed out by Open stay valid when the list grows.
std::vector<std::unique_ptr<FontFace>>& Faces() {
    static std::vector<std::unique_ptr<FontFace>> faces;
    return faces;
}

// Collects an outline as straight pieces, in pixels.
struct Flattener {
    std::vector<Segment> segments;
    // The pen, and the first point of the current contour, to which Close draws back.
    Vec2 at, begin;

    // FreeType gives these in 1/64 of a pixel: 96 becomes 1.5.
    static Vec2 Point(const FT_Vector* v) { return {static_cast<float>(v->x) / 64, static_cast<float>(v->y) / 64}; }
    void LineTo(Vec2 to) {
        // Pieces without length are left out, so closing a contour that already ends at its
        // beginning adds nothing.
        if (to != at) segments.push_back({at, to});
        at = to;
    }
    void Close() { LineTo(begin); }

    // FreeType reports no end of a contour, only the move to the next, so the one before is closed
    // here. Returning 0, as all four functions do, lets it go on.
    static int Move(const FT_Vector* to, void* self) {
        auto& f = *static_cast<Flattener*>(self);
        f.Close();
        f.at = f.begin = Point(to);
        return 0;
    }
    static int Line(const FT_Vector* to, void* self) {
        static_cast<Flattener*>(self)->LineTo(Point(to));
        return 0;
    }
    static int Conic(const FT_Vector* control, const FT_Vector* to, void* self) {
        auto& f = *static_cast<Flattener*>(self);
        const Vec2 a = f.at, b = Point(control), c = Point(to);
        // A quadratic curve in n equal steps strays from its pieces by this length / (4n²) at
        // most. A length of 10 gives 5 steps and 10 / 100 = 0.1 pixels; a straight curve gives 0
        // and takes one step.
        const int steps = Steps((a - b * 2 + c).Length());
        for (int i = 1; i <= steps; ++i) {
            const float t = static_cast<float>(i) / static_cast<float>(steps);
            f.LineTo(Lerp(Lerp(a, b, t), Lerp(b, c, t), t));
        }
        return 0;
    }
    static int Cubic(const FT_Vector* control1, const FT_Vector* control2, const FT_Vector* to, void* self) {
        auto& f = *static_cast<Flattener*>(self);
        const Vec2 a = f.at, b = Point(control1), c = Point(control2), d = Point(to);
        const int steps = Steps((a - b * 2 + c).Length() + (b - c * 2 + d).Length());
        for (int i = 1; i <= steps; ++i) {
            const float t = static_cast<float>(i) / static_cast<float>(steps);
            // The second level of the interpolation needs this point twice, once for each half.
            const Vec2 middle = Lerp(b, c, t);
            f.LineTo(Lerp(Lerp(Lerp(a, b, t), middle, t), Lerp(middle, Lerp(c, d, t), t), t));
        }
        return 0;
    }
    // So many that no piece strays from the curve by more than a tenth of a pixel.
    static int Steps(float bend) { return std::clamp(static_cast<int>(std::ceil(std::sqrt(bend * 2.5f))), 1, 16); }
};

}  // namespace

// The text is the key, so the same file with another "#" number is another face. Broken files are
// kept as well, which is why they are searched for and logged only once.
FontFace& FontFace::Open(const std::string& file) {
    auto& faces = Faces();
    for (const auto& face : faces)
        if (face->file_ == file) return *face;
    faces.push_back(std::unique_ptr<FontFace>(new FontFace(file)));
    // Faces are only added at the end, so the number stays right for Number to look up.
    faces.back()->number_ = static_cast<std::uint32_t>(faces.size()) - 1;
    return *faces.back();
}

// Takes only what a face's own Number() gave; the range is not checked.
FontFace& FontFace::Number(std::uint32_t number) {
    return *Faces()[number];
}

FontFace::FontFace(const std::string& file) : file_(file) {
    std::string name = file;
    if (const auto mark = name.rfind('#'); mark != std::string::npos) {
        // Counted from 0; a mark without digits after it gives the first font.
        index_ = static_cast<unsigned>(std::atoi(name.c_str() + mark + 1));
        name.resize(mark);
    }
    const std::string path = FindFontFile(name);
    data_ = path.empty() ? nullptr : hb_blob_create_from_file_or_fail(path.c_str());
    // Stopping here or at the next check leaves shaper_ null. Has then denies every character,
    // Advance gives 0, and the line measures keep their defaults.
    if (!data_) {
        LogError("Font {}: the file is missing.", file);
        return;
    }
    hb_face_t* face = hb_face_create(data_, index_);
    // HarfBuzz gives an empty face rather than null for bytes that it cannot read, so the glyph
    // count has to tell.
    if (hb_face_get_glyph_count(face) == 0) {
        LogError("Font {}: this is no font file, or it is broken.", path);
        hb_face_destroy(face);
        return;
    }
    shaper_ = hb_font_create(face);
    // Sets the unit of all lengths from HarfBuzz: an advance of 500 is half the font size. The
    // divisions by 1000 here and in Advance depend on it.
    hb_font_set_scale(shaper_, 1000, 1000);
    hb_ot_font_set_funcs(shaper_);
    colored_ = hb_ot_color_has_png(face) || hb_ot_color_has_layers(face);
    hb_font_extents_t extents;
    if (hb_font_get_h_extents(shaper_, &extents)) {
        // Half of the line gap goes above and half below. HarfBuzz's descender is negative below
        // the baseline, so -200 with a gap of 100 gives a descent of 0.25.
        ascent_ = static_cast<float>(extents.ascender + extents.line_gap / 2) / 1000;
        descent_ = static_cast<float>(-extents.descender + extents.line_gap / 2) / 1000;
    }
    // The font holds a reference of its own; this gives up only the one from hb_face_create.
    hb_face_destroy(face);
}

// The outlines go before the data, because FreeType reads from those bytes for as long as its face
// is open.
FontFace::~FontFace() {
    if (outlines_) FT_Done_Face(outlines_);
    if (shaper_) hb_font_destroy(shaper_);
    if (data_) hb_blob_destroy(data_);
}

bool FontFace::Has(char32_t character) const {
    hb_codepoint_t glyph;
    return shaper_ && hb_font_get_nominal_glyph(shaper_, character, &glyph);
}

// Gives 0, the glyph that fonts keep for unknown characters, when the character is missing or the
// face is broken.
std::uint32_t FontFace::GlyphOf(char32_t character) const {
    hb_codepoint_t glyph = 0;
    return Has(character) && hb_font_get_nominal_glyph(shaper_, character, &glyph) ? glyph : 0;
}

float FontFace::Advance(std::uint32_t glyph) const {
    return shaper_ ? static_cast<float>(hb_font_get_glyph_h_advance(shaper_, glyph)) / 1000 : 0;
}

// Tries once: the flag is set before the attempt, so a failure is logged a single time and later
// calls just find the null pointer. Coloured fonts with fixed sizes use the first of them; the
// others are set to FieldSize, on which DrawField's measures rest.
bool FontFace::OpenOutlines() {
    if (!triedOutlines_ && data_) {
        triedOutlines_ = true;
        unsigned size;
        const char* bytes = hb_blob_get_data(data_, &size);
        if (FT_New_Memory_Face(Library(), reinterpret_cast<const FT_Byte*>(bytes), static_cast<FT_Long>(size),
                               static_cast<FT_Long>(index_), &outlines_) != 0)
            LogError("Font {}: its letters cannot be read.", file_);
        else if (colored_ && outlines_->num_fixed_sizes > 0)
            FT_Select_Size(outlines_, 0);
        else
            FT_Set_Pixel_Sizes(outlines_, 0, FieldSize);
    }
    return outlines_ != nullptr;
}

const GlyphPicture& FontFace::Picture(std::uint32_t glyph) {
    // The empty entry goes in before anything is drawn, so a glyph that cannot be drawn is not
    // tried again. References to entries stay valid when the map grows.
    const auto [place, added] = pictures_.try_emplace(glyph);
    if (added && OpenOutlines()) place->second = colored_ ? DrawColored(glyph) : DrawField(glyph);
    return place->second;
}

GlyphPicture FontFace::DrawField(std::uint32_t glyph) {
    // Hinting would bend the outline to the pixels of this one size, while the field is shown at
    // others too.
    if (FT_Load_Glyph(outlines_, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0) return {};
    FT_Outline& outline = outlines_->glyph->outline;
    if (outline.n_points == 0) return {};
    // The box around the control points may be larger than the outline but not smaller, and it
    // needs no search for the curves' extremes.
    FT_BBox box;
    FT_Outline_Get_CBox(&outline, &box);
    // The shift rounds down below zero as well: -70 gives -2, where a division by 64 would give
    // -1. With 63 added first it rounds up: 65 gives 2.
    const auto floor = [](FT_Pos v) { return static_cast<int>(v >> 6); };
    const int left = floor(box.xMin) - FieldReach, bottom = floor(box.yMin) - FieldReach;
    const int width = floor(box.xMax + 63) + FieldReach - left, height = floor(box.yMax + 63) + FieldReach - bottom;
    // A damaged font may claim any size.
    if (width > 8 * FieldSize || height > 8 * FieldSize) return {};
    // Puts the corner of the box, margin included, at the origin, from which DrawDistanceField
    // counts.
    FT_Outline_Translate(&outline, -left * 64, -bottom * 64);

    static const FT_Outline_Funcs functions{Flattener::Move, Flattener::Line, Flattener::Conic, Flattener::Cubic, 0, 0};
    Flattener flattener;
    FT_Outline_Decompose(&outline, &functions, &flattener);
    // No move follows the last contour, so it is closed here.
    flattener.Close();
    const auto place = Fields().Add(DrawDistanceField(flattener.segments, width, height, FieldReach));
    // The box includes the margin: for an outline that begins at the pen, left is -10 and x about
    // -0.16.
    constexpr float size = FieldSize;
    return {place.texture,
            place.uv,
            {static_cast<float>(left) / size, static_cast<float>(bottom) / size, static_cast<float>(width) / size,
             static_cast<float>(height) / size}};
}

GlyphPicture FontFace::DrawColored(std::uint32_t glyph) {
    if (FT_Load_Glyph(outlines_, glyph, FT_LOAD_COLOR) != 0) return {};
    const FT_GlyphSlot slot = outlines_->glyph;
    // Glyphs made of colour layers arrive as outlines and get their colours here. Plain outlines
    // come out grey and are turned away by the check below, which also wants two pixels each way
    // for the halving.
    if (slot->format != FT_GLYPH_FORMAT_BITMAP) FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL);
    const FT_Bitmap& bitmap = slot->bitmap;
    if (bitmap.pixel_mode != FT_PIXEL_MODE_BGRA || bitmap.width < 2 || bitmap.rows < 2) return {};

    // At half their size they are still larger than text.
    Image image(static_cast<int>(bitmap.width / 2), static_cast<int>(bitmap.rows / 2));
    // FreeType stores blue, green, red, alpha; the picture has red first.
    constexpr int order[] = {2, 1, 0, 3};
    for (int y = 0; y < image.height; ++y)
        for (int x = 0; x < image.width; ++x)
            for (int c = 0; c < 4; ++c) {
                // The first of four source pixels, two by two: 4 bytes on is the right neighbour,
                // one pitch on the row below. The 2 in the sum rounds to the nearest, and an odd
                // last row or column is dropped.
                const std::uint8_t* from = bitmap.buffer + 2 * y * bitmap.pitch + 8 * x + order[c];
                image.At(x, y)[c] = static_cast<std::uint8_t>(
                    (from[0] + from[4] + from[bitmap.pitch] + from[bitmap.pitch + 4] + 2) / 4);
            }
    const auto place = Colored().Add(image);
    // The pictures are made for one size; their own measures tell how they sit on the line.
    const float size = static_cast<float>(outlines_->size->metrics.y_ppem);
    const float width = static_cast<float>(bitmap.width) / size, height = static_cast<float>(bitmap.rows) / size;
    // bitmap_top is the height of the upper edge above the baseline, but the box needs the lower
    // one: a top of 100 with 120 rows at size 100 gives -0.2, a fifth below the line.
    return {place.texture,
            place.uv,
            {static_cast<float>(slot->bitmap_left) / size, static_cast<float>(slot->bitmap_top) / size - height, width,
             height}};
}

// Made once, in the same atlas as the letters. Its uv has no extent, so every corner of what is
// drawn with it reads the same point.
GlyphPicture FontFace::Solid() {
    static const GlyphPicture solid = [] {
        Image image(4, 4, 1);
        std::fill(image.pixels.begin(), image.pixels.end(), std::uint8_t{255});
        const auto place = Fields().Add(image);
        // The middle alone, so that no neighbour shines in.
        return GlyphPicture{place.texture, {place.uv.Center().x, place.uv.Center().y, 0, 0}, {0, 0, 1, 1}};
    }();
    return solid;
}

}  // namespace engine
