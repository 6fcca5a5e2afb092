#pragma once

#include <memory>
#include <optional>

#include "services/support/zendesk_form_selection_model.h"
#include "services/support/zendesk_identity_reset_model.h"

namespace services {

// All that the support's page shows and acts on. It lasts from the provider's start to its end; pages come and go.
struct SupportWindow {
    std::unique_ptr<IHelpdesk> Helpdesk;
    // After a successful start; the second only where the settings allow it.
    std::optional<ZendeskFormSelectionModel> FormSelectionModel;
    std::optional<ZendeskIdentityResetModel> IdentityResetModel;
};

}  // namespace services
