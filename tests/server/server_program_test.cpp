/*
 * Runs the server as a process of its own, kills it, takes away its room on disk or types commands
 * to it, and checks what has survived. The fixture makes five clubs with a server inside the test,
 * which has ended before the program opens the same data folder. Requests go through WireClient,
 * and each Club remembers which name was confirmed and which was merely asked for. A data folder
 * admits one user at a time, so the documents are read directly only after the program has gone.
 */
#include "server/server_program.h"

#include <gmock/gmock.h>
#include <sys/resource.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <random>
#include <regex>
#include <thread>

#include "battle/simulation/data/match_type.h"
#include "foundation/util/phrase_token.h"
#include "protocol/account-recovery/get_player_providers_response.pb.h"
#include "protocol/account-recovery/player_info_response.pb.h"
#include "protocol/authentication/authenticate.pb.h"
#include "protocol/data_friends.pb.h"
#include "protocol/get_guild.pb.h"
#include "protocol/get_guild_for_player.pb.h"
#include "protocol/routes/account_recovery.h"
#include "protocol/routes/authentication.h"
#include "protocol/routes/friends.h"
#include "protocol/routes/guild.h"
#include "protocol/routes/match.h"
#include "protocol/routes/player.h"
#include "server/handlers/house/house_clubs.h"
#include "server/local_session.h"
#include "server/records/social.pb.h"
#include "server/rich_club.h"
#include "server/wire_client.h"

// The program on its own, on a machine that fails.

namespace {

class ServerProgramTest : public testing::Test {
protected:
    // Two names, because a connection lost before the answer leaves open whether the server had
    // already written the new one. `Key` is what Authenticate takes.
    struct Club {
        nlohmann::json Key;
        std::string Id;
        std::string Name = {};       // the last one that the server has confirmed
        std::string AskedName = {};  // the last one that it was asked for
    };

    ServerProgramTest() {
        // Ends with the constructor, which frees the data folder for the program. Without TLS,
        // because WireClient speaks none.
        testing::LocalSession local({.DataFolder = data_.Path(), .Tls = false});
        for (int i = 0; i < 5; ++i) {
            const nlohmann::json key = testing::WireClient(local.Server().Port()).SignUp();
            clubs_.push_back({key, key["id"]});
            // Without the stage and the money, the requests of Mingle could be refused before they
            // change anything.
            local.Server().As(clubs_.back().Id, testing::MakeClubRich);
        }
    }

    // Built in place for the caller, since a ServerProgram can't be copied. "content" is relative,
    // so the tests must run in the folder that holds it.
    testing::ServerProgram Start() { return {HC_BIN_DIR "/game-server", "content", data_.Path(), {"--plain"}}; }

    std::string Rename(testing::WireClient& client, Club& club) {
        // Noted before the request goes out: if the answer is lost, `Name` is still the old one
        // and the check accepts both. The counter gives each request a name of its own, so an old
        // one can't pass for a new one.
        club.AskedName = "Club " + std::to_string(++names_);
        const std::string code = client.Ask<routes::PlayerChangeName>({{"name", club.AskedName}}).Code;
        if (code == "200") club.Name = club.AskedName;
        return code;
    }

    // Something that changes several documents at once, if the server agrees.
    std::string Mingle(testing::WireClient& client, const std::string& other) {
        // 0 and 1 both ask for a friendship, so these come twice as often as their ends. 6 matches
        // no case and goes on below to join the other's guild.
        switch (chance_() % 7) {
            case 0:
            case 1:
                return client.Ask<routes::RequestFriendship>({{"publicId", other}}).Code;
            case 2:
                return client.Ask<routes::DeleteFriendship>({{"publicId", other}}).Code;
            case 3:
                return client.Ask<routes::CreateGuild>({{"guildName", "Foxes"}}).Code;
            case 4:
                return client.Ask<routes::GuildKickMember>({{"memberId", other}}).Code;
            case 5:
                return client.Ask<routes::DisbandGuild>().Code;
        }
        // Takes two requests, as a guild is joined by its id. If the first fails or is lost, its
        // code is the result.
        const auto found = client.Ask<routes::GetGuildForPlayer>({{"playerId", other}});
        if (found.Code != "200") return found.Code;
        const std::string guild = found.As<protos::GetGuildForPlayerResponse>().dataguild().id();
        return client.Ask<routes::JoinGuild>({{"guildId", guild}}).Code;
    }

