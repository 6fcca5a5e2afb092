/*
 * Checks customer support from two sides. The Support tests fill in the form inside the running
 * game, send it and read the saved ticket back as JSON, or look for the reported events in the
 * device's files. The SupportProvider tests use CustomerSupport without a game, on a temporary
 * device, and compare the order of the steps that it reports to a recording logger. There each
 * Take starts a new stretch of steps, so the expectations have to follow the calls closely.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <nlohmann/json.hpp>

#include "device_calls.h"
#include "engine/device/files.h"
#include "services/support/customer_support.h"
#include "services/support/local_helpdesk.h"
#include "tour/playtest/playtest.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Typing goes to the field pressed last, so each press must stand right before its text.
constexpr char WriteAsAnn[] =
    R"(press requestField; type "Help"; press nameField; type "Ann"; press emailField; type "ann@example.org")";

// Sends the form and returns the ticket. The copy button puts the path of the saved file on the
// clipboard, and the file is read from there. The required fields must be filled in first, or
// nothing is saved to copy; value() throws if the file cannot be read.
nlohmann::json SaveTicket(tour::Playtest& test) {
    test.Play("press sendButton support_copy_path");
    return nlohmann::json::parse(engine::ReadFile(engine::Device::Current().Platform().Clipboard()).value());
}

TEST(Support, ATicketHoldsTheMetadataItsAttachmentAndTheFieldsOfItsLastFormAlone) {
    tour::Playtest test({.Account = "day"});
    // Sending an empty form is refused, and the form stays open to be filled in.
    test.Play("press buttonProfile supportButton sendButton; expect support_incomplete");
    test.Play(WriteAsAnn);
    // The message was typed before the form is changed, here and once more below, and must survive
    // both changes.
    test.Play("press formSelectionDropdown usdk_form_technical_issues messageField");
    EXPECT_THAT(DeviceCalls(), Contains(HasSubstr("/status?fl=en")));
    test.Play("press formSelectionDropdown usdk_form_bug_report");
    test.Play("press choice usdk_field_bug_report_subcategory_option_bug_char attachButton support_attach_log");
    // Still being edited when the ticket is sent.
    test.Play(R"(press SupportShortQuestion/answer; type "today")");

    const std::string folder = engine::Device::Current().Folders().persistent;
    // The log gets its text after it was attached, so the ticket must take the content no earlier
    // than on sending.
    engine::WriteFile(folder + "/game.log", "what happened");
    const nlohmann::json ticket = SaveTicket(test);
    EXPECT_EQ(ticket["form"], 13384396719633);
    EXPECT_EQ(ticket["message"], "Help");
    const nlohmann::json& fields = ticket["fields"];
    // Nobody typed the next three values; the ticket adds them as metadata. at() throws if a field
    // is absent, which also fails the test.
    EXPECT_EQ(fields.at("12585062559377"), test.PlayerId());
    EXPECT_EQ(fields.at("12709374881169"), "United States (US)");
    EXPECT_EQ(fields.at("12805570941585"), "English");
    EXPECT_EQ(fields.at("13265149769745"), "bug_char");
    EXPECT_EQ(fields.at("13331346209041"), "today");
    // This choice was never pressed, so the ticket carries the preselected option.
    EXPECT_EQ(fields.at("13279795529745"), "frequency_once");
    EXPECT_FALSE(fields.contains("13263883739921")) << "belongs to the form that was open at first";
    // The ticket names its attachment by a path relative to the support folder, where a copy of
    // the log lies.
    EXPECT_EQ(engine::ReadFile(folder + "/support/" + ticket["attachments"][0].get<std::string>()), "what happened");
    EXPECT_THAT(test.Problems(), IsEmpty());
}

TEST(Support, NumbersDecimalsAndCheckboxesTakeOnlyWhatFits) {
    using enum services::CustomFieldType;
    // The model receives a pointer to this form. Static storage keeps it valid for as long as the
    // game in this test can use it.
    static const services::Form form{7,
                                     "usdk_form_default",
                                     {{1, NUMBER, "usdk_field_account_restore_old_level"},
                                      {2, DECIMAL, "usdk_field_account_restore_old_soft_currency"},
                                      {3, CHECKBOX, "usdk_field_account_restore_old_purchases"},
                                      {4, NUMBER, "usdk_field_account_restore_old_hard_currency"}}};
    tour::Playtest test({.Account = "day"});
    test.Play("press buttonProfile supportButton; expect SupportView");
    // Reaches the model behind the open screen, so that the test's form replaces the real ones and
    // is then filled in through the same fields a player uses.
    services::ZendeskFormSelectionModel& model = *services::DefaultCustomerSupport::ShowSupport()->FormSelectionModel;
    model.SetFormOptions({&form});
    model.EnableForms();
    // Characters that do not fit are dropped one by one. "4x.2" in a whole number loses the x and
    // the point and becomes "42". "1.5.e0" in a decimal keeps its first point, loses the second
    // and the e, and becomes "1.50".
    test.Play(R"(press SupportShortQuestion[0]/answer; type "4x.2"; press SupportShortQuestion[1]/answer)");
    test.Play(R"(type "1.5.e0"; press checkbox)");
    EXPECT_THAT(test.Problems(), IsEmpty());
    test.Play(WriteAsAnn);

    // Has to be a copy: the ticket is a temporary, and a reference into it would dangle after this
    // line.
    const nlohmann::json fields = SaveTicket(test)["fields"];
    EXPECT_EQ(fields.at("1"), "42");
    EXPECT_EQ(fields.at("2"), "1.50");
    EXPECT_EQ(fields.at("3"), "true");
    // The fourth field was never touched, and an empty number is sent as "0".
    EXPECT_EQ(fields.at("4"), "0");
}

TEST(Support, TheHelpCenterAndTheGamesEndAreReported) {
    tour::Playtest test({.Account = "day"});
    // The restart ends the first game, which is what makes support report its termination.
    test.Play("press buttonProfile supportButton helpCenterButton; expect support_help_keep; back; start");
    std::string events;
    // Joins the files that lie directly in the folder, so the test need not know which of them
    // holds the events.
    for (const auto& file : std::filesystem::directory_iterator(engine::Device::Current().Folders().persistent))
        if (file.is_regular_file()) events += engine::ReadFile(file.path()).value();
    for (const char* event : {"SHOW_HELP_CENTER_WINDOW", "HIDE_HELP_CENTER_WINDOW", "SUPPORT_TERMINATE"})
        EXPECT_NE(events.find(event + std::string("_SUCCESS")), std::string::npos) << event;
}

// Records what CustomerSupport reports, so that tests can compare the steps in order.
class ReportedSteps final : public services::CustomerSupportModule::ILogger {
public:
    void LogToConsole(const std::string&) override {}
    void LogErrorToConsole(const std::string& log) override { LastError = log; }
    void SendAnalyticsEvent(const std::string& eventId, const analytics::Parameters& parameters) override {
        // Cuts the common prefix off by its length, so "QEL_CUSTOMER_SUPPORT_INITIALIZE_FAILED" is
        // kept as "INITIALIZE_FAILED". An id shorter than the prefix would throw.
        events_.push_back(eventId.substr(std::string("QEL_CUSTOMER_SUPPORT_").size()));
        LastParameters = parameters;
    }
    // Hands over the steps since the last call and leaves the list empty. LastError and
    // LastParameters are not reset.
    std::vector<std::string> Take() { return std::exchange(events_, {}); }

    std::string LastError;
    analytics::Parameters LastParameters;

private:
    std::vector<std::string> events_;
};

TEST(SupportProvider, WithoutSettingsItFailsWithAReportAndRefusesAllUntilItIsDisposed) {
    const engine::TemporaryDevice device;
    const auto steps = std::make_shared<ReportedSteps>();
    services::CustomerSupport support(steps, {});
    support.Initialize();
    // A failed start still counts as a start: the second attempt is refused until Dispose has been
    // called.
    support.Initialize();
    EXPECT_THAT(steps->Take(), ElementsAre("INITIALIZE_REQUEST", "INITIALIZE_FAILED", "ALREADY_INITIALIZED"));
    EXPECT_EQ(steps->LastError, "Zendesk provider has already been initialized. Status: Failed");
    EXPECT_FALSE(support.ShowSupport());
    // ShowSupport sets the metadata before it opens the window. Both steps check the state for
    // themselves, hence the two pairs.
    EXPECT_THAT(steps->Take(),
                ElementsAre("NOT_INITIALIZED", "SET_METADATA_FAILED", "NOT_INITIALIZED", "SHOW_SUPPORT_WINDOW_FAILED"));
    EXPECT_EQ(steps->LastParameters.At("error"), "Zendesk sdk not initialized");
}

TEST(SupportProvider, AStartThatNeverEndsCanBeDisposedAndBegunAnew) {
    // Never answers the request to start, which leaves the provider in progress.
    struct Silent final : services::LocalHelpdesk {
        void Initialise(const Settings&) override {}
    };
    const engine::TemporaryDevice device;
    const auto steps = std::make_shared<ReportedSteps>();
    bool answers = false;
    // The factory reads the flag by reference when it is called, so setting it later changes what
    // the next Initialize gets.
    services::CustomerSupport support(steps, {.Prefab = [&]() -> std::unique_ptr<services::IHelpdesk> {
                                          if (answers) return std::make_unique<services::LocalHelpdesk>();
                                          return std::make_unique<Silent>();
                                      }});
    support.Initialize();
    support.Initialize();
    EXPECT_THAT(steps->LastError, HasSubstr("Status: InProgress"));
    steps->Take();
    // A start still in progress can be disposed of once; the second call finds nothing to end and
    // fails.
    support.Dispose();
    support.Dispose();
    EXPECT_THAT(steps->Take(),
                ElementsAre("TERMINATE_REQUEST", "TERMINATE_SUCCESS", "TERMINATE_REQUEST", "TERMINATE_FAILED"));

    answers = true;
    support.Initialize();
    const auto window = support.ShowSupport();
    EXPECT_THAT(steps->Take(),
                ElementsAre("INITIALIZE_REQUEST", "INITIALIZE_SUCCESS", "SET_METADATA_REQUEST", "SET_METADATA_SUCCESS",
                            "SHOW_SUPPORT_WINDOW_REQUEST", "SHOW_SUPPORT_WINDOW_SUCCESS"));
    // Seven forms have the indexes 0 to 6, so 7 is the first one out of range.
    window->FormSelectionModel->SetFormValue(7);
    EXPECT_THAT(steps->LastError, HasSubstr("Index 7 is out of bounds of the array (size: 7)"));
    // An attachment that does not exist makes the whole ticket fail.
    EXPECT_FALSE(window->Helpdesk->Submit({"Ann", "a@b", "Help", {"/no/such/file"}}));
    EXPECT_THAT(steps->Take(), ElementsAre("SUBMIT_TICKET_REQUEST", "SUBMIT_TICKET_FAILED"));
    EXPECT_EQ(steps->LastParameters.At("form"), "13381098076817");
    // Closing the window from the helpdesk's side also terminates the provider, without a call to
    // Dispose.
    window->Helpdesk->Destroy();
    EXPECT_THAT(steps->Take(), ElementsAre("HIDE_SUPPORT_WINDOW_SUCCESS", "TERMINATE_REQUEST", "TERMINATE_SUCCESS"));
}

}  // namespace
