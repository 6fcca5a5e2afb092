/*
 * Checks how MetagameRequestHandler orders, repeats and fails its requests. Most tests put a
 * HeldClient under it, which records every send and answers only when told to, so the test chooses
 * how sends, answers, failures and logins interleave. What callers hear is gathered in one list,
 * as the step number, followed by the code if it failed. The last test runs the same handler
 * against a local server that loses messages and connections, and compares the server's record
 * with what was asked. Throughout, a request leaves only once ResumeRequests has been called for
 * the current connection.
 */
#include <gmock/gmock.h>

#include <random>

#include "engine/core/frame_loop.h"
#include "protocol/authentication/authenticate.pb.h"
#include "protocol/authentication/create_account.pb.h"
#include "protocol/routes/authentication.h"
#include "protocol/routes/player.h"
#include "protocol/update_onboarding_step.pb.h"
#include "server/local_session.h"
#include "server/route.h"
#include "session/requests/metagame_request_handler.h"
#include "session/testing/default_fallback_metagame_client.h"
#include "session/testing/forwarding_client.h"

namespace {

// Shares its argument type with UpdateOnboardingStep, so HeldClient can read the step number of
// either route.
struct LookUpStep {
    static constexpr std::string_view Route = "test.stepHandler.lookUp";
    using Args = protos::UpdateOnboardingStepArgs;
    using Answer = protos::DefaultResponse;
};

}  // namespace

// Makes LookUpStep a question about state instead of a change to it. The anonymous namespace is
// closed around this line because a specialization must stand in a namespace that encloses the
// primary template.
template <>
inline constexpr bool protocol::AsksForState<LookUpStep> = true;

namespace {

using google::protobuf::Message;
using session::MetagameError;
using session::MetagameRequestHandler;
using testing::ElementsAre;
using testing::IsEmpty;

// Keeps what is sent, for the test to answer.
class HeldClient final : public session::ForwardingClient {
public:
    // Connecting, disconnecting and reconnecting are left to the base class; only Send is kept
    // back.
    HeldClient() : ForwardingClient(std::make_shared<session::DefaultFallbackMetagameClient>()) {}

    // Sending a step again adds another entry to Sent and Tickets but replaces the callbacks kept
    // for it, so Answer and Fail always speak to the latest send of that step.
    void Send(const std::string&, const Message& argument, const Message& answerType, MessageHandler success,
              ErrorHandler failure, std::uint64_t ticket) override {
        // The cast is unchecked. Every route used with this client must therefore have
        // UpdateOnboardingStepArgs as its arguments.
        const int step = static_cast<int>(static_cast<const protos::UpdateOnboardingStepArgs&>(argument).step());
        Sent.push_back(step);
        Tickets.push_back(ticket);
        // The prototype passed for the answer's type serves as the answer itself. It is captured
        // by reference, so it has to live until Answer is called.
        answers_[step] = [success, &answerType] { success(answerType); };
        errors_[step] = failure;
    }
    // A copy, since the same step may be sent again meanwhile.
    void Answer(int step) { std::function(answers_.at(step))(); }
    // The error carries a code but no message and no metadata. A step that was never sent makes
    // at() throw, which fails the test.
    void Fail(int step, const std::string& code) { errors_.at(step)({code, "", {}}); }

