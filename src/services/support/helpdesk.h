#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "base/ordered_map.h"
#include "engine/core/event.h"

namespace services {

// By the helpdesk's ids of fields.
using TicketFields = base::OrderedMap<std::int64_t, std::string>;

// What the game needs of a helpdesk's library. Any call may throw; all events are raised on the main thread.
class IHelpdesk {
public:
    struct Settings {
        std::string AppId, ClientId, Url;
    };
    // What the player has written beside the form's fields.
    struct Request {
        std::string Name, Email, Message;
        std::vector<std::string> Attachments{};
    };

    virtual ~IHelpdesk() = default;

    // One of the two events follows, once.
    virtual void Initialise(const Settings& settings) = 0;
    engine::Event<> OnInitialiseSuccess;
    engine::Event<const std::string&> OnInitialiseFailed;
    // Closes its windows for good.
    virtual void Destroy() = 0;
    engine::Event<> OnDestroyed;

    // What tickets carry from now on.
    virtual void SetFormId(std::int64_t id) = 0;
    virtual void SetInvisibleCustomFields(const TicketFields& fields) = 0;
    virtual void AddInvisibleCustomField(std::int64_t id, const std::string& value) = 0;
    virtual void RemoveInvisibleCustomFields(const std::vector<std::int64_t>& ids) = 0;

    virtual void OpenCreateRequest(const std::string& tags) = 0;
    virtual void CloseSupportUI() = 0;
    virtual bool IsSupportOpen() const = 0;
    virtual void SetHelpCenterOpen(bool isOpen) = 0;
    engine::Event<bool> OnSupportWindowStateChanged, OnHelpCenterWindowStateChanged;

    // The files that the player may send along.
    virtual std::vector<std::string> AttachableFiles() const = 0;
    // Where the ticket is to be found; nothing when it has failed.
    virtual std::optional<std::string> Submit(const Request& request) = 0;
    engine::Event<> OnTicketSubmissionRequest, OnTicketSubmissionSuccess;
    engine::Event<const std::string&> OnTicketSubmissionFailed;

    // Whoever wrote the last ticket.
    virtual bool IsUserAuthenticatedBefore() const = 0;
    virtual std::string GetUserName() const = 0;
    virtual std::string GetUserEmail() const = 0;
    virtual void ResetAnonymousIdentity() = 0;
};

}  // namespace services
