#pragma once

#include <functional>
#include <vector>

#include "ui/components/buttons/basic_button.h"

namespace ui {

// One of several, of which a SelectButtonGroup keeps one selected.
class SelectButton : public BasicButton {
public:
    // Seen in one of the two states only.
    engine::OptionalRef<engine::Node> selectedLook, unselectedLook;
    engine::Event<> OnSelect, OnDeselect;

    int Index() const { return index_; }
    void Setup(int index) { index_ = index; }
    bool IsSelected() const { return selected_; }
    void Select() { Change(true); }
    void Deselect() { Change(false); }

protected:
    void UpdateVisuals() override;

private:
    void Change(bool selected);

    int index_ = 0;
    bool selected_ = false;
};
using FilterSelectionButton = SelectButton;

// <Row with="SelectButtonGroup" …> <SelectButton id="buttons" text="…"/> … </Row>
class SelectButtonGroup final : public engine::Component {
public:
    std::vector<engine::Ref<ui::SelectButton>> buttons;

    // With allowNone a press on the selected button clears the selection, which is reported as -1.
    void Setup(bool allowNone, std::function<void(int)> onSelect, int initialSelection = -1);
    // As a press does.
    void SelectButton(int index);
    int Selected() const { return selected_; }

private:
    int selected_ = -1;
    bool allowNone_ = false;
    std::function<void(int)> onSelect_;
};

}  // namespace ui
