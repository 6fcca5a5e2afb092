#pragma once

#include <string>

#include "engine/ui/label.h"
#include "ui/framework/view.h"

namespace ui {

// The last thing that a player sees when an error has stopped the game. It needs none of what may have failed: no
// controller, no stack, no server.
class FatalErrorView final : public CanvasView {
public:
    Ref<Label> logFile;

    void Show(const std::string& logPath);
    void OnClose();
};

}  // namespace ui
