#pragma once

#include <memory>
#include <string>
#include <vector>

#include "ui/framework/view_controller.h"

namespace engine {
class Label;
}
namespace services {
struct SupportWindow;
}

namespace ui {

class DropdownField;
class SmartInputField;
class ZendeskFormSelectionView;

// Under whose name tickets are written.
class ZendeskIdentityResetView final : public Widget {
public:
    Ref<Label> nameText, emailText;
    Ref<Button> resetButton;

    void Show(const std::string& name, const std::string& email);
};

class SupportAttachment final : public Widget {
public:
    Ref<Label> fileName;
    Ref<Button> removeButton;
};

class SupportView final : public CanvasView {
public:
    Ref<ZendeskFormSelectionView> formPanel;
    Ref<ZendeskIdentityResetView> identityPanel;
    Ref<Node> strangerPanel;
    Ref<SmartInputField> nameField, emailField, requestField;
    std::vector<Ref<SupportAttachment>> attachments;
    Ref<Button> attachButton, helpCenterButton, sendButton;
};

// The helpdesk's window as a page: the form, the message, its attachments and who sends it. Each closes with the other.
class SupportViewController final : public ViewControllerOf<SupportView> {
public:
    SupportViewController(SupportView& view, UIContext& context);
    ~SupportViewController() override;

    void Setup(std::shared_ptr<services::SupportWindow> window);

private:
    void PresentImplementation() override;
    void DismissImplementation() override { CloseWindow(); }
    void CloseWindow();
    void DrawAttachments();
    // Negative when the player chooses none.
    Task<int> Choose(std::string header, std::vector<std::string> labels, int selected);
    Task<> Unfold(Ref<DropdownField> field);
    Task<> Attach();
    Task<> ShowHelpCenter();
    Task<> Send();
    Task<> TellWhereItIs(std::string file);

    std::shared_ptr<services::SupportWindow> window_;
    std::vector<std::string> attachments_;
    bool isWindowOpen_ = false;
};

}  // namespace ui
