/*
 * Runs the chat end to end: a local game with its server, a broker in a process of its own, and
 * players who log in and talk through it. Most tests let players speak through the game's own
 * client and compare what the others see. Others use a bare MQTT client or plain HTTPS requests
 * with a player's credentials, to send what the game's client wouldn't. Since messages travel
 * through other threads and processes, a test has to call Settle or wait with Until before it
 * looks at a result. The last two tests do without the shared fixture state: one reads
 * certificates anew, one starts the server as a program.
 */
#include "server/chat/chat_service.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <chrono>
#include <csignal>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <thread>

#include "base/base64.h"
#include "chat/chat_builder.h"
#include "chat/chat_client.h"
#include "engine/core/in_flight.h"
#include "engine/device/files.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/framework/badges/metagame_notification_badge_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/local_game.h"
#include "metagame/social/chat/chat_credential_provider.h"
#include "metagame/social/chat/chat_room_wrapper.h"
#include "metagame/social/chat/metagame_chat_cache.h"
#include "metagame/social/chat/metagame_chat_client.h"
#include "metagame/social/friends/metagame_friends_client.h"
#include "protocol/data_chat_rooms.pb.h"
#include "protocol/routes/chat.h"
#include "protocol/routes/guild.h"
#include "server/bounds.h"
#include "server/chat/chat_rooms.h"
#include "server/handlers/guild/guild.h"
#include "server/route.h"
#include "server/server_key.h"

namespace {

using metagame::HeadlessPlayer;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

constexpr char Global[] = "server/global-1";

class Chat : public testing::Test {
protected:
    // Logs in twice. The first login makes the player known to the server, where the campaign
    // stage can then be set; the second starts a client that finds this stage from the beginning.
    // It returns once the chat is connected and quiet, and works for a name that has joined
    // before, which then gets its history.
    std::unique_ptr<HeadlessPlayer> Join(const std::string& name) {
        auto player = game.LogIn(name);
        EXPECT_TRUE(game.Settle(*player));
        game.Server().As(IdOf(*player),
                         [](server::RouteContext& context) { context.Player().set_campaignstageid(70); });
        // Without this, the assignment below would log in anew while the old player still exists,
        // as the new value is made before the old one is destroyed.
        player.reset();
        player = game.LogIn(name);
        EXPECT_TRUE(game.Until([&] { return player->Provider().ChatClient().IsConnected(); }));
        Settle();
        return player;
    }
    // Until all that was sent has arrived.
    void Settle() {
        // What arrives in one round may cause something else to be sent, which needs another
        // round. All six together move the game's clock by only 0.06 seconds. A failed ASSERT
        // leaves just this method, so the test itself goes on.
        for (int round = 0; round < 6; ++round) {
            engine::ExpectNews();
            ASSERT_TRUE(engine::WaitForFlights(60));
            game.Advance(0.01);
        }
    }

    static std::string IdOf(HeadlessPlayer& player) { return player.Provider().PlayerCache().PublicId(); }
    // Throws when the player isn't in the room, which fails the test at once instead of following
    // a null pointer. The reference points into the player's cache, so it must not be kept beyond
    // the player.
    static metagame::ChatRoomWrapper& Room(HeadlessPlayer& player, const std::string& name = Global) {
        auto* room = player.Provider().ChatCache().FindRoom(name);
        return room ? *room : throw std::runtime_error("Not in " + name);
    }
    static std::vector<std::string> Texts(HeadlessPlayer& player, const std::string& name = Global) {
        std::vector<std::string> texts;
        for (const auto& entry : Room(player, name).Messages()) texts.push_back(entry.message->Message);
        return texts;
    }
    // Three seconds pass before each text, so that calls in a row are spaced out. Tests that want
    // an immediate repetition call SendMessage themselves.
    void Say(HeadlessPlayer& player, const std::string& text, const std::string& room = Global) {
        game.Advance(3);
        ASSERT_TRUE(Room(player, room).SendMessage(text));
        Settle();
    }

