/*
 * Lets the speech bubble go through its messages in a loop, moving on after a fixed number of
 * ticks and starting over when a new list is set.
 */
#include "ui/screens/store/currency/store_tab_view.h"

#include "engine/views/element.h"
#include "ui/components/buttons/price_button.h"
#include "ui/components/display/speech_bubble.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/components/time/countdown.h"
#include "ui/screens/store/purchase/store_feedback_view.h"

namespace ui {

namespace {
constexpr int SecondsPerHint = 5;
}

ELEMENT(StoreTabView, CanvasView, shelf, scrollerGrid, refreshTimer, resetButton, speechBubble,
        ShowSpeechBubbleNextMessage)

void StoreTabView::OnCreated() {
    CanvasView::OnCreated();
    ticks_ = Tick.Subscribe([this] {
        if (++secondsShown_ >= SecondsPerHint) ShowSpeechBubbleNextMessage();
    });
}

void StoreTabView::SetSpeechBubbleMessages(std::vector<std::string> messages) {
    messages_ = std::move(messages);
    nextMessage_ = 0;
    ShowSpeechBubbleNextMessage();
}

void StoreTabView::ShowSpeechBubbleNextMessage() {
    // Reset here rather than in the tick, so a message shown by a direct call gets its full time
    // too.
    secondsShown_ = 0;
    if (messages_.empty()) return speechBubble->Hide();
    // The index only grows and the remainder wraps it: two messages give 0, 1, 0. An empty list
    // has to leave before this division.
    speechBubble->Show(messages_[nextMessage_++ % messages_.size()]);
}

}  // namespace ui