    // Needs the program to have ended. It compares both sides of whatever is stored twice: a
    // friendship is in two accounts, a membership in an account and in its guild. A change written
    // by half shows as a difference between them.
    void ExpectNothingLostOrHalfDone() {
        server::DocumentStore store(data_.Path());
        const auto account = [&](const std::string& id) -> server::Document& { return store.Open("accounts/" + id); };
        const auto guildOf = [&](const std::string& id) {
            return account(id).Get<server::records::GuildMembership>().guild_id();
        };
        // Goes up for each club that says it has a guild, and down for each player's club that a
        // guild lists. Two clubs in one guild give 2 - 2 = 0; if the guild's document were lost, 2
        // would remain.
        int members = 0;
        for (Club& club : clubs_) {
            const std::string name = account(club.Id).Get<protos::AuthenticatePayload>().dataplayer().username();
            EXPECT_THAT(name, testing::AnyOf(club.Name, club.AskedName));
            // What is on disk now counts as confirmed, so the next round can't fall back to an
            // earlier name.
            club.Name = name;
            members += !guildOf(club.Id).empty();
            for (const protos::DataFriend& mine : account(club.Id).Get<protos::DataFriends>().friends()) {
                const auto& theirs = account(mine.playerid()).Get<protos::DataFriends>().friends();
                const auto me = std::ranges::find(theirs, club.Id, &protos::DataFriend::playerid);
                ASSERT_NE(me, theirs.end()) << "a friendship of one side";
                // Only approval has to be mutual; a request still open may look different from its
                // two ends.
                EXPECT_EQ(me->status() == protos::approved, mine.status() == protos::approved);
            }
        }
        for (const std::string& guild : store.Names("guilds")) {
            for (const auto& member : store.Open(guild).Get<protos::GetGuildResponse>().dataguildmembers()) {
                EXPECT_EQ("guilds/" + guildOf(member.playerid()), guild) << "a guild lists a stranger";
                // Clubs of the house are listed in guilds too, but are not among `clubs_`, so they
                // don't count.
                members -= !server::IsHouseClub(member.playerid());
            }
        }
        EXPECT_EQ(members, 0) << "a guild is missing, or doesn't know its member";
    }

