#pragma once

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

// The meshes of a label. Letters come first; inline sprites and emoji have textures of their own.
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
};

// A text that has been broken into lines and measured. Positions count from the top left corner of the text's box, y
// grows upwards, so they are negative downwards.
//
// Tags: <color=#RRGGBB> or a name, <alpha=#AA>, <size=34>, <size=80%>, <b>, <i>, <u>, <link=id>, <br>,
// <sprite="atlas" name="key">; all but the last two end with their closing tag. What is no tag is shown as written.
class TextLayout {
public:
    // A box side of 0 or less is without limit.
    void Set(std::string_view text, const TextStyle& style, Vec2 box);

    // The room that the lines take up.
    Vec2 Size() const { return size_; }
    // The font size in use, which automatic sizing may have lowered.
    float FontSize() const { return fontSize_; }
    int LineCount() const { return static_cast<int>(lines_.size()); }
    bool IsCut() const { return cut_; }

    // One entry for each character that the reader sees as one, in the order of the text, for carets, links and texts
    // that appear letter by letter.
    struct Character {
        std::uint32_t offset;  // where it begins in the text's bytes
        std::int32_t line;
        float left, right;  // right-to-left: right is smaller
        std::int16_t link;  // index into Links(), or -1
    };
    struct Line {
        float top, bottom, baseline, left, right;
    };
    std::span<const Character> Characters() const { return characters_; }
    std::span<const Line> Lines() const { return lines_; }
    const std::vector<std::string>& Links() const { return links_; }
    // The id of the link at a point; null when there is none.
    const std::string* LinkAt(Vec2 point) const;

    // Writes the meshes for a box whose top left corner lies at the given point. Only the first `characters` are shown.
    void Build(TextMesh& mesh, Vec2 topLeft, std::size_t characters = SIZE_MAX) const;

private:
    struct Glyph {
        std::uint32_t face, index;
        std::uint32_t character;
        float x, y, size;
        Color32 color;
        bool slanted;
    };
    struct Picture {
        TextureRef texture;
        Rect rect, uv;
        Color32 color;
        std::uint32_t character;
    };
    struct Rule {
        Rect rect;
        Color32 color;
        std::uint32_t character;
    };

    std::vector<Character> characters_;
    std::vector<Line> lines_;
    std::vector<Glyph> glyphs_;
    std::vector<Picture> pictures_;
    std::vector<Rule> rules_;
    std::vector<std::string> links_;
    Vec2 size_;
    float fontSize_ = 0;
    float margin_ = 0;
    bool cut_ = false;
};

// The room that a text takes up at a given width (0: unlimited, one line for each paragraph).
Vec2 MeasureText(std::string_view text, const TextStyle& style, float width = 0);

// Adds a label to a list: its shadow, its outline, its letters, its pictures.
void AddText(DrawList& list, const TextMesh& mesh, const TextStyle& style, float fontSize, const Transform& transform,
             const Material* material = nullptr, Color tint = {});

}  // namespace engine
