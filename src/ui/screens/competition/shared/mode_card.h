#pragma once

#include "engine/ui/picture.h"
#include "foundation/ui/smart_text.h"
#include "ui/components/buttons/basic_button.h"

namespace ui {

using namespace engine;

// The drawn way into a mode, with a line that tells how the player stands there. A locked one still answers a tap.
class ModeCard final : public BasicButton {
public:
    // These turn grey while it is locked.
    std::vector<Ref<Picture>> art;
    Ref<Node> lockedImage, openOnly;
    Ref<foundation::SmartText> stateText;

    // `state` is what opens a locked one. Without any, the line is left to what the view file has put there.
    void SetState(bool isOpen, std::string_view state);
};

}  // namespace ui
