#pragma once

#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/picture.h"
#include "ui/framework/view.h"

namespace ui {

// Buttons for a test screen to lay over a battle. It listens to them itself; play and speed show their state here.
class GameplayDebugView final : public CanvasView {
public:
    Ref<Node> content;
    Ref<Picture> playImage, toggleImage;
    Ref<Label> timeScaleLabel;
    Ref<Button> newMatchButton, debugMatchButton, quitButton;
    Event<bool> PlayButtonClicked;
    Event<> TimeScaleButtonClicked;

    void Setup();
    void RefreshInfo();
    void ToggleContent();
    void OnPlayButtonClicked();
    void OnTimeScaleButtonClicked();

private:
    bool isPlaying_ = true;
};

}  // namespace ui
