#include "services/support/support_forms.h"

namespace services::SupportForms {
namespace {

using enum CustomFieldType;

// clang-format off
const SupportField AccountSubcategory{13263883739921, Dropdown, "usdk_field_account_subcategory", "", {
    {"acc_save",        "usdk_field_account_subcategory_option_acc_save"},
    {"acc_change",      "usdk_field_account_subcategory_option_acc_change"},
    {"acc_ban",         "usdk_field_account_subcategory_option_acc_ban"}}};
const SupportField AttachmentDescription{13255012147345, MultilineText, "usdk_field_attachment_description", "usdk_field_attachment_description_description"};
const SupportField AccountRestoreSubcategory{13255283816337, Dropdown, "usdk_field_account_restore_subcategory", "", {
    {"acc_res",         "usdk_field_account_restore_subcategory_option_acc_res"},
    {"acc_hack",        "usdk_field_account_restore_subcategory_option_acc_hack"}}};
const SupportField AccountRestoreOldUsername{13255054697233, Text, "usdk_field_account_restore_old_username"};
const SupportField AccountRestoreOldId{13258445205905, Text, "usdk_field_account_restore_old_id"};
const SupportField AccountRestoreIncidentDate{13331094727313, Text, "usdk_field_account_restore_incident_date"};
const SupportField AccountRestoreOldPurchases{13330731295633, Dropdown, "usdk_field_account_restore_old_purchases", "usdk_field_account_restore_old_purchases_description", {
    {"acc_no",          "usdk_field_option_no"},
    {"acc_yes",         "usdk_field_option_yes"}}};
const SupportField AccountRestoreOldOperatingSystem{13280706001425, Dropdown, "usdk_field_account_restore_old_operating_system", "", {
    {"acc_android",     "usdk_field_option_android"},
    {"acc_ios",         "usdk_field_option_ios"},
    {"acc_other",       "usdk_field_option_other"}}};
const SupportField AccountRestoreOldRecoveryMethod{13280701439633, Dropdown, "usdk_field_account_restore_old_recovery_method", "", {
    {"acc_gplay",       "usdk_field_option_google_play"},
    {"acc_gcenter",     "usdk_field_option_game_center"},
    {"acc_facebook",    "usdk_field_option_facebook"},
    {"acc_none",        "usdk_field_option_none"}}};
const SupportField AccountRestoreOldLastLogin{13330185148433, Text, "usdk_field_account_restore_old_last_login", "usdk_field_date_format"};
const SupportField AccountRestoreOldHardCurrency{13281615076753, Text, "usdk_field_account_restore_old_hard_currency"};
const SupportField AccountRestoreOldSoftCurrency{13281817831697, Text, "usdk_field_account_restore_old_soft_currency"};
const SupportField AccountRestoreOldLevel{13281842687249, Text, "usdk_field_account_restore_old_level"};
const SupportField AccountRestoreAdditionalInfo{13281893439889, MultilineText, "usdk_field_account_restore_additional_info", "usdk_field_account_restore_additional_info_description"};
const SupportField PlayerReportSubcategory{13279428023953, Dropdown, "usdk_field_player_report_subcategory", "", {
    {"report_cheat",    "usdk_field_player_report_subcategory_option_report_cheat"},
    {"report_lang",     "usdk_field_player_report_subcategory_option_report_lang"},
    {"report_name",     "usdk_field_player_report_subcategory_option_report_name"},
    {"report_clan",     "usdk_field_player_report_subcategory_option_report_clan"}}};
const SupportField PlayerReportUsername{13282380021393, Text, "usdk_field_player_report_username"};
const SupportField PlayerReportClan{13282407200145, Text, "usdk_field_player_report_squad"};
const SupportField IncidentDate{13331346209041, Text, "usdk_field_incident_date", "usdk_field_date_format"};
const SupportField GameplayQuestionsSubcategory{13279704051089, Dropdown, "usdk_field_gameplay_questions_subcategory", "", {
    {"gp_feedback",     "usdk_field_gameplay_questions_subcategory_option_gp_feedback"},
    {"gp_gamep",        "usdk_field_gameplay_questions_subcategory_option_gp_gamep"},
    {"gp_clan",         "usdk_field_gameplay_questions_subcategory_option_gp_clan"},
    {"gp_mmaking",      "usdk_field_gameplay_questions_subcategory_option_gp_mmaking"},
    {"gp_rewards",      "usdk_field_gameplay_questions_subcategory_option_gp_rewards"}}};
const SupportField BillingAndPaymentSubcategory{13264922939409, Dropdown, "usdk_field_billing_and_payment_subcategory", "", {
    {"bill_gems_coins", "usdk_field_billing_and_payment_subcategory_option_bill_gems_coins"},
    {"bill_real",       "usdk_field_billing_and_payment_subcategory_option_bill_real"},
    {"bill_refund",     "usdk_field_billing_and_payment_subcategory_option_bill_refund"},
    {"bill_sub",        "usdk_field_billing_and_payment_subcategory_option_bill_sub"}}};
const SupportField BugReportSubcategory{13265149769745, Dropdown, "usdk_field_bug_report_subcategory", "", {
    {"bug_ads",         "usdk_field_bug_report_subcategory_option_bug_ads"},
    {"bug_events",      "usdk_field_bug_report_subcategory_option_bug_events"},
    {"bug_char",        "usdk_field_bug_report_subcategory_option_bug_char"},
    {"bug_chat",        "usdk_field_bug_report_subcategory_option_bug_chat"},
    {"bug_item",        "usdk_field_bug_report_subcategory_option_bug_item"},
    {"bug_clan",        "usdk_field_bug_report_subcategory_option_bug_clan"},
    {"bug_mode",        "usdk_field_bug_report_subcategory_option_bug_mode"}}};
const SupportField Frequency{13279795529745, Dropdown, "usdk_field_frequency", "", {
    {"frequency_once",  "usdk_field_frequency_option_once"},
    {"frequency_some",  "usdk_field_frequency_option_some"},
    {"frequency_freq",  "usdk_field_frequency_option_freq"},
    {"frequency_always", "usdk_field_frequency_option_always"}}};
const SupportField TechnicalIssuesSubcategory{13279773425169, Dropdown, "usdk_field_technical_issues_subcategory", "", {
    {"tech_crash",      "usdk_field_technical_issues_subcategory_option_tech_crash"},
    {"tech_lag",        "usdk_field_technical_issues_subcategory_option_tech_lag"}}};
// clang-format on

}  // namespace

const SupportForm& Default() {
    static const SupportForm form{11963841715473, "usdk_form_default"};
    return form;
}

const std::vector<SupportForm>& Forms() {
    static const std::vector<SupportForm> forms = {
        {13381098076817, "usdk_form_account", {&AccountSubcategory, &AttachmentDescription}},
        {13381270238353,
         "usdk_form_account_restore",
         {&AccountRestoreSubcategory, &AccountRestoreOldUsername, &AccountRestoreOldId, &AccountRestoreIncidentDate,
          &AccountRestoreOldPurchases, &AccountRestoreOldOperatingSystem, &AccountRestoreOldRecoveryMethod,
          &AccountRestoreOldLastLogin, &AccountRestoreOldHardCurrency, &AccountRestoreOldSoftCurrency,
          &AccountRestoreOldLevel, &AccountRestoreAdditionalInfo}},
        {13383515197969,
         "usdk_form_player_report",
         {&PlayerReportSubcategory, &PlayerReportUsername, &PlayerReportClan, &IncidentDate, &AttachmentDescription}},
        {13383858568849,
         "usdk_form_gameplay_questions",
         {&GameplayQuestionsSubcategory, &IncidentDate, &AttachmentDescription}},
        {13384053095185,
         "usdk_form_billing_and_payment",
         {&BillingAndPaymentSubcategory, &IncidentDate, &AttachmentDescription}},
        {13384396719633,
         "usdk_form_bug_report",
         {&BugReportSubcategory, &IncidentDate, &Frequency, &AttachmentDescription}},
        {13384316988945,
         "usdk_form_technical_issues",
         {&TechnicalIssuesSubcategory, &Frequency, &IncidentDate, &AttachmentDescription},
         "usdk_form_technical_issues_message",
         "/status"},
    };
    return forms;
}

}  // namespace services::SupportForms
