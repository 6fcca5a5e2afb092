#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/ui/optional_ref.h"
#include "services/support/helpdesk.h"
#include "ui/framework/view_controller.h"

namespace engine {
class Label;
}  // namespace engine
namespace foundation {
class SmartText;
}

namespace ui {

class BasicButton;
class SmartInputField;

// A question of a form. Its view file gives it either a choice or a field to write in.
class SupportQuestion final : public Widget {
public:
    Ref<foundation::SmartText> question, description;
    OptionalRef<BasicButton> choice;
    OptionalRef<SmartInputField> answer;
};

class SupportView final : public CanvasView {
public:
    Ref<BasicButton> formSelector, formMessage;
    Ref<Node> fields, identityPanel, strangerPanel;
    Ref<Label> nameText, emailText;
    Ref<SmartInputField> nameField, emailField, messageField;
    Ref<Button> resetButton, sendButton;
};

// Writes a ticket: its form, the form's questions, the message and who sends it.
class SupportViewController final : public ViewControllerOf<SupportView> {
public:
    SupportViewController(SupportView& view, UIContext& context);

    void Setup(std::shared_ptr<services::Helpdesk> helpdesk);

private:
    void PresentImplementation() override;
    void DismissImplementation() override;
    void DrawForm();
    void AddQuestion(const services::SupportField& field);
    void DrawIdentity();
    // Negative when the player chooses none.
    Task<int> Choose(std::vector<std::string> labels, int selected);
    Task<> ChooseForm();
    Task<> ChooseOption(const services::SupportField* field, Ref<BasicButton> button);
    Task<> Send();
    Task<> TellWhereItIs(std::string file);

    std::shared_ptr<services::Helpdesk> helpdesk_;
    std::vector<Ref<Node>> activeFields_;
};

}  // namespace ui
