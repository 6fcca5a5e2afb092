/*
 * Draws a turning square into a texture that several pictures show. They all share texture_, so
 * one drawing a frame serves them all.
 */
#include "engine/core/frame_loop.h"
#include "engine/render/renderer.h"
#include "engine/ui/picture.h"
#include "engine/views/element.h"

namespace app {

using namespace engine;

class TexturePage : public Widget {
public:
    std::vector<Ref<Picture>> screens;

    void OnCreated() override {
        for (const auto& screen : screens) screen->SetTexture(texture_);
    }

    // Draws a turning square anew in each frame.
    void OnUpdate() override {
        if (!Renderer::Exists()) return;
        // Scaled by the frame's time, so the speed doesn't hang on the frame rate.
        angle_ += 60 * FrameLoop::Current().DeltaTime();
        Mesh square;
        square.AddQuad({-60, -60, 120, 120}, {0, 0, 1, 1}, Color32(255, 178, 30));
        // The list is kept between frames and would otherwise gather old squares.
        list_.Clear();
        list_.Add(square, Transform::Of({}, Quat::FromEuler({0, 0, angle_}), {1, 1, 1}));
        Renderer& renderer = Renderer::Current();
        // The view is as large as the texture, 260 by 260, around the origin. The square's corners
        // lie about 85 from the centre, so none leaves the 130 at any angle.
        renderer.Begin(ViewOf({-130, -130, 260, 260}), Color::FromHex(0x24316B), texture_);
        renderer.Draw(list_);
        renderer.End();
    }

private:
    TextureRef texture_ = Texture::Target(260, 260, "gallery");
    DrawList list_;
    float angle_ = 20;
};
ELEMENT(TexturePage, Widget, screens)

}  // namespace app
