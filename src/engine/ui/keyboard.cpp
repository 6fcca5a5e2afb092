/*
 * Hands what is typed, composed or pressed to the typing handlers on the node that the Ui has
 * selected; with nothing selected it is dropped.
 */
#include "engine/ui/keyboard.h"

#include "engine/ui/ui.h"

namespace engine {

namespace {

template <class Call>
void TellSelected(Ui& ui, Call call) {
    const Ref<Node> selected = ui.Selected();
    if (!selected) return;
    // The node and the number of its components are checked again on each round, as a handler may
    // change either.
    for (std::size_t i = 0; selected && i < selected->Components().size(); ++i) {
        Component& component = *selected->Components()[i];
        auto* handler = component.ActiveAndEnabled() ? dynamic_cast<TypingHandler*>(&component) : nullptr;
        if (handler) call(*handler);
    }
}

}  // namespace

void Keyboard::Type(std::string_view text) {
    TellSelected(ui_, [&](TypingHandler& handler) { handler.OnTyped(text); });
}

void Keyboard::Compose(std::string_view text) {
    TellSelected(ui_, [&](TypingHandler& handler) { handler.OnComposed(text); });
}

// While the on-screen keyboard is visible, Back goes to the selected node like other keys; this
// method doesn't hide the keyboard itself.
void Keyboard::Press(Key key, bool shift) {
    // The first press of the back key puts the keyboard away.
    if (key == Key::Back && !visible_) {
        backPressed_.Raise();
        return;
    }
    TellSelected(ui_, [&](TypingHandler& handler) { handler.OnKey(key, shift); });
}

void Keyboard::Show(bool visible) {
    if (visible == visible_) return;
    // Stored before the listeners hear of it, so that IsVisible already agrees with what they are
    // told.
    visible_ = visible;
    visibilityChanged_.Raise(visible);
}

}  // namespace engine
