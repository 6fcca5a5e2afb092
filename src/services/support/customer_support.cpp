#include "services/support/customer_support.h"

#include <fmt/format.h>

#include <stdexcept>

#include "analytics/pipeline/analytics.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "foundation/json/fill.h"
#include "services/support/ticket_metadata.h"

namespace services {

using namespace SupportReports;

CustomerSupport::~CustomerSupport() {
    if (helpdesk_) Dispose();
}

void CustomerSupport::Initialize() {
    if (status_ != Status::NotInitialised) return Tell(AlreadyInitialized);
    const engine::DeviceFolders& folders = engine::Device::Current().Folders();
    try {
        const auto settings = engine::ReadFile(folders.package + "/data/CustomerSupportConfiguration.json");
        if (settings) foundation::FillFromJson(configuration_, *settings);
        Tell(InitializeRequest);
        if (!settings) throw std::runtime_error("CustomerSupportConfiguration is missing");
        helpdesk_ = std::make_shared<Helpdesk>(folders.persistent + "/support");
    } catch (const std::exception& error) {
        status_ = Status::Failed;
        return Tell(InitializeFailed, error.what());
    }
    BindEvents();
    status_ = Status::Initialised;
    Tell(InitializeSuccess);
}

void CustomerSupport::BindEvents() {
    bindings_.push_back(helpdesk_->OnWindowStateChanged.Subscribe(
        [this](bool isOpen) { Tell(isOpen ? WindowOpenSuccess : WindowClosed); }));
    bindings_.push_back(helpdesk_->OnTicketSubmissionRequest.Subscribe([this] { Tell(TicketRequest, {}, true); }));
    bindings_.push_back(helpdesk_->OnTicketSubmissionSuccess.Subscribe([this] { Tell(TicketSuccess, {}, true); }));
    bindings_.push_back(helpdesk_->OnTicketSubmissionFailed.Subscribe(
        [this](const std::string& error) { Tell(TicketFailed, error, true); }));
}

void CustomerSupport::Dispose() {
    Tell(TerminateRequest);
    status_ = Status::NotInitialised;
    bindings_.clear();
    if (!helpdesk_) return Tell(TerminateFailed, "There is no helpdesk");
    helpdesk_.reset();
    Tell(TerminateSuccess);
}

std::shared_ptr<Helpdesk> CustomerSupport::ShowSupport() {
    if (!helpdesk_) {
        for (const Report& failed : {SetMetadataFailed, WindowOpenFailed}) {
            Tell(NotInitialized);
            Tell(failed, "Zendesk sdk not initialized");
        }
        return nullptr;
    }
    Tell(SetMetadataRequest);
    for (const auto& [id, value] : GetTicketMetadata()) helpdesk_->SetFieldValue(id, value);
    Tell(SetMetadataSuccess);
    Tell(WindowOpenRequest);
    helpdesk_->SelectForm(SupportForms::Forms().front());
    return helpdesk_;
}

void CustomerSupport::Tell(const Report& report, const std::optional<std::string>& error, bool namesForm) const {
    constexpr const char* StatusNames[] = {"NotInitialised", "Initialised", "Failed"};
    engine::WriteLog(
        report.IsError ? engine::LogLevel::Error : engine::LogLevel::Log,
        "[CustomerSupport] " + fmt::format(fmt::runtime(report.Line), StatusNames[static_cast<int>(status_)]));
    analytics::Parameters parameters;
    if (namesForm) parameters["form"] = std::to_string(helpdesk_->SelectedForm().Id);
    parameters["subdomain"] = configuration_.Url;
    if (error) parameters["error"] = *error;
    if (analytics::Analytics::Exists())
        analytics::Analytics::Current().SendEvent(std::string("QEL_CUSTOMER_SUPPORT_") + report.Event, parameters);
}

}  // namespace services