    std::vector<int> Sent;
    // Runs parallel to Sent: the same index in both belongs to the same send.
    std::vector<std::uint64_t> Tickets;

private:
    std::map<int, std::function<void()>> answers_;
    std::map<int, ErrorHandler> errors_;
};

// Turns a reset into a visible failure, so that a request dropped from the line shows up in the
// outcomes with OXI-800, apart from one that the server refused.
class Line final : public MetagameRequestHandler {
public:
    using MetagameRequestHandler::MetagameRequestHandler;
    void OnReset(session::MetagameRequest& request) override { request.Fail({"OXI-800", "Canceled", {}}); }
};

protos::UpdateOnboardingStepArgs Step(int step) {
    protos::UpdateOnboardingStepArgs args;
    args.set_step(static_cast<std::uint64_t>(step));
    return args;
}

// Holds a handler between a HeldClient and a dispatcher that runs posted work only when a test
// drains it.
class RequestHandlerTest : public testing::Test {
protected:
    // Returns the identifier that CancelRequest takes. Queued requests wait for the answer to the
    // one before them; the others go past the queue.
    int Ask(int step, bool queued = true) {
        const auto done = [this, step](const protos::DefaultResponse&) { outcomes.push_back(std::to_string(step)); };
        const auto failed = [this, step](const MetagameError& error) {
            outcomes.push_back(std::to_string(step) + " " + error.Code);
        };
        // Passed as a function, so the handler builds the arguments when it needs them and not
        // when the request is made.
        const auto args = [step] { return Step(step); };
        return queued ? line.Request<routes::UpdateOnboardingStep>(args, done, failed)
                      : line.RequestOffQueue<routes::UpdateOnboardingStep>(args, done, failed);
    }

    void Refresh(int step) {
        line.Refresh<LookUpStep>(
            Step(step), [this, step](const protos::DefaultResponse&) { outcomes.push_back(std::to_string(step)); },
            [this, step](const MetagameError& error) { outcomes.push_back(std::to_string(step) + " " + error.Code); });
    }

