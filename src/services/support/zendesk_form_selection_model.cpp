/*
 * Keeps the selected form and the helpdesk's ticket in step. A selection comes from a call or from
 * the window's opening, and passes through SetFormValue, which swaps the fields at the helpdesk
 * and then tells the views. The options have to be set before a form can be selected.
 */
#include "services/support/zendesk_form_selection_model.h"

#include <fmt/format.h>

#include <utility>

namespace services {

ZendeskFormSelectionModel::ZendeskFormSelectionModel(std::shared_ptr<CustomerSupportModule::ILogger> logger,
                                                     IHelpdesk& helpdesk)
    : logger_(std::move(logger)), helpdesk_(helpdesk) {
    // The handler holds this object's address, so the model mustn't be moved.
    opened_ = helpdesk.OnSupportWindowStateChanged.Subscribe([this](bool isOpen) {
        if (isOpen && isEnabled_) SetFormValue(0);
    });
}

void ZendeskFormSelectionModel::SetFormOptions(std::vector<const Form*> forms) {
    formOptions_ = std::move(forms);
    isEnabled_ = true;
    Changed.Raise();
}

void ZendeskFormSelectionModel::EnableForms() {
    isEnabled_ = true;
    // A window that opened while the forms were disabled has selected nothing, so that is made up
    // for here.
    if (helpdesk_.IsSupportOpen()) SetFormValue(0);
    Changed.Raise();
}

void ZendeskFormSelectionModel::DisableForms() {
    isEnabled_ = false;
    Changed.Raise();
}

void ZendeskFormSelectionModel::LockForm(bool locked) {
    isFormLocked_ = locked;
    Changed.Raise();
}

void ZendeskFormSelectionModel::SetFormValue(std::int32_t index) {
    // With no options every index ends here, and the form before stays selected.
    if (index < 0 || index >= std::ssize(formOptions_)) {
        return logger_->LogErrorToConsole(
            fmt::format("Failed to set form option. Index {0} is out of bounds of the array (size: {1})", index,
                        formOptions_.size()));
    }
    // The old fields go first: were an id in both forms, removing it later would take away the new
    // default.
    if (selectedForm_) {
        std::vector<std::int64_t> ids;
        for (const ZendeskField& field : selectedForm_->Fields) ids.push_back(field.Id);
        helpdesk_.RemoveInvisibleCustomFields(ids);
    }
    selectedForm_ = formOptions_[static_cast<std::size_t>(index)];
    helpdesk_.SetFormId(selectedForm_->Id);
    for (const ZendeskField& field : selectedForm_->Fields) SetFieldValue(field.Id, field.DefaultValue());
    FormSelected.Raise();
}

}  // namespace services