    testing::TemporaryFolder data_;
    std::vector<Club> clubs_;
    // A fixed seed gives the same draws in each run. How many requests fit in before a kill still
    // varies, and with it what the later draws are used for.
    std::mt19937 chance_{1};
    int names_ = 0;
};

// HC_KILLS=100 makes it the long trial.
TEST_F(ServerProgramTest, KilledAtAnyMomentItLosesNothing) {
    const char* wanted = std::getenv("HC_KILLS");
    const int kills = wanted ? std::atoi(wanted) : 6;
    // Stops at the first failure, also one inside the check, where an ASSERT leaves only that
    // function. Later rounds would build on damaged data.
    for (int kill = 1; kill <= kills && !HasFailure(); ++kill) {
        SCOPED_TRACE(kill);
        {
            // The block ends the program and waits for its process, so that the check can open the
            // folder.
            testing::ServerProgram program = Start();
            // A day later, so that those who have left a guild may join one again.
            program.Type("clock " + std::to_string(1'900'000'000'000 + kill * 86'400'000LL));
            std::vector<std::unique_ptr<testing::WireClient>> clients;
            for (const Club& club : clubs_) {
                clients.push_back(std::make_unique<testing::WireClient>(program.Port()));
                ASSERT_EQ(clients.back()->Ask<routes::Authenticate>(club.Key).Code, "200");
            }
            // The pause, below 80 ms, is drawn here and not in the thread, since `chance_` is in
            // use by the loop. Declared last, the thread is joined before the program it kills is
            // destroyed.
            const std::jthread killer([&program, pause = std::chrono::microseconds(chance_() % 80'000)] {
                std::this_thread::sleep_for(pause);
                program.Kill();
            });
            // Goes on until the kill cuts off a request, so the program always dies with clients
            // at work.
            for (std::string code; code != "lost";) {
                const std::size_t who = chance_() % clubs_.size();
                // Never the same club: with five clubs the step is 1 to 4. From club 4, a draw of
                // 2 gives (4 + 1 + 2) % 5 = 2.
                const std::size_t other = (who + 1 + chance_() % (clubs_.size() - 1)) % clubs_.size();
                code =
                    chance_() % 4 == 0 ? Rename(*clients[who], clubs_[who]) : Mingle(*clients[who], clubs_[other].Id);
                // A refusal is an ordinary answer here, as the requests are drawn blindly; a
                // failure within the server is not.
                ASSERT_NE(code, "500");
            }
        }
        ExpectNothingLostOrHalfDone();
    }
}

TEST_F(ServerProgramTest, OnAFullDiskRequestsFailWholeUntilThereIsRoomAgain) {
    {
        testing::ServerProgram program = Start();
        // Limits how large any one file of the running program may grow, which stands in for a
        // full disk. The hard limit stays infinite, so that the soft one can be raised again
        // later.
        const auto limitFiles = [&](rlim_t bytes) {
            const rlimit limit{bytes, RLIM_INFINITY};
            ASSERT_EQ(prlimit(program.Id(), RLIMIT_FSIZE, &limit, nullptr), 0);
        };
        testing::WireClient ann(program.Port());
        ASSERT_EQ(ann.Ask<routes::Authenticate>(clubs_[0].Key).Code, "200");
        ASSERT_EQ(Rename(ann, clubs_[0]), "200");
        {
            testing::WireClient bob(program.Port());
            ASSERT_EQ(bob.Ask<routes::Authenticate>(clubs_[1].Key).Code, "200");
            // Room for a part of what comes.
            limitFiles(std::filesystem::file_size(data_.Path() + "/server.db-wal") + 6000);
            // The new guild doesn't fit into the 6000 bytes left, so its writing breaks off on the
            // way. The last check finds out whether a part of it stayed.
            EXPECT_EQ(bob.Ask<routes::CreateGuild>({{"guildName", "Foxes"}}).Code, "500");
            program.Type("clock 1900000000000");  // so that Bob's going is worth writing down
        }
        // Ann was logged in before the room ran out, and her requests must fail as well, not only
        // those of the client that hit the limit first.
        EXPECT_EQ(Rename(ann, clubs_[0]), "500");
        EXPECT_EQ(ann.Ask<routes::RequestFriendship>({{"publicId", clubs_[1].Id}}).Code, "500");

        limitFiles(RLIM_INFINITY);
        // Logging in again shows what the running server believes: the refused name must be gone
        // from its memory too, not just from the disk.
        const auto again = ann.Ask<routes::Authenticate>(clubs_[0].Key).As<protos::AuthenticateResponse>();
        EXPECT_EQ(again.payload().dataplayer().username(), clubs_[0].Name);
        EXPECT_EQ(Rename(ann, clubs_[0]), "200");
    }
    // The last rename was confirmed, so both names of the club are equal and only that one passes.
    ExpectNothingLostOrHalfDone();
    EXPECT_THAT(server::DocumentStore(data_.Path()).Names("guilds"), testing::SizeIs(3)) << "only those of the house";
}

TEST_F(ServerProgramTest, SettlesBattlesWithoutADevice) {
    testing::ServerProgram program = Start();
    testing::WireClient client(program.Port());
    // A new account, because the fixture's clubs already stand at stage 61. The skipped battle
    // must show at the next login as stage 2.
    const nlohmann::json key = client.SignUp();
    ASSERT_EQ(client.Ask<routes::StartMatch>({{"matchType", battle::MatchType::Campaign}}).Code, "200");
    ASSERT_EQ(
        client.Ask<routes::ReportMatch>({{"matchType", battle::MatchType::Campaign}, {"clientSkipped", true}}).Code,
        "200");
    const auto again = client.Ask<routes::Authenticate>(key).As<protos::AuthenticateResponse>();
    EXPECT_EQ(again.payload().dataplayer().campaignstageid(), 2);
}

TEST_F(ServerProgramTest, BringsBackAClubWhoseKeysAreLost) {
    testing::ServerProgram program = Start();
    testing::WireClient client(program.Port());
    ASSERT_EQ(client.Ask<routes::Authenticate>(clubs_[0].Key).Code, "200");
    ASSERT_EQ(client.Ask<routes::PlayerChangeName>({{"name", "Night Foxes"}}).Code, "200");
    // A sign-in made earlier, which the phrases below must replace.
    ASSERT_EQ(client
                  .Ask<routes::AssociateAccountToPlayer>(
                      {{"provider_name", "facebook"}, {"provider_user_id", "ann"}, {"provider_user_token", "known"}})
                  .Code,
              "200");
    EXPECT_EQ(program.Type("phrase Nobody"), "There is no player Nobody");
    const std::string shown = "#" + clubs_[0].Id.substr(0, 8);
    std::string before = "none";
    // First by the start of the id, then by the name in other letter case. The second round also
    // shows that a new phrase ends the one before.
    for (const std::string& called : {shown, std::string("night foxes")}) {
        const std::string told = program.Type("phrase " + called);
        std::smatch found;
        // `found` points into `told`, so that must stay alive and unchanged while the matches are
        // used.
        ASSERT_TRUE(std::regex_search(told, found, std::regex("name (.*) and the phrase (.*)"))) << told;
        const auto signIn = [&](const std::string& name) {
            const std::string token = foundation::TokenOfPhrase("googleplay", name, found[2]);
            const auto answer = client.Ask<routes::GetPlayerByProvider>(
                {{"provider_name", "googleplay"}, {"provider_user_id", name}, {"provider_user_token", token}});
            return answer.As<protos::PlayerInfoResponse>().player_id();
        };
        EXPECT_EQ(signIn(found[1]), clubs_[0].Id);
        // The earlier name no longer leads anywhere, even with the new phrase. It is an answer
        // with an empty id and not an error, or As would throw.
        EXPECT_EQ(signIn(before), "");
        before = found[1];
    }
    const auto left = client.Ask<routes::GetPlayerProviders>().As<protos::GetPlayerProvidersResponse>();
    // Neither the first sign-in nor the phrase of the first round is left.
    ASSERT_EQ(left.providers_size(), 1);
    EXPECT_EQ(left.providers(0).provider_name(), "googleplay");
}

TEST_F(ServerProgramTest, AMistypedClockChangesNothing) {
    testing::ServerProgram program = Start();
    testing::WireClient client(program.Port());
    const auto time = [&] {
        // The answer to a login carries the server's time, so this reads the clock as a player
        // gets it.
        return client.Ask<routes::Authenticate>(clubs_[0].Key).As<protos::AuthenticateResponse>().time();
    };
    EXPECT_THAT(program.Type("clock 1900000000000"), testing::HasSubstr("2030-03-1"));
    // The right number of digits isn't enough: 1700000000000 is refused, while 1800000000000 is
    // taken below. Each reply has to name both the time that stands and the words that were typed.
    for (const char* typed :
         {"18:30", "1700000000", "1700000000000", "1800000000000000", "-5", "1.8e12", "1800000000000 0", "x"}) {
        EXPECT_THAT(program.Type(std::string("clock ") + typed),
                    testing::AllOf(testing::HasSubstr("still 2030-03-1"), testing::HasSubstr(typed)));
    }
    // A typed clock stands still, so the time is exact however long the requests took.
    EXPECT_EQ(time(), 1'900'000'000'000);
    program.Type("clock 1800000000000 ");
    EXPECT_EQ(time(), 1'800'000'000'000) << "also back";
    // Without a number, the clock runs by itself again.
    program.Type("clock");
    EXPECT_GT(time(), 1'700'000'000'000);
    EXPECT_NE(time(), 1'800'000'000'000) << "it still stands";
}

TEST_F(ServerProgramTest, HasItsDataFolderToItself) {
    const testing::ServerProgram program = Start();
    // The program is still running here. This is why the other tests let it end before they open a
    // store.
    EXPECT_THAT([&] { server::DocumentStore second(data_.Path()); },
                testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("another server uses it")));
}

}  // namespace
