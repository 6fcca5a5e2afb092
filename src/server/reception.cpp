/*
 * Takes one request frame to its reply. Answer wraps Serve: a thrown failure reverts the documents
 * and becomes an error frame. Serve finds the handler, checks access, decodes and bounds the
 * argument, counts the limited routes, runs the handler and commits last. A player's request with
 * a ticket keeps its answer and pushes in the same commit as its changes, so when it is sent again
 * the kept answer is returned and the handler doesn't run twice. The counters belong to the
 * reception and not to the documents, so a revert leaves them as they are.
 */
#include "server/reception.h"

#include <google/protobuf/message.h>

#include <memory>
#include <stdexcept>
#include <utility>

#include "protocol/error.pb.h"
#include "protocol/routes.h"
#include "protocol/routes/account_recovery.h"
#include "protocol/routes/authentication.h"
#include "protocol/routes/match.h"
#include "server/bounds.h"
#include "server/failure.h"
#include "server/records/account.pb.h"
#include "server/route.h"

namespace server {
namespace {

using session::Frame;
using session::FrameKind;
using Pushes = std::vector<RouteContext::PendingPush>;

// More requests than this are never under way at once.
constexpr int TicketsKept = 64;

// Null means that the ticket isn't kept: it is new, was pushed out by later ones, or its answer
// wasn't stored.
const records::AnsweredRequests::Entry* FindTicket(const records::AnsweredRequests& answered, std::uint64_t ticket) {
    for (const auto& entry : answered.entries()) {
        if (entry.ticket() == ticket) return &entry;
    }
    return nullptr;
}

records::AnsweredRequests::Entry& AddTicket(records::AnsweredRequests& answered, std::uint64_t ticket) {
    // Makes room for one more by dropping the oldest, which stand first. With 64 entries, 64 - 64
    // + 1 = 1 is removed, and the new one makes 64 again. The ticket must not be in the list yet,
    // as FindTicket returns the first match.
    if (answered.entries_size() >= TicketsKept) {
        answered.mutable_entries()->DeleteSubrange(0, answered.entries_size() - TicketsKept + 1);
    }
    auto& entry = *answered.add_entries();
    entry.set_ticket(ticket);
    return entry;
}

void KeepPushes(const Pushes& pushes, const std::string& playerId, records::AnsweredRequests::Entry& entry) {
    for (const RouteContext::PendingPush& push : pushes) {
        // Pushes to other players aren't kept, so a repeated request doesn't send them a second
        // time.
        if (push.PlayerId != playerId) continue;
        auto& kept = *entry.add_pushes();
        kept.set_route(push.Route);
        kept.set_message(protocol::Encode(*push.Message));
    }
}

Pushes RepeatPushes(const records::AnsweredRequests::Entry& entry, const std::string& playerId) {
    Pushes pushes;
    for (const auto& kept : entry.pushes()) {
        const protocol::RouteInfo* route = protocol::FindRoute(kept.route());
        if (!route) continue;  // of an earlier version of the server
        const std::shared_ptr<google::protobuf::Message> message(
            google::protobuf::MessageFactory::generated_factory()->GetPrototype(route->Answer)->New());
        // Kept messages are read with the codec's default format, the one KeepPushes wrote them
        // with, whatever format the visitor uses.
        protocol::DecodeInto(*message, kept.message());
        pushes.push_back({playerId, kept.route(), message});
    }
    return pushes;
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
    } catch (...) {
        // Comes first, so that nothing the failed request changed can be saved by a later commit.
        world_.Documents.Revert();
        const bool isPlayer = !visitor.PlayerId.empty();
        const bool isTold =
            isPlayer && ++refused_.Of(visitor.PlayerId, world_.UtcMilliseconds()) <= Bounds::RefusalsToldPerMinute;
        const Telling telling = isTold ? Telling::AtOnce : Telling::Counted;
        return {ErrorFrame(request, visitor.Format, ExplainFailure(request.Route, telling)), {}, {}};
    }
}

// Counted here, since all that a handler notes is undone when it refuses.
std::shared_ptr<google::protobuf::Message> Reception::RunSignIn(const Handler& handler, RouteContext& context,
                                                                const google::protobuf::Message& argument,
                                                                const std::string& address) {
    int& wrong = wrongSignIns_.Of(address, world_.UtcMilliseconds());
    // Tested before the handler runs, so once the limit is reached even a correct sign-in from
    // this address waits for the next minute.
    if (wrong >= Bounds::WrongSignInsPerMinute) throw Refusal{"429", "Too many wrong sign-ins; try again in a minute"};
    try {
        return handler.Run(context, argument);
    } catch (const Refusal& refusal) {
        // Other refusals, such as a malformed request, don't count as a wrong sign-in.
        if (refusal.Code == "401") ++wrong;
        throw;
    }
}

void Reception::Count(RecentCount& requests, const std::string& who, int most) {
    int& count = requests.Of(who, world_.UtcMilliseconds());
    // Tested before counting, so refused requests don't raise the count. With a limit of 3, the
    // counts 0, 1 and 2 pass and the fourth request is refused.
    if (count >= most) throw Refusal{"429", "Too many requests of this kind; try again later"};
    ++count;
}

Reception::Reply Reception::Serve(const Visitor& visitor, const Frame& request) {
    const Handler* handler = FindHandler(request.Route);
    if (!handler) throw Refusal{"404", "There is no route " + request.Route};
    if (handler->Access == Access::Player && visitor.PlayerId.empty()) throw Refusal{"401", "Not logged in"};

    const auto argument = handler->NewArgument();
    const std::string problem = protocol::DecodeInto(*argument, request.Body, visitor.Format);
    Require(problem.empty(), problem);
    Bounds::RequireWithin(*argument);
    // These come after decoding and the bounds, so a malformed request uses up nothing. A repeated
    // ticket does count, as it is looked up later.
    if (request.Route == routes::CreateAccount::Route) Count(newAccounts_, visitor.Address, Bounds::NewAccountsPerHour);
    if (request.Route == routes::StartMatch::Route) Count(begun_, visitor.PlayerId, Bounds::BattlesPerMinute);
    if (request.Route == routes::ReportMatch::Route) Count(battles_, visitor.PlayerId, Bounds::BattlesPerMinute);

    RouteContext context(world_, visitor.PlayerId);
    // Log-ins can be repeated as they are, and their answers are too big to keep.
    const bool repeatable = request.Ticket != 0 && handler->Access == Access::Player;
    std::shared_ptr<google::protobuf::Message> answer;
    Pushes pushes;
    if (repeatable) {
        // Looked for before the hooks and the handler, as a request already done must change
        // nothing more. Ticket 0 means that the request has none.
        const auto* before =
            FindTicket(context.Account(visitor.PlayerId).Read<records::AnsweredRequests>(), request.Ticket);
        if (before) {
            answer = handler->NewAnswer();
            protocol::DecodeInto(*answer, before->answer());
            pushes = RepeatPushes(*before, visitor.PlayerId);
        }
    }
    if (!answer) {
        // The hooks go by who sent the request: a log-in starts without a player and skips both,
        // even if its handler sets one in the context.
        if (!visitor.PlayerId.empty()) BeforeRequest::RunAll(context);
        const bool isSignIn = request.Route == routes::GetPlayerByProvider::Route ||
                              request.Route == routes::AssociateAccountToPlayer::Route ||
                              request.Route == routes::GetGameCenterAccounts::Route;
        answer = isSignIn ? RunSignIn(*handler, context, *argument, visitor.Address) : handler->Run(context, *argument);
        if (!visitor.PlayerId.empty()) WhilePlaying::RunAll(context);
        pushes = context.TakePushes();
        // Without changes there is nothing that a second run could do twice, so the answer needn't
        // be kept. A secret answer isn't written to the documents.
        if (repeatable && !context.IsAnswerSecret() && world_.Documents.HasChanges()) {
            auto& entry = AddTicket(context.Own<records::AnsweredRequests>(), request.Ticket);
            entry.set_answer(protocol::Encode(*answer));
            KeepPushes(pushes, visitor.PlayerId, entry);
        }
    }
    // Nothing is saved of a request that can't be answered.
    std::string body = protocol::Encode(*answer, visitor.Format);
    // Thrown before the commit, so Answer reverts what the handler did. The 1024 bytes leave room
    // for the rest of the frame.
    if (body.size() > session::LongestFrame - 1024) throw std::length_error("The answer is too long for a frame");
    world_.Documents.Commit();
    // The second field names a player only when the handler changed who the context belongs to, as
    // a log-in does; otherwise it is empty.
    return {
        {.Kind = FrameKind::Answer, .Id = request.Id, .Body = std::move(body)},
        context.PlayerId() == visitor.PlayerId ? "" : context.PlayerId(),
        std::move(pushes),
    };
}

}  // namespace server
