/*
 * Turns the tree of nodes into lists of steps, one list for each canvas, and answers from them
 * what is drawn and what lies under a point. Collect() refills the lists and sorts the canvases by
 * order; drawing, hit tests and AllShown() each start with it, so they see the tree as it is at
 * that moment. The units and steps are shared between these calls, and a new Collect() overwrites
 * them. Input and layout run by themselves in their phases of the frame loop, while Draw() is left
 * to the caller.
 */
#include "engine/ui/ui.h"

#include <algorithm>
#include <bit>
#include <span>

#include "engine/assets/theme.h"
#include "engine/core/frame_loop.h"
#include "engine/render/renderer.h"
#include "engine/ui/graphic.h"

namespace engine {

namespace {
Ui* g_current = nullptr;
}

// Needs a living interface: where there may be none, ask Exists() first.
Ui& Ui::Current() {
    return *g_current;
}

bool Ui::Exists() {
    return g_current != nullptr;
}

// Becomes the current interface before the body adds the root canvas. The one before it is kept
// and comes back in the destructor, so nested interfaces have to end in reverse order.
Ui::Ui(Scene& scene) : scene_(scene), pointers_(*this), keyboard_(*this), outer_(std::exchange(g_current, this)) {
    Node& root = scene.AddNode("interface");
    root_ = &root;
    RectTransform::Of(root);
    root.Add<Canvas>();
    SetScreen({});
    FrameLoop& loop = FrameLoop::Current();
    phases_.push_back(loop.On(Phase::Input).Subscribe([this] { pointers_.Process(); }));
    phases_.push_back(loop.On(Phase::Layout).Subscribe([this] { layout_.Run(); }));
}

Ui::~Ui() {
    // The subscribed functions hold this, so they go first. The root is switched off while this is
    // still the current interface.
    phases_.clear();
    if (root_) root_->SetActive(false);
    g_current = outer_;
}

void Ui::SetScreen(const Screen& screen) {
    // The constructor passes a screen equal to the default one; the canvas size, still empty, lets
    // that first call through.
    if (screen == screen_ && canvasSize_ != Vec2{}) return;
    screen_ = screen;
    const Vec2 design = Theme::Current().CanvasSize();
    // The smaller ratio makes the whole design fit: a design of 1000 by 2000 on 500 by 1200 pixels
    // has ratios 0.5 and 0.6, so the canvas becomes 1000 by 2400. The lower limit keeps an empty
    // screen from causing a division by zero.
    pixelsPerUnit_ = std::max(std::min(screen.size.x / design.x, screen.size.y / design.y), 0.01f);
    canvasSize_ = screen.size / pixelsPerUnit_;
    for (Canvas* canvas : canvases_) Fit(*canvas);
    // Raised last, so that listeners find the new sizes in place.
    screenChanged_.Raise();
}

void Ui::Fit(Canvas& canvas) const {
    const Node* parent = canvas.Owner().Parent();
    if (parent && RectTransform::Find(*parent)) return;
    RectTransform& box = canvas.Box();
    box.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    box.SetSize(canvasSize_);
}

void Ui::Add(Canvas& canvas) {
    canvases_.push_back(&canvas);
    Fit(canvas);
}

void Ui::Remove(Canvas& canvas) {
    std::erase(canvases_, &canvas);
    // The units outlast the call that collected them and must not keep a pointer to a canvas that
    // goes.
    std::erase_if(units_, [&](const Unit& unit) { return unit.canvas == &canvas; });
}

void Ui::Collect() {
    units_.clear();
    for (Canvas* canvas : canvases_) {
        if (!canvas->IsRoot()) continue;
        units_.push_back({canvas, canvas->SortingOrder()});
        canvas->Begin();
        Visit(canvas->Owner(), {canvas, 1, true, -1});
    }
    // Equal orders stay as the tree has them. A stable_sort would ask for memory in every frame.
    const auto lower = [](const Unit& a, const Unit& b) { return a.order < b.order; };
    // An insertion sort: upper_bound finds the place behind the last unit of the same order, and
    // rotate moves the next one there. Orders 0, 5, 0 become 0, 0, 5, with the former third now
    // second.
    for (auto next = units_.begin(); next != units_.end(); ++next)
        std::rotate(std::upper_bound(units_.begin(), next, *next, lower), next, next + 1);
}

// The surroundings come by value: what a node changes in them holds for itself and what is below
// it, not for its siblings. All components are read before the first step is noted, so a group
// counts for the graphic wherever it stands among them.
void Ui::Visit(const Node& node, Surroundings around) {
    using Action = Canvas::Step::Action;
    Graphic* graphic = nullptr;
    const Mask* mask = nullptr;
    for (const auto& component : node.Components()) {
        if (!component->ActiveAndEnabled()) continue;
        switch (static_cast<UiKind>(component->Kind())) {
            case UiKind::Graphic:
                graphic = static_cast<Graphic*>(component.get());
                break;
            case UiKind::Mask:
                mask = static_cast<const Mask*>(component.get());
                break;
            case UiKind::Group: {
                const auto& group = static_cast<const CanvasGroup&>(*component);
                around.opacity *= group.Alpha();
                around.touchable &= group.TakesTouches();
                break;
            }
            case UiKind::Canvas: {
                auto& canvas = static_cast<Canvas&>(*component);
                // The walk starts at the owner of a root canvas and meets that canvas again here;
                // beginning it twice would add a second unit.
                if (&canvas == around.canvas || !canvas.OverridesSorting()) break;
                canvas.Begin();
                units_.push_back({&canvas, canvas.SortingOrder()});
                around.canvas = &canvas;
                // A clip is an index into the steps of one canvas and means nothing in another
                // list. So the masks outside don't clip this canvas, though opacity and touches
                // still carry over.
                around.clip = -1;
                break;
            }
            default:
                break;
        }
    }
    Canvas& canvas = *around.canvas;
    const auto step = [&](Action action, Widget* widget) {
        const bool seen = widget != nullptr;
        return canvas.Note({.action = action,
                            .touchable = seen && around.touchable && action == Action::Draw && graphic->TakesTouches(),
                            .clip = around.clip,
                            .opacity = around.opacity,
                            .widget = widget,
                            .revision = !seen                    ? 0
                                        : action == Action::Clip ? widget->Box().SizeRevision()
                                                                 : graphic->Revision(),
                            .moves = seen ? node.MoveCount() : 0});
    };
    // Without a graphic there is no shape to take, and the mask clips to its rectangle.
    const bool shaped = mask && mask->UsesShape() && graphic;
    if (graphic && (!shaped || mask->ShowsGraphic())) step(Action::Draw, graphic);
    // Noted after the graphic, which its own mask therefore doesn't clip. The index of this step
    // becomes the clip of the children, and the step itself holds the clip around it: nested masks
    // form a chain that ends at -1.
    if (mask) around.clip = shaped ? step(Action::Shape, graphic) : step(Action::Clip, const_cast<Mask*>(mask));
    for (std::size_t i = 0; i < node.ChildCount(); ++i) {
        if (node.Child(i).Active()) Visit(node.Child(i), around);
    }
    if (mask) step(shaped ? Action::EndShape : Action::EndClip, nullptr);
}

void Ui::Draw() {
    Collect();
    for (const Unit& unit : units_) {
        Canvas& canvas = *unit.canvas;
        rebuilds_ += canvas.Refresh();
        if (Renderer::Exists()) Renderer::Current().Draw(canvas.list_);
    }
}

// Goes from the top down, through units and steps in reverse, until visit returns false.
template <class F>
void Ui::VisitHits(Vec2 point, F visit) {
    Collect();
    for (auto unit = units_.rbegin(); unit != units_.rend(); ++unit) {
        const Canvas& canvas = *unit->canvas;
        const auto covers = [&](const Widget& widget) { return widget.Box().Contains(point); };
        for (std::size_t i = canvas.count_; i-- > 0;) {
            const Canvas::Step& step = canvas.steps_[i];
            if (!step.touchable) continue;
            // Only Draw steps are ever touchable, so the widget is a graphic here.
            const auto& graphic = static_cast<const Graphic&>(*step.widget);
            const std::optional<Vec2> place = graphic.Box().ToOwnSpace(point);
            if (!place || !graphic.Covers(*place)) continue;
            std::int16_t clip = step.clip;
            // Climbs from the innermost mask outwards and stops at the first that misses the
            // point. Only a chain followed to its end, -1, lets the graphic count. Masks with a
            // shape are tested by their rectangle too.
            while (clip >= 0 && covers(*canvas.steps_[static_cast<std::size_t>(clip)].widget)) {
                clip = canvas.steps_[static_cast<std::size_t>(clip)].clip;
            }
            if (clip < 0 && !visit(graphic.Owner())) return;
        }
    }
}

Node* Ui::Hit(Vec2 point) {
    Node* hit = nullptr;
    VisitHits(point, [&](Node& node) {
        hit = &node;
        return false;
    });
    return hit;
}

std::vector<Node*> Ui::HitAll(Vec2 point) {
    std::vector<Node*> hits;
    VisitHits(point, [&](Node& node) {
        hits.push_back(&node);
        return true;
    });
    return hits;
}

std::vector<Ui::Shown> Ui::AllShown() {
    Collect();
    std::vector<Shown> all;
    for (const Unit& unit : units_) {
        const std::span steps(unit.canvas->steps_.data(), unit.canvas->count_);
        for (const Canvas::Step& step : steps) {
            if (step.action != Canvas::Step::Action::Draw) continue;
            Rect clip{-canvasSize_.x / 2, -canvasSize_.y / 2, canvasSize_.x, canvasSize_.y};
            // Starts with the whole screen, around (0, 0), and narrows it by the bounds of each
            // mask on the way out.
            for (const Canvas::Step* inner = &step; inner->clip >= 0;) {
                inner = &steps[static_cast<std::size_t>(inner->clip)];
                clip = clip.Intersection(inner->widget->Box().WorldBounds());
            }
            all.push_back({static_cast<Graphic*>(step.widget), clip, step.opacity, step.touchable});
        }
    }
    return all;
}

void Ui::Select(Node* node) {
    if (selected_ == node) return;
    // Changed before anyone is told, so a handler that asks for the selection gets the new one.
    const Ref<Node> before = std::exchange(selected_, Ref<Node>(node));
    const auto tell = [](const Ref<Node>& target, void (TypingHandler::*call)()) {
        // The target and the number of components are checked again in each round, as a handler
        // may change both.
        for (std::size_t i = 0; target && i < target->Components().size(); ++i) {
            if (auto* handler = dynamic_cast<TypingHandler*>(target->Components()[i].get())) (handler->*call)();
        }
    };
    tell(before, &TypingHandler::OnDeselected);
    // OnDeselected may have selected something else; that inner call has then told its own
    // element, and this one is out of date.
    if (selected_ == node) tell(selected_, &TypingHandler::OnSelected);
}

}  // namespace engine
