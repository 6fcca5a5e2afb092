/*
 * Runs a server inside the test and talks to it through the game's own client, from connecting and
 * making an account to logging in again elsewhere. LocalSession gives the server, builds clients
 * for it and waits for answers, while As runs a function on the server as a chosen player to look
 * at what was kept. Tests about restarts start a second session on the same data folder once the
 * first is gone; the last test needs the store alone.
 */
#include "server/game_server.h"

#include <gmock/gmock.h>

#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/read.hpp>
#include <asio/write.hpp>
#include <fstream>
#include <nlohmann/json.hpp>

#include "engine/device/gzip.h"
#include "engine/device/hash.h"
#include "metagame/framework/config/metagame_player_level_config.h"
#include "protocol/account-recovery/associate_account_response.pb.h"
#include "protocol/account-recovery/associate_account_to_player_args.pb.h"
#include "protocol/account-recovery/get_player_by_provider_args.pb.h"
#include "protocol/account-recovery/player_info_response.pb.h"
#include "protocol/account_recovery.pb.h"
#include "protocol/authentication/authenticate.pb.h"
#include "protocol/authentication/create_account.pb.h"
#include "protocol/change_name.pb.h"
#include "protocol/configuration/get_configs.pb.h"
#include "protocol/get_public_player_profile.pb.h"
#include "protocol/routes/account_recovery.h"
#include "protocol/routes/authentication.h"
#include "protocol/routes/configuration.h"
#include "protocol/routes/player.h"
#include "protocol/routes/server.h"
#include "server/local_session.h"
#include "server/route.h"
#include "server/typed_config.h"
#include "session/hooks/hook_serializer.h"
#include "session/transport/frame.h"

namespace {

using server::RouteContext;
using session::IMetagameClient;
using testing::ElementsAre;

class GameServerTest : public testing::Test {
protected:
    std::unique_ptr<IMetagameClient> Connected(testing::LocalSession& session) {
        auto client = session.Builder().Build();
        client->Connect();
        EXPECT_TRUE(session.Until([&] { return client->IsConnected(); }));
        return client;
    }
    // Makes an account and leaves the client logged in to it. The answer is taken without a look
    // at the error, so this is for accounts that must come about.
    protos::CreateAccountResponse NewPlayer(testing::LocalSession& session, IMetagameClient& client) {
        return *session.Wait(client.Request<routes::CreateAccount>({})).Value;
    }
    static protos::AuthenticateArgs KeyOf(const protos::CreateAccountResponse& account) {
        protos::AuthenticateArgs args;
        args.set_id(account.id());
        args.set_security_token(account.security_token());
        return args;
    }