    // The callback writes to a local variable, so it has to run before RetrieveUserCredentials
    // returns; otherwise the credentials come back empty.
    static chat::UserCredentials CredentialsOf(HeadlessPlayer& player) {
        chat::UserCredentials credentials;
        metagame::ChatCredentialProvider(IdOf(player))
            .RetrieveUserCredentials(server::ChatGameId, [&](const auto& found) { credentials = found; });
        return credentials;
    }
    // Also lets the player register, with `invitation_`.
    chat::ChatClientInfo Invite(HeadlessPlayer& player) {
        // Each call replaces invitation_, so a test that needs an older one must copy it first.
        // The certificate is the server's own file, read straight from its folder.
        protos::DataChatService service;
        game.Server().As(IdOf(player),
                         [&](server::RouteContext& context) { service = context.Chat()->Invite(context); });
        invitation_ = service.invitation();
        return {service.gameid(),      service.webendpoint(),
                service.webendpoint(), service.brokerendpoint(),
                service.brokerport(),  game.Device().Folders().persistent + "/server/chat/chat.crt"};
    }
    // A bare connection, which does whatever it is told.
    bool Connect(chat::MqttClient& client, const chat::ChatClientInfo& info, const std::string& user,
                 const std::string& password) {
        // The status stays at Connecting until the broker has accepted or refused, or couldn't be
        // reached. Whatever it becomes other than Connected counts as a refusal.
        client.Start(info, {0, false, 1000, 6}, user, password);
        EXPECT_TRUE(game.Until([&] { return client.ConnectionStatus() != chat::MqttConnectionStatus::Connecting; }));
        return client.ConnectionStatus() == chat::MqttConnectionStatus::Connected;
    }
    int StatusOf(const chat::ChatClientInfo& info, const std::string& method, const std::string& path,
                 const std::string& body, const std::string& header = "Content-Type: application/json") {
        return game
            .Wait(game.Device().Http().Send({.url = "https://" + info.AuthEndpoint + path,
                                             .method = method,
                                             .body = body,
                                             .headers = {header},
                                             .certificateFile = info.CertificateFile}))
            .status;
    }
    // SIGKILL can't be caught, so the broker has no chance to say goodbye to its clients or to
    // tidy up.
    void KillBroker() {
        game.Server().As("", [](server::RouteContext& context) { kill(context.Chat()->BrokerProcess(), SIGKILL); });
    }

