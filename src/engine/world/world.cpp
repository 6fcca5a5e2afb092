/*
 * Keeps the enabled cameras, graphics and lamps in static lists and draws them. Components enter
 * their list in OnEnabled and leave it in OnDisabled; the lists don't own them. For each camera,
 * Draw has Collect choose and sort the graphics, which add their meshes to the camera's list, and
 * then passes that list to the renderer between Begin and End.
 */
#include "engine/world/world.h"

#include <algorithm>

#include "engine/assets/assets.h"
#include "engine/render/renderer.h"
#include "engine/scene/node.h"
#include "engine/world/light.h"
#include "engine/world/world_camera.h"
#include "engine/world/world_graphic.h"

namespace engine {

std::vector<WorldCamera*> World::cameras_;
std::vector<WorldGraphic*> World::graphics_;
std::vector<Light*> World::lights_;
Color World::ambientLight_;

// An insertion sort at each call, so SetPriority needn't tell anybody. With priorities 0, 5, 3 the
// last is rotated in front of the 5, which gives 0, 3, 5.
const std::vector<WorldCamera*>& World::Cameras() {
    // Few and nearly always in order: equals keep theirs, and nothing is allocated.
    for (auto next = cameras_.begin(); next != cameras_.end(); ++next) {
        const auto place =
            std::upper_bound(cameras_.begin(), next, *next,
                             [](const WorldCamera* a, const WorldCamera* b) { return a->Priority() < b->Priority(); });
        std::rotate(place, next, next + 1);
    }
    return cameras_;
}

Color World::Lighting() {
    Color all = ambientLight_;
    for (const Light* light : lights_) {
        const Color& color = light->GetColor();
        const float intensity = light->Intensity();
        // An ambient red of 0.5 and a lamp with red 1 and intensity 0.5 give 0.25. A lamp of
        // intensity 0 makes everything black, whatever the others do.
        all = all * Color{color.r * intensity, color.g * intensity, color.b * intensity};
    }
    // The products change alpha too; 1 keeps the light from altering a sprite's transparency.
    return all.WithAlpha(1);
}

void World::Draw() {
    if (!Renderer::Exists()) return;
    Renderer& renderer = Renderer::Current();
    for (WorldCamera* camera : Cameras()) {
        Collect(*camera);
        renderer.Begin(camera->Now());
        renderer.Draw(camera->list_);
        renderer.End();
    }
}

void World::Collect(WorldCamera& camera) {
    struct Seen {
        int order;
        float distance;
        std::size_t index;  // keeps equals in their order
        WorldGraphic* graphic;
    };
    // Shared by all calls, so a graphic's Draw must not call Collect: that would clear the vector
    // while it is being walked.
    static std::vector<Seen> seen;  // keeps its memory from frame to frame
    const Camera now = camera.Now();
    const Vec3 forward = now.Forward();
    seen.clear();
    for (WorldGraphic* graphic : graphics_) {
        const Node& node = graphic->Owner();
        // The mask keeps the shift below 32. With layers_ 5 (binary 101), nodes on layers 0 and 2
        // are seen.
        if (!(camera.layers_ >> (node.Layer() & 31) & 1)) continue;
        // The distance is measured along the view direction, so graphics side by side in a plane
        // parallel to the screen are equally far.
        seen.push_back({graphic->Order(), Dot(forward, node.WorldPosition() - now.position), seen.size(), graphic});
    }
    // Farther graphics come first and nearer ones are painted over them. Order 0 at distances 4
    // and 9 and order 1 at 20 are drawn as 9, 4, 20.
    std::sort(seen.begin(), seen.end(), [](const Seen& a, const Seen& b) {
        if (a.order != b.order) return a.order < b.order;
        return a.distance != b.distance ? a.distance > b.distance : a.index < b.index;
    });
    camera.list_.Clear();
    for (const Seen& one : seen) one.graphic->Draw(camera.list_, now);
}

Camera WorldCamera::Now() const {
    Camera now = lens_;
    // Overwrites whatever position Lens was given; lens_ itself stays untouched.
    now.position = Owner().WorldPosition();
    now.rotation = Owner().WorldRotation();
    return now;
}

void WorldCamera::OnEnabled() {
    World::cameras_.push_back(this);
}
void WorldCamera::OnDisabled() {
    std::erase(World::cameras_, this);
}
void Light::OnEnabled() {
    World::lights_.push_back(this);
}
void Light::OnDisabled() {
    std::erase(World::lights_, this);
}
void WorldGraphic::OnEnabled() {
    World::graphics_.push_back(this);
}
void WorldGraphic::OnDisabled() {
    std::erase(World::graphics_, this);
}

Transform WorldGraphic::Place(const Camera& camera) const {
    Transform place = Owner().World();
    if (!facesCamera_) return place;
    const Vec3 right = camera.rotation * Vec3(1, 0, 0);
    const float width = place.xAxis.Length();
    // Length loses the sign, so a node mirrored to the left gets it back here: an x axis of (-2,
    // 0, 0) before an unrotated camera stays (-2, 0, 0).
    place.xAxis = right * (Dot(place.xAxis, right) < 0 ? -width : width);
    place.yAxis = camera.rotation * Vec3(0, place.yAxis.Length(), 0);
    return place;
}

void WorldSprite::SetSpriteKey(std::string_view key) {
    SetSprite(key.empty() ? nullptr : Assets::Current().GetSprite(key));
}

void WorldSprite::SetSprite(SpriteRef sprite) {
    sprite_ = std::move(sprite);
    mesh_.Clear();
    // Also keeps a height of zero out of the division below; the mesh is then empty.
    if (!sprite_ || sprite_->size.y <= 0) return;
    // A sprite of 200 by 100 at height 2 is scaled by 0.02 to 4 by 2. With its pivot at 0.5, 0.5
    // the rectangle starts at -2, -1, so the pivot lies on the node.
    const Vec2 size = sprite_->size * (height_ / sprite_->size.y);
    AppendSimple(mesh_, *sprite_, {-size.x * sprite_->pivot.x, -size.y * sprite_->pivot.y, size.x, size.y}, Color32());
}

void WorldSprite::SetHeight(float height) {
    height_ = height;
    // Builds the mesh anew; the parameter is a copy, so moving it back into sprite_ loses nothing.
    SetSprite(sprite_);
}

void WorldSprite::Draw(DrawList& list, const Camera& camera) {
    if (sprite_) list.Add(mesh_, Place(camera), sprite_->texture, GetMaterial().get(), GetColor() * World::Lighting());
}

}  // namespace engine
