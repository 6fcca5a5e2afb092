#pragma once

#include "services/support/helpdesk.h"
#include "services/support/support_forms.h"

namespace services {

// Stands in for an outside helpdesk: a ticket becomes "support/ticket-N.json" in the player's data, with copies of its
// attachments beside it.
class LocalHelpdesk : public IHelpdesk {
public:
    void Initialise(const Settings& settings) override;
    void Destroy() override;

    void SetFormId(std::int64_t id) override { formId_ = id; }
    void SetInvisibleCustomFields(const TicketFields& fields) override;
    void AddInvisibleCustomField(std::int64_t id, const std::string& value) override { fields_[id] = value; }
    void RemoveInvisibleCustomFields(const std::vector<std::int64_t>& ids) override;

    void OpenCreateRequest(const std::string& tags) override;
    void CloseSupportUI() override;
    bool IsSupportOpen() const override { return isSupportOpen_; }
    void SetHelpCenterOpen(bool isOpen) override;

    // The game's log, and the newest pictures and receipts in the player's own folders.
    std::vector<std::string> AttachableFiles() const override;
    std::optional<std::string> Submit(const Request& request) override;

    bool IsUserAuthenticatedBefore() const override { return !email_.empty(); }
    std::string GetUserName() const override { return name_; }
    std::string GetUserEmail() const override { return email_; }
    void ResetAnonymousIdentity() override;

private:
    std::string IdentityFile() const { return folder_ + "/identity.json"; }
    // Returns the file. Throws engine::FileError.
    std::string WriteTicket(const Request& request) const;

    std::string folder_, url_, tags_, name_, email_;
    std::int64_t formId_ = CustomerSupportFormConfigurationAsset::Default.Id;
    TicketFields fields_;
    bool isSupportOpen_ = false, isHelpCenterOpen_ = false;
};

}  // namespace services
