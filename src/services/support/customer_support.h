#pragma once

#include <memory>

#include "foundation/app/singleton.h"
#include "services/support/zendesk_support_provider.h"

namespace services {

// The helpdesk as the game uses it: every ticket tells about the player and their device.
class CustomerSupport {
public:
    CustomerSupport(const std::shared_ptr<CustomerSupportModule::ILogger>& logger,
                    CustomerSupportConfigurationAsset configuration);

    void Initialize() { supportProvider_.Initialize(); }
    void SetMetadata(const TicketFields& metadata) { supportProvider_.SetMetadata(metadata); }
    void SetBaseMetadata();
    // Begins a ticket with fresh metadata and the first form. Null when there is no helpdesk to write to.
    std::shared_ptr<SupportWindow> ShowSupport();
    void Dispose() { supportProvider_.Dispose(); }

private:
    ZendeskSupportProvider supportProvider_;
};

// The app's own, with the packaged settings. Where they are missing its start fails with a report.
class DefaultCustomerSupport final : public foundation::Singleton<DefaultCustomerSupport>, public CustomerSupport {
public:
    DefaultCustomerSupport();

    static void Initialize() { Instance()->CustomerSupport::Initialize(); }
    static std::shared_ptr<SupportWindow> ShowSupport() { return Instance()->CustomerSupport::ShowSupport(); }
};

}  // namespace services
