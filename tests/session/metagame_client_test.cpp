/*
 * Drives the real client against a local server through accounts, requests, pushes, lost
 * connections and the choice of encryption. Answers and events come in while the session is pumped
 * by Wait or Until, so a test starts something, pumps until a condition holds, and then compares.
 * Where a test checks straight after a call, without pumping, the effect has to be immediate.
 */
#include "session/client/metagame_client.h"

#include <gmock/gmock.h>
#include <google/protobuf/struct.pb.h>

#include "engine/core/in_flight.h"
#include "protocol/authentication/authenticate.pb.h"
#include "protocol/authentication/create_account.pb.h"
#include "protocol/base.pb.h"
#include "protocol/change_name.pb.h"
#include "protocol/get_friends.pb.h"
#include "protocol/routes/authentication.h"
#include "protocol/routes/friends.h"
#include "protocol/routes/player.h"
#include "server/local_session.h"

namespace {

using session::IMetagameClient;
using session::NetworkError;
using testing::ElementsAre;

// What a client's status handler hears, in order.
class Diary {
public:
    // Just a failed connection keeps its error text, because tests tell the causes apart by it;
    // the other events leave only their name.
    explicit Diary(IMetagameClient& client) {
        const auto& status = client.StatusHandler();
        status->OnConnectedEvent.Subscribe([this](IMetagameClient&) { Entries.push_back("connected"); }).Detach();
        status->OnReconnectedEvent.Subscribe([this](IMetagameClient&) { Entries.push_back("reconnected"); }).Detach();
        status->OnKickedEvent.Subscribe([this](IMetagameClient&, const NetworkError&) { Entries.push_back("kicked"); })
            .Detach();
        status->OnDisconnectedEvent
            .Subscribe([this](IMetagameClient&, const NetworkError&) { Entries.push_back("disconnected"); })
            .Detach();
        status->OnFailedToConnectEvent
            .Subscribe(
                [this](IMetagameClient&, const NetworkError& error) { Entries.push_back("failed: " + error.Error); })
            .Detach();
    }
    std::vector<std::string> Entries;
};

class MetagameClientTest : public testing::Test {
protected:
    // With login, an account is created too and its id kept for pushes. Tests that create or enter
    // accounts themselves pass false. The check is EXPECT because ASSERT cannot be used in a
    // function that returns a value.
    std::unique_ptr<IMetagameClient> Connected(bool login = true) {
        auto client = local.Builder().Build();
        client->Connect();
        EXPECT_TRUE(local.Until([&] { return client->IsConnected(); }));
        if (login) playerId = local.Wait(client->Request<routes::CreateAccount>({})).Value->id();
        return client;
    }

