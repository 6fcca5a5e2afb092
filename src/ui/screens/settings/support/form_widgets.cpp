/*
 * Implements two small widgets of the support form: a dropdown that shows a chosen option, and a
 * message that may carry a link. Neither opens a popup itself; the dropdown's owner does that and
 * reports the result through Choose.
 */
#include "ui/screens/settings/support/form_widgets.h"

#include <utility>

#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/views/element.h"
#include "ui/components/buttons/basic_button.h"

namespace ui {

ELEMENT(DropdownField, Widget, dropdown, interactibleOverlay)
ELEMENT(MessageField, Widget, messageText, OnLink)

void DropdownField::SetOptions(std::vector<std::string> options, int index) {
    options_ = std::move(options);
    index_ = index;
    // An index past the end, as with an empty list, shows no text instead of reading outside the
    // options.
    dropdown->SetKey(index < std::ssize(options_) ? options_[static_cast<std::size_t>(index)] : "");
}

void DropdownField::Choose(int index) {
    if (index == index_) return;
    // SetOptions takes its list by value, so passing the member copies it first. The index is
    // stored before the event, so a listener that asks Index() gets the new one.
    SetOptions(options_, index);
    OnValueChanged.Raise(index);
}

void DropdownField::SetInteractible(bool interactible) {
    dropdown->SetInteractable(interactible);
    interactibleOverlay->SetActive(!interactible);
}

void MessageField::SetMessage(const Message& message) {
    messageText->SetText(message.Text);
    SetVisible(!message.Text.empty());
    // Stored even when empty, so a message without a link clears that of the message before it,
    // and OnLink then does nothing.
    url_ = message.Url;
    if (!url_.empty()) LogInfo("setting up link");
}

void MessageField::OnLink() {
    if (url_.empty()) return;
    LogInfo("Click on URL: {}", url_);
    Device::Current().Platform().OpenLink(url_);
}

}  // namespace ui