    // The client and the dispatcher must be declared before the line, which is constructed from
    // both and has to be destroyed before them.
    HeldClient client;
    std::shared_ptr<session::ThreadDispatcher> dispatcher = std::make_shared<session::ThreadDispatcher>();
    Line line{client, std::make_shared<session::MetagameRequestFactory>(), dispatcher};
    std::vector<std::string> outcomes;
};

TEST_F(RequestHandlerTest, NothingLeavesBeforeTheLoginAndThenOneAfterTheOther) {
    client.Connect();
    Ask(1);
    Ask(2);
    // Off the queue, so it leaves together with 1 on resuming, while 2 has to wait for the answer
    // to 1.
    Ask(3, false);
    EXPECT_THAT(client.Sent, IsEmpty());
    line.ResumeRequests();
    EXPECT_THAT(client.Sent, ElementsAre(1, 3));
    // A second call on the same connection must not send again what is still unanswered.
    line.ResumeRequests();
    EXPECT_THAT(client.Sent, ElementsAre(1, 3)) << "sent twice on one connection";
    client.Answer(1);
    EXPECT_THAT(client.Sent, ElementsAre(1, 3, 2));
    EXPECT_THAT(outcomes, ElementsAre("1"));
}

// Writes its 7 only after the answer has arrived. The pointer must stay valid until then, since
// the caller doesn't wait for this task.
engine::Task<> TakeOver(engine::Task<session::Answer<protos::DefaultResponse>> answer, int* step) {
    co_await answer;
    *step = 7;
}

TEST_F(RequestHandlerTest, WhoeverAwaitsAnAnswerIsDoneWithItBeforeTheNextRequestIsBuilt) {
    const engine::FrameLoop loop;
    client.Connect();
    line.ResumeRequests();
    int step = 0;
    TakeOver(line.Request<routes::UpdateOnboardingStep>(Step(1)).Task, &step).Forget();
    // The step is still 0 when this is queued. Only if the arguments are built after the coroutine
    // above has resumed do they hold 7; building them too early would send 0.
    line.Request<routes::UpdateOnboardingStep>([&] { return Step(step); }, nullptr, nullptr);
    client.Answer(1);
    EXPECT_THAT(client.Sent, ElementsAre(1, 7));
}

// Requests 1 and 2 are both unanswered when the connection goes, one from the queue and one from
// beside it. Both must be repeated, in their old order, before the new request 3.
TEST_F(RequestHandlerTest, AfterALossTheUnansweredAreSentAgainUnderTheirTickets) {
    client.Connect();
    line.ResumeRequests();
    Ask(1);
    Ask(2, false);
    client.Disconnect();
    client.Reconnect();
    // Connected again but not yet logged in, so this one is held like the rest.
    Ask(3, false);
    EXPECT_THAT(client.Sent, ElementsAre(1, 2));
    line.ResumeRequests();
    EXPECT_THAT(client.Sent, ElementsAre(1, 2, 1, 2, 3));
    // Index 0 is the first send of request 1 and index 2 its repeat. The ticket stays the same so
    // that the server can recognise a request it has already carried out.
    EXPECT_EQ(client.Tickets[0], client.Tickets[2]);
    // Guards the line above, which would also hold if every request had the same ticket.
    EXPECT_NE(client.Tickets[0], client.Tickets[1]);
}

// An answer to a refresh counts only if no step was asked while it was under way. Otherwise it
// describes a state that is already out of date, and the refresh is sent again.
TEST_F(RequestHandlerTest, ARefreshIsAskedUntilItsAnswerLacksNoStep) {
    client.Connect();
    line.ResumeRequests();
    Ask(1);
    Refresh(100);
    EXPECT_THAT(client.Sent, ElementsAre(1)) << "it has overtaken a step";
    client.Answer(1);
    // Each step is asked while refresh 100 is out, so the answer to 100 can't include it and 100
    // must go out once more. That gives 2, 100, 3, 100 and so on. Even steps are queued and odd
    // ones are not, which shows that both kinds count.
    for (int step = 2; step <= 5; ++step) {
        Ask(step, step % 2 == 0);
        client.Answer(100);
        client.Answer(step);
    }
    EXPECT_THAT(outcomes, ElementsAre("1", "2", "3", "4", "5"));

    // A step that was held back counts too; another refresh doesn't.
    bool isHeldBack = true;
    // Runs just before an answer would count and asks step 6 there. The exchange makes this happen
    // once only; otherwise each answer would bring another step and the refresh would never end.
    const auto holding = line.BeforeRefreshCounts.Subscribe([&] {
        if (std::exchange(isHeldBack, false)) Ask(6);
    });
    client.Answer(100);
    client.Answer(6);
    // Asked while 100 is still out. Being a refresh too, it doesn't outdate the answer to 100, so
    // 100 isn't sent again.
    Refresh(200);
    client.Answer(100);
    client.Answer(200);
    EXPECT_THAT(outcomes, ElementsAre("1", "2", "3", "4", "5", "6", "100", "200"));
    EXPECT_THAT(client.Sent, ElementsAre(1, 100, 2, 100, 3, 100, 4, 100, 5, 100, 6, 100, 200));
    EXPECT_EQ(client.Tickets.back(), 0u) << "the server would repeat an old answer";
    EXPECT_TRUE(line.IsIdle());
}

TEST_F(RequestHandlerTest, ARefreshOutlastsAFailedLineAndTellsItsOwnFailure) {
    client.Connect();
    line.ResumeRequests();
    Ask(1);
    Refresh(100);
    // Clears the line, yet refresh 100 goes out. The dispatcher isn't drained in this test, so the
    // connection is still up for what follows.
    client.Fail(1, "OXI-404");
    Ask(2, false);
    // A failed refresh is reported at once, although step 2 was asked meanwhile. Only a successful
    // answer is weighed against later steps.
    client.Fail(100, "OXI-500");
    EXPECT_THAT(outcomes, ElementsAre("1 OXI-404", "100 OXI-500"));
    EXPECT_THAT(client.Sent, ElementsAre(1, 100, 2));
}

// Request 1 hears its own code, while 2 and 3, which were never sent, go through OnReset and hear
// OXI-800.
TEST_F(RequestHandlerTest, CriticalErrorFailsEachWaitingRequestOnceAndDropsTheConnection) {
    client.Connect();
    line.ResumeRequests();
    Ask(1);
    // Looks at the result through the awaitable, to cover callers that pass no callbacks.
    const auto awaited = line.Request<routes::UpdateOnboardingStep>(Step(2)).GetAwaitable();
    Ask(3);
    client.Fail(1, "OXI-404");
    EXPECT_THAT(outcomes, ElementsAre("1 OXI-404", "3 OXI-800"));
    EXPECT_EQ(awaited.Result().Error->Code, "OXI-800");
    // The disconnection is posted to the dispatcher instead of being made inside the error
    // callback, so it shows only after Drain.
    EXPECT_TRUE(client.IsConnected());
    dispatcher->Drain();
    EXPECT_FALSE(client.IsConnected());
    // A late answer has nothing to do with the line that has formed since.
    client.Connect();
    line.ResumeRequests();
    Ask(4);
    // Calls the callback kept from the lost connection. It must neither complete request 4, now at
    // the head, nor move the line on.
    client.Answer(1);
    EXPECT_THAT(client.Sent, ElementsAre(1, 4));
}

TEST_F(RequestHandlerTest, QuietErrorLeavesTheRequestAtTheHeadForTheNextLogin) {
    client.Connect();
    line.ResumeRequests();
    Ask(1);
    Ask(2);
    // Unlike OXI-404 above, this code reports nothing and drops nothing: request 1 is sent again
    // after the next login, and 2 still waits for it.
    client.Fail(1, "OXI-399");
    dispatcher->Drain();
    client.Reconnect();
    line.ResumeRequests();
    client.Answer(1);
    EXPECT_THAT(client.Sent, ElementsAre(1, 1, 2));
}

// Cancelling only cuts off the caller. Request 1 has already left and 2 is still waiting, but both
// reach the client, so the server's side of the line doesn't change.
TEST_F(RequestHandlerTest, CancelledRequestsAreSentButNobodyHearsOfThem) {
    client.Connect();
    line.ResumeRequests();
    const int first = Ask(1);
    const auto awaited = line.Request<routes::UpdateOnboardingStep>(Step(2));
    line.CancelRequest(first);
    line.CancelRequest(awaited.Identifier);
    EXPECT_TRUE(awaited.GetAwaitable().IsCancelled());
    // Since nobody listens to request 1 any more, its failure isn't reported, and it doesn't keep
    // 2 from leaving.
    client.Fail(1, "OXI-500");
    client.Answer(2);
    EXPECT_THAT(client.Sent, ElementsAre(1, 2));
    EXPECT_THAT(outcomes, IsEmpty());
}

TEST_F(RequestHandlerTest, RequestThatCannotBeBuiltDoesNotHoldUpTheLine) {
    client.Connect();
    line.ResumeRequests();
    // The exception thrown while building arrives as an ordinary error with its text in Msg.
    // Nothing is sent for this request, and 2 takes its place.
    line.Request<routes::UpdateOnboardingStep>(
        []() -> protos::UpdateOnboardingStepArgs { throw std::runtime_error("no such hero"); }, nullptr,
        [&](const MetagameError& error) { outcomes.push_back(error.Msg); }, {.ShouldHandleError = false});
    Ask(2);
    EXPECT_THAT(outcomes, ElementsAre("no such hero"));
    EXPECT_THAT(client.Sent, ElementsAre(2));
}

// Writes the number down, every time it is asked to.
struct WriteDown {
    static constexpr std::string_view Route = "test.listHandler.writeDown";
    using Args = protos::UpdateOnboardingStepArgs;
    using Answer = protos::DefaultResponse;
};
// Registered during static initialization, so the route is served before any test starts.
// Appending can't be repeated without a trace: a request run twice leaves its number twice, and a
// lost one leaves a gap.
const server::Serve<WriteDown> writeDown([](server::RouteContext& context,
                                            const protos::UpdateOnboardingStepArgs& args) {
    // The list lives in the first deck, which is created when the account has none.
    protos::DataDeck& list =
        context.State().datadecks_size() ? *context.State().mutable_datadecks(0) : *context.State().add_datadecks();
    list.add_heroids(std::to_string(args.step()));
});

// Each number from 1 to 300 is sent as its own request while faults strike at random. Neither a
// lost answer, a kick nor a broken connection may lose, double or reorder a number.
TEST(RequestFaults, EveryRequestRunsExactlyOnceAndInOrderWhateverGoesWrong) {
    testing::LocalSession local({.Tls = false});
    auto builder = local.Builder();
    builder.TavrinConfig.CertificateName.reset();
    const std::shared_ptr<session::IMetagameClient> client = builder.Build();
    MetagameRequestHandler line(*client, std::make_shared<session::MetagameRequestFactory>(), local.Dispatcher());

    protos::AuthenticateArgs account;
    // Runs after every connection. Without a known account it creates one and keeps the
    // credentials; later it authenticates with them, so all requests land in the same state.
    // Either way the line resumes only after success.
    const auto logIn = [&](session::IMetagameClient&) {
        // A failed login drops the connection, which leads through the handlers below to a new
        // attempt.
        const auto failed = [&](const MetagameError&) { client->ForceDisconnect(); };
        if (!account.id().empty()) {
            return client->Request<routes::Authenticate>(
                account, [&](const protos::AuthenticateResponse&) { line.ResumeRequests(); }, failed);
        }
        client->Request<routes::CreateAccount>(
            {},
            [&](const protos::CreateAccountResponse& answer) {
                account.set_id(answer.id());
                account.set_security_token(answer.security_token());
                line.ResumeRequests();
            },
            failed);
    };
    // Subscribed to every way of losing or missing a connection, so connecting and logging in
    // repeat until they succeed.
    const auto again = [&](session::IMetagameClient&, const session::NetworkError&) { client->Reconnect(); };
    const auto& status = client->StatusHandler();
    status->OnConnectedEvent.Subscribe(logIn).Detach();
    status->OnReconnectedEvent.Subscribe(logIn).Detach();
    status->OnDisconnectedEvent.Subscribe(again).Detach();
    status->OnFailedToConnectEvent.Subscribe(again).Detach();
    status->OnKickedEvent.Subscribe(again).Detach();
    client->Connect();
    ASSERT_TRUE(local.Until([&] { return !account.id().empty(); }));
    // Starts from an empty list, since numbers are appended to the first deck that exists.
    local.Server().As(account.id(), [](server::RouteContext& context) { context.State().clear_datadecks(); });

    constexpr int Count = 300;
    // A fixed seed gives the same series of faults in each run, though their timing still varies.
    std::mt19937 random(7);
    const std::string route(WriteDown::Route);
    int answered = 0;
    for (int i = 1; i <= Count; ++i) {
        // No failure callback is passed. A request that fails for good is never counted, and the
        // waits below notice it.
        line.Request<WriteDown>([i] { return Step(i); }, [&](const protos::DefaultResponse&) { ++answered; }, nullptr);
        using server::FaultKind;
        // Seven of the twelve values cause a fault; the other five let the request pass
        // undisturbed.
        switch (random() % 12) {
            case 0:
                local.Server().Inject(route, {.Kind = FaultKind::DropRequest, .Times = 1});
                break;
            case 1:
                // Here the server may have done the work without the client learning of it, so the
                // repeat must not write the number again.
                local.Server().Inject(route, {.Kind = FaultKind::DropAnswer, .Times = 1});
                break;
            case 2:
                local.Server().Inject(route, {.Kind = FaultKind::Delay, .Times = 1, .Milliseconds = 3});
                break;
            case 3:
                local.Server().Inject(route, {.Kind = FaultKind::Fail, .Times = 1, .Code = "OXI-200"});
                break;
            case 4:
                local.Server().Inject("*", {.Kind = FaultKind::DropAnswer, .Times = 1});
                break;
            case 5:
                local.Server().Kick();
                break;
            case 6:
                local.Server().DropConnections();
                break;
            default:
                break;
        }
        // Lets up to three requests stay open, so faults meet a line of varying length. At request
        // 10, a roll of 3 asks for seven answers and a roll of 0 for all ten.
        const int enough = i - static_cast<int>(random() % 4);
        ASSERT_TRUE(local.Until([&] { return answered >= enough; })) << "at request " << i;
    }
    ASSERT_TRUE(local.Until([&] { return answered == Count; }));
    std::vector<std::string> written;
    local.Server().As(account.id(), [&](server::RouteContext& context) {
        const auto& list = context.State().datadecks(0).heroids();
        written.assign(list.begin(), list.end());
    });
    std::vector<std::string> expected;
    for (int i = 1; i <= Count; ++i) expected.push_back(std::to_string(i));
    // One comparison of the whole list finds missing, doubled and swapped numbers alike.
    EXPECT_EQ(written, expected);
}

}  // namespace
