/*
 * A table of constants, one for each thing that can happen to the support, that pairs the event's
 * name with the text for the log. As inline constants they can be used from every source that
 * includes them and still are one object each. Nothing here sends or writes; whoever uses an entry
 * has to put the prefix before its event and fill in the text.
 */
#pragma once

// Each step of the support is one line of the log and one event.
namespace services::SupportReports {

struct Report {
    const char* Event;  // after "QEL_CUSTOMER_SUPPORT_"
    // Two of the texts hold {0}, the place of the status, so those have to be formatted before
    // they are logged.
    const char* Line;
    // Set for a failed start, a failed end and the two calls at a wrong status. A window, ticket
    // or metadata that fails keeps the default and so counts as an ordinary line.
    bool IsError = false;
};

// clang-format off
inline constexpr Report
    InitializeRequest  {"INITIALIZE_REQUEST",          "Request to initialize the Zendesk SDK"},
    InitializeSuccess  {"INITIALIZE_SUCCESS",          "Zendesk SDK initialize succeeded"},
    InitializeFailed   {"INITIALIZE_FAILED",           "Zendesk SDK initialize failed", true},
    TerminateRequest   {"TERMINATE_REQUEST",           "Request to terminate the Zendesk SDK"},
    TerminateSuccess   {"TERMINATE_SUCCESS",           "Zendesk SDK terminate succeeded"},
    TerminateFailed    {"TERMINATE_FAILED",            "Zendesk SDK terminate failed", true},
    NotInitialized     {"NOT_INITIALIZED",             "Zendesk provider hasn't been initialized yet. Status: {0}", true},
    AlreadyInitialized {"ALREADY_INITIALIZED",         "Zendesk provider has already been initialized. Status: {0}", true},
    WindowOpenRequest  {"SHOW_SUPPORT_WINDOW_REQUEST", "Request to show support window"},
    WindowOpenSuccess  {"SHOW_SUPPORT_WINDOW_SUCCESS", "Support window was opened"},
    WindowOpenFailed   {"SHOW_SUPPORT_WINDOW_FAILED",  "Support window open failed"},
    WindowClosed       {"HIDE_SUPPORT_WINDOW_SUCCESS", "Support window was closed"},
    TicketRequest      {"SUBMIT_TICKET_REQUEST",       "Request to submit ticket"},
    TicketSuccess      {"SUBMIT_TICKET_SUCCESS",       "Ticket was submitted"},
    TicketFailed       {"SUBMIT_TICKET_FAILED",        "Ticket submission failed"},
    SetMetadataRequest {"SET_METADATA_REQUEST",        "Set metadata request"},
    SetMetadataSuccess {"SET_METADATA_SUCCESS",        "Set metadata was successful"},
    SetMetadataFailed  {"SET_METADATA_FAILED",         "Set metadata failed"};
// clang-format on

}  // namespace services::SupportReports
