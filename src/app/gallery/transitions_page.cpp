/*
 * Shows a popup over a shade in three ways: Open activates the shade and fades it in from nothing,
 * and OnGrow and OnSlide add a tween of the popup's scale or position. OnClose fades the shade out
 * and deactivates it.
 */
#include "engine/motion/node_tweens.h"
#include "engine/ui/canvas.h"
#include "engine/views/element.h"

namespace app {

using namespace engine;

class TransitionsPage : public Widget {
public:
    Ref<Node> shade, popup;

    void OnGrow() {
        Open();
        popup->SetScale({0.7f, 0.7f, 1});
        ScaleTo(*popup, 1, 0.25f).Ease(Ease::OutBack);
    }
    void OnSlide() {
        Open();
        popup->SetPosition({0, -2000});
        MoveYTo(*popup, 0, 0.35f).Ease(Ease::OutCubic);
    }
    void OnFade() { Open(); }

    Task<> OnClose() {
        const Tween fade = Fade(0);
        // The shade stays active until the fade has ended; deactivated sooner, it would vanish at
        // once.
        co_await fade.Wait(LifeToken());
        shade->SetActive(false);
    }

private:
    void Open() {
        shade->SetActive(true);
        Group().SetAlpha(0);
        Fade(1);
    }
    CanvasGroup& Group() { return *shade->Get<CanvasGroup>(); }
    Tween Fade(float alpha) {
        // The tween starts from the alpha it finds, which is why Open sets 0 before it asks for 1.
        return Animate<float>(*shade, Group().Alpha(), alpha, 0.2f, [this](float now) { Group().SetAlpha(now); });
    }
};
ELEMENT(TransitionsPage, Widget, shade, popup, OnGrow, OnSlide, OnFade, OnClose)

}  // namespace app
