/*
 * Turns a sprite and a rectangle into quads or triangles in a mesh; nothing here draws or keeps
 * state between calls. Tiled and filled sprites cut the rectangle and the texture coordinates by
 * the same fractions, 0 to 1 from the bottom left, so a partly shown picture is cropped and not
 * squeezed. Sliced and filled sprites fall back to the simple quad when they have no border or are
 * full, and radial fills become a fan of triangles around a centre.
 */
#include "engine/render/sprite.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace engine {

namespace {

// The part of a rectangle that lies between two points given in its own measure, 0 to 1.
Rect Part(const Rect& rect, Vec2 low, Vec2 high) {
    return {rect.x + rect.width * low.x, rect.y + rect.height * low.y, rect.width * (high.x - low.x),
            rect.height * (high.y - low.y)};
}

Vertex Corner(const Sprite& sprite, const Rect& rect, Color32 color, Vec2 at) {
    Vertex vertex;
    vertex.position = {rect.x + rect.width * at.x, rect.y + rect.height * at.y};
    vertex.uv0 = {sprite.uv.x + sprite.uv.width * at.x, sprite.uv.y + sprite.uv.height * at.y};
    vertex.color = color;
    return vertex;
}

// Where a ray from a point of the unit square leaves it.
Vec2 Edge(Vec2 from, Vec2 direction) {
    // No way through the unit square is longer than about 1.42, so 10 always gives way to the
    // first side met. The threshold matters when the point lies on a side: in floats the cosine of
    // a quarter turn is about -4e-8, which from x = 0 would give a distance of 0 and leave the
    // edge point on the centre.
    float way = 10;
    if (direction.x > 1e-6f) way = std::min(way, (1 - from.x) / direction.x);
    if (direction.x < -1e-6f) way = std::min(way, -from.x / direction.x);
    if (direction.y > 1e-6f) way = std::min(way, (1 - from.y) / direction.y);
    if (direction.y < -1e-6f) way = std::min(way, -from.y / direction.y);
    return from + direction * way;
}

// Builds the outline from the two edge points of the shown angle and the corners between them.
// With Radial360, origin 0, clockwise and amount 0.25 the angles run from -90 to -180 degrees:
// (0.5, 0), the corner (0, 0) at -135, then (0, 0.5), which makes two triangles.
void AppendRadial(Mesh& mesh, const Sprite& sprite, const Rect& rect, Color32 color, FillMethod method, float amount,
                  int origin, bool clockwise) {
    // Bottom, left, top, right; for a quarter: the corners from the bottom left on.
    static constexpr std::array<Vec2, 4> sides{{{0.5f, 0}, {0, 0.5f}, {0.5f, 1}, {1, 0.5f}}};
    static constexpr std::array<Vec2, 4> corners{{{0, 0}, {0, 1}, {1, 1}, {1, 0}}};
    const auto place = static_cast<std::size_t>(origin & 3);
    constexpr float quarter = std::numbers::pi_v<float> / 2;
    Vec2 center{0.5f, 0.5f};
    // Angles count against the clock from the right. A turn begins at `start` and goes with the clock.
    float start = -quarter * static_cast<float>(place + 1), turn = 4 * quarter;
    if (method == FillMethod::Radial180) {
        center = sides[place];
        start = quarter * (2 - static_cast<float>(place));
        turn = 2 * quarter;
    } else if (method == FillMethod::Radial90) {
        center = corners[place];
        start = quarter * (1 - static_cast<float>(place));
        turn = quarter;
    }
    float from = start, to = start - turn * amount;
    // Against the clock the fill grows from the far end of the same turn, so `to` is fixed and
    // `from` moves. The quarter above then runs from -360 to -450 degrees, between right and
    // bottom. `from` stays the larger angle, as the steps below need.
    if (!clockwise) {
        to = start - turn;
        from = to + turn * amount;
    }

    const auto direction = [](float angle) { return Vec2{std::cos(angle), std::sin(angle)}; };
    std::vector<std::pair<float, Vec2>> outline{{from, Edge(center, direction(from))},
                                                {to, Edge(center, direction(to))}};
    for (const Vec2 corner : corners) {
        // Happens for quarter fills only. A corner at the centre has no direction; atan2(0, 0)
        // would put it into the outline at angle 0.
        if (corner == center) continue;
        // atan2 answers within half a turn of zero, so the angle is moved by whole turns into the
        // one that ends at `from`; only then does comparing it with `to` tell whether the corner
        // is shown.
        float angle = std::atan2(corner.y - center.y, corner.x - center.x);
        while (angle > from) angle -= 4 * quarter;
        while (angle <= from - 4 * quarter) angle += 4 * quarter;
        if (angle > to) outline.insert(outline.end() - 1, {angle, corner});
    }
    std::sort(outline.begin(), outline.end(), [](const auto& a, const auto& b) { return a.first > b.first; });

    // Read before the centre is added, since the fan's indices count from what the mesh already
    // holds.
    const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
    mesh.vertices.push_back(Corner(sprite, rect, color, center));
    for (const auto& [angle, at] : outline) mesh.vertices.push_back(Corner(sprite, rect, color, at));
    for (std::uint32_t i = 1; i < outline.size(); ++i) mesh.AddTriangle(first, first + i, first + i + 1);
}

}  // namespace

