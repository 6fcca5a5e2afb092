/*
 * Picks and starts the motion with which a view comes or goes. The view's own setting decides, and
 * Auto means a popup when a frame with a panel is found, otherwise no motion. ExecuteIn and
 * ExecuteOut move that panel, or the whole view without one, and WithShade adds the shade's fade
 * and hands back the finished tween.
 */
#include "ui/framework/view_transition.h"

#include "engine/motion/node_tweens.h"
#include "engine/motion/ui_tweens.h"
#include "ui/components/frames/frame.h"
#include "ui/framework/view.h"

namespace ui {

namespace {

constexpr float PopIn = 0.2f, PopOut = 0.06f;
constexpr float SlideIn = 0.25f, SlideOut = 0.2f, SlideWay = 3000;

// The view's own frame, if that has a panel. Those of its tabs lie deeper.
const Frame* PopupFrame(const View& view) {
    const Node& node = view.Owner();
    const Frame* frame = node.Get<Frame>();
    // Looks at the view's node, then at its direct children, and stops at the first frame, even if
    // that one has no panel.
    for (std::size_t i = 0; !frame && i < node.ChildCount(); ++i) frame = node.Child(i).Get<Frame>();
    return frame && frame->panel ? frame : nullptr;
}

ViewTransition TransitionOf(const View& view) {
    if (view.transition != ViewTransition::Auto) return view.transition;
    return PopupFrame(view) ? ViewTransition::Popup : ViewTransition::None;
}

Node& MovingPart(const View& view) {
    const Frame* frame = PopupFrame(view);
    return frame ? *frame->panel : view.Owner();
}

// The shade fades while the panel moves.
Tween WithShade(const View& view, Sequence& motion, float from, float to) {
    if (const Frame* frame = PopupFrame(view); frame && frame->shade) {
        auto* group = frame->shade->Get<CanvasGroup>();
        if (!group) group = &frame->shade->Add<CanvasGroup>();
        group->SetAlpha(from);
        // The fade lasts as long as the sequence does by now, so the panel's motion must be
        // appended before: 0.2 for a popup that comes in.
        motion.Insert(0, FadeTo(*group, to, motion.Duration()));
    }
    return motion.Unscaled();
}

}  // namespace

Tween ExecuteIn(View& view) {
    const ViewTransition transition = TransitionOf(view);
    if (transition == ViewTransition::None) return {};
    Node& node = MovingPart(view);
    Sequence motion(view);
    if (transition == ViewTransition::PopupSlideBottom) {
        const Vec3 rest = node.Position();
        // The resting place is read before the node is moved: with y at 40 it starts from -2960
        // and slides back to 40.
        node.SetPosition({rest.x, rest.y - SlideWay, rest.z});
        motion.Append(MoveYTo(node, rest.y, SlideIn).Ease(Ease::OutSine));
    } else {
        node.SetScale({0.9f, 0.9f, 0.9f});
        // Grows from 0.9 past its size to 1.05, then settles at 1, each in half of PopIn.
        motion.Append(ScaleTo(node, 1.05f, PopIn / 2)).Append(ScaleTo(node, 1, PopIn / 2));
    }
    return WithShade(view, motion, 0, 1);
}

Tween ExecuteOut(View& view) {
    const ViewTransition transition = TransitionOf(view);
    if (transition == ViewTransition::None || transition == ViewTransition::PopupOnlyIn) return {};
    Sequence motion(view);
    if (transition == ViewTransition::PopupSlideBottom)
        motion.Append(MoveYTo(MovingPart(view), -SlideWay, SlideOut).Ease(Ease::InSine));
    else
        motion.Append(ScaleTo(MovingPart(view), 0.95f, PopOut));
    return WithShade(view, motion, 1, 0);
}

}  // namespace ui
