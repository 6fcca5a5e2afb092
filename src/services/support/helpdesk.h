#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "base/ordered_map.h"
#include "engine/core/event.h"
#include "services/support/support_forms.h"

namespace services {

// By the helpdesk's ids of fields.
using TicketFields = base::OrderedMap<std::int64_t, std::string>;

// Stands in for an outside helpdesk: keeps the ticket that is being written and who writes it, and files it in a folder
// of this device.
class Helpdesk {
public:
    struct Identity {
        std::string Name, Email;
    };

    // Throws engine::FileError when the folder can't be used.
    explicit Helpdesk(std::string folder);

    const SupportForm& SelectedForm() const { return *form_; }
    // The fields of the form before go, and this one's get their defaults; what belongs to no form stays.
    void SelectForm(const SupportForm& form);
    void SetFieldValue(std::int64_t id, std::string value) { fields_[id] = std::move(value); }
    const TicketFields& Fields() const { return fields_; }

    // Whoever wrote the last ticket.
    const std::optional<Identity>& KnownIdentity() const { return identity_; }
    void ResetAnonymousIdentity();

    // The ticket's file; nothing when it could not be written.
    std::optional<std::string> Submit(Identity author, const std::string& message);

    engine::Event<bool> OnWindowStateChanged;  // raised by whoever shows the window
    engine::Event<> OnTicketSubmissionRequest, OnTicketSubmissionSuccess;
    engine::Event<const std::string&> OnTicketSubmissionFailed;

private:
    std::string IdentityFile() const { return folder_ + "/identity.json"; }
    std::string FreeTicketFile() const;

    const std::string folder_;
    const SupportForm* form_ = &SupportForms::Default();
    TicketFields fields_;
    std::optional<Identity> identity_;
};

}  // namespace services
