#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "services/support/customer_support_logger.h"
#include "services/support/helpdesk.h"
#include "services/support/support_forms.h"

namespace services {

// Which form the ticket has and what its fields say. Every choice goes to the helpdesk at once.
class ZendeskFormSelectionModel {
public:
    ZendeskFormSelectionModel(std::shared_ptr<CustomerSupportModule::ILogger> logger, IHelpdesk& helpdesk);

    // At least one, and they outlive this. The first is selected whenever the window opens.
    void SetFormOptions(std::vector<const Form*> forms);
    void EnableForms();
    void DisableForms();
    // Only the choice of the form; its fields stay open.
    void LockForm(bool locked);

    // The fields of the form before go, and this one's get their defaults; what belongs to no form stays.
    void SetFormValue(std::int32_t index);
    void SetFieldValue(std::int64_t id, const std::string& value) { helpdesk_.AddInvisibleCustomField(id, value); }

    const std::vector<const Form*>& FormOptions() const { return formOptions_; }
    // Null until the first is chosen.
    const Form* SelectedForm() const { return selectedForm_; }
    bool IsEnabled() const { return isEnabled_; }
    bool IsFormLocked() const { return isFormLocked_; }

    // A form has begun anew, with its defaults; something else that a view shows has changed.
    engine::Event<> FormSelected, Changed;

private:
    std::shared_ptr<CustomerSupportModule::ILogger> logger_;
    IHelpdesk& helpdesk_;
    std::vector<const Form*> formOptions_;
    const Form* selectedForm_ = nullptr;
    bool isEnabled_ = false, isFormLocked_ = true;
    engine::Subscription opened_;
};

}  // namespace services
