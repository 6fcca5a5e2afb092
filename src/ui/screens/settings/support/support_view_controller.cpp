/*
 * Runs the support screen: a form, the sender's identity, attachments, help articles and the
 * sending of a request. ShowCustomerSupport opens a support window and gives it to the screen
 * through Setup, which must come before presenting, since the handlers work on that window. Choose
 * is the shared way to pick from a list, used by the dropdowns, the attachments and the help
 * center. The window and the screen end together: if either closes, the other follows.
 */
#include "ui/screens/settings/support/support_view_controller.h"

#include <algorithm>
#include <utility>

#include "engine/device/device.h"
#include "foundation/util/text_utils.h"
#include "services/support/customer_support.h"
#include "ui/components/input/smart_input_field.h"
#include "ui/framework/popups/generic_options.h"
#include "ui/framework/popups/generic_popup.h"
#include "ui/framework/popups/screens.h"
#include "ui/framework/screen.h"
#include "ui/framework/vc_presenter.h"
#include "ui/screens/campaign/setup/setup_roles.h"
#include "ui/screens/settings/screens.h"
#include "ui/screens/settings/support/zendesk_form_selection_view.h"

namespace ui {

ELEMENT(ZendeskIdentityResetView, Widget, nameText, emailText, resetButton)
ELEMENT(SupportAttachment, Widget, fileName, removeButton)
ELEMENT(SupportView, CanvasView, formPanel, identityPanel, strangerPanel, nameField, emailField, requestField,
        attachments, attachButton, helpCenterButton, sendButton)
SCREEN(SupportViewController, "SupportView")

namespace {

// Each has a question, and an answer under its key with "_answer".
constexpr const char* HelpArticles[] = {"support_help_keep", "support_help_recover", "support_help_ticket"};

// Keeps what follows the last slash. Without a slash, rfind gives npos, and npos + 1 wraps to 0,
// so the whole text stays. The game's log gets a readable name instead.
std::string NameOfAttachment(const std::string& file) {
    const std::string name = file.substr(file.rfind('/') + 1);
    return name == "game.log" ? foundation::Localize("support_attach_log") : name;
}

}  // namespace

Task<> ShowCustomerSupport(UIContext& context) {
    // The screen is made before the window is opened, so a wait or failure in making it leaves no
    // open window behind.
    const auto screen = co_await CreateSupportViewController(context.VcFactory(), context.Token());
    const auto window = services::DefaultCustomerSupport::ShowSupport();
    if (!window) co_return co_await context.PopupShower().ShowErrorPopup("support_unavailable");
    screen->Setup(window);
    co_await context.Presenter().PushFullScreen(screen);
}

void ZendeskIdentityResetView::Show(const std::string& name, const std::string& email) {
    using foundation::Localize;
    nameText->SetPlayerText(Localize("support_identity_line", Localize("usdk_label_name"), name));
    emailText->SetPlayerText(Localize("support_identity_line", Localize("usdk_label_email"), email));
    SetVisible(true);
}

SupportViewController::SupportViewController(SupportView& view, UIContext& context) : ViewControllerOf(view, context) {
    view.nameField->Setup({.Placeholder = "usdk_label_name", .MaxCharacters = 60});
    view.emailField->Setup({.Placeholder = "usdk_label_email", .MaxCharacters = 120});
    view.requestField->Setup({.MaxCharacters = 2000, .ShowClearButton = false});
    // Hidden until Setup finds a known identity. The reset button relies on this, as it uses
    // IdentityResetModel, which may be null, without a check.
    view.identityPanel->SetVisible(false);
    OnClick(view.identityPanel->resetButton, [this] { window_->IdentityResetModel->ResetIdentityData(); });
    OnClick(view.attachButton, &SupportViewController::Attach);
    for (std::ptrdiff_t i = 0; const Ref<SupportAttachment>& row : view.attachments) {
        // Each button keeps the place of its row, not a file. When the first of three files is
        // removed, the others move up, and DrawAttachments shows them in rows 0 and 1.
        OnClick(row->removeButton, [this, place = i++] {
            if (place < std::ssize(attachments_)) attachments_.erase(attachments_.begin() + place);
            DrawAttachments();
        });
    }
    OnClick(view.helpCenterButton, &SupportViewController::ShowHelpCenter);
    OnClick(view.sendButton, &SupportViewController::Send);
    DrawAttachments();
}

SupportViewController::~SupportViewController() {
    CloseWindow();
}

void SupportViewController::Setup(std::shared_ptr<services::SupportWindow> window) {
    window_ = std::move(window);
    isWindowOpen_ = true;
    view_->formPanel->Init(*window_->FormSelectionModel, [this](Ref<DropdownField> field) { return Unfold(field); });
    view_->strangerPanel->SetActive(!window_->Helpdesk->IsUserAuthenticatedBefore());
    // Both a missing model and a model without an identity end up as nullopt, and the panel stays
    // hidden.
    if (const auto known = window_->IdentityResetModel ? window_->IdentityResetModel->Identity() : std::nullopt)
        view_->identityPanel->Show(known->UserNameValue, known->UserEmailValue);
    Listen(window_->Helpdesk->OnSupportWindowStateChanged, [this](bool isOpen) {
        // The flag tells a window that closed by itself from one that CloseWindow is closing. In
        // the second case it is already false, and Close isn't called again.
        if (!isOpen && isWindowOpen_) Close();
    });
}

void SupportViewController::PresentImplementation() {
    // A screen presented without Setup has no window to work with, so it closes at once.
    if (!window_) Close();
}

void SupportViewController::CloseWindow() {
    // Clears the flag before anything else, which makes a second call harmless and keeps the
    // listener from answering the close below.
    if (!std::exchange(isWindowOpen_, false)) return;
    // The form was set up on the window's model, so it is released before the window closes.
    if (view_ && view_->formPanel) view_->formPanel->Release();
    window_->Helpdesk->CloseSupportUI();
}

void SupportViewController::DrawAttachments() {
    // The rows are a fixed set in the view. With one file and three rows, row 0 shows it and the
    // others are hidden.
    for (std::size_t i = 0; i < view_->attachments.size(); ++i) {
        view_->attachments[i]->SetVisible(i < attachments_.size());
        if (i < attachments_.size()) view_->attachments[i]->fileName->SetPlayerText(NameOfAttachment(attachments_[i]));
    }
    // Hidden once the rows are full, which is what keeps Attach from adding a file that has no
    // row.
    view_->attachButton->SetVisible(attachments_.size() < view_->attachments.size());
}

// Returns the index of the chosen label, or -1 if the popup ended without a choice, so callers
// must test it before they use it as an index.
Task<int> SupportViewController::Choose(std::string header, std::vector<std::string> labels, int selected) {
    const auto popup = co_await CreateGenericOptionsViewController(Factory(), DismissCancellationToken());
    // Shared with the callback, so the number stays valid for as long as either side needs it.
    const auto chosen = std::make_shared<int>(-1);
    const auto choose = [chosen, options = popup.Get()](int index) {
        *chosen = index;
        options->Answer();
    };
    popup->GetView().SetLongMode();
    popup->Setup(header, labels, choose, selected);
    co_await Ask(popup);
    co_return *chosen;
}

Task<> SupportViewController::Unfold(Ref<DropdownField> field) {
    const auto choosing = Choose("support_choose", field->Options(), field->Index());
    const int chosen = co_await choosing;
    // The field is checked after the wait, not before it, since the form may have changed while
    // the popup was open.
    if (chosen >= 0 && field) field->Choose(chosen);
}

Task<> SupportViewController::Attach() {
    std::vector<std::string> files = window_->Helpdesk->AttachableFiles(), names;
    // Files already attached are left out, so none can be added twice. The names are built from
    // what remains, in the same order, so one index fits both lists.
    std::erase_if(files, [this](const std::string& file) { return std::ranges::count(attachments_, file) > 0; });
    if (files.empty()) co_return Tips().ShowAlertMessageTip("support_attach_none");
    for (const std::string& file : files) names.push_back(foundation::TextUtils::PlayerText(NameOfAttachment(file)));
    const auto choosing = Choose("support_attach", names, -1);
    const int chosen = co_await choosing;
    if (chosen < 0) co_return;
    attachments_.push_back(files[static_cast<std::size_t>(chosen)]);
    DrawAttachments();
}

Task<> SupportViewController::ShowHelpCenter() {
    const std::vector<std::string> questions(std::begin(HelpArticles), std::end(HelpArticles));
    // The help center counts as open for the whole loop, not for each article, and is closed again
    // after it.
    window_->Helpdesk->SetHelpCenterOpen(true);
    while (true) {
        const auto choosing = Choose("support_help", questions, -1);
        const int chosen = co_await choosing;
        // Closing the list of questions is the way out; after an article the loop comes back to
        // that list.
        if (chosen < 0) break;
        const auto popup = co_await CreateGenericPopupViewController(Factory(), DismissCancellationToken());
        popup->Setup("support_help", questions[static_cast<std::size_t>(chosen)] + "_answer", BackBehaviour::UseButton1,
                     ButtonData::PrimaryButton("btn_ok", [article = popup.Get()] { article->Answer(); }));
        co_await Ask(popup);
    }
    window_->Helpdesk->SetHelpCenterOpen(false);
}

Task<> SupportViewController::Send() {
    services::IHelpdesk& helpdesk = *window_->Helpdesk;
    // A known user's name and email come from the helpdesk, and the two input fields are ignored.
    const bool isKnown = helpdesk.IsUserAuthenticatedBefore();
    const services::IHelpdesk::Request request{isKnown ? helpdesk.GetUserName() : view_->nameField->InputText(),
                                               isKnown ? helpdesk.GetUserEmail() : view_->emailField->InputText(),
                                               view_->requestField->InputText(), attachments_};
    // The email is only tested for an "@". An incomplete request leaves the screen and its texts
    // as they are.
    if (request.Name.empty() || request.Email.find('@') == std::string::npos || request.Message.empty()) {
        Tips().ShowAlertMessageTip("support_incomplete");
        return DoneTask();
    }
    const auto file = helpdesk.Submit(request);
    // Submit gives the file that holds the request, or nothing on failure. Then the screen stays
    // open, and the player can try again.
    return file ? TellWhereItIs(*file) : Popups().ShowErrorPopup("support_failed");
}

// The path is taken by value because Send returns while this coroutine still waits; a reference to
// its local would dangle.
Task<> SupportViewController::TellWhereItIs(std::string file) {
    const auto popup = co_await CreateGenericPopupViewController(Factory(), DismissCancellationToken());
    ViewController* const notice = popup.Get();
    // Copies the original path, not the one prepared for display below, which has extra characters
    // in it.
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
    // Puts a zero-width space after each slash: "/a/b" gains one before "a" and one before "b",
    // which can't be seen but lets the line break there.
    for (const char c : file) path += c == '/' ? "/\u200B" : std::string(1, c);
    popup->SetupFinePrint(foundation::TextUtils::PlayerText(path));
    co_await Ask(popup);
    // The request is done, so the support screen closes too, whichever button ended the notice.
    Close();
}

}  // namespace ui
