#pragma once

#include <cstdint>

#include "engine/render/material.h"
#include "engine/render/mesh.h"
#include "engine/render/texture.h"
#include "engine/ui/widget.h"

namespace engine {

class DrawList;

// Something that is seen and can be touched. Its mesh is built when it has changed and kept while it rests.
class Graphic : public Widget {
public:
    Graphic() : Widget(UiKind::Graphic) {}

    const Color& GetColor() const { return color_; }
    virtual void SetColor(Color color);
    void SetAlpha(float alpha) { SetColor(color_.WithAlpha(alpha)); }
    // Null: the plain look. Copy a shared material before changing it.
    const MaterialRef& GetMaterial() const { return material_; }
    void SetMaterial(MaterialRef material);
    // A graphic that takes touches keeps them from what lies below it.
    bool TakesTouches() const { return takesTouches_; }
    void SetTouchable(bool touchable) { takesTouches_ = touchable; }

    // The mesh no longer fits: it is built again before the next frame is drawn.
    void MarkMesh();
    void OnResized() override { MarkMesh(); }
    void OnEnabled() override { MarkMesh(); }

    // Whether a point in the node's own space belongs to the graphic.
    virtual bool Covers(Vec2 point) const { return Box().Area().Contains(point); }

    // For the canvas. Revision grows with every change of the looks.
    std::uint32_t Revision() const { return revision_; }
    void Draw(DrawList& list, Color tint);
    // Limits what the list shows to the graphic's shape, until the list's PopMask.
    virtual void DrawMask(DrawList& list);

protected:
    // A new look without a new mesh.
    void MarkLook() { ++revision_; }
    // Adds what is to be seen, in the node's own space, with (0, 0) at the pivot.
    virtual void BuildMesh(Mesh& mesh) = 0;
    virtual TextureRef MeshTexture() const { return {}; }
    // For graphics that consist of several meshes.
    virtual void Rebuild();
    virtual void DrawMeshes(DrawList& list, Color tint);
    // Lets the node's effects rewrite a finished mesh.
    void ApplyEffects(Mesh& mesh);

private:
    Color color_;
    MaterialRef material_;
    bool takesTouches_ = true;
    bool stale_ = true;
    std::uint32_t revision_ = 0;
    Mesh mesh_;
};

// Rewrites the meshes of the graphics on its node: gradients, bends, shadows. Several apply in their order.
class MeshEffect : public Widget {
public:
    virtual void Modify(Mesh& mesh) = 0;
    // The effect has changed.
    void MarkMesh();
    void OnEnabled() override { MarkMesh(); }
    void OnDisabled() override { MarkMesh(); }
};

// Takes touches without being seen.
class TouchArea final : public Graphic {
protected:
    void BuildMesh(Mesh&) override {}
};

}  // namespace engine
