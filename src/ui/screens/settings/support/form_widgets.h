#pragma once

#include <string>
#include <vector>

#include "engine/ui/view_event.h"
#include "ui/framework/view.h"

namespace foundation {
class SmartText;
}

namespace ui {

class BasicButton;

// Shows which of some texts is chosen. Whoever can open a popup listens to its button and calls Choose.
class DropdownField final : public Widget {
public:
    Ref<BasicButton> dropdown;
    Ref<Node> interactibleOverlay;
    ViewEvent<int> OnValueChanged;

    // Keys. Tells nobody.
    void SetOptions(std::vector<std::string> options, int index = 0);
    const std::vector<std::string>& Options() const { return options_; }
    int Index() const { return index_; }
    // Tells the listeners, if it is a change.
    void Choose(int index);
    void SetInteractible(bool interactible);

private:
    std::vector<std::string> options_;
    int index_ = 0;
};

// A text that is there only when it says something, and that may lead to a page.
class MessageField final : public Widget {
public:
    struct Message {
        std::string Text, Url{};
    };

    Ref<foundation::SmartText> messageText;

    void SetMessage(const Message& message);
    void OnLink();

private:
    std::string url_;
};

}  // namespace ui
