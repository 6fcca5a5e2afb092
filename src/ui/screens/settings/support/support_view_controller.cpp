#include "ui/screens/settings/support/support_view_controller.h"

#include <utility>

#include "engine/device/device.h"
#include "engine/views/views.h"
#include "foundation/util/text_utils.h"
#include "services/network/site.h"
#include "services/support/customer_support.h"
#include "ui/components/input/smart_input_field.h"
#include "ui/framework/popups/generic_options.h"
#include "ui/framework/popups/generic_popup.h"
#include "ui/framework/screen.h"
#include "ui/framework/vc_presenter.h"
#include "ui/screens/campaign/setup/setup_roles.h"

namespace ui {

using services::CustomFieldType;
using services::SupportField;

ELEMENT(SupportQuestion, Widget, question, description, choice, answer)
ELEMENT(SupportView, CanvasView, formSelector, formMessage, fields, identityPanel, strangerPanel, nameText, emailText,
        nameField, emailField, messageField, resetButton, sendButton)
SCREEN(SupportViewController)

Task<> ShowCustomerSupport(UIContext& context) {
    const auto helpdesk = services::CustomerSupport::Instance()->ShowSupport();
    if (!helpdesk) co_return co_await context.PopupShower().ShowErrorPopup("support_unavailable");
    const auto screen = co_await context.VcFactory().CreateSupportViewController(context.Token());
    screen->Setup(helpdesk);
    co_await context.Presenter().PushFullScreen(screen);
}

SupportViewController::SupportViewController(SupportView& view, UIContext& context) : ViewControllerOf(view, context) {
    view.nameField->Setup({.Placeholder = "usdk_label_name", .MaxCharacters = 60});
    view.emailField->Setup({.Placeholder = "usdk_label_email", .MaxCharacters = 120});
    view.messageField->Setup({.MaxCharacters = 2000, .ShowClearButton = false});
    OnClick(view.formSelector, &SupportViewController::ChooseForm);
    OnClick(view.formMessage,
            [this] { Device::Current().Platform().OpenLink(services::Site::Page(helpdesk_->SelectedForm().Page)); });
    OnClick(view.resetButton, [this] {
        helpdesk_->ResetAnonymousIdentity();
        DrawIdentity();
    });
    OnClick(view.sendButton, &SupportViewController::Send);
}

void SupportViewController::Setup(std::shared_ptr<services::Helpdesk> helpdesk) {
    helpdesk_ = std::move(helpdesk);
    DrawForm();
    DrawIdentity();
}

void SupportViewController::PresentImplementation() {
    if (!helpdesk_) return Close();
    helpdesk_->OnWindowStateChanged.Raise(true);
}

void SupportViewController::DismissImplementation() {
    if (helpdesk_) helpdesk_->OnWindowStateChanged.Raise(false);
}

void SupportViewController::DrawForm() {
    const services::SupportForm& form = helpdesk_->SelectedForm();
    view_->formSelector->SetText(TextKey{form.Label});
    const std::string link = form.Page.empty() ? "" : services::Site::Page(form.Page);
    view_->formMessage->SetVisible(!link.empty());
    if (!link.empty()) view_->formMessage->SetText(TextKey{foundation::Localize(form.Message, link)});
    for (const Ref<Node>& field : std::exchange(activeFields_, {})) {
        field->SetActive(false);
        field->Destroy();
    }
    for (const SupportField* field : form.Fields) AddQuestion(*field);
}

void SupportViewController::AddQuestion(const SupportField& field) {
    const char* const file = field.Type == CustomFieldType::Dropdown        ? "SupportChoiceQuestion"
                             : field.Type == CustomFieldType::MultilineText ? "SupportLongQuestion"
                                                                            : "SupportShortQuestion";
    Node& node = Views::Current().Create(file, *view_->fields);
    activeFields_.push_back(&node);
    SupportQuestion& row = *node.Get<SupportQuestion>();
    row.question->SetText(field.Label);
    row.description->SetText(field.Description);
    row.description->SetVisible(!field.Description.empty());
    if (row.choice) {
        const Ref<BasicButton> button = &*row.choice;
        button->SetText(TextKey{field.Options.front().Label});
        OnClick(button, [this, field = &field, button] { return ChooseOption(field, button); });
    } else {
        row.answer->Setup({.ShowClearButton = false});
        Listen(row.answer->inputField->OnChanged(),
               [this, id = field.Id](const std::string& text) { helpdesk_->SetFieldValue(id, text); });
    }
}

void SupportViewController::DrawIdentity() {
    const auto& known = helpdesk_->KnownIdentity();
    view_->strangerPanel->SetActive(!known);
    view_->identityPanel->SetActive(known.has_value());
    view_->resetButton->SetVisible(
        services::CustomerSupport::Instance()->Configuration().AnonymousIdentityResetEnabled);
    if (!known) return;
    const auto line = [](const char* title, const std::string& value) {
        return foundation::Localize("support_identity_line", foundation::Localize(title), value);
    };
    view_->nameText->SetPlayerText(line("usdk_label_name", known->Name));
    view_->emailText->SetPlayerText(line("usdk_label_email", known->Email));
}

Task<int> SupportViewController::Choose(std::vector<std::string> labels, int selected) {
    const auto popup = co_await Factory().CreateGenericOptionsViewController(DismissCancellationToken());
    const auto chosen = std::make_shared<int>(-1);
    const auto choose = [chosen, options = popup.Get()](int index) {
        *chosen = index;
        options->Answer();
    };
    popup->GetView().SetLongMode();
    popup->Setup("support_choose", labels, choose, selected);
    co_await Ask(popup);
    co_return *chosen;
}

Task<> SupportViewController::ChooseForm() {
    const std::vector<services::SupportForm>& forms = services::SupportForms::Forms();
    std::vector<std::string> labels;
    for (const services::SupportForm& form : forms) labels.push_back(form.Label);
    const auto selected = static_cast<int>(&helpdesk_->SelectedForm() - forms.data());
    const int chosen = co_await Choose(labels, selected);
    if (chosen < 0 || chosen == selected) co_return;
    helpdesk_->SelectForm(forms[static_cast<std::size_t>(chosen)]);
    DrawForm();
}

Task<> SupportViewController::ChooseOption(const SupportField* field, Ref<BasicButton> button) {
    std::vector<std::string> labels;
    int selected = 0;
    for (const SupportField::Option& option : field->Options) {
        if (option.Value == helpdesk_->Fields().At(field->Id)) selected = static_cast<int>(labels.size());
        labels.push_back(option.Label);
    }
    const int chosen = co_await Choose(labels, selected);
    if (chosen < 0 || !button) co_return;
    const SupportField::Option& option = field->Options[static_cast<std::size_t>(chosen)];
    helpdesk_->SetFieldValue(field->Id, option.Value);
    button->SetText(TextKey{option.Label});
}

Task<> SupportViewController::Send() {
    const services::Helpdesk::Identity author = helpdesk_->KnownIdentity().value_or(
        services::Helpdesk::Identity{view_->nameField->InputText(), view_->emailField->InputText()});
    const std::string message = view_->messageField->InputText();
    if (author.Name.empty() || author.Email.find('@') == std::string::npos || message.empty()) {
        Tips().ShowAlertMessageTip("support_incomplete");
        return DoneTask();
    }
    const auto file = helpdesk_->Submit(author, message);
    return file ? TellWhereItIs(*file) : Popups().ShowErrorPopup("support_failed");
}

Task<> SupportViewController::TellWhereItIs(std::string file) {
    const auto popup = co_await Factory().CreateGenericPopupViewController(DismissCancellationToken());
    ViewController* const notice = popup.Get();
    const auto copy = [notice, file] {
        Device::Current().Platform().SetClipboard(file);
        notice->Answer();
    };
    popup->Setup("support_saved_title", "support_saved", BackBehaviour::UseButton2,
                 ButtonData::SecondaryButton("support_copy_path", copy),
                 ButtonData::PrimaryButton("btn_ok", [notice] { notice->Answer(); }));
    popup->ShowEmblem("iconMailColored");
    // A long path may break after any of its folders.
    std::string path;
    for (const char c : file) path += c == '/' ? "/\u200B" : std::string(1, c);
    popup->SetupFinePrint(foundation::TextUtils::PlayerText(path));
    co_await Ask(popup);
    Close();
}

}  // namespace ui
