/*
 * Gives a button its text and its reaction to a click. The label shows either a finished text or a
 * key, and the finished text wins while it is set. The setters end in the virtual UpdateVisuals,
 * so a subclass redraws along with them.
 */
#include "ui/components/buttons/basic_button.h"

#include "engine/views/element.h"
#include "ui/components/buttons/back_button.h"
#include "ui/components/sound.h"

namespace ui {

using namespace engine;

void BasicButton::SetKey(const TextKey& key) {
    // Stored as an empty finished text, because UpdateVisuals skips an empty key and would leave
    // the old words standing.
    if (key.name.empty()) return SetText("");
    text = key;
    finished_.reset();
    UpdateVisuals();
}

void BasicButton::SetText(std::string_view finished) {
    finished_ = finished;
    UpdateVisuals();
}

void BasicButton::SetInteractable(bool interactable) {
    Button::SetInteractable(interactable);
    UpdateVisuals();
}

void BasicButton::OnCreated() {
    Button::OnCreated();
    UpdateVisuals();
}

void BasicButton::OnPointerUp(const PointerEvent& event) {
    Button::OnPointerUp(event);
    // Also one that was switched off under the finger comes up again.
    if (visualRoot) visualRoot->SetScale({1, 1, 1});
}

void BasicButton::OnPointerClick(const PointerEvent&) {
    if (!Reacts()) return;
    if (OnClick().Empty() && OnClickAsync().Empty() && Owner().Get<BackButton>()) BackButton::RequestBack();
    // A handler may destroy this button, so the reference is tested before a member is used again.
    const Ref<BasicButton> self = this;
    OnClick().Raise();
    if (!self) return;
    PlayClickAudio();
    OnClickAsync().Raise();
}

bool BasicButton::OnlyLeaves() const {
    return Button::OnlyLeaves() || Owner().Get<BackButton>();
}

void BasicButton::UpdateVisuals() {
    if (!label || (!finished_ && text.name.empty())) return;
    label->SetPreprocess(localizationPreprocess);
    finished_ ? label->SetText(*finished_) : label->SetKey(text);
}

void BasicButton::PlayClickAudio() {
    PlaySound(onClickSound.Value);
}

ELEMENT(BasicButton, Button, label, onClickSound, localizationPreprocess, text)

}  // namespace ui
