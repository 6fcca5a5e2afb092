/*
 * Every change of state runs through Show, which sets all parts anew, so nothing is left over from
 * the state before.
 */
#include "ui/components/display/state_view.h"

#include "engine/views/element.h"

namespace ui {

using namespace engine;

void StateView::Show(State state, std::string_view text) {
    state_ = state;
    // Copied before it is assigned, because OnCreated passes a view of text_ itself.
    text_ = std::string(text);
    SetVisible(state != State::None);
    loading->SetActive(state == State::Loading);
    picture->SetVisible(state != State::Loading);
    // Listeners are looked at only here: one that joins later gets its button at the next Show.
    retry->SetActive(state == State::Failed && !retried_.Empty());
    // The caller's text goes before the usual key.
    const auto say = [this](std::string_view usual) { message->SetKey(text_.empty() ? usual : text_); };
    switch (state) {
        case State::None:
            break;
        case State::Loading:
            say("state_loading");
            break;
        case State::Empty:
            picture->SetSprite(emptyPicture);
            say(emptyText.name);
            break;
        case State::Locked:
            picture->SetSpriteKey("stateLocked");
            say("state_locked");
            break;
        case State::Failed:
            picture->SetSpriteKey("stateFailed");
            say("state_failed");
            break;
    }
}

ELEMENT(StateView, Widget, picture, message, loading, retry, emptyText, emptyPicture, SetState, OnRetry, Retry)

}  // namespace ui
