#include "server/reception.h"

#include <google/protobuf/message.h>

#include <exception>
#include <utility>

#include "engine/core/log.h"
#include "protocol/error.pb.h"
#include "server/records/account.pb.h"
#include "server/route.h"

namespace server {
namespace {

using session::Frame;
using session::FrameKind;

// More requests than this are never under way at once.
constexpr int TicketsKept = 64;

const records::AnsweredRequests::Entry* FindTicket(const records::AnsweredRequests& answered, std::uint64_t ticket) {
    for (const auto& entry : answered.entries()) {
        if (entry.ticket() == ticket) return &entry;
    }
    return nullptr;
}

void RememberTicket(records::AnsweredRequests& answered, std::uint64_t ticket, std::string answer) {
    if (answered.entries_size() >= TicketsKept) {
        answered.mutable_entries()->DeleteSubrange(0, answered.entries_size() - TicketsKept + 1);
    }
    auto& entry = *answered.add_entries();
    entry.set_ticket(ticket);
    entry.set_answer(std::move(answer));
}

}  // namespace

Frame ErrorFrame(const Frame& request, protocol::Format format, const Refusal& refusal) {
    protos::Error error;
    error.set_code(refusal.Code);
    error.set_msg(refusal.Message);
    error.mutable_metadata()->insert(refusal.Metadata.begin(), refusal.Metadata.end());
    return {.Kind = FrameKind::Error, .Id = request.Id, .Body = protocol::Encode(error, format)};
}

Reception::Reply Reception::Answer(const Visitor& visitor, const Frame& request) {
    try {
        return Serve(visitor, request);
    } catch (const Refusal& refusal) {
        world_.Documents.Revert();
        engine::LogInfo("{} refused: {} {}", request.Route, refusal.Code, refusal.Message);
        return {ErrorFrame(request, visitor.Format, refusal), {}, {}};
    } catch (const std::exception& error) {
        world_.Documents.Revert();
        engine::LogError("{} failed: {}", request.Route, error.what());
        return {ErrorFrame(request, visitor.Format, {"500", "The server made a mistake"}), {}, {}};
    }
}

Reception::Reply Reception::Serve(const Visitor& visitor, const Frame& request) {
    const Handler* handler = FindHandler(request.Route);
    if (!handler) throw Refusal{"404", "There is no route " + request.Route};
    if (handler->Access == Access::Player && visitor.PlayerId.empty()) throw Refusal{"401", "Not logged in"};

    const auto argument = handler->NewArgument();
    const std::string problem = protocol::DecodeInto(*argument, request.Body, visitor.Format);
    Require(problem.empty(), problem);

    RouteContext context(world_, visitor.PlayerId);
    const bool repeatable = request.Ticket != 0 && !visitor.PlayerId.empty();
    std::shared_ptr<google::protobuf::Message> answer;
    if (repeatable) {
        const auto* before = FindTicket(context.Own<records::AnsweredRequests>(), request.Ticket);
        if (before) {
            answer = handler->NewAnswer();
            protocol::DecodeInto(*answer, before->answer());
        }
    }
    if (!answer) {
        answer = handler->Run(context, *argument);
        if (!visitor.PlayerId.empty()) WhilePlaying::RunAll(context);
        if (repeatable && !context.IsAnswerSecret() && world_.Documents.HasChanges()) {
            RememberTicket(context.Own<records::AnsweredRequests>(), request.Ticket, protocol::Encode(*answer));
        }
        world_.Documents.Commit();
    }
    return {
        {.Kind = FrameKind::Answer, .Id = request.Id, .Body = protocol::Encode(*answer, visitor.Format)},
        context.PlayerId() == visitor.PlayerId ? "" : context.PlayerId(),
        context.TakePushes(),
    };
}

}  // namespace server
