#pragma once

#include <string_view>

#include "engine/render/material.h"
#include "engine/render/mesh.h"
#include "engine/render/sprite.h"
#include "engine/scene/component.h"

namespace engine {

class DrawList;
struct Camera;

// Something that is seen in the game's world, by the cameras that look at its node's layer.
class WorldGraphic : public Component {
public:
    // Higher orders lie above lower ones; among equals, what is nearer to the camera does.
    int Order() const { return order_; }
    void SetOrder(int order) { order_ = order; }
    const Color& GetColor() const { return color_; }
    void SetColor(Color color) { color_ = color; }
    const MaterialRef& GetMaterial() const { return material_; }
    void SetMaterial(MaterialRef material) { material_ = std::move(material); }
    // Stands upright before every camera, whatever its node's rotation is: figures and labels on a ground that is seen
    // from above.
    void SetFacesCamera(bool faces) { facesCamera_ = faces; }

    virtual void Draw(DrawList& list, const Camera& camera) = 0;

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    // Where the graphic is for a camera.
    Transform Place(const Camera& camera) const;

private:
    int order_ = 0;
    bool facesCamera_ = false;
    Color color_;
    MaterialRef material_;
};

// A sprite in the world, lying in its node's plane.
class WorldSprite final : public WorldGraphic {
public:
    void SetSprite(SpriteRef sprite);
    void SetSpriteKey(std::string_view key);
    // How high it is in units of the world; the width follows.
    void SetHeight(float height);

    void Draw(DrawList& list, const Camera& camera) override;

private:
    SpriteRef sprite_;
    float height_ = 1;
    Mesh mesh_;
};

}  // namespace engine
