#pragma once

#include "foundation/ui/smart_text.h"

namespace ui {

// What somebody in a scene says.
class SpeechBubble final : public engine::Widget {
public:
    engine::Ref<foundation::SmartText> messageText;

    void SetMessage(const engine::TextKey& message) { messageText->SetKey(message); }
    // Without a message it says the last one again.
    void Show(std::string_view message = {});
    void Hide() { SetVisible(false); }
};

}  // namespace ui
