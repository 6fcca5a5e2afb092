/*
 * Draws the support form that the model has selected: a dropdown of forms, the form's message and
 * a row with one control for each field. A choice in the dropdown goes into the model, and the
 * model's events come back to redraw the selector or rebuild the rows. Answers go into the model
 * by field id and are not read back here. The subscriptions are in two lists because they live
 * differently long: one from Init to Release, the other only as long as the rows of one form.
 */
#include "ui/screens/settings/support/zendesk_form_selection_view.h"

#include <algorithm>
#include <utility>

#include "engine/views/element.h"
#include "engine/views/views.h"
#include "foundation/localization/localization_extensions.h"
#include "services/network/site.h"
#include "services/support/zendesk_form_selection_model.h"
#include "ui/components/buttons/toggle_button.h"
#include "ui/components/input/smart_input_field.h"

namespace ui {

using services::CustomFieldType;

ELEMENT(SupportQuestion, Widget, question, description, choice, answer, checkbox)
ELEMENT(ZendeskFormSelectionView, Widget, formSelectionDropdown, messageField, fields)

namespace {

// A field without a type is a choice among options. AddField reads the type of text rows without a
// check, which holds only as long as untyped fields get a view file that has the choice control.
const char* ViewFileOf(const services::ZendeskField& field) {
    if (!field.Type) return "SupportChoiceQuestion";
    if (field.Type == CustomFieldType::CHECKBOX) return "SupportCheckQuestion";
    return field.Type == CustomFieldType::MULTILINE_TEXT ? "SupportLongQuestion" : "SupportShortQuestion";
}

// Judges one character by the text in `before`: a second point is refused, and "-" is taken only
// while `before` is empty. So a decimal can become "-1.5", but a number stops at "-1".
bool FitsField(CustomFieldType type, std::string_view before, char32_t character) {
    if (type != CustomFieldType::NUMBER && type != CustomFieldType::DECIMAL) return true;
    if (character == U'.') return type == CustomFieldType::DECIMAL && before.find('.') == std::string_view::npos;
    return character == U'-' ? before.empty() : character >= U'0' && character <= U'9';
}

}  // namespace

void ZendeskFormSelectionView::Init(services::ZendeskFormSelectionModel& model,
                                    std::function<Task<>(Ref<DropdownField>)> unfold) {
    model_ = &model;
    unfold_ = std::move(unfold);
    // Changed redraws the selector alone and leaves the rows with their controls in place. Only
    // FormSelected rebuilds them.
    subscriptions_.push_back(model.Changed.Subscribe([this] { DrawSelector(); }));
    subscriptions_.push_back(model.FormSelected.Subscribe([this] { SetFormFields(); }));
    subscriptions_.push_back(
        formSelectionDropdown->OnValueChanged.Subscribe([this](int index) { model_->SetFormValue(index); }));
    UnfoldWhenPressed(*formSelectionDropdown, subscriptions_);
    // The model may have a form selected already, so the first drawing doesn't wait for an event.
    SetFormFields();
}

void ZendeskFormSelectionView::Release() {
    // Both lists go before the pointer, since their handlers use model_ without a check.
    subscriptions_.clear();
    fieldSubscriptions_.clear();
    model_ = nullptr;
}

void ZendeskFormSelectionView::DrawSelector() {
    const std::vector<const services::Form*>& forms = model_->FormOptions();
    std::vector<std::string> labels;
    for (const services::Form* form : forms) labels.push_back(form->Label);
    // Forms are compared by address. When the selected one is null or not among the options, the
    // dropdown falls back to index 0.
    const auto selected = std::ranges::find(forms, model_->SelectedForm());
    formSelectionDropdown->SetOptions(labels, selected == forms.end() ? 0 : static_cast<int>(selected - forms.begin()));
    formSelectionDropdown->SetInteractible(!model_->IsFormLocked());
    SetVisible(model_->IsEnabled());
}

void ZendeskFormSelectionView::SetFormFields() {
    DrawSelector();
    // First, or a field that is still being edited would write into the next form.
    fieldSubscriptions_.clear();
    // The member is emptied before the loop, so that it doesn't hold rows that are being
    // destroyed.
    for (const Ref<Node>& field : std::exchange(activeFields_, {})) {
        field->SetActive(false);
        field->Destroy();
    }
    const services::Form* form = model_->SelectedForm();
    // Without a form the message is emptied as well, or the last form's would stay.
    if (!form) return messageField->SetMessage({});
    for (const services::ZendeskField& field : form->Fields) AddField(field);
    // A message that points to a page is of no use where the server has none.
    const std::string url = form->Message.Page.empty() ? "" : services::Site::Page(form->Message.Page);
    // A message with a key but no page is shown with an empty address. One that names a page is
    // blanked when no address comes back for it.
    const bool isMoot = form->Message.TranslationKey.empty() || (url.empty() && !form->Message.Page.empty());
    messageField->SetMessage({isMoot ? "" : foundation::Localize(form->Message.TranslationKey, url), url});
}

void ZendeskFormSelectionView::AddField(const services::ZendeskField& field) {
    Node& node = Views::Current().Create(ViewFileOf(field), *fields);
    activeFields_.push_back(&node);
    SupportQuestion& row = *node.Get<SupportQuestion>();
    row.question->SetKey(field.Label);
    row.description->SetKey(field.Description);
    row.description->SetVisible(!field.Description.empty());
    // Copies the id, so that this handler doesn't depend on `field` afterwards.
    const auto set = [this, id = field.Id](const std::string& value) { model_->SetFieldValue(id, value); };
    const auto listen = [this](auto& event, auto handler) { fieldSubscriptions_.push_back(event.Subscribe(handler)); };

    if (row.choice) {
        std::vector<std::string> labels;
        for (const auto& option : field.Options) labels.push_back(option.Label);
        row.choice->SetOptions(labels);
        UnfoldWhenPressed(*row.choice, fieldSubscriptions_);
        // Unlike `set`, this handler keeps a reference to `field`. The form's fields must stay
        // where they are until fieldSubscriptions_ is cleared.
        listen(row.choice->OnValueChanged,
               [set, &field](int index) { set(field.Options[static_cast<std::size_t>(index)].Value); });
    } else if (row.checkbox) {
        listen(row.checkbox->OnToggle(), [set](bool on) { set(on ? "true" : "false"); });
    } else {
        row.answer->Setup({.ShowClearButton = false});
        InputField& input = *row.answer->inputField;
        // Text reaches the model when editing ends, not with each character.
        listen(input.OnEndEdit(), set);
        // Combined with the value that comes in, so that a refusal made before this handler
        // stands.
        listen(input.OnCheck(), [type = *field.Type](std::string_view before, char32_t character, bool& accepts) {
            accepts = accepts && FitsField(type, before, character);
        });
    }
}

// The caller passes the list that lives as long as the dropdown, because the handler keeps its
// address.
void ZendeskFormSelectionView::UnfoldWhenPressed(DropdownField& field, std::vector<Subscription>& subscriptions) {
    subscriptions.push_back(field.dropdown->OnClickAsync().Subscribe([this, &field] { return unfold_(&field); }));
}

}  // namespace ui
