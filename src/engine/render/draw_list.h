#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/render/mesh.h"
#include "engine/render/texture.h"

namespace engine {

class Material;

// Everything that one canvas or one camera shows, ready for the graphics card. It is filled when something has changed
// and drawn as it is in every frame in between:
//
//     if (dirty) { list.Clear(); for (auto* graphic : graphics) list.Add(graphic->mesh, graphic->transform, …); }
//     renderer.Draw(list);
//
// Neighbours that share a texture are drawn with one call; text between them does not part them.
class DrawList {
public:
    DrawList();
    ~DrawList();
    DrawList(const DrawList&) = delete;
    DrawList& operator=(const DrawList&) = delete;

    void Clear();
    bool Empty() const { return items_.empty(); }

    // What is added from now on is drawn above everything with a lower order. Equal orders keep the order of adding.
    void SetOrder(int order) { order_ = order; }

    // Cuts what is added until the pop off at a rectangle of the list's space. Clips inside clips intersect.
    void PushClip(const Rect& rect);
    void PopClip();
    // Shows what is added until the pop only where the shape is at least half opaque.
    void PushMask(const Mesh& shape, const Transform& transform, const TextureRef& texture = {});
    void PopMask();

    // The transform takes the mesh into the list's space. The tint multiplies the vertices' colours (a group's
    // opacity). Without a texture the mesh is filled with its colours.
    void Add(const Mesh& mesh, const Transform& transform, const TextureRef& texture = {},
             const Material* material = nullptr, Color tint = {});

    // How the shapes of a distance field, which text is made of, are drawn.
    struct FieldLook {
        float edge = 0.5f;          // where the shape ends: 0.5 is its own outline, less makes it bolder
        float softness = 0;         // 0 is sharp, 1 fades over the whole field
        bool hollow = false;        // leaves out what lies within the shape's own outline
        std::optional<Color> fill;  // instead of the vertices' colours, whose opacity still counts
    };
    void AddField(const Mesh& mesh, const Transform& transform, const TextureRef& field, const FieldLook& look,
                  const Material* material = nullptr, Color tint = {});

private:
    friend class Renderer;

    // A vertex as the graphics card reads it.
    struct Corner {
        float x, y, z;
        Color32 color;
        float u, v;
        std::array<std::uint8_t, 4> effect;  // source, greyness, added light, edge of the field
        Color32 cover;                       // laid over the picture's own colours by its alpha
        float along;                         // for the highlight: the place on its way, 0 to 1
    };
    struct Look {
        Vec4 uv{1, 1, 0, 0};  // scale and offset
        Color tint;
        std::array<std::uint8_t, 4> effect{};
        Color32 cover{0, 0, 0, 0};
        const Vec4* direction = nullptr;
    };
    // What has to be the same for neighbours to be drawn with one call.
    struct State {
        Texture* picture = nullptr;
        Texture* field = nullptr;
        std::int32_t clip = -1, mask = -1, highlight = -1;
    };
    struct Batch {
        State state;
        std::uint32_t firstIndex = 0, indexCount = 0;
    };
    struct Item {
        int order;
        Batch batch;
    };
    struct Mask {
        std::int32_t parent;
        Batch shape, placed;
    };
    struct Highlight {
        Color color;
        float width, cycle, pause, bothSides;
    };

    Batch Append(const Mesh& mesh, const Transform& transform, const Look& look);
    void AddItem(const Mesh& mesh, const Transform& transform, Look& look, const Material* material, Texture* picture,
                 Texture* field);
    void Keep(const TextureRef& texture);
    // Sorts by order and joins neighbours; the renderer calls it once after a change.
    void Finish();

    std::vector<Corner> corners_;
    std::vector<std::uint32_t> indices_, sorted_;
    std::vector<Item> items_;
    std::vector<Batch> batches_;
    std::vector<Mask> masks_;
    std::vector<Rect> clips_;
    std::vector<Highlight> highlights_;
    std::vector<std::int32_t> clipStack_, maskStack_;
    std::vector<TextureRef> textures_;
    int order_ = 0;
    bool finished_ = false;
    bool uploaded_ = false;

    unsigned context_ = 0;
    unsigned vertexArray_ = 0, vertexBuffer_ = 0, indexBuffer_ = 0;
};

}  // namespace engine