    // A fresh folder for each test, as gtest builds the fixture anew. It goes after the sessions,
    // which are local to the test bodies.
    testing::TemporaryFolder data;
};

TEST_F(GameServerTest, KeepsAccountsAndItsKeyAcrossRestarts) {
    protos::CreateAccountResponse account;
    std::string certificate;
    // The stream is a temporary that lives to the end of the return statement, long enough to be
    // read out. A missing file reads as empty.
    const auto read = [](const std::string& file) {
        return std::string(std::istreambuf_iterator<char>(std::ifstream(file).rdbuf()), {});
    };
    {
        testing::LocalSession local({.DataFolder = data.Path()});
        certificate = read(local.Server().CertificateFile());
        const auto client = Connected(local);
        account = NewPlayer(local, *client);
        protos::ChangeNameArgs name;
        name.set_name("Löwen");
        ASSERT_TRUE(local.Wait(client->Request<routes::PlayerChangeName>(name)));
    }
    testing::LocalSession local({.DataFolder = data.Path()});
    EXPECT_EQ(read(local.Server().CertificateFile()), certificate);
    const auto client = Connected(local);
    const auto again = local.Wait(client->Request<routes::Authenticate>(KeyOf(account)));
    ASSERT_TRUE(again);
    EXPECT_EQ(again.Value->payload().dataplayer().username(), "Löwen");
    EXPECT_EQ(again.Value->payload().dataserver().servers(0).club().name(), "Löwen");
    EXPECT_FALSE(again.Value->payload().store().store_content().products().empty());
}

TEST_F(GameServerTest, IsKnownByItsOldCertificateAfterThatWasLost) {
    const std::string copy = data.Path() + "/copy.crt";
    {
        const testing::LocalSession local({.DataFolder = data.Path()});
        // Takes away the certificate alone; whatever else the first server wrote stays for the
        // second to go on from.
        std::filesystem::rename(data.Path() + "/server.crt", copy);
    }
    testing::LocalSession local({.DataFolder = data.Path()});
    auto builder = local.Builder();
    // The client is given the old certificate, not whatever the second server has now, so the
    // connection shows that the server can still be known by it.
    builder.TavrinConfig.CertificateName = copy;
    const auto client = builder.Build();
    client->Connect();
    EXPECT_TRUE(local.Until([&] { return client->IsConnected(); }));
}

// Changes the state, and then thinks better of it.
struct Regret {
    static constexpr std::string_view Route = "test.handler.regret";
    using Args = protos::ChangeNameArgs;
    using Answer = protos::DefaultResponse;
};
// Constructing this object makes the handler known to the server, so it has to exist before a
// session starts. It changes two documents, the player's own and a guild's, so that the test can
// see both undone.
const server::Serve<Regret> regret([](RouteContext& context, const protos::ChangeNameArgs& args) {
    context.Player().set_username(args.name());
    context.Documents().Open("guilds/new").Get<protos::DataClub>().set_name(args.name());
    server::Check(false, "too_late");
});

TEST_F(GameServerTest, RefusedRequestsChangeNothing) {
    testing::LocalSession local;
    const auto client = Connected(local);
    const std::string id = NewPlayer(local, *client).id();
    protos::ChangeNameArgs name;
    name.set_name("nobody");
    EXPECT_EQ(local.Wait(client->Request<Regret>(name)).Error->Msg, "too_late");
    // Asks in a later request, after the refused one is over. Find gives null for a document that
    // doesn't exist, where Open would begin a new one.
    local.Server().As(id, [](RouteContext& context) {
        EXPECT_EQ(context.Player().username(), "");
        EXPECT_EQ(context.Documents().Find("guilds/new"), nullptr);
    });
}

TEST_F(GameServerTest, SendsOnlyConfigurationsThatTheClientLacks) {
    const testing::TemporaryFolder content;
    std::ofstream(content.Path() + "/hero.json") << R"({"Heroes": {}})";
    std::ofstream(content.Path() + "/gear.json") << "{}";
    testing::LocalSession local({.ContentFolder = content.Path()});
    const auto client = Connected(local);
    NewPlayer(local, *client);
    protos::GetConfigsArgs args;
    // Three names are asked for and two come back: the one that leads out of the folder is passed
    // over without failing the request.
    for (const char* name : {"hero", "gear", "../server.key"}) args.add_configs()->set_name(name);
    const auto first = *local.Wait(client->Request<routes::GetConfigs>(args)).Value;
    ASSERT_EQ(first.updated_configs_size(), 2);
    const std::string& packed = first.updated_configs(0).data();
    EXPECT_EQ(engine::Gunzip(packed), R"({"Heroes": {}})");
    // The hash is taken over the gzipped bytes as they were sent, not over the JSON. Now that it
    // matches for hero, only gear is sent again.
    args.mutable_configs(0)->set_hash(engine::ToHex(engine::Sha1(packed)));
    const auto second = *local.Wait(client->Request<routes::GetConfigs>(args)).Value;
    ASSERT_EQ(second.updated_configs_size(), 1);
    EXPECT_EQ(second.updated_configs(0).name(), "gear");
}

TEST_F(GameServerTest, AccountIsFoundAgainThroughItsIdentityAndOnlyWithTheTokenOfThat) {
    testing::LocalSession local;
    const auto phone = Connected(local);
    const std::string lost = NewPlayer(local, *phone).id();
    protos::AssociateAccountToPlayerArgs link;
    link.set_provider_name("googleplay");
    link.set_provider_user_id("ann@example.org");
    link.set_provider_user_token("secret");
    ASSERT_TRUE(local.Wait(phone->Request<routes::AssociateAccountToPlayer>(link)));

    const auto tablet = Connected(local);
    NewPlayer(local, *tablet);
    protos::GetPlayerByProviderArgs search;
    search.set_provider_name("googleplay");
    search.set_provider_user_id("ann@example.org");
    EXPECT_EQ(local.Wait(tablet->Request<routes::GetPlayerByProvider>(search)).Error->Code, "401");
    search.set_provider_user_token("secret");
    const auto found = *local.Wait(tablet->Request<routes::GetPlayerByProvider>(search)).Value;
    EXPECT_EQ(found.player_id(), lost);
    // The extra payload comes as bytes. The empty message tells the serializer which type to read,
    // and the result comes as a pointer to the base, hence the cast.
    const auto summary = session::HookProtobufSerializer().Unmarshal(found.additional_payload(),
                                                                     protos::RecoveredAccountAdditionalPayload());
    EXPECT_EQ(static_cast<const protos::RecoveredAccountAdditionalPayload&>(*summary).campaignstageid(), 1);

    protos::AuthenticateArgs key;
    key.set_id(lost);
    // The search has handed out a token for the lost account, which serves in place of the one
    // that the phone got.
    key.set_security_token(found.player_access_token());
    EXPECT_TRUE(local.Wait(tablet->Request<routes::Authenticate>(key)));
}

TEST_F(GameServerTest, PersonHasOneAccountOnEachServerAndGetsIntoNoOther) {
    const testing::TemporaryFolder content;
    std::filesystem::create_directory(content.Path() + "/server");
    std::ofstream(content.Path() + "/server/settings.json") << R"({"CurrentServer": 2})";
    testing::LocalSession local({.ContentFolder = content.Path()});
    const auto client = Connected(local);
    const std::string id = NewPlayer(local, *client).id();
    protos::CreateAccountArgs args;
    // The settings put the current server at 2, so 3 is refused, while 1 is open to a second
    // account.
    args.set_server(3);
    EXPECT_FALSE(local.Wait(client->Request<routes::CreateAdditionalAccount>(args)));
    args.set_server(1);
    local.Wait(client->Request<routes::CreateAdditionalAccount>(args));
    // The same request a second time must lead to the account made by the first; a third account
    // would show in the two servers counted below.
    const auto other = *local.Wait(client->Request<routes::CreateAdditionalAccount>(args)).Value;
    const auto entered = *local.Wait(client->Request<routes::Authenticate>(KeyOf(other))).Value;
    ASSERT_EQ(entered.payload().dataserver().servers_size(), 2);
    EXPECT_EQ(entered.payload().dataserver().servers(1).mainplayerid(), id);
    protos::SwitchAccountArgs back;
    back.set_playerid(id);
    EXPECT_EQ(local.Wait(client->Request<routes::SwitchAccount>(back)).Value->id(), id);

    const auto stranger = Connected(local);
    NewPlayer(local, *stranger);
    EXPECT_EQ(local.Wait(stranger->Request<routes::SwitchAccount>(back)).Error->Code, "403");
}

TEST_F(GameServerTest, NewLoginEndsTheOlderOne) {
    testing::LocalSession local;
    const auto phone = Connected(local);
    const auto account = NewPlayer(local, *phone);
    std::string reason;
    // Listens before the second login, since the kick may come as soon as that is done.
    phone->StatusHandler()
        ->OnKickedEvent.Subscribe([&](IMetagameClient&, const session::NetworkError& kick) { reason = kick.Error; })
        .Detach();
    const auto tablet = Connected(local);
    ASSERT_TRUE(local.Wait(tablet->Request<routes::Authenticate>(KeyOf(account))));
    EXPECT_TRUE(local.Until([&] { return reason == session::PlayedElsewhere; }));
    EXPECT_TRUE(tablet->IsConnected());
}

TEST_F(GameServerTest, NonsenseEndsItsConnectionAndNothingElse) {
    testing::LocalSession local({.Tls = false});
    // From bytes that are no frame to frames that come at the wrong time: a request before the
    // greeting, and a kick sent by the client. The first text gives its length because a zero byte
    // would otherwise end it.
    const std::string nonsense[] = {
        std::string("\x06\x40\x00\x00", 4),
        "GET / HTTP/1.1\r\n\r\n",
        session::WriteFrame({.Kind = session::FrameKind::Hello, .Body = "no json"}),
        session::WriteFrame({.Kind = session::FrameKind::Request, .Route = "metagame.friendsHandler.getFriends"}),
        session::WriteFrame({.Kind = session::FrameKind::Hello, .Body = "{}"}) +
            session::WriteFrame({.Kind = session::FrameKind::Kick}),
    };
    for (const std::string& bytes : nonsense) {
        asio::io_context io;
        asio::ip::tcp::socket socket(io);
        socket.connect({asio::ip::address_v4::loopback(), static_cast<std::uint16_t>(local.Server().Port())});
        asio::write(socket, asio::buffer(bytes));
        std::string answer;
        std::error_code error;
        // Reads until an error, which here is the connection's end. A server that kept it open
        // would hold the test at this line.
        asio::read(socket, asio::dynamic_buffer(answer), error);
        EXPECT_TRUE(error) << "the connection still stands";
    }
    auto builder = local.Builder();
    // This server speaks without TLS, so the client must not expect a certificate.
    builder.TavrinConfig.CertificateName.reset();
    const auto client = builder.Build();
    client->Connect();
    EXPECT_TRUE(local.Until([&] { return client->IsConnected(); }));
}

TEST_F(GameServerTest, HandlersReadConfigurationsAsTheGameDoes) {
    testing::LocalSession local;
    const auto client = Connected(local);
    local.Server().As(NewPlayer(local, *client).id(), [](RouteContext& context) {
        const auto& levels = server::Config<metagame::MetagamePlayerLevelConfig>(context);
        EXPECT_EQ(levels.Levels.size(), context.Config("player_level").at("Levels").size());
        // The same address both times: the configuration is turned into a typed object once and
        // kept.
        EXPECT_EQ(&levels, &server::Config<metagame::MetagamePlayerLevelConfig>(context));
    });
}

TEST(DocumentStore, NamesLeadNowhereElse) {
    const testing::TemporaryFolder folder;
    server::DocumentStore store(folder.Path() + "/documents");
    // Names that would leave the folder or are no plain path. Find treats them as missing; Open
    // would have to make the document, and throws.
    for (const char* name : {"", "../x", "/etc/passwd", "a//b", "a/", "a.b"}) {
        EXPECT_EQ(store.Find(name), nullptr) << name;
        EXPECT_THROW(store.Open(name), std::invalid_argument) << name;
    }
}

}  // namespace
