/*
 * Lets a group select at most one of its buttons. A press works out the new index, brings the
 * buttons in line with it and then tells the callback.
 */
#include "ui/components/buttons/select_button.h"

#include "engine/views/element.h"

namespace ui {

using namespace engine;

void SelectButton::Change(bool selected) {
    // Raises nothing when the state stays the same, so the group can set all its buttons on each
    // press.
    if (std::exchange(selected_, selected) == selected) return;
    UpdateVisuals();
    (selected ? OnSelect : OnDeselect).Raise();
}

void SelectButton::UpdateVisuals() {
    BasicButton::UpdateVisuals();
    if (selectedLook) selectedLook->SetActive(selected_);
    if (unselectedLook) unselectedLook->SetActive(!selected_);
}

void SelectButtonGroup::Setup(bool allowNone, std::function<void(int)> onSelect, int initialSelection) {
    allowNone_ = allowNone;
    onSelect_ = std::move(onSelect);
    selected_ = -1;
    int index = 0;
    for (const auto& button : buttons) {
        button->Setup(index);
        button->Deselect();
        button->OnClick().Clear();
        button->OnClick().Add([this, index] { SelectButton(index); });
        ++index;
    }
    if (initialSelection >= 0) SelectButton(initialSelection);
}

void SelectButtonGroup::SelectButton(int index) {
    const bool exists = index >= 0 && index < std::ssize(buttons);
    // With allowNone and 2 selected, a press on 2 gives -1 and a press on 3 gives 3. An index out
    // of range gives -1 too.
    selected_ = !exists || (allowNone_ && index == selected_) ? -1 : index;
    for (const auto& button : buttons) {
        if (button->Index() == selected_)
            button->Select();
        else
            button->Deselect();
    }
    // Calls a copy, so that a callback that runs Setup doesn't replace the function it is running
    // in.
    if (const auto tell = onSelect_) tell(selected_);
}

ELEMENT(SelectButton, BasicButton, selectedLook, unselectedLook)
ELEMENT(SelectButtonGroup, Component, buttons)

}  // namespace ui
