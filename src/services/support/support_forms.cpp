/*
 * Defines the support forms, the fields they ask for and the starting value of each field. Every
 * field comes from a factory function generated by a macro from a list of rows, and the factory's
 * own address is the key that finds its options in one table. The forms call these factories while
 * the program's static objects are being built, and Forms hands out pointers to the finished list.
 * The option table is constexpr, so it is ready before any of those calls.
 */
#include "services/support/support_forms.h"

#include <optional>

namespace services {

using namespace FieldFactory;

namespace {

// One choice of one field. The function pointer serves only as a key to compare and is never
// called through the table, so a row belongs to a field by naming its factory.
struct OptionRow {
    ZendeskField (*Field)();
    // What DefaultValue returns when this is the first option of a field without a type. The label
    // plays no part in that.
    const char* Value;
    const char* Label;
};
// In the order in which they are shown.
// clang-format off
constexpr OptionRow OptionTable[] = {
    {NewAccountSubcategoryField,                "acc_save",         "usdk_field_account_subcategory_option_acc_save"},
    {NewAccountSubcategoryField,                "acc_change",       "usdk_field_account_subcategory_option_acc_change"},
    {NewAccountSubcategoryField,                "acc_ban",          "usdk_field_account_subcategory_option_acc_ban"},
    {NewAccountRestoreSubcategoryField,         "acc_res",          "usdk_field_account_restore_subcategory_option_acc_res"},
    {NewAccountRestoreSubcategoryField,         "acc_hack",         "usdk_field_account_restore_subcategory_option_acc_hack"},
    {NewAccountRestoreOldPurchasesField,        "acc_no",           "usdk_field_option_no"},
    {NewAccountRestoreOldPurchasesField,        "acc_yes",          "usdk_field_option_yes"},
    {NewAccountRestoreOldOperatingSystemField,  "acc_android",      "usdk_field_option_android"},
    {NewAccountRestoreOldOperatingSystemField,  "acc_ios",          "usdk_field_option_ios"},
    {NewAccountRestoreOldOperatingSystemField,  "acc_other",        "usdk_field_option_other"},
    {NewAccountRestoreOldRecoveryMethodField,   "acc_gplay",        "usdk_field_option_google_play"},
    {NewAccountRestoreOldRecoveryMethodField,   "acc_gcenter",      "usdk_field_option_game_center"},
    {NewAccountRestoreOldRecoveryMethodField,   "acc_facebook",     "usdk_field_option_facebook"},
    {NewAccountRestoreOldRecoveryMethodField,   "acc_none",         "usdk_field_option_none"},
    {NewPlayerReportSubcategoryField,           "report_cheat",     "usdk_field_player_report_subcategory_option_report_cheat"},
    {NewPlayerReportSubcategoryField,           "report_lang",      "usdk_field_player_report_subcategory_option_report_lang"},
    {NewPlayerReportSubcategoryField,           "report_name",      "usdk_field_player_report_subcategory_option_report_name"},
    {NewPlayerReportSubcategoryField,           "report_clan",      "usdk_field_player_report_subcategory_option_report_clan"},
    {NewGameplayQuestionsSubcategoryField,      "gp_feedback",      "usdk_field_gameplay_questions_subcategory_option_gp_feedback"},
    {NewGameplayQuestionsSubcategoryField,      "gp_gamep",         "usdk_field_gameplay_questions_subcategory_option_gp_gamep"},
    {NewGameplayQuestionsSubcategoryField,      "gp_clan",          "usdk_field_gameplay_questions_subcategory_option_gp_clan"},
    {NewGameplayQuestionsSubcategoryField,      "gp_mmaking",       "usdk_field_gameplay_questions_subcategory_option_gp_mmaking"},
    {NewGameplayQuestionsSubcategoryField,      "gp_rewards",       "usdk_field_gameplay_questions_subcategory_option_gp_rewards"},
    {NewBillingAndPaymentSubcategoryField,      "bill_gems_coins",  "usdk_field_billing_and_payment_subcategory_option_bill_gems_coins"},
    {NewBillingAndPaymentSubcategoryField,      "bill_real",        "usdk_field_billing_and_payment_subcategory_option_bill_real"},
    {NewBillingAndPaymentSubcategoryField,      "bill_refund",      "usdk_field_billing_and_payment_subcategory_option_bill_refund"},
    {NewBillingAndPaymentSubcategoryField,      "bill_sub",         "usdk_field_billing_and_payment_subcategory_option_bill_sub"},
    {NewBugReportSubcategoryField,              "bug_ads",          "usdk_field_bug_report_subcategory_option_bug_ads"},
    {NewBugReportSubcategoryField,              "bug_events",       "usdk_field_bug_report_subcategory_option_bug_events"},
    {NewBugReportSubcategoryField,              "bug_char",         "usdk_field_bug_report_subcategory_option_bug_char"},
    {NewBugReportSubcategoryField,              "bug_chat",         "usdk_field_bug_report_subcategory_option_bug_chat"},
    {NewBugReportSubcategoryField,              "bug_item",         "usdk_field_bug_report_subcategory_option_bug_item"},
    {NewBugReportSubcategoryField,              "bug_clan",         "usdk_field_bug_report_subcategory_option_bug_clan"},
    {NewBugReportSubcategoryField,              "bug_mode",         "usdk_field_bug_report_subcategory_option_bug_mode"},
    {NewFrequencyField,                         "frequency_once",   "usdk_field_frequency_option_once"},
    {NewFrequencyField,                         "frequency_some",   "usdk_field_frequency_option_some"},
    {NewFrequencyField,                         "frequency_freq",   "usdk_field_frequency_option_freq"},
    {NewFrequencyField,                         "frequency_always", "usdk_field_frequency_option_always"},
    {NewTechnicalIssuesSubcategoryField,        "tech_crash",       "usdk_field_technical_issues_subcategory_option_tech_crash"},
    {NewTechnicalIssuesSubcategoryField,        "tech_lag",         "usdk_field_technical_issues_subcategory_option_tech_lag"},
};
// clang-format on

constexpr std::optional<CustomFieldType> Dropdown;

// Scans the whole table and appends the matching rows in table order, so a field's rows needn't
// stand together, but their order among themselves counts. NewAccountRestoreOldPurchasesField, for
// one, gets "acc_no" and then "acc_yes". A factory without rows gets its field back unchanged.
ZendeskField WithOptionsOf(ZendeskField (*factory)(), ZendeskField field) {
    for (const OptionRow& row : OptionTable)
        if (row.Field == factory) field.Options.push_back({row.Value, row.Label});
    return field;
}

}  // namespace

// Each row of the included list becomes one factory function. Inside it, Factory names the
// function being defined, so it passes its own address as the key and the table needs no separate
// ids. The using enum lets a row give its type without a prefix, and Dropdown, defined above, is
// the spelling for no type. The macro has to be defined before the include, which expands it.
#define HC_FIELD(Factory, id, type, label, description)                \
    ZendeskField FieldFactory::Factory() {                             \
        using enum CustomFieldType;                                    \
        return WithOptionsOf(Factory, {id, type, label, description}); \
    }
#include "services/support/support_fields.inc"

// The value a field has before the player touches it, always as text, since ticket fields are
// strings.
std::string ZendeskField::DefaultValue() const {
    // An absent type marks a choice field, which starts on its first option, so moving rows in the
    // table can change the default. With the rows of NewFrequencyField that is "frequency_once".
    // Without options it starts empty.
    if (!Type) return Options.empty() ? "" : Options.front().Value;
    // Numbers start as "0", not as an empty string.
    if (Type == CustomFieldType::NUMBER || Type == CustomFieldType::DECIMAL) return "0";
    // A checkbox starts unticked, and all remaining types start empty.
    return Type == CustomFieldType::CHECKBOX ? "false" : "";
}

namespace CustomerSupportFormConfigurationAsset {

// Has no fields of its own and is left out of Forms(). LocalHelpdesk starts with its id and keeps
// it until SetFormId is called.
const Form Default{11963841715473, "usdk_form_default"};
// Factories return by value, so each form owns its copy of a field, even one such as the
// attachment description that several forms use. The copies come from the same row and so share
// one id.
const Form Account{
    13381098076817, "usdk_form_account", {NewAccountSubcategoryField(), NewAttachmentDescriptionField()}};
// Has its own incident date field in place of the one that the later forms share, and it is the
// only form with fields that doesn't end in the attachment description.
const Form AccountRestore{13381270238353,
                          "usdk_form_account_restore",
                          {NewAccountRestoreSubcategoryField(), NewAccountRestoreOldUsernameField(),
                           NewAccountRestoreOldIdField(), NewAccountRestoreIncidentDateField(),
                           NewAccountRestoreOldPurchasesField(), NewAccountRestoreOldOperatingSystemField(),
                           NewAccountRestoreOldRecoveryMethodField(), NewAccountRestoreOldLastLoginField(),
                           NewAccountRestoreOldHardCurrencyField(), NewAccountRestoreOldSoftCurrencyField(),
                           NewAccountRestoreOldLevelField(), NewAccountRestoreAdditionalInfoField()}};
// The order inside the braces is the order of the form's field list, here and in the other forms.
const Form PlayerReport{13383515197969,
                        "usdk_form_player_report",
                        {NewPlayerReportSubcategoryField(), NewPlayerReportUsernameField(), NewPlayerReportClanField(),
                         NewIncidentDateField(), NewAttachmentDescriptionField()}};
const Form GameplayQuestions{
    13383858568849,
    "usdk_form_gameplay_questions",
    {NewGameplayQuestionsSubcategoryField(), NewIncidentDateField(), NewAttachmentDescriptionField()}};
const Form BillingAndPayment{
    13384053095185,
    "usdk_form_billing_and_payment",
    {NewBillingAndPaymentSubcategoryField(), NewIncidentDateField(), NewAttachmentDescriptionField()}};
// Shares the frequency field with Technical, but asks for the date before it, while Technical asks
// for it after.
const Form BugReport{
    13384396719633,
    "usdk_form_bug_report",
    {NewBugReportSubcategoryField(), NewIncidentDateField(), NewFrequencyField(), NewAttachmentDescriptionField()}};
// The only form here that gives a further part after its fields: a message name together with
// "/status".
const Form Technical{13384316988945,
                     "usdk_form_technical_issues",
                     {NewTechnicalIssuesSubcategoryField(), NewFrequencyField(), NewIncidentDateField(),
                      NewAttachmentDescriptionField()},
                     {"usdk_form_technical_issues_message", "/status"}};

// Returns a new vector on each call, but its pointers lead to the constants above, which live
// until the program ends, so callers must not delete them. Taking the addresses is fine at any
// time; reading through them during static initialization in another source file could meet forms
// that aren't built yet.
std::vector<const Form*> Forms() {
    // A new form has to be added here as well, since defining it above doesn't put it in the list.
    // Account comes first.
    return {&Account, &AccountRestore, &PlayerReport, &GameplayQuestions, &BillingAndPayment, &BugReport, &Technical};
}

}  // namespace CustomerSupportFormConfigurationAsset

}  // namespace services
