#pragma once

#include <memory>
#include <string>

#include "engine/render/mesh.h"
#include "engine/render/texture.h"

namespace engine {

// A named picture: a part of an atlas or a whole image of its own.
struct Sprite {
    std::string name;
    TextureRef texture;
    Rect uv{0, 0, 1, 1};  // y grows upwards: (0, 0) is the picture's bottom left corner
    Vec2 size;            // in canvas units
    Vec2 pivot{0.5f, 0.5f};
    // How much of each side keeps its size when the sprite is stretched as a nine-slice; in canvas units.
    struct Border {
        float left = 0, bottom = 0, right = 0, top = 0;
        bool operator==(const Border&) const = default;
    } border;

    bool HasBorder() const { return border != Border{}; }
};
using SpriteRef = std::shared_ptr<const Sprite>;

// How an image fills its rectangle.
enum class FillMethod : std::uint8_t { Horizontal, Vertical, Radial90, Radial180, Radial360 };

// Each appends a sprite, stretched over a rectangle, to a mesh.
void AppendSimple(Mesh& mesh, const Sprite& sprite, const Rect& rect, Color32 color);
// Borders keep their size times borderScale and shrink together when the rectangle is too small for them.
void AppendSliced(Mesh& mesh, const Sprite& sprite, const Rect& rect, Color32 color, float borderScale = 1,
                  bool fillCenter = true);
// Repeats the sprite at its own size; the last row and column are cut.
void AppendTiled(Mesh& mesh, const Sprite& sprite, const Rect& rect, Color32 color);
// Shows the first part, 0 to 1, of the sprite. Origin: the side or corner where it begins, counted clockwise from the
// bottom (radial) or 0 for left or bottom and 1 for right or top (straight).
void AppendFilled(Mesh& mesh, const Sprite& sprite, const Rect& rect, Color32 color, FillMethod method, float amount,
                  int origin = 0, bool clockwise = true);

// The largest rectangle with the sprite's proportions inside another, placed by the pivot.
Rect KeepAspect(const Rect& rect, Vec2 size, Vec2 pivot = {0.5f, 0.5f});

}  // namespace engine
