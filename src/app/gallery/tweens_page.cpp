/*
 * Lists a row for each easing from 0 up to EaseCount, in which a ball runs along a track with that
 * easing, back and forth without end.
 */
#include "base/named_enum.h"
#include "engine/motion/node_tweens.h"
#include "engine/ui/label.h"
#include "engine/ui/list_view.h"
#include "engine/views/element.h"

namespace app {

using namespace engine;

class EaseRow : public Widget {
public:
    Ref<Label> name;
    Ref<RectTransform> track;
    Ref<Node> ball;

    void Show(Ease ease) {
        name->SetText(base::EnumName(ease));
        // The tween below never ends by itself, so when a row is shown again the former one has to
        // go first, or both would move the ball.
        KillTweens(*ball);
        const Rect way = track->Area();
        ball->SetPosition({way.x, 0});
        MoveXTo(*ball, way.x + way.width, 1.2f).Ease(ease).Delay(0.4f).Loops(Forever, LoopKind::Yoyo);
    }
};
ELEMENT(EaseRow, Widget, name, track, ball)

class TweensPage : public Widget {
public:
    Ref<ListView> eases;

    void OnCreated() override {
        eases->Show<EaseRow>(EaseCount, [](EaseRow& row, int index) { row.Show(static_cast<Ease>(index)); });
    }
};
ELEMENT(TweensPage, Widget, eases)

}  // namespace app
