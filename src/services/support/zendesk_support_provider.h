#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "services/support/customer_support_configuration_asset.h"
#include "services/support/support_window.h"

namespace services {

// Starts and ends the helpdesk, opens its window, and reports all that happens there. No failure leaves it as an
// exception.
class ZendeskSupportProvider {
public:
    enum class InitialisationStatus { NotInitialised = 0, InProgress = 2, Initialised = 3, Failed = 4 };

    ZendeskSupportProvider(std::shared_ptr<CustomerSupportModule::ILogger> logger,
                           CustomerSupportConfigurationAsset configuration);
    virtual ~ZendeskSupportProvider() = default;

    // Once; after a failure only when Dispose has come between.
    void Initialize();
    void SetMetadata(const TicketFields& metadata);
    // Null when nothing has opened.
    std::shared_ptr<SupportWindow> ShowSupport();
    TicketFields GetMetadata() const { return {{12709377868433, "1.2.5"}}; }
    void Dispose();

    bool Initialized() const { return status_ == InitialisationStatus::Initialised; }

protected:
#define HC_REPORT(Hook, ...) virtual void Hook();
#define HC_FAILURE(Hook, ...) virtual void Hook(const std::string& error);
#include "services/support/support_reports.inc"

private:
    enum class Level { Information, Error };
    using FailureHook = void (ZendeskSupportProvider::*)(const std::string&);

    void OnInitializeSuccess();
    void OnInitializeFailed(const std::string& error);
    void BindEvents();
    // Whether the work has come to its end; otherwise the hook has heard why.
    bool Guarded(FailureHook failed, const std::function<void()>& work);
    bool WhenInitialized(FailureHook failed, const std::function<void()>& work);
    void Report(Level level, const char* line, const char* event, bool namesForm, const std::string* error) const;

    const std::shared_ptr<CustomerSupportModule::ILogger> logger_;
    const CustomerSupportConfigurationAsset configuration_;
    InitialisationStatus status_ = InitialisationStatus::NotInitialised;
    std::shared_ptr<SupportWindow> window_;
    std::vector<engine::Subscription> startEvents_, events_;
};

}  // namespace services
