/*
 * Leads the helpdesk through its life and turns what happens there into log lines and analytics
 * events. Initialize creates it and waits for its answer by event; only a success builds the
 * models and lets SetMetadata and ShowSupport work. Dispose takes all of it down and makes a new
 * start possible. Work that can throw runs through Guarded, which hands the error's text to a
 * failure hook, and the hooks end in Report.
 */
#include "services/support/zendesk_support_provider.h"

#include <fmt/format.h>

#include <stdexcept>
#include <utility>

namespace services {

ZendeskSupportProvider::ZendeskSupportProvider(std::shared_ptr<CustomerSupportModule::ILogger> logger,
                                               CustomerSupportConfigurationAsset configuration)
    : logger_(std::move(logger)), configuration_(std::move(configuration)) {}

void ZendeskSupportProvider::Initialize() {
    // A failed start also counts as started, so a second call is only reported until Dispose has
    // reset the status.
    if (status_ != InitialisationStatus::NotInitialised) return OnZendeskSDKAlreadyInitialized();
    status_ = InitialisationStatus::InProgress;
    Guarded(&ZendeskSupportProvider::OnInitializeFailed, [this] {
        OnZendeskSDKInitializedRequest();
        if (!configuration_.Prefab) throw std::runtime_error("The settings name no helpdesk");
        auto window = std::make_shared<SupportWindow>();
        window->Helpdesk = configuration_.Prefab();
        // Stored before the helpdesk starts, because OnInitializeSuccess works on window_ and may
        // be called from within Initialise.
        window_ = std::move(window);
        IHelpdesk& helpdesk = *window_->Helpdesk;
        // Both subscriptions come before Initialise, or an answer given during that call would be
        // missed.
        startEvents_.push_back(helpdesk.OnInitialiseSuccess.Subscribe([this] { OnInitializeSuccess(); }));
        startEvents_.push_back(
            helpdesk.OnInitialiseFailed.Subscribe([this](const std::string& error) { OnInitializeFailed(error); }));
        helpdesk.Initialise({configuration_.appId, configuration_.clientId, configuration_.Url()});
    });
}

void ZendeskSupportProvider::OnInitializeSuccess() {
    startEvents_.clear();
    Guarded(&ZendeskSupportProvider::OnInitializeFailed, [this] {
        BindEvents();
        window_->FormSelectionModel.emplace(logger_, *window_->Helpdesk);
        if (configuration_.userCanResetAnonymousIdentity) window_->IdentityResetModel.emplace(*window_->Helpdesk);
        // Set only when the models exist: ShowSupport dereferences the form model with no check
        // but this status.
        status_ = InitialisationStatus::Initialised;
        OnZendeskSDKInitializedSuccess();
    });
}

// Called by the helpdesk's event as well as by Guarded. The window is kept, so that Dispose can
// still destroy a helpdesk that failed to start.
void ZendeskSupportProvider::OnInitializeFailed(const std::string& error) {
    startEvents_.clear();
    status_ = InitialisationStatus::Failed;
    OnZendeskSDKInitializedFailed(error);
}

void ZendeskSupportProvider::BindEvents() {
    IHelpdesk& helpdesk = *window_->Helpdesk;
    // Generic because the events carry different arguments; the subscriptions are kept in events_
    // until Dispose.
    const auto bind = [this](auto& event, auto handler) { events_.push_back(event.Subscribe(handler)); };
    bind(helpdesk.OnDestroyed, [this] { Dispose(); });
    bind(helpdesk.OnSupportWindowStateChanged,
         [this](bool isOpen) { isOpen ? OnSupportWindowOpenSuccess() : OnSupportWindowClosed(); });
    bind(helpdesk.OnHelpCenterWindowStateChanged,
         [this](bool isOpen) { isOpen ? OnHelpCenterWindowOpenSuccess() : OnHelpCenterWindowClosed(); });
    bind(helpdesk.OnTicketSubmissionRequest, [this] { OnTicketSubmissionRequest(); });
    bind(helpdesk.OnTicketSubmissionSuccess, [this] { OnTicketSubmissionSuccess(); });
    bind(helpdesk.OnTicketSubmissionFailed, [this](const std::string& error) { OnTicketSubmissionFailed(error); });
}

void ZendeskSupportProvider::SetMetadata(const TicketFields& metadata) {
    WhenInitialized(&ZendeskSupportProvider::OnSetMetadataFailed, [&] {
        OnSetMetadataRequest();
        window_->Helpdesk->SetInvisibleCustomFields(metadata);
        OnSetMetadataSuccess();
    });
}

// The caller shares ownership of the window, so the object lasts as long as a page holds it, even
// after Dispose.
std::shared_ptr<SupportWindow> ZendeskSupportProvider::ShowSupport() {
    const bool hasOpened = WhenInitialized(&ZendeskSupportProvider::OnSupportWindowOpenFailed, [this] {
        OnSupportWindowOpenRequest();
        window_->Helpdesk->OpenCreateRequest("");
        ZendeskFormSelectionModel& forms = *window_->FormSelectionModel;
        // EnableForms selects the first option if the window is already open, so the options have
        // to be there before it.
        forms.SetFormOptions(configuration_.Forms);
        forms.EnableForms();
        forms.LockForm(false);
    });
    return hasOpened ? window_ : nullptr;
}

void ZendeskSupportProvider::Dispose() {
    OnZendeskSDKTerminatedRequest();
    // Reset outside the guarded work, so that Initialize may run again even when the ending fails.
    status_ = InitialisationStatus::NotInitialised;
    Guarded(&ZendeskSupportProvider::OnZendeskSDKTerminatedFailed, [this] {
        startEvents_.clear();
        // Dropped before Destroy, so that an OnDestroyed raised by it doesn't lead back into
        // Dispose.
        events_.clear();
        // window_ is empty from here on, while the local pointer keeps the helpdesk alive through
        // Destroy. Without a window, as after a start with no Prefab, the ending is reported as
        // failed.
        const auto window = std::exchange(window_, nullptr);
        if (!window) throw std::runtime_error("There is no helpdesk");
        window->Helpdesk->Destroy();
        OnZendeskSDKTerminatedSuccess();
    });
}

// Only what derives from std::exception is caught. The hook runs outside the try block, so an
// exception of its own would reach the caller.
bool ZendeskSupportProvider::Guarded(FailureHook failed, const std::function<void()>& work) {
    try {
        work();
        return true;
    } catch (const std::exception& error) {
        (this->*failed)(error.what());
        return false;
    }
}

// At a wrong status two reports are made: the general one with the status, then the failure of the
// very action that was asked for.
bool ZendeskSupportProvider::WhenInitialized(FailureHook failed, const std::function<void()>& work) {
    if (Initialized()) return Guarded(failed, work);
    OnZendeskSDKNotInitialized();
    (this->*failed)("Zendesk sdk not initialized");
    return false;
}

// Each row of the list becomes the body of one hook here, and its declaration in the header, so a
// new row needs no other code in this class. The two macros differ in whether the hook takes an
// error.
#define HC_REPORT(Hook, level, line, event, namesForm)         \
    void ZendeskSupportProvider::Hook() {                      \
        Report(Level::level, line, event, namesForm, nullptr); \
    }
#define HC_FAILURE(Hook, level, line, event, namesForm)           \
    void ZendeskSupportProvider::Hook(const std::string& error) { \
        Report(Level::level, line, event, namesForm, &error);     \
    }
#include "services/support/support_reports.inc"

void ZendeskSupportProvider::Report(Level level, const char* line, const char* event, bool namesForm,
                                    const std::string* error) const {
    // Indexed by the status's number; the enumeration has no 1, so an empty name fills that place.
    constexpr const char* StatusNames[] = {"NotInitialised", "", "InProgress", "Initialised", "Failed"};
    // The text is known only at run time, hence fmt::runtime. A line without {0} ignores the
    // status; one with a malformed placeholder throws.
    const std::string log = fmt::format(fmt::runtime(line), StatusNames[static_cast<int>(status_)]);
    level == Level::Error ? logger_->LogErrorToConsole(log) : logger_->LogToConsole(log);

    analytics::Parameters parameters;
    if (namesForm) {
        const Form* form =
            window_ && window_->FormSelectionModel ? window_->FormSelectionModel->SelectedForm() : nullptr;
        // Empty before the first selection, and also while there is no window or no form model.
        parameters["form"] = form ? std::to_string(form->Id) : "";
    }
    parameters["subdomain"] = configuration_.Url();
    if (error) parameters["error"] = *error;
    logger_->SendAnalyticsEvent(event, parameters);
}

}  // namespace services
