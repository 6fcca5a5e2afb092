#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/record.h"
#include "foundation/app/singleton.h"
#include "services/support/helpdesk.h"
#include "services/support/support_reports.h"

namespace services {

// assets/data/CustomerSupportConfiguration.json
struct CustomerSupportConfiguration {
    std::string Url;
    bool AnonymousIdentityResetEnabled = true;
    FIELDS(Url, AnonymousIdentityResetEnabled)
};

// Starts and ends the helpdesk, readies its tickets, and reports all that happens to them. No failure leaves it as an
// exception.
class CustomerSupport final : public foundation::Singleton<CustomerSupport> {
public:
    ~CustomerSupport();

    // Once; after a failure only when Dispose has come between.
    void Initialize();
    void Dispose();
    // Begins a ticket with fresh metadata and the first form. Null when there is no helpdesk to write to.
    std::shared_ptr<Helpdesk> ShowSupport();
    const CustomerSupportConfiguration& Configuration() const { return configuration_; }

private:
    enum class Status { NotInitialised, Initialised, Failed };

    void BindEvents();
    void Tell(const SupportReports::Report& report, const std::optional<std::string>& error = {},
              bool namesForm = false) const;

    CustomerSupportConfiguration configuration_;
    Status status_ = Status::NotInitialised;
    std::shared_ptr<Helpdesk> helpdesk_;
    std::vector<engine::Subscription> bindings_;
};

}  // namespace services
