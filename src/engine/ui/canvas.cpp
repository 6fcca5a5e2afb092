/*
 * Keeps what a canvas draws as a list of steps and builds its draw list anew when a step or a
 * material has changed. Begin sets the count back, Note compares the steps one by one with those
 * of the last pass, and Refresh, which must come after them, turns the steps into draw calls.
 * Whether the groups around a node let it react is found here too.
 */
#include "engine/ui/canvas.h"

#include "engine/ui/graphic.h"
#include "engine/ui/ui.h"

namespace engine {

Canvas* Canvas::Above() const {
    const Node* parent = Owner().Parent();
    return parent ? parent->GetInParents<Canvas>() : nullptr;
}

int Canvas::DrawnOrder() const {
    // An order of 7 that does not override has no effect inside a canvas drawn with 2: the result
    // is 2.
    const Canvas* above = overrides_ ? nullptr : Above();
    return above ? above->DrawnOrder() : order_;
}

void Canvas::OnEnabled() {
    if (Ui::Exists()) Ui::Current().Add(*this);
}

void Canvas::OnDisabled() {
    if (Ui::Exists()) Ui::Current().Remove(*this);
    // What is drawn when it comes back has new contents.
    steps_.clear();
    changed_ = true;
}

std::int16_t Canvas::Note(const Step& step) {
    if (count_ == steps_.size()) {
        steps_.push_back(step);
        changed_ = true;
    } else if (steps_[count_] != step) {
        steps_[count_] = step;
        changed_ = true;
    }
    return static_cast<std::int16_t>(count_++);
}

bool Canvas::Refresh() {
    // Fewer steps than last time: with 5 kept and 3 noted, the last two go, which Note cannot
    // notice.
    if (count_ != steps_.size()) {
        steps_.resize(count_);
        changed_ = true;
    }
    if (!changed_ && materials_ == Material::Revision()) return false;
    changed_ = false;
    materials_ = Material::Revision();
    list_.Clear();
    for (const Step& step : steps_) {
        switch (step.action) {
            case Step::Action::Draw:
                if (step.opacity > 0) static_cast<Graphic*>(step.widget)->Draw(list_, {1, 1, 1, step.opacity});
                break;
            case Step::Action::Clip:
                list_.PushClip(step.widget->Box().WorldBounds());
                break;
            case Step::Action::Shape:
                static_cast<Graphic*>(step.widget)->DrawMask(list_);
                break;
            case Step::Action::EndClip:
                list_.PopClip();
                break;
            case Step::Action::EndShape:
                list_.PopMask();
                break;
        }
    }
    return true;
}

bool CanvasGroup::IsInteractable(const Node& node) {
    // A group on the node itself counts as well, while a disabled one is passed over.
    for (const Node* place = &node; place; place = place->Parent()) {
        for (const auto& component : place->Components()) {
            if (IsUiKind(*component, UiKind::Group) && component->Enabled() &&
                !static_cast<const CanvasGroup&>(*component).IsInteractable()) {
                return false;
            }
        }
    }
    return true;
}

}  // namespace engine
