/*
 * Builds a graphic's mesh when it is drawn, not when it changes. MarkMesh notes the change and
 * raises the revision; the next Draw or DrawMask then calls Rebuild, whose plain version fills the
 * mesh and passes it through the node's enabled effects in the order of the components.
 */
#include "engine/ui/graphic.h"

#include "engine/render/draw_list.h"

namespace engine {

void Graphic::SetColor(Color color) {
    if (color == color_) return;
    color_ = color;
    MarkMesh();
}

void Graphic::SetMaterial(MaterialRef material) {
    if (material == material_) return;
    material_ = std::move(material);
    MarkMesh();
}

void Graphic::MarkMesh() {
    stale_ = true;
    MarkLook();
}

void Graphic::Draw(DrawList& list, Color tint) {
    if (stale_) {
        // Cleared before the rebuild, so that a MarkMesh during it still holds for the next draw.
        stale_ = false;
        Rebuild();
    }
    DrawMeshes(list, tint);
}

void Graphic::DrawMask(DrawList& list) {
    if (stale_) {
        stale_ = false;
        Rebuild();
    }
    // Pushed even with an empty mesh, since the canvas's PopMask needs its counterpart.
    list.PushMask(mesh_, Owner().World(), MeshTexture());
}

void Graphic::Rebuild() {
    mesh_.Clear();
    BuildMesh(mesh_);
    ApplyEffects(mesh_);
}

void Graphic::DrawMeshes(DrawList& list, Color tint) {
    if (!mesh_.Empty()) list.Add(mesh_, Owner().World(), MeshTexture(), material_.get(), tint);
}

void Graphic::ApplyEffects(Mesh& mesh) {
    if (mesh.Empty()) return;
    for (const auto& component : Owner().Components()) {
        auto* effect = dynamic_cast<MeshEffect*>(component.get());
        if (effect && effect->Enabled()) effect->Modify(mesh);
    }
}

void MeshEffect::MarkMesh() {
    for (const auto& component : Owner().Components()) {
        if (auto* graphic = dynamic_cast<Graphic*>(component.get())) graphic->MarkMesh();
    }
}

}  // namespace engine