    testing::LocalSession local;
    std::string playerId;
};

TEST_F(MetagameClientTest, AccountIsMadeOnceAndEnteredWithItsTokenOnly) {
    const auto first = Connected(false);
    const auto made = local.Wait(first->Request<routes::CreateAccount>({}));
    ASSERT_TRUE(made);

    const auto second = Connected(false);
    protos::AuthenticateArgs args;
    args.set_id(made.Value->id());
    args.set_security_token(made.Value->security_token());
    const auto entered = local.Wait(second->Request<routes::Authenticate>(args));
    ASSERT_TRUE(entered);
    EXPECT_EQ(entered.Value->payload().dataplayer().id(), made.Value->id());
    // The bound shows that the server's time is in milliseconds; in seconds it would be a thousand
    // times smaller.
    EXPECT_GT(entered.Value->time(), 1'600'000'000'000);

    args.set_security_token("guess");
    // The connection has already entered this account, and a wrong token is refused all the same.
    EXPECT_EQ(local.Wait(second->Request<routes::Authenticate>(args)).Error->Code, "401");
}

TEST_F(MetagameClientTest, RequestsEndWithTheAnswerOrTheServersError) {
    const auto client = Connected();
    protos::ChangeNameArgs args;
    args.set_name("Falcons");
    EXPECT_EQ(local.Wait(client->Request<routes::PlayerChangeName>(args)).Value->name(), "Falcons");
    args.set_name("no");
    const session::MetagameError error{"OXI-600", "club_name_up_to_n_characters", {}};
    EXPECT_EQ(local.Wait(client->Request<routes::PlayerChangeName>(args)).Error, error);
}

// Has the route and arguments of a name change but another answer type, so a correct reply from
// the server is read as the wrong message.
struct MisreadName {
    static constexpr std::string_view Route = routes::PlayerChangeName::Route;
    using Args = protos::ChangeNameArgs;
    using Answer = protos::GetFriendsResponse;
};

TEST_F(MetagameClientTest, UnreadableAnswerIsAnError) {
    const auto client = Connected();
    protos::ChangeNameArgs args;
    // Chosen so that the text cannot pass for a nested protobuf message: z is 0x7a, so the first
    // two letters announce field 15 with 122 bytes, far more than follow.
    args.set_name("zzzz");
    EXPECT_EQ(local.Wait(client->Request<MisreadName>(args)).Error->Code, "TVR-BAD-ANSWER");
}

TEST_F(MetagameClientTest, PushesReachEverySubscriberUntilTheRouteIsLeft) {
    const auto client = Connected();
    std::vector<int> heard;
    const auto push = [&](int value) {
        protos::DefaultPush message;
        message.set_value(value);
        local.Server().As(
            playerId, [&](auto& context) { context.template Push<routes::PendingFriendsAction>(playerId, message); });
    };
    // Subscribed first and always throwing, to show that the next subscriber still gets its push.
    client->Subscribe<routes::PendingFriendsAction>(
        [&](const protos::DefaultPush&) { throw std::runtime_error("broken"); });
    client->Subscribe<routes::PendingFriendsAction>(
        [&](const protos::DefaultPush& message) { heard.push_back(message.value()); });
    push(2);
    ASSERT_TRUE(local.Until([&] { return !heard.empty(); }));
    client->Unsubscribe<routes::PendingFriendsAction>();
    push(1);
    // A round trip made after the push, so that the push has had its chance to arrive before heard
    // is compared. Without it the test could pass merely by looking too early.
    local.Wait(client->Request<routes::GetFriends>({}));
    EXPECT_THAT(heard, ElementsAre(2));
}

TEST_F(MetagameClientTest, TellsHowTheConnectionFares) {
    const auto client = local.Builder().Build();
    Diary diary(*client);
    // Waits for an exact count, so each step has to add one entry before the next begins. A kick
    // is noted as kicked alone, with no disconnected after it.
    const auto heard = [&](std::size_t count) { return local.Until([&] { return diary.Entries.size() == count; }); };
    client->Connect();
    ASSERT_TRUE(heard(1));
    local.Server().Kick();
    ASSERT_TRUE(heard(2));
    EXPECT_FALSE(client->IsConnected());
    client->Reconnect();
    ASSERT_TRUE(heard(3));
    client->ForceDisconnect();
    ASSERT_TRUE(heard(4));
    client->Reconnect();
    ASSERT_TRUE(heard(5));
    local.Server().DropConnections();
    ASSERT_TRUE(heard(6));
    client->Connect();
    ASSERT_TRUE(heard(7));
    // Leaves no entry, unlike ForceDisconnect above, so the end is seen from IsConnected and the
    // list stays at seven.
    client->Disconnect();
    ASSERT_TRUE(local.Until([&] { return !client->IsConnected(); }));
    EXPECT_THAT(diary.Entries, ElementsAre("connected", "kicked", "reconnected", "disconnected", "reconnected",
                                           "disconnected", "connected"));
}

TEST_F(MetagameClientTest, LostConnectionLeavesItsRequestsOpenUntilTheClientEnds) {
    auto client = Connected();
    std::vector<std::string> errors;
    const auto ask = [&] {
        client->Request<routes::GetFriends>({}, nullptr, [&](const auto& error) { errors.push_back(error.Code); });
    };
    local.Server().Inject(std::string(routes::GetFriends::Route), {.Kind = server::FaultKind::DropRequest});
    ask();
    // Lets the network work finish without pumping the client, which creates the gap the next
    // request needs: the connection is gone, but its loss has not been announced.
    ASSERT_TRUE(engine::WaitForFlights(60));
    ASSERT_FALSE(client->IsConnected());
    // The client has not heard of the loss yet, so this one is under way like the other.
    ask();
    Diary diary(*client);
    ASSERT_TRUE(local.Until([&] { return !diary.Entries.empty(); }));
    EXPECT_THAT(errors, ElementsAre());
    // After the announcement a request fails at once. The two earlier ones stay silent until
    // Destroy, which ends both with TVR-LIB-INT, so the list grows from one error to three.
    ask();
    EXPECT_THAT(errors, ElementsAre("TVR-NOT-CONNECTED"));
    client->Destroy();
    EXPECT_THAT(errors, ElementsAre("TVR-NOT-CONNECTED", "TVR-LIB-INT", "TVR-LIB-INT"));
    EXPECT_FALSE(client->IsConnected());
}

TEST_F(MetagameClientTest, NewConnectionEndsWhatTheLostOneLeftOpen) {
    const auto client = Connected();
    local.Server().Inject(std::string(routes::GetFriends::Route), {.Kind = server::FaultKind::DropAnswer, .Times = 1});
    const auto open = client->Request<routes::GetFriends>({});
    Diary diary(*client);
    ASSERT_TRUE(local.Until([&] { return !diary.Entries.empty(); }));
    EXPECT_FALSE(open.IsDone());
    client->Reconnect();
    // Checked without pumping: Reconnect itself cancels the old request and does not wait for the
    // new connection to stand.
    EXPECT_TRUE(open.IsCancelled());
}

TEST_F(MetagameClientTest, ConnectsOnlyToTheServerItKnows) {
    testing::LocalSession other;
    auto builder = local.Builder();
    // The client expects the certificate of the other server, so the one it meets does not match.
    builder.TavrinConfig.CertificateName = other.Server().CertificateFile();
    builder.Config.ConnectionRetries = 1;
    int attempts = 0;
    // Called for each attempt, which makes it a counter: one retry means two attempts, yet the
    // diary gets only one failure.
    builder.Config.HandshakeParametersFunc = [&] {
        ++attempts;
        return base::OrderedMap<std::string, std::string>();
    };
    const auto client = builder.Build();
    Diary diary(*client);
    client->Connect();
    ASSERT_TRUE(local.Until([&] { return !diary.Entries.empty(); }));
    EXPECT_THAT(diary.Entries, ElementsAre("failed: TVR-PIN"));
    EXPECT_EQ(attempts, 2);
}

TEST_F(MetagameClientTest, GoesWithoutTlsOnThisMachineOnly) {
    testing::LocalSession plain({.Tls = false});
    auto builder = plain.Builder();
    builder.TavrinConfig.CertificateName.reset();
    const auto near = builder.Build();
    Diary nearDiary(*near);
    near->Connect();
    // The near client is already built, so only the next one goes to a host that is not this
    // machine. It is refused for having no certificate, where the near one may go plain.
    builder.Config.Host = "192.0.2.1";
    const auto far = builder.Build();
    Diary farDiary(*far);
    far->Connect();
    // Now the server is on this machine but does use TLS, and a client without a certificate fails
    // there as well.
    builder = local.Builder();
    builder.TavrinConfig.CertificateName.reset();
    const auto wary = builder.Build();
    Diary waryDiary(*wary);
    wary->Connect();
    ASSERT_TRUE(plain.Until([&] {
        // Until pumps only the session it belongs to. The third client lives in the other session,
        // whose dispatcher must be drained here or its failure would never be heard.
        local.Dispatcher()->Drain();
        return !nearDiary.Entries.empty() && !farDiary.Entries.empty() && !waryDiary.Entries.empty();
    }));
    EXPECT_THAT(nearDiary.Entries, ElementsAre("connected"));
    EXPECT_THAT(farDiary.Entries, ElementsAre("failed: TVR-PLAIN"));
    EXPECT_THAT(waryDiary.Entries, ElementsAre("failed: TVR-PLAIN"));
}

TEST(MetagameClientJson, SpeaksJsonWhenTheServerDoes) {
    testing::LocalSession local({.Json = true});
    const auto client = local.Builder().Build();
    client->Connect();
    ASSERT_TRUE(local.Until([&] { return client->IsConnected(); }));
    // Asked before any account exists, so an error has to make its way through JSON first; the new
    // account's nested payload then does the same for an answer.
    EXPECT_EQ(local.Wait(client->Request<routes::GetFriends>({})).Error->Code, "401");
    EXPECT_TRUE(local.Wait(client->Request<routes::CreateAccount>({})).Value->payload().has_logs());
}

}  // namespace