void AppendSimple(Mesh& mesh, const Sprite& sprite, const Rect& rect, Color32 color) {
    mesh.AddQuad(rect, sprite.uv, color);
}

void AppendSliced(Mesh& mesh, const Sprite& sprite, const Rect& rect, Color32 color, float borderScale,
                  bool fillCenter) {
    if (!sprite.HasBorder()) {
        AppendSimple(mesh, sprite, rect, color);
        return;
    }
    const Sprite::Border& border = sprite.border;
    // Both ways alike, so that round corners stay round.
    float scale = borderScale;
    // Borders of 20 and 20 in a width of 30 bring a scale of 1 down to 0.75, so they take 15 each
    // and the middle column vanishes. The height is then tested with the reduced scale and can
    // only lower it further.
    if (const float sides = border.left + border.right; sides * scale > rect.width) scale = rect.width / sides;
    if (const float sides = border.bottom + border.top; sides * scale > rect.height) scale = rect.height / sides;
    // The scale moves the cuts in the rectangle but not those in the picture: a border of 10 on a
    // sprite 40 wide, at scale 2, covers 20 units and still shows the first quarter. The sprite's
    // size has to be above zero here.
    const auto cuts = [scale](float low, float high, float own, float length) {
        const std::array<float, 4> places{0, low * scale, length - high * scale, length};
        const std::array<float, 4> picture{0, low / own, 1 - high / own, 1};
        return std::pair(places, picture);
    };
    const auto [x, u] = cuts(border.left, border.right, sprite.size.x, rect.width);
    const auto [y, v] = cuts(border.bottom, border.top, sprite.size.y, rect.height);
    for (std::size_t row = 0; row < 3; ++row)
        for (std::size_t column = 0; column < 3; ++column) {
            const Rect cell{rect.x + x[column], rect.y + y[row], x[column + 1] - x[column], y[row + 1] - y[row]};
            if (cell.width <= 0 || cell.height <= 0 || (row == 1 && column == 1 && !fillCenter)) continue;
            mesh.AddQuad(cell, Part(sprite.uv, {u[column], v[row]}, {u[column + 1], v[row + 1]}), color);
        }
}

void AppendTiled(Mesh& mesh, const Sprite& sprite, const Rect& rect, Color32 color) {
    // Tiles that are too small to tell apart would only cost time.
    const float width = std::max({sprite.size.x, 1.0f, rect.width / 200});
    const float height = std::max({sprite.size.y, 1.0f, rect.height / 200});
    for (float y = 0; y < rect.height; y += height)
        for (float x = 0; x < rect.width; x += width) {
            // A sprite 40 wide in a width of 100 starts tiles at 0, 40 and 80; the last shows (100
            // - 80) / 40 = 0.5 of itself.
            const Vec2 shown{std::min(1.0f, (rect.width - x) / width), std::min(1.0f, (rect.height - y) / height)};
            mesh.AddQuad({rect.x + x, rect.y + y, width * shown.x, height * shown.y}, Part(sprite.uv, {0, 0}, shown),
                         color);
        }
}

void AppendFilled(Mesh& mesh, const Sprite& sprite, const Rect& rect, Color32 color, FillMethod method, float amount,
                  int origin, bool clockwise) {
    amount = std::clamp(amount, 0.0f, 1.0f);
    if (amount <= 0) return;
    if (amount >= 1) {
        AppendSimple(mesh, sprite, rect, color);
        return;
    }
    if (method != FillMethod::Horizontal && method != FillMethod::Vertical) {
        AppendRadial(mesh, sprite, rect, color, method, amount, origin, clockwise);
        return;
    }
    Vec2 low{0, 0}, high{1, 1};
    // One edge moves and the other three stay. Horizontal with origin 1 and amount 0.3 sets low.x
    // to 0.7, which leaves the right 30 percent.
    float& cut = method == FillMethod::Horizontal ? (origin == 0 ? high.x : low.x) : (origin == 0 ? high.y : low.y);
    cut = origin == 0 ? amount : 1 - amount;
    mesh.AddQuad(Part(rect, low, high), Part(sprite.uv, low, high), color);
}

Rect KeepAspect(const Rect& rect, Vec2 size, Vec2 pivot) {
    // A sprite without a size has no proportions to keep, and the division below would fail.
    if (size.x <= 0 || size.y <= 0) return rect;
    const float scale = std::min(rect.width / size.x, rect.height / size.y);
    const Vec2 fitted = size * scale;
    return {rect.x + (rect.width - fitted.x) * pivot.x, rect.y + (rect.height - fitted.y) * pivot.y, fitted.x,
            fitted.y};
}

}  // namespace engine
