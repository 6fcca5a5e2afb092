/*
 * Keeps requests until they are answered and decides when each may leave. Start puts a queued
 * request into the line and the others into a map; both wait until ResumeRequests has noted the
 * connection of the log-in. Send stamps an entry with that connection and hands it to the client,
 * and the answer comes back through OnQueuedAnswer or OnIndependentAnswer, which remove the entry,
 * hold it or send it again. Since a client may answer before Send returns, entries are looked up
 * anew by identifier.
 */
#include "session/requests/metagame_request_handler.h"

#include <algorithm>
#include <random>
#include <utility>
#include <vector>

#include "foundation/logging/logger.h"
#include "session/dispatch/thread_dispatcher.h"
#include "session/requests/error_handler.h"

namespace session {

MetagameRequestFactory::MetagameRequestFactory() {
    // The first draw that is shifted fills the upper half. With 1 there and 5 below, the first
    // ticket is 4294967301, and identifier 3 goes out under 4294967304.
    std::random_device random;
    firstTicket_ = std::uint64_t{random()} << 32 | random();
}

MetagameRequestHandler::MetagameRequestHandler(IMetagameClient& client, std::shared_ptr<MetagameRequestFactory> factory,
                                               std::shared_ptr<ThreadDispatcher> dispatcher,
                                               std::shared_ptr<foundation::ILogger> logger)
    : client_(client),
      factory_(std::move(factory)),
      logger_(logger ? std::move(logger) : foundation::Logger::Default()),
      errorHandler_(std::make_shared<session::ErrorHandler>(
          *this, dispatcher ? std::move(dispatcher) : ThreadDispatcher::Default(), logger_,
          [self = std::weak_ptr(self_)](const MetagameRequest&, const MetagameError&) {
              if (const auto living = self.lock()) (*living)->client_.ForceDisconnect();
          })) {}

MetagameRequestHandler::~MetagameRequestHandler() = default;

int MetagameRequestHandler::Start(Call call) {
    const int identifier = factory_->NextIdentifier();
    ++made_;
    const bool isRefresh = call.How == Way::Refresh;
    if (isRefresh) {
        call.Success = UnlessOutdated(identifier, std::move(call.Success));
    } else {
        // Counted before anything is sent, so that a refresh already under way finds the count
        // moved when its answer comes.
        ++changes_;
    }
    const auto parameters = [this, build = std::move(call.Parameters)] {
        const std::shared_ptr<google::protobuf::Message> message = build();
        ProvisionalIds.Translate(*message);
        return message;
    };
    // Under a ticket the server would repeat its old answer.
    const auto request = std::make_shared<MetagameRequest>(
        identifier, isRefresh ? 0 : factory_->TicketOf(identifier), call.Route, parameters, call.AnswerType,
        std::move(call.Success), std::move(call.Failure), call.Options);
    if (call.How == Way::Queued) {
        line_.push_back({request});
        const int size = static_cast<int>(line_.size());
        logger_->LogDebug("<MetagameRequestHandler> Add new request on route {0}. Queue size: {1}.", call.Route, size);
        OnEnqueued(size);
        // Behind others it waits; FinishQueuedRequest sends it once it has moved to the front.
        if (IsHead(identifier)) SendHead();
    } else {
        // Stored before sending, as SendIndependent looks it up and an answer may take it out
        // again before Start returns.
        independent_[identifier] = {.Request = request, .IsRefresh = isRefresh};
        logger_->LogDebug("<MetagameRequestHandler> Start new request {0}. List size: {1}.", request->ToString(),
                          independent_.size());
        SendIndependent(identifier);
    }
    return identifier;
}

IMetagameRequestHandler::MessageHandler MetagameRequestHandler::UnlessOutdated(int identifier, MessageHandler success) {
    return [self = std::weak_ptr(self_), identifier,
            success = std::move(success)](const google::protobuf::Message& answer) {
        if (const auto living = self.lock()) {
            MetagameRequestHandler& handler = **living;
            // Raised before comparing, so a change that a listener starts here still counts. A
            // refresh sent at a count of 4 and answered at 5 is passed over, and
            // OnIndependentAnswer sends it again.
            handler.BeforeRefreshCounts.Raise();
            Entry& entry = handler.independent_.at(identifier);
            entry.IsOutdated = entry.ChangesBefore != handler.changes_;
            if (entry.IsOutdated) return;
        }
        if (success) success(answer);
    };
}

bool MetagameRequestHandler::MaySend(const Entry& entry) const {
    // Changes in the line are counted already, though perhaps not yet sent, so comparing counts
    // alone would not show that a refresh lacks them.
    if (entry.IsRefresh && !line_.empty()) return false;
    // Before the first log-in loggedInOn_ is empty and equals no connection number, so nothing
    // leaves. An entry sent on connection 1 may go again once the player has logged in on 2, but
    // not twice on 2 unless its SentOn was reset.
    return client_.IsConnected() && client_.ConnectionNumber() == loggedInOn_ && entry.SentOn != loggedInOn_;
}

void MetagameRequestHandler::SendHead() {
    if (line_.empty() || !MaySend(line_.front())) return;
    logger_->LogDebug("<MetagameRequestHandler> Triggered new request.");
    Send(line_.front(), &MetagameRequestHandler::OnQueuedAnswer);
}

void MetagameRequestHandler::SendIndependent(int identifier) {
    const auto entry = independent_.find(identifier);
    if (entry == independent_.end() || !MaySend(entry->second)) return;
    Send(entry->second, &MetagameRequestHandler::OnIndependentAnswer);
}

void MetagameRequestHandler::SendAllIndependent() {
    // Collected first, because an answer that comes at once may erase from the map while it is
    // walked.
    std::vector<int> identifiers;
    for (const auto& [identifier, entry] : independent_) identifiers.push_back(identifier);
    for (const int identifier : identifiers) SendIndependent(identifier);
}

bool MetagameRequestHandler::HasChangesUnderWay() const {
    return !line_.empty() || !std::ranges::all_of(independent_, [](const auto& each) { return each.second.IsRefresh; });
}

// Stops at the first request that still holds a provisional id, since skipping it would let later
// ones overtake it. Those sent here are stamped, so SendHead doesn't send them again when they
// reach the front.
void MetagameRequestHandler::SendWholeLine() {
    std::vector<int> identifiers;
    for (const Entry& entry : line_) identifiers.push_back(entry.Request->Identifier());
    for (const int identifier : identifiers) {
        const auto entry =
            std::ranges::find(line_, identifier, [](const Entry& each) { return each.Request->Identifier(); });
        if (entry == line_.end() || !MaySend(*entry)) continue;
        // The answers to those before it tell the ids that the server knows.
        if (ProvisionalIds::AreIn(*entry->Request->Argument())) return;
        Send(*entry, &MetagameRequestHandler::OnQueuedAnswer);
    }
}

void MetagameRequestHandler::Send(Entry& entry, AnswerHandler onAnswer) {
    entry.SentOn = loggedInOn_;
    entry.HasFailed = entry.IsOutdated = false;
    entry.ChangesBefore = changes_;
    // The answer may come at once and take the entry out of its place.
    const auto request = entry.Request;
    logger_->LogDebug("<MetagameRequestHandler> Requesting {0}", request->ToString());
    request->Execute(client_, [self = std::weak_ptr(self_), identifier = request->Identifier(),
                               onAnswer](const MetagameError* error) {
        if (const auto living = self.lock()) ((*living)->*onAnswer)(identifier, error);
    });
}

void MetagameRequestHandler::OnQueuedAnswer(int identifier, const MetagameError* error) {
    // The answer of a request that has left the line in the meantime is no concern of the others.
    if (!IsHead(identifier)) return;
    // A failure that concerns nobody but the one who asked is no matter for the error handler.
    if (!error || !line_.front().Request->ShouldHandleError()) return FinishQueuedRequest();
    // It may now be sent again on the same connection. HasFailed tells ResetQueue that the caller
    // has already heard of the failure.
    line_.front().SentOn.reset();
    line_.front().HasFailed = true;
    // The request and the error handler are both held here, because the entry may be removed or
    // the handler replaced during the call.
    const auto request = line_.front().Request;
    const auto handler = errorHandler_;
    if (handler) handler->HandleQueuedRequestFailed(*request, *error);
}

void MetagameRequestHandler::OnIndependentAnswer(int identifier, const MetagameError* error) {
    const auto entry = independent_.find(identifier);
    if (entry == independent_.end()) return;
    // UnlessOutdated has set this just before. The entry stays, and if the line is busy, the
    // repeat waits until FinishQueuedRequest or ResetQueue has emptied it.
    if (entry->second.IsOutdated) {
        entry->second.SentOn.reset();
        return SendIndependent(identifier);
    }
    const std::string name = entry->second.Request->ToString();
    independent_.erase(entry);
    // The request's own callback has had the error already; the error handler is not asked about
    // independent requests.
    if (error) {
        std::string metadata;
        for (const auto& [key, value] : error->Metadata) metadata += key + ": " + value + "\n";
        logger_->LogWarning(
            "<MetagameRequestHandler> Request {0} failed. Error code: {1}, message: {2}. Response:\n{3}\n", name,
            error->Code, error->Msg, metadata);
    }
    logger_->LogDebug(
        "<MetagameRequestHandler> Received independent request response {0}. Clean corresponding request. List size: "
        "{1}.",
        name, independent_.size());
}

void MetagameRequestHandler::FinishQueuedRequest() {
    if (line_.empty()) return;
    const auto done = line_.front().Request;
    line_.pop_front();
    const int size = static_cast<int>(line_.size());
    logger_->LogDebug(
        "<MetagameRequestHandler> Received queued request response {0}. Clean corresponding request. Queue size: {1}.",
        done->ToString(), size);
    OnFinished(size);
    SendHead();
    // Refreshes held back by the line go now. This is checked after SendHead, as immediate answers
    // may have emptied the line there; MaySend skips what is already under way.
    if (line_.empty()) SendAllIndependent();
}

void MetagameRequestHandler::ResetQueue() {
    // Taken out first, so that requests that come as an answer to this stand in a new line.
    for (const Entry& entry : std::exchange(line_, {})) {
        if (!entry.HasFailed) OnReset(*entry.Request);
    }
    SendAllIndependent();
}

// To be called once the player has logged in on the current connection. A change left open on the
// old one goes out again under the same ticket.
void MetagameRequestHandler::ResumeRequests() {
    loggedInOn_ = client_.ConnectionNumber();
    SendHead();
    SendAllIndependent();
}

// The entry keeps its place and is still sent if it hasn't been; its callbacks are swapped. An
// unknown identifier does nothing.
void MetagameRequestHandler::CancelRequest(int identifier) {
    if (const auto entry = independent_.find(identifier); entry != independent_.end()) {
        logger_->LogDebug("<MetagameRequestHandler> Canceled independent request {0}",
                          entry->second.Request->ToString());
        return entry->second.Request->Cancel();
    }
    for (const Entry& entry : line_) {
        if (entry.Request->Identifier() != identifier) continue;
        logger_->LogDebug("<MetagameRequestHandler> Canceled queued request {0}", entry.Request->ToString());
        return entry.Request->Cancel();
    }
}

void MetagameRequestHandler::ClearAllRequests() {
    // Their answers may still come.
    for (const Entry& entry : line_) entry.Request->Cancel();
    for (const auto& [identifier, entry] : independent_) entry.Request->Cancel();
    // A late completion then finds no entry under its identifier and does nothing.
    line_.clear();
    independent_.clear();
}

void MetagameRequestHandler::SetErrorHandler(std::shared_ptr<IErrorHandler> errorHandler) {
    errorHandler_ = std::move(errorHandler);
}

}  // namespace session
