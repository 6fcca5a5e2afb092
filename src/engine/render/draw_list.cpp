/*
 * Gathers meshes into one array of vertices and one of indices, to be drawn in few batches. What
 * may differ within a batch, such as tint, effect and cover, is written into the vertices by
 * Append; textures, clip, mask and highlight go into a State. Finish sorts the items by order and
 * joins neighbours whose states agree. An item takes the clip, mask and order that are in force
 * when it is added, so pushes come before it, and every pop needs its push.
 */
#include "engine/render/draw_list.h"

#include <GLES3/gl3.h>

#include <algorithm>

#include "engine/render/material.h"
#include "engine/render/renderer.h"

namespace engine {

namespace {

// Sources of a pixel's colour, as the shader tells them apart; higher values are fields with their softness.
constexpr std::uint8_t FromPicture = 0, Plain = 1, HollowField = 2, FromField = 3;

// The added half turns the cast into rounding: 0.5 gives 127.5 + 0.5 = 128.
std::uint8_t ToByte(float value) {
    return static_cast<std::uint8_t>(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f);
}

Color ToColor(const Vec4& v) {
    return {v.x, v.y, v.z, v.w};
}

// Treats both bytes as shares of 255: 255 leaves the other one unchanged, 128 times 128 gives 64.
std::uint8_t Multiply(std::uint8_t a, std::uint32_t b) {
    return static_cast<std::uint8_t>((a * b + 127) / 255);
}

}  // namespace

DrawList::DrawList() = default;

DrawList::~DrawList() {
    // The names of these objects mean something only in the context that made them; in another one
    // the same numbers could belong to other objects.
    if (!vertexArray_ || !Renderer::Exists() || Renderer::Current().Context() != context_) return;
    glDeleteVertexArrays(1, &vertexArray_);
    glDeleteBuffers(1, &vertexBuffer_);
    glDeleteBuffers(1, &indexBuffer_);
}

// The vectors keep their memory for the next filling, and the objects on the graphics card stay as
// well. Letting go of textures_ is right only together with the items, whose states hold bare
// pointers to them.
void DrawList::Clear() {
    corners_.clear();
    indices_.clear();
    items_.clear();
    batches_.clear();
    masks_.clear();
    clips_.clear();
    highlights_.clear();
    clipStack_.clear();
    maskStack_.clear();
    textures_.clear();
    order_ = 0;
    finished_ = false;
}

void DrawList::PushClip(const Rect& rect) {
    // A clip stays in the list after its pop because items refer to it by index. It is already cut
    // by the clip around it, so an item needs just the innermost one.
    clips_.push_back(clipStack_.empty() ? rect
                                        : clips_[static_cast<std::size_t>(clipStack_.back())].Intersection(rect));
    clipStack_.push_back(static_cast<std::int32_t>(clips_.size()) - 1);
}

void DrawList::PopClip() {
    clipStack_.pop_back();
}

void DrawList::PushMask(const Mesh& shape, const Transform& transform, const TextureRef& texture) {
    Look look;
    look.effect[0] = texture ? FromPicture : Plain;
    // The shape shares the arrays of vertices and indices but becomes no item, so Finish never
    // joins it with what is drawn. Masks are not merged as clips are: each one names its parent,
    // -1 for the outermost.
    Mask mask{maskStack_.empty() ? -1 : maskStack_.back(), Append(shape, transform, look), {}};
    mask.shape.state.picture = texture.get();
    Keep(texture);
    masks_.push_back(mask);
    maskStack_.push_back(static_cast<std::int32_t>(masks_.size()) - 1);
}

void DrawList::PopMask() {
    maskStack_.pop_back();
}

void DrawList::Keep(const TextureRef& texture) {
    // States hold bare pointers, so the list has to own the textures. Searching from the back
    // finds a repeat of the latest one at once.
    if (texture && std::find(textures_.rbegin(), textures_.rend(), texture) == textures_.rend())
        textures_.push_back(texture);
}

void DrawList::Add(const Mesh& mesh, const Transform& transform, const TextureRef& texture, const Material* material,
                   Color tint) {
    if (mesh.Empty()) return;
    Look look;
    look.tint = tint;
    look.effect[0] = texture ? FromPicture : Plain;
    Keep(texture);
    AddItem(mesh, transform, look, material, texture.get(), nullptr);
}

void DrawList::AddField(const Mesh& mesh, const Transform& transform, const TextureRef& field, const FieldLook& style,
                        const Material* material, Color tint) {
    if (mesh.Empty()) return;
    Look look;
    look.tint = tint;
    // Source and softness share a byte: softness 0 gives 3, 0.5 gives 129 and 1 gives 255. A
    // hollow field is always 2, so its softness does not count.
    look.effect[0] =
        style.hollow
            ? HollowField
            : static_cast<std::uint8_t>(FromField + std::clamp(style.softness, 0.0f, 1.0f) * (255 - FromField));
    look.effect[3] = ToByte(style.edge);
    if (style.fill) {
        // The cover's alpha tells how far it hides the vertices' colours, so it is full here. The
        // fill's own opacity moves into the tint, where it multiplies that of the vertices.
        look.cover = Color32(*style.fill);
        look.tint.a *= style.fill->a;
        look.cover.a = 255;
    }
    Keep(field);
    AddItem(mesh, transform, look, material, nullptr, field.get());
}

void DrawList::AddItem(const Mesh& mesh, const Transform& transform, Look& look, const Material* material,
                       Texture* picture, Texture* field) {
    State state{picture, field, clipStack_.empty() ? -1 : clipStack_.back(),
                maskStack_.empty() ? -1 : maskStack_.back(), -1};
    if (material) {
        using enum MaterialProperty;
        const auto get = [material](MaterialProperty property) { return material->Get(property); };
        look.tint = look.tint * ToColor(get(BaseColor));
        // For a highlight, Tint is the colour of the band, which goes into highlights_ below, and
        // must not colour the graphic itself.
        if (material->Kind() != Shader::Highlight) look.tint = look.tint * ToColor(get(Tint));
        const Vec4 texture = get(MainTexture), window = get(UvScaleOffset);
        // Joins two steps into one, MainTexture first and the window after it. Scale 2 with offset
        // 0.5, then scale 0.5 with offset 0.1, make scale 1 and offset 0.5 * 0.5 + 0.1 = 0.35.
        look.uv = {texture.x * window.x, texture.y * window.y, texture.z * window.x + window.z,
                   texture.w * window.y + window.w};
        switch (material->Kind()) {
            case Shader::Normal:
                break;
            case Shader::Greyscale:
                look.effect[1] = ToByte(get(Greyness).x);
                break;
            case Shader::Desaturated:
                look.effect[1] = ToByte(0.7f);
                break;
            case Shader::Locked:
                look.effect[1] = 255;
                look.cover = Color32(38, 30, 48, 140);
                break;
            case Shader::Fog:
                look.cover = Color32(ToColor(get(FogColor)));
                look.cover.a = ToByte(get(FogAmount).x);
                break;
            case Shader::Silhouette:
                look.cover = Color32(ToColor(get(FillColor)));
                look.cover.a = ToByte(get(FillAmount).x);
                break;
            case Shader::Additive:
                look.effect[2] = 255;
                look.tint = look.tint * ToColor(get(LightColor));
                break;
            case Shader::Highlight: {
                const Vec4& direction = material->Get(Direction);
                look.direction = &direction;
                // Each highlighted item gets an index of its own, and since Finish joins only
                // equal ones, it is never drawn together with a neighbour.
                state.highlight = static_cast<std::int32_t>(highlights_.size());
                highlights_.push_back({ToColor(get(Tint)), get(Width).x, get(CycleTime).x, get(TimeStep).x,
                                       direction.z < 0 ? 1.0f : 0.0f});
                break;
            }
        }
    }
    Item item{order_, Append(mesh, transform, look)};
    item.batch.state = state;
    items_.push_back(item);
    finished_ = false;
}

DrawList::Batch DrawList::Append(const Mesh& mesh, const Transform& transform, const Look& look) {
    Batch batch;
    batch.firstIndex = static_cast<std::uint32_t>(indices_.size());
    batch.indexCount = static_cast<std::uint32_t>(mesh.indices.size());
    // Read before the array grows: the mesh counts its vertices from 0, and this shift makes its
    // indices fit the shared array.
    const auto first = static_cast<std::uint32_t>(corners_.size());
    corners_.resize(corners_.size() + mesh.vertices.size());
    Corner* corner = corners_.data() + first;

    const std::uint32_t r = ToByte(look.tint.r), g = ToByte(look.tint.g), b = ToByte(look.tint.b),
                        a = ToByte(look.tint.a);
    // The bits of all four are set only if each is 255, so a white, opaque tint skips the
    // multiplication.
    const bool tinted = (r & g & b & a) != 255;
    for (const Vertex& vertex : mesh.vertices) {
        const Vec3 at = transform.Point(vertex.position);
        corner->x = at.x;
        corner->y = at.y;
        corner->z = at.z;
        corner->color = vertex.color;
        if (tinted)
            corner->color = {Multiply(vertex.color.r, r), Multiply(vertex.color.g, g), Multiply(vertex.color.b, b),
                             Multiply(vertex.color.a, a)};
        corner->u = vertex.uv0.x * look.uv.x + look.uv.z;
        corner->v = vertex.uv0.y * look.uv.y + look.uv.w;
        corner->effect = look.effect;
        corner->cover = look.cover;
        corner->along = 0;
        ++corner;
    }
    if (look.direction) {
        // The band wanders from one end of the graphic to the other, whatever its size.
        const auto along = [&](const Vertex& v) { return v.uv1.x * look.direction->x + v.uv1.y * look.direction->y; };
        float low = along(mesh.vertices[0]), high = low;
        for (const Vertex& vertex : mesh.vertices) {
            low = std::min(low, along(vertex));
            high = std::max(high, along(vertex));
        }
        corner = corners_.data() + first;
        // Stretches the places to the range from 0 to 1: 2, 3 and 6 become 0, 0.25 and 1. If all
        // are equal there is no range to divide by, and each gets 0.
        for (const Vertex& vertex : mesh.vertices)
            (corner++)->along = high > low ? (along(vertex) - low) / (high - low) : 0;
    }
    for (const std::uint32_t index : mesh.indices) indices_.push_back(first + index);
    return batch;
}

void DrawList::Finish() {
    if (finished_) return;
    finished_ = true;
    uploaded_ = false;
    batches_.clear();
    const auto byOrder = [](const Item& a, const Item& b) { return a.order < b.order; };
    // The sort has to be stable, as equal orders keep the order of adding.
    if (!std::is_sorted(items_.begin(), items_.end(), byOrder)) std::stable_sort(items_.begin(), items_.end(), byOrder);

    // Shapes of masks stand between the items' indices, so everything is copied into the order of drawing.
    sorted_.clear();
    const auto place = [this](Batch batch) {
        const auto from = indices_.begin() + batch.firstIndex;
        batch.firstIndex = static_cast<std::uint32_t>(sorted_.size());
        sorted_.insert(sorted_.end(), from, from + batch.indexCount);
        return batch;
    };
    for (const Item& item : items_) {
        const Batch batch = place(item.batch);
        if (!batches_.empty()) {
            State& last = batches_.back().state;
            const State& next = batch.state;
            // A missing texture fits any other, because each vertex carries its own source.
            // Picture A, text, then picture A again make one batch; a picture B after them begins
            // a new one.
            const auto fits = [](const Texture* a, const Texture* b) { return !a || !b || a == b; };
            if (last.clip == next.clip && last.mask == next.mask && last.highlight == next.highlight &&
                fits(last.picture, next.picture) && fits(last.field, next.field)) {
                // The batch takes over the texture it lacked, so that later neighbours are
                // compared with it.
                if (!last.picture) last.picture = next.picture;
                if (!last.field) last.field = next.field;
                // These indices were placed right behind those of the last batch, so a higher
                // count is enough to cover them.
                batches_.back().indexCount += batch.indexCount;
                continue;
            }
        }
        batches_.push_back(batch);
    }
    // shape goes on pointing into indices_, so Finish can run again after more has been added;
    // placed is the range in sorted_.
    for (Mask& mask : masks_) mask.placed = place(mask.shape);
}

}  // namespace engine