    // No certificate names this address, as with those that a router gives.
    testing::LocalGame game{{.Address = "127.0.1.1", .Chat = true}};
    std::string invitation_;
};

TEST_F(Chat, PlayersHearEachOtherAndWhatWasReadStaysRead) {
    const auto ann = Join("ann");
    auto bob = Join("bob");
    bob->Provider().LocalPersistence().SetViewSeen("ChatMenuView", true);
    Say(*ann, "hello");
    EXPECT_THAT(Texts(*ann), ElementsAre("hello"));
    EXPECT_THAT(Texts(*bob), ElementsAre("hello"));
    EXPECT_EQ(bob->Provider().NotificationBadgeCache().GetBadgeStatus(metagame::BadgeType::UnreadChatMessage),
              metagame::NotificationBadgeState::SoftNotification);

    Room(*bob).MarkAsRead();
    // Another club on the same device, such as that on a friend's server, has read nothing yet.
    EXPECT_EQ(Room(*Join("cleo")).UnreadCount(), 1);
    Say(*ann, "anybody?");
    // Sent with no pause after the same text. Ann sees it in her own list, which therefore has
    // three entries, but it doesn't reach Bob, who finds two after his return.
    Room(*ann).SendMessage("anybody?");
    Settle();
    EXPECT_EQ(Texts(*ann).size(), 3u);
    bob.reset();
    bob = Join("bob");
    EXPECT_THAT(Texts(*bob), ElementsAre("hello", "anybody?"));
    // The mark set before Bob left has outlived his client: "hello" is still read and only
    // "anybody?" counts.
    EXPECT_EQ(Room(*bob).UnreadCount(), 1);

    // Read by a clock that ran ahead. What comes now is unread all the same.
    const std::string lastRead = CredentialsOf(*bob).GetPlayerId() + ":" + server::TopicOfRoom(Global) + "?last-read";
    // Times are in seconds, so this one lies far beyond those of all messages here. Taken
    // literally, it would make everything that follows count as read.
    game.Device().Settings().SetText(lastRead, "9000000000");
    bob.reset();
    bob = Join("bob");
    game.Advance(2);
    Say(*ann, "and now?");
    EXPECT_EQ(Room(*bob).UnreadCount(), 1);
}

TEST_F(Chat, PlayersAreNeitherShownNorCountedWhileBlocked) {
    const auto ann = Join("ann"), bob = Join("bob");
    Say(*ann, "before");
    // Each request is settled before the next one, so that the list of friends fetched afterwards
    // already contains the change.
    bob->Provider().FriendsClient().BlockFriend(IdOf(*ann), {}, {});
    Settle();
    bob->Provider().FriendsClient().GetFriends({}, {});
    Settle();
    Say(*ann, "meanwhile");
    EXPECT_THAT(Texts(*bob), IsEmpty());
    EXPECT_EQ(Room(*bob).UnreadCount(), 0);

    bob->Provider().FriendsClient().UnblockFriend(IdOf(*ann), {}, {});
    Settle();
    bob->Provider().FriendsClient().GetFriends({}, {});
    Settle();
    // The text sent during the block appears too, so blocking hides messages from the view and the
    // count but doesn't lose them.
    EXPECT_THAT(Texts(*bob), ElementsAre("before", "meanwhile"));
    EXPECT_EQ(Room(*bob).UnreadCount(), 2);
}

TEST_F(Chat, TheBrokerLetsInOnlyPlayersWithTheirPassword) {
    const auto ann = Join("ann");
    const auto user = CredentialsOf(*ann);
    const auto info = Invite(*ann);
    chat::MqttClient client;
    // Each attempt but the last has one thing wrong: no name, a wrong password, a certificate that
    // isn't the broker's, a port without a broker. The final one shows that the credentials
    // themselves were good.
    EXPECT_FALSE(Connect(client, info, "", ""));
    EXPECT_FALSE(Connect(client, info, user.GetPlayerId(), "guess"));
    auto stranger = info;
    stranger.CertificateFile += ".other";
    // Writes a new key and certificate, so the file exists and is valid but doesn't match the one
    // that the broker presents.
    server::MakeServerKey(stranger.CertificateFile + ".key", stranger.CertificateFile);
    EXPECT_FALSE(Connect(client, stranger, user.GetPlayerId(), user.password));
    auto nobody = info;
    nobody.BrokerPort = 1;
    EXPECT_FALSE(Connect(client, nobody, user.GetPlayerId(), user.password));
    EXPECT_TRUE(Connect(client, info, user.GetPlayerId(), user.password));

    // A start right after a stop hears nothing of that stop.
    int endings = 0;
    const auto ended = client.OnClientDisconnected.Subscribe([&] { ++endings; });
    client.Stop();
    // The new start follows without a pause, so an ending of the old connection that was reported
    // late would be counted here. The Stop further down, with nothing after it, must report
    // exactly one.
    EXPECT_TRUE(Connect(client, info, user.GetPlayerId(), user.password));
    EXPECT_EQ(endings, 0);
    client.Stop();
    Settle();
    EXPECT_EQ(endings, 1);
    // SQLite puts new rows into this write-ahead log first, so a password stored in plain text
    // would show up here.
    EXPECT_THAT(engine::ReadFile(game.Device().Folders().persistent + "/server/server.db-wal").value(),
                testing::Not(testing::HasSubstr(user.password)));
}

TEST_F(Chat, SilentConnectionsOfOneAddressLeaveRoomForOthers) {
    const auto ann = Join("ann");
    const auto user = CredentialsOf(*ann);
    const auto info = Invite(*ann);
    asio::io_context io;
    std::vector<asio::ip::tcp::socket> crowd;
    // These sockets connect and then send nothing. They are bound to an address of their own, with
    // a port chosen by the system, so that the broker can tell them from the player; the vector
    // keeps them open until the test ends.
    for (int i = 0; i < 600; ++i) {
        crowd.emplace_back(io, asio::ip::tcp::endpoint(asio::ip::make_address("127.0.0.2"), 0));
        crowd.back().connect(
            {asio::ip::make_address(info.BrokerEndpoint), static_cast<std::uint16_t>(info.BrokerPort)});
        // Whom the broker doesn't accept in time, the system makes wait for seconds.
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    chat::MqttClient client;
    // A single attempt may still fail while the crowd is being dealt with, so the connection is
    // tried again until it succeeds or Until gives up.
    EXPECT_TRUE(game.Until([&] { return Connect(client, info, user.GetPlayerId(), user.password); }));
}

TEST_F(Chat, NobodySpeaksForAnotherOrBeyondTheBounds) {
    const auto ann = Join("ann"), bob = Join("bob");
    game.Server().As(IdOf(*ann), [](server::RouteContext& context) { context.Player().set_username("Ann"); });
    const auto user = CredentialsOf(*ann);
    chat::MqttClient client;
    ASSERT_TRUE(Connect(client, Invite(*ann), user.GetPlayerId(), user.password));
    Say(*bob, "mine");
    const std::string taken = Room(*bob).Messages().at(0).message->id;
    // Sends as the bare client, past all checks of the game's own. Every message claims a false
    // name and a badge, which the server has to correct; `late` shifts the time by seconds, and an
    // `id` replaces the generated one.
    const auto publish = [&](const std::string& sender, const std::string& text, int type = 2, int late = 0,
                             const std::string& id = "") {
        chat::ChatMessage message(server::ChatGameId, sender, text, ann->Provider().SafeClock().Now() + late);
        if (!id.empty()) message.id = id;
        message.SetMetadata({{"type", type}, {"playerName", "Grandma"}, {"badgeInfo", 7}});
        client.Publish(server::TopicOfRoom(Global), message.ToJson());
    };
    // Everything up to "honest" must be dropped: a text that is no message, another sender, a type
    // that isn't a player's to send, a time one day ahead, two texts that are too long (201
    // characters already are) and an id that Bob's message has.
    client.Publish(server::TopicOfRoom(Global), "null");
    publish(CredentialsOf(*bob).GetPlayerId(), "as bob");
    publish(user.GetPlayerId(), "as the server", 4);
    publish(user.GetPlayerId(), "from tomorrow", 2, 86'400);
    publish(user.GetPlayerId(), std::string(2500, 'x'));
    publish(user.GetPlayerId(), std::string(201, 'x'));
    publish(user.GetPlayerId(), "instead of bob's", 2, 0, taken);
    publish(user.GetPlayerId(), "honest");
    Settle();
    EXPECT_THAT(Texts(*bob), ElementsAre("mine", "honest"));
    // A newcomer reads the history, so this shows that the refused messages weren't stored either.
    EXPECT_THAT(Texts(*Join("late")), ElementsAre("mine", "honest"));
    const auto heard = Room(*bob).Messages().at(1).metadata;
    EXPECT_EQ(heard.playerName, "Ann");
    EXPECT_EQ(heard.badgeInfo, 0u);

    // Moves the messages above out of the current minute, so that they don't use up part of its
    // allowance. Of twice the allowed number, exactly the allowed number arrives, on top of the
    // two texts already there.
    game.Advance(60);
    for (int i = 0; i < 2 * server::Bounds::ChatMessagesPerMinute; ++i) publish(user.GetPlayerId(), "again");
    Settle();
    EXPECT_EQ(Texts(*bob).size(), 2u + server::Bounds::ChatMessagesPerMinute);
}

TEST_F(Chat, AGuildsRoomIsForItsMembersOnly) {
    const auto ann = Join("ann"), bob = Join("bob");
    std::string guildId;
    game.Server().As(IdOf(*ann), [&](server::RouteContext& context) {
        server::Guild guild = server::Guild::Create(context);
        guild.AddMember(IdOf(*ann), "owner");
        guild.AddMember(IdOf(*bob), "member");
        guildId = guild.Data().id();
    });
    Settle();
    const std::string room = server::GuildChatRoom(guildId), topic = server::TopicOfRoom(room);
    const auto user = CredentialsOf(*bob);
    const auto info = Invite(*bob);
    // The spy logs in with Bob's credentials but subscribes on its own, so it shows what the
    // broker lets through and not what the game's client chooses to display.
    chat::MqttClient spy;
    int heard = 0;
    const auto hearing = spy.OnMessageReceived.Subscribe([&](const auto&) { ++heard; });
    ASSERT_TRUE(Connect(spy, info, user.GetPlayerId(), user.password));
    spy.Subscribe(topic);
    // In MQTT this asks for all topics. The spy doesn't subscribe to the global room by name, so
    // hearing one message and not two shows that the wildcard brought nothing.
    spy.Subscribe("#");
    Settle();
    Say(*ann, "public");
    Say(*ann, "ours", room);
    EXPECT_THAT(Texts(*bob, room), ElementsAre("ours"));
    EXPECT_EQ(heard, 1);
    const std::string history = "/history/" + topic + "?limit=5&userid=" + user.GetPlayerId();
    const std::string proof = "Authorization: Basic " + base::ToBase64(user.GetPlayerId() + ":" + user.password);
    EXPECT_EQ(StatusOf(info, "GET", history, "", proof), 200);
    EXPECT_EQ(StatusOf(info, "GET", history, ""), 401);

    game.Server().As(IdOf(*bob), [](server::RouteContext& context) {
        server::FindHandler(routes::LeaveGuild::Route)->Run(context, protos::DefaultArgs());
    });
    // Leaving puts a message with an empty text into the guild's room, so Ann's list grows from
    // one to two. Waiting for it makes sure that Bob is out before the secret is told.
    ASSERT_TRUE(game.Until([&] { return Texts(*ann, room).size() == 2; }));
    Say(*ann, "secret", room);
    chat::ChatMessage parting(server::ChatGameId, user.GetPlayerId(), "still here", bob->Provider().SafeClock().Now());
    parting.SetMetadata({{"type", 2}});
    // The connection from Bob's time as a member is still open. It must neither deliver anything
    // further, so `heard` stays at 1, nor carry this text to the guild.
    spy.Publish(topic, parting.ToJson());
    Settle();
    EXPECT_EQ(bob->Provider().ChatCache().FindGuildRoom(), nullptr);
    EXPECT_EQ(heard, 1);
    EXPECT_THAT(Texts(*ann, room), UnorderedElementsAre("ours", "", "secret"));
    // The password is still right, so the answer is 403 for a room that isn't his, and not the 401
    // given without proof.
    EXPECT_EQ(StatusOf(info, "GET", history, "", proof), 403);
}

// Everybody here has the same address.
TEST_F(Chat, OnlyWhomTheGameInvitesRegistersAndOnlyOnce) {
    const auto ann = Join("ann"), bob = Join("bob");
    const auto info = Invite(*bob);
    const auto enrol = [&](HeadlessPlayer& player, const std::string& invitation) {
        const nlohmann::json body{
            {"gameId", info.GameId}, {"userId", IdOf(player)}, {"password", "mine"}, {"invitation", invitation}};
        return StatusOf(info, "PUT", "/api/v1/game/" + info.GameId + "/player/" + IdOf(player) + "/register",
                        body.dump());
    };
    // An invitation is bound to its player and good for one use: Ann can't use Bob's, an empty one
    // fails, and Bob's own works once and not a second time.
    EXPECT_EQ(enrol(*ann, invitation_), 403);
    EXPECT_EQ(enrol(*bob, ""), 403);
    EXPECT_EQ(enrol(*bob, invitation_), 200);
    EXPECT_EQ(enrol(*bob, invitation_), 403);
    // A fresh invitation replaces the used one, so the refusal after 61 seconds is due to its age
    // alone.
    Invite(*bob);
    game.Advance(61);
    EXPECT_EQ(enrol(*bob, invitation_), 403);
    // Broken JSON is answered like a failed login, not with a server error.
    EXPECT_EQ(StatusOf(info, "POST", "/api/v1/authenticate", "[1"), 401);
}

TEST_F(Chat, ComesBackAfterTheBrokerWasLost) {
    const auto ann = Join("ann"), bob = Join("bob");
    Say(*ann, "before");
    KillBroker();
    // Both clients must have noticed the loss; before that, a client may still take itself for
    // connected and accept a text.
    for (const auto* player : {&ann, &bob}) {
        ASSERT_TRUE(game.Until([&] { return !(*player)->Provider().ChatClient().IsConnected(); }));
    }
    // A text refused for lack of a connection isn't kept for later: after the return, "after" is
    // sent anew and arrives once.
    EXPECT_FALSE(Room(*ann).SendMessage("after"));
    // The server grants a room while the broker is dead, which must not keep the players from
    // connecting again below.
    game.Server().As(IdOf(*bob),
                     [&](server::RouteContext& context) { server::AuthorizeChatRoom(context, IdOf(*bob), "guild/x"); });
    Settle();
    for (const auto* player : {&ann, &bob}) {
        (*player)->Provider().ChatClient().AuthenticateChat();
        ASSERT_TRUE(game.Until([&] { return (*player)->Provider().ChatClient().IsConnected(); }));
    }
    Settle();
    ASSERT_TRUE(Room(*ann).SendMessage("after"));
    Settle();
    EXPECT_THAT(Texts(*bob), UnorderedElementsAre("before", "after"));
}

TEST_F(Chat, ARequestThatIsNeverAnsweredDoesNotHoldTheChatForEver) {
    const auto ann = Join("ann");
    Say(*ann, "hello");
    // Only one request is swallowed, so the second AuthenticateChat gets its answer.
    game.Server().Inject(std::string(routes::ChatAuthorizeUser::Route),
                         {.Kind = server::FaultKind::Ignore, .Times = 1});
    ann->Provider().ChatClient().AuthenticateChat();
    Settle();
    // Without a limit on the wait, the client would go on connecting for ever and the next attempt
    // could not begin. Sixteen seconds must be enough for it to give up.
    game.Advance(16);
    Settle();
    EXPECT_FALSE(ann->Provider().ChatClient().IsConnecting());
    ann->Provider().ChatClient().AuthenticateChat();
    Settle();
    Settle();
    Say(*ann, "again");
    EXPECT_THAT(Texts(*Join("bob")), ElementsAre("hello", "again"));
}

TEST_F(Chat, AConnectionThatGivesUpCountsItsAttempts) {
    const auto ann = Join("ann");
    const auto user = CredentialsOf(*ann);
    chat::MqttClient client;
    std::string events;
    // The handlers append to one string, so the comparison below checks the order of the events as
    // well as their number.
    const engine::Subscription heard[] = {client.OnClientConnected.Subscribe([&] { events += "up "; }),
                                          client.OnClientConnectionLost.Subscribe([&] { events += "lost "; }),
                                          client.OnClientDisconnected.Subscribe([&] { events += "end"; })};
    client.Start(Invite(*ann), {2, false, 1, 6}, user.GetPlayerId(), user.password);
    client.Subscribe(server::TopicOfRoom(Global));
    Settle();
    EXPECT_EQ(client.ActiveTopics().size(), 1u);
    KillBroker();
    ASSERT_TRUE(game.Until([&] { return events.ends_with("end"); }));
    EXPECT_EQ(events, "up lost lost end");
    // The topic was still active while connected; giving up for good clears it.
    EXPECT_THAT(client.ActiveTopics(), IsEmpty());
}

TEST_F(Chat, AnOrdinaryClientHearsWhatTheGameSays) {
    const auto ann = Join("ann");
    const auto user = CredentialsOf(*ann);
    const auto info = Invite(*ann);
    const std::string heard = game.Device().Folders().persistent + "/heard";
    // The listener ends after one message or after 60 seconds. It checks the certificate against
    // the server's but not the host name, as the certificate doesn't name this address.
    FILE* listener =
        popen(fmt::format("mosquitto_sub -h {} -p {} --cafile {} --insecure -u {} -P {} -t {} -C 1 -W 60 > {}",
                          info.BrokerEndpoint, info.BrokerPort, info.CertificateFile, user.GetPlayerId(), user.password,
                          server::TopicOfRoom(Global), heard)
                  .c_str(),
              "r");
    int count = 0;
    // The listener may not have subscribed yet when the first text is sent, so new ones follow
    // until something stands in its output. The count keeps the texts from being repetitions.
    EXPECT_TRUE(game.Until([&] {
        Say(*ann, "hello " + std::to_string(++count));
        return !engine::ReadFile(heard).value_or("").empty();
    }));
    // Waits for the listener to exit; 0 means that it got its message and didn't run out of time.
    EXPECT_EQ(pclose(listener), 0);
    EXPECT_THAT(*engine::ReadFile(heard), testing::HasSubstr(R"("message":"hello )"));
}

// As after a restart of the server.
TEST_F(Chat, ANewCertificateUnderTheOldNameIsRead) {
    const std::string key = game.Device().Folders().persistent + "/web.key";
    const std::string certificate = game.Device().Folders().persistent + "/web.crt";
    // Both rounds write a new key and certificate to the same two paths. In the second, a client
    // that still held the first certificate by its name would refuse the server.
    for (const char* start : {"first", "second"}) {
        server::MakeServerKey(key, certificate);
        const server::WebServer pages(
            0, [](const server::WebRequest&) { return server::WebAnswer(); },
            server::WebServer::Tls{"127.0.0.1", key, certificate});
        const std::string url = "https://127.0.0.1:" + std::to_string(pages.Port());
        EXPECT_EQ(game.Wait(game.Device().Http().Send({.url = url, .certificateFile = certificate})).status, 200)
            << start;
    }
}

TEST(ChatBroker, EndsWithAServerThatIsKilledAndWhenItIsTold) {
    engine::TemporaryDevice device;
    // Starts the server, waits until it listens and finds the broker among the children of its
    // threads. After the blow it waits up to 3000 times 0.02 seconds, that is one minute, for the
    // broker to vanish or become a zombie. It exits with 1 if the server died early, with 2 if
    // there was no broker, and with 0 only if the broker ended in time.
    const std::string script = R"sh(
        : > "$2.out"
        "$1" --data "$2" --port 0 --web-port 0 > "$2.out" < /dev/null & server=$!
        until grep -q Listening "$2.out"; do kill -0 $server || exit 1; sleep 0.01; done
        broker=$(cat /proc/$server/task/*/children | tr -d ' ')
        [ -n "$broker" ] || exit 2
        eval "$3"
        for i in $(seq 3000); do grep -qs '^State:.[^Z]' /proc/$broker/status || break; sleep 0.02; done
        kill -9 $server 2> /dev/null
        [ $i -lt 3000 ])sh";
    const std::string folder = device->Folders().persistent;
    engine::WriteFile(folder + "/kill.sh", script);
    for (const char* blow : {"kill -9 $server", "kill $broker"}) {
        // The single quotes keep the outer shell from expanding $server and $broker, which get
        // their values only inside the script, where eval runs the blow.
        const std::string command =
            fmt::format("sh {0}/kill.sh " HC_BIN_DIR "/game-server {0}/data '{1}'", folder, blow);
        EXPECT_EQ(std::system(command.c_str()), 0) << blow;
    }
}

}  // namespace
