/*
 * Fills and shows a bubble of speech; an empty message leaves the label's text alone.
 */
#include "ui/components/display/speech_bubble.h"

#include "engine/views/element.h"

namespace ui {

using namespace engine;

void SpeechBubble::Show(std::string_view message) {
    if (!message.empty()) messageText->SetText(message);
    SetVisible(true);
}

ELEMENT(SpeechBubble, Widget, messageText, SetMessage)

}  // namespace ui
