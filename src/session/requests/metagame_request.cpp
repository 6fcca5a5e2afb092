/*
 * Sends one request, as often as needed, and reports its outcome. Execute numbers the attempt,
 * builds the argument and gives the client two callbacks; the one that is called runs the
 * request's own callback and then the completion, by which the sender moves on. Callbacks of an
 * earlier attempt are recognized by their number and dropped.
 */
#include "session/requests/metagame_request.h"

#include <google/protobuf/message.h>

#include <exception>
#include <utility>

#include "engine/core/faults.h"
#include "foundation/logging/logger.h"

namespace session {
namespace {

// An error in a callback is reported and goes no further: the requests behind this one have to go on.
template <class Outcome>
void Guarded(std::function<void(const Outcome&)> callback, const Outcome& outcome) {
    try {
        // A Cancel from within the callback replaces the request's own function; the copy taken by
        // value keeps the running one alive.
        if (callback) callback(outcome);
    } catch (...) {
        engine::ReportCurrentFault("Callback of a request");
    }
}

}  // namespace

MetagameRequest::MetagameRequest(int identifier, std::uint64_t ticket, std::string route, Parameters parameters,
                                 const google::protobuf::Message& answerType, MessageHandler success,
                                 ErrorHandler failure, RequestOptions options)
    : identifier_(identifier),
      ticket_(ticket),
      route_(std::move(route)),
      parameters_(std::move(parameters)),
      answerType_(answerType.New()),
      success_(std::move(success)),
      failure_(std::move(failure)),
      options_(options) {}

MetagameRequest::~MetagameRequest() = default;

std::string MetagameRequest::ToString() const {
    return route_ + " (#" + std::to_string(identifier_) + ")";
}

void MetagameRequest::Execute(IMetagameClient& client, Completion completion) {
    const auto answered = std::make_shared<bool>(false);
    // What a lost connection left open ends when the session does. By then only the latest attempt counts.
    const int attempt = ++attempts_;
    const auto failed = [self = shared_from_this(), attempt, answered, completion](const MetagameError& error) {
        if (attempt != self->attempts_) return;
        *answered = true;
        self->Fail(error);
        completion(&error);
    };
    try {
        const auto succeeded = [self = shared_from_this(), attempt, answered,
                                completion](const google::protobuf::Message& answer) {
            if (attempt != self->attempts_) return;
            *answered = true;
            // The callback comes before the completion: for a refresh it marks the entry as
            // outdated, and the completion reads that mark.
            Guarded(self->success_, answer);
            completion(nullptr);
        };
        client.Send(route_, *Argument(), *answerType_, succeeded, failed, ticket_);
    } catch (...) {
        // One that couldn't be sent must not hold up the others.
        if (*answered) throw;
        // Reached only while there is no outcome, for example when building the argument throws.
        // What the completion throws is passed on above.
        engine::ReportCurrentFault(route_.c_str());
        failed({"TVR-NOT-SENT", engine::FaultText(std::current_exception()), {}});
    }
}

void MetagameRequest::Fail(const MetagameError& error) {
    Guarded(failure_, error);
}

// The attempt number stays as it is, so the completion still runs when the answer comes and the
// line can go on. With the flag off, a failure no longer holds the request at the head.
void MetagameRequest::Cancel() {
    options_.ShouldHandleError = false;
    success_ = [](const google::protobuf::Message&) {
        foundation::Logger::Default()->LogDebug("Ignored canceled response.");
    };
    failure_ = [](const MetagameError&) { foundation::Logger::Default()->LogDebug("Ignored canceled error."); };
}

}  // namespace session
