#pragma once

#include <string_view>

#include "engine/ui/picture.h"
#include "engine/ui/view_event.h"
#include "foundation/ui/smart_text.h"

namespace ui {

// What stands in the place of contents that aren't there: a picture and one sentence. It is hidden until it is asked to
// show a state. Messages are keys or finished texts.
class StateView final : public engine::Widget {
public:
    enum class State { None, Loading, Empty, Locked, Failed };

    engine::Ref<engine::Picture> picture;
    engine::Ref<foundation::SmartText> message;
    engine::Ref<engine::Node> loading, retry;
    engine::TextKey emptyText{"state_empty"};
    engine::SpriteRef emptyPicture;

    State Current() const { return state_; }
    void SetState(State state) { Show(state, {}); }
    void Hide() { SetState(State::None); }
    void ShowLoading() { SetState(State::Loading); }
    // The usual call after a list was filled.
    void ShowIfEmpty(bool isEmpty) { SetState(isEmpty ? State::Empty : State::None); }
    void ShowEmpty(std::string_view howToFill) { Show(State::Empty, howToFill); }
    void ShowLocked(std::string_view whatOpensIt) { Show(State::Locked, whatOpensIt); }
    // With a button to try again, if somebody listens to that.
    void ShowFailed(std::string_view whatToDo = {}) { Show(State::Failed, whatToDo); }

    engine::ViewEvent<>& OnRetry() { return retried_; }
    void Retry() { retried_.Raise(); }

    void OnCreated() override { Show(state_, text_); }

private:
    void Show(State state, std::string_view text);

    State state_ = State::None;
    std::string text_;
    engine::ViewEvent<> retried_;
};

}  // namespace ui
