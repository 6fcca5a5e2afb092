#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <memory>
#include <optional>

#include "session/requests/imetagame_request_handler.h"

namespace foundation {
class ILogger;
}

namespace session {

class ThreadDispatcher;

// Numbers requests, whatever their kind, from 1.
class MetagameRequestFactory {
public:
    MetagameRequestFactory();

    int NextIdentifier() { return ++counter_; }
    // Unlike the identifiers, tickets are never given out again by a later run of the game.
    std::uint64_t TicketOf(int identifier) const { return firstTicket_ + static_cast<std::uint64_t>(identifier); }

private:
    int counter_ = 0;
    std::uint64_t firstTicket_;
};

// The line of queued requests, of which only the head is under way, and the independent ones beside it.
//
// Each request is sent once on a connection, and again after the next log-in if no answer came. Tickets keep the server
// from doing its work twice. A queued request that failed stays at the head until the error handler decides.
class MetagameRequestHandler : public IMetagameRequestHandler, public IMetagameClientQueueWriteAccess {
public:
    // Until another is set, the error handler drops the connection when a queued request fails.
    MetagameRequestHandler(IMetagameClient& client, std::shared_ptr<MetagameRequestFactory> factory,
                           std::shared_ptr<ThreadDispatcher> dispatcher = nullptr,
                           std::shared_ptr<foundation::ILogger> logger = nullptr);
    ~MetagameRequestHandler() override;

    void SetErrorHandler(std::shared_ptr<IErrorHandler> errorHandler) override;
    void CancelRequest(int identifier) override;
    void ClearAllRequests() override;
    void ResumeRequests() override;
    bool IsIdle() const override { return line_.empty() && independent_.empty(); }
    int RequestsMade() const override { return made_; }
    int ChangesMade() const override { return changes_; }
    void FinishQueuedRequest() override;
    void ResetQueue() override;

    // Whether the server may not know yet of something that was done.
    bool HasChangesUnderWay() const;
    // Before the end of the game: the line leaves without waiting for its answers, as far as it doesn't need them. The
    // server still takes it in order.
    void SendWholeLine();

protected:
    int Start(Call call) override;

    // For those who build on this line: its new length after each change, and each request that a reset took out of it
    // before it had an outcome.
    virtual void OnEnqueued(int) {}
    virtual void OnFinished(int) {}
    virtual void OnReset(MetagameRequest&) {}

private:
    struct Entry {
        std::shared_ptr<MetagameRequest> Request;
        std::optional<int> SentOn = {};  // the connection on which it waits for an answer
        bool HasFailed = false;          // and whoever sent it knows
        bool IsRefresh = false;
        int ChangesBefore = 0;    // changes_ when it was sent
        bool IsOutdated = false;  // its answer came, and was passed over
    };

    using AnswerHandler = void (MetagameRequestHandler::*)(int identifier, const MetagameError* error);

    // Once on each connection, and only after the log-in.
    bool MaySend(const Entry& entry) const;
    void SendHead();
    void SendIndependent(int identifier);
    void SendAllIndependent();
    // Passes an answer on only if it holds all that the player has done.
    MessageHandler UnlessOutdated(int identifier, MessageHandler success);
    void Send(Entry& entry, AnswerHandler onAnswer);
    void OnQueuedAnswer(int identifier, const MetagameError* error);
    void OnIndependentAnswer(int identifier, const MetagameError* error);
    bool IsHead(int identifier) const { return !line_.empty() && line_.front().Request->Identifier() == identifier; }

    // Answers may come after this is gone.
    const std::shared_ptr<MetagameRequestHandler*> self_ = std::make_shared<MetagameRequestHandler*>(this);
    IMetagameClient& client_;
    std::shared_ptr<MetagameRequestFactory> factory_;
    std::shared_ptr<foundation::ILogger> logger_;
    std::shared_ptr<IErrorHandler> errorHandler_;
    std::deque<Entry> line_;
    std::map<int, Entry> independent_;
    int made_ = 0;
    int changes_ = 0;                // the requests so far that may have changed something: all but refreshes
    std::optional<int> loggedInOn_;  // the connection on which the player has logged in
};

}  // namespace session
