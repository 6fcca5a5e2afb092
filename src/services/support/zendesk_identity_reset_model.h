#pragma once

#include <optional>
#include <string>

#include "services/support/helpdesk.h"

namespace services {

// Shows under whose name tickets are written, and lets the helpdesk forget it.
class ZendeskIdentityResetModel {
public:
    struct PlayerIdentityData {
        std::string UserNameValue, UserEmailValue;
    };

    explicit ZendeskIdentityResetModel(IHelpdesk& helpdesk) : helpdesk_(helpdesk) {}

    std::optional<PlayerIdentityData> Identity() const {
        if (!helpdesk_.IsUserAuthenticatedBefore()) return {};
        return PlayerIdentityData{helpdesk_.GetUserName(), helpdesk_.GetUserEmail()};
    }
    // The window closes too; the next ticket asks for a name again.
    void ResetIdentityData() {
        helpdesk_.ResetAnonymousIdentity();
        helpdesk_.CloseSupportUI();
    }

private:
    IHelpdesk& helpdesk_;
};

}  // namespace services
