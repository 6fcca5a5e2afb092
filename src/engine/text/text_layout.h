#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/mesh.h"
#include "engine/render/texture.h"
#include "engine/text/text_style.h"

namespace engine {

class DrawList;
class Material;
struct ShapedText;

// The meshes of a label: letters, and pictures (inline sprites, emoji) by their texture.
struct TextMesh {
    struct Part {
        TextureRef texture;
        bool letters = true;  // a distance field; otherwise a picture in its own colours
        Mesh mesh;
    };
    std::vector<Part> parts;

    void Clear() {
        for (Part& part : parts) part.mesh.Clear();
    }
    // Every letter and every picture is a quad: its corners are four vertices in a row.
    Mesh& For(const TextureRef& texture, bool letters);
};

// A text that has been broken into lines and measured. Places count from the top left corner of the text's box; y grows
// upwards, so it is negative below.
//
// Tags: <color=#RRGGBB> or a name, <alpha=#AA>, <size=34>, <size=80%>, <b>, <i>, <u>, <link=id>, each up to its closing
// tag; <br> and <sprite="atlas" name="key">. Whatever is no tag is shown as written.
class TextLayout {
public:
    // A side of the box that is 0 or less has no limit.
    void Set(std::string_view text, const TextStyle& style, Vec2 box);
    // Recolours what no tag has coloured.
    void SetColor(Color color) { color_ = Color32(color); }

    // The room that the lines take up.
    Vec2 Size() const { return size_; }
    // The font size in use, which automatic sizing may have lowered.
    float FontSize() const { return fontSize_; }
    // Not all of the text has found room.
    bool IsCut() const { return cut_; }

    // What the reader sees as one character, in the order of the text: for carets, links and texts that appear letter
    // by letter.
    struct Character {
        std::uint32_t offset;  // where it begins in the text's bytes
        std::int32_t line;
        float left, right;  // where it begins and ends for the reader: right-to-left, left is the larger
        std::int32_t link;  // index into Links(), or -1
    };
    struct Line {
        float top, bottom, baseline, left, right;
    };
    std::span<const Character> Characters() const { return characters_; }
    std::span<const Line> Lines() const { return lines_; }
    const std::vector<std::string>& Links() const { return links_; }
    // The id of the link at a point; null when there is none.
    const std::string* LinkAt(Vec2 point) const;

    // Writes the meshes of the first so many characters, for a box whose top left corner lies at the given point.
    void Build(TextMesh& mesh, Vec2 topLeft, std::size_t characters = SIZE_MAX) const;

private:
    struct Glyph {
        std::uint32_t face, index;
        float x, y, size;  // the pen
        Color32 color;
        bool ownColor, slanted;
        std::uint32_t character;
    };
    struct Picture {
        TextureRef texture;  // none: a line under letters
        Rect rect, uv;
        Color32 color;
        bool ownColor;
        std::uint32_t character;
    };
    struct Placer;

    std::vector<Character> characters_;
    std::vector<Line> lines_;
    std::vector<Glyph> glyphs_;
    std::vector<Picture> pictures_;
    std::vector<std::string> links_;
    Color32 color_;
    Vec2 size_;
    float fontSize_ = 0;
    bool wideEdges_ = false;  // outlines and shadows need the whole of the field
    bool cut_ = false;
};

// The room that a text takes up at a given width (0: unlimited, one line for each paragraph).
Vec2 MeasureText(std::string_view text, const TextStyle& style, float width = 0);

// Adds a label to a list: its shadow, its outline, its letters, its pictures.
void AddText(DrawList& list, const TextMesh& mesh, const TextStyle& style, float fontSize, const Transform& transform,
             const Material* material = nullptr, Color tint = {});

}  // namespace engine
