#pragma once

#include <string>
#include <vector>

#include "ui/framework/view.h"

namespace engine {
class Button;
}

namespace ui {

class Countdown;
class PriceButton;
class ScrollerGrid;
class SpeechBubble;
class StoreFeedbackView;

// A shop: its shelves, and a keeper who goes through his hints.
class StoreTabView final : public CanvasView {
public:
    Ref<StoreFeedbackView> shelf;
    Ref<ScrollerGrid> scrollerGrid;
    Ref<Countdown> refreshTimer;
    Ref<PriceButton> resetButton;
    Ref<SpeechBubble> speechBubble;

    // Without any he is silent.
    void SetSpeechBubbleMessages(std::vector<std::string> messages);
    void ShowSpeechBubbleNextMessage();

    void OnCreated() override;

private:
    std::vector<std::string> messages_;
    std::size_t nextMessage_ = 0;
    int secondsShown_ = 0;
    Subscription ticks_;
};

}  // namespace ui
