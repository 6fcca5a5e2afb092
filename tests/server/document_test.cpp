/*
 * Tests the document store and what keeps its data there: ranked lists, scoreboards, ladders and
 * the accounts of a running server. Changes made through Open or Set wait in the store until
 * Commit writes them or Revert drops them. Several tests therefore work in an inner block, whose
 * end closes the first store or server, and then open a second one on the same folder, so that
 * what they check has been read back from disk.
 */
#include "server/document.h"

#include <gmock/gmock.h>

#include "engine/device/files.h"
#include "metagame/heroes/deck/deck.h"
#include "protocol/authenticate_payload.pb.h"
#include "protocol/authentication/authenticate.pb.h"
#include "protocol/cluster/hooks/protos/intermediate.pb.h"
#include "protocol/create_guild.pb.h"
#include "protocol/routes/authentication.h"
#include "protocol/routes/friends.h"
#include "protocol/routes/guild.h"
#include "protocol/routes/leaderboard.h"
#include "protocol/routes/leaderboard_goal.h"
#include "protocol/routes/player.h"
#include "protocol/routes/pvp_arena.h"
#include "protocol/search_friends.pb.h"
#include "server/accounts.h"
#include "server/document_list.h"
#include "server/handlers/pvp/ladder.h"
#include "server/handlers/pvp/pvp_player.h"
#include "server/local_session.h"
#include "server/records/account.pb.h"
#include "server/records/competition.pb.h"
#include "server/records/social.pb.h"
#include "server/rich_club.h"
#include "server/scoreboard.h"
#include "server/storage/database.h"
#include "server/wire_client.h"

namespace {

using server::Document;
using server::DocumentList;
using testing::ElementsAre;

// Decides for one document whether and how it is listed: exp is what it ranks by and username what
// a search looks through. An empty answer keeps it off the list, which here befalls players with
// no exp.
const DocumentList runners("test runners", "runners", [](Document& document) -> std::optional<DocumentList::Entry> {
    const auto& runner = document.Read<protos::DataPlayer>();
    if (runner.exp() == 0) return std::nullopt;
    return DocumentList::Entry{runner.exp(), runner.username()};
});

TEST(DocumentStore, ListsFollowWhatIsCommitted) {
    const testing::TemporaryFolder folder;
    server::DocumentStore store(folder.Path());
    const auto set = [&](const std::string& id, int exp, const std::string& name) {
        store.Open("runners/" + id).Get<protos::DataPlayer>().set_exp(exp);
        store.Open("runners/" + id).Get<protos::DataPlayer>().set_username(name);
    };
    const auto ranking = [&] {
        std::string ids;
        runners.ForEach(store, [&](const DocumentList::Entry& entry) {
            ids += entry.Id;
            return true;
        });
        return ids;
    };
    set("a", 5, "red fox");
    set("b", 9, "fox");
    set("c", 5, "100%");
    set("d", 0, "fox cub");
    set("guests/e", 7, "fox");
    store.Commit();
    // b leads with 9, and a and c, level at 5, follow by id. d has no exp, and e lies in a folder
    // further down, so its 7 doesn't put it second.
    EXPECT_EQ(ranking(), "bac");
    EXPECT_EQ(runners.GetPosition(store, "c"), 3);
    EXPECT_EQ(runners.GetPosition(store, "d"), 0);
    // The name of c is 100%, without a fox in it; c is found through the third argument, which
    // gives its id.
    EXPECT_THAT(runners.Search(store, "fox", "c", 5), ElementsAre("b", "a", "c"));
    // The sign has to stand for itself. Read as a wildcard, as in SQL's LIKE, it would bring up
    // the others as well.
    EXPECT_THAT(runners.Search(store, "%", "", 5), ElementsAre("c"));

    set("c", 99, "");
    // c goes back to its 5 here, before the next commit could save the 99.
    store.Revert();
    set("a", 0, "");
    set("d", 1, "");
    store.Delete("runners/b");
    store.Commit();
    // a has dropped to 0 and b is deleted, which leaves c with 5 before d with 1.
    EXPECT_EQ(ranking(), "cd");
}

TEST(DocumentStore, AScoreboardShowsChangesAtOnceAndSavesThemWithTheRequest) {
    const testing::TemporaryFolder folder;
    {
        server::DocumentStore store(folder.Path());
        server::Scoreboard board(store, "race");
        for (const auto& entry : {server::Scoreboard::Entry{"c", 5}, {"b", 9}, {"a", 5}}) board.Set(entry);
        EXPECT_TRUE(store.HasChanges());
        // The order is b with 9, then a and c at 5 by id, and it holds before anything is
        // committed.
        EXPECT_EQ(board.GetPosition("c"), 3);
        store.Commit();
        board.Set({"c", 99});
        EXPECT_EQ(board.GetPosition("c"), 1);
        store.Revert();
        // After the revert this commit has no 99 left to write, so the second store finds 5.
        store.Commit();
    }
    server::DocumentStore store(folder.Path());
    const server::Scoreboard board(store, "race");
    EXPECT_EQ(board.Find("c"), 5);
    // Counts b for its 9 and a because it comes before ab at the same 5; c comes after.
    EXPECT_EQ(board.CountBefore({"ab", 5}), 2);
    EXPECT_THAT(board.GetEntries(1, 1), ElementsAre(testing::Field(&server::Scoreboard::Entry::Id, "a")));
}

TEST(DocumentStore, ALadderThatWasOneDocumentKeepsItsScores) {
    testing::LocalSession local;
    const std::string name = "pvp/" + std::string(metagame::GetDeckKey(battle::MatchType::PvpArena)) + "/7";
    // Lays down the older form, a single document with the scores of the whole ladder; its name
    // ends in the 7 that Ladder is given below.
    local.Server().As("", [&](server::RouteContext& context) {
        (*context.Documents().Open(name).Get<server::records::LadderScores>().mutable_scores())["ann"] = 40;
    });
    // The old 40 must be taken over once: 40 and 1 make 41, and the next request goes on from
    // there to 42. Taken over afresh, it would give 41 again.
    for (const int expected : {41, 42}) {
        local.Server().As("", [&](server::RouteContext& context) {
            server::Ladder ladder(context, battle::MatchType::PvpArena, 7);
            ladder.AddScore("ann", 1);
            EXPECT_EQ(ladder.GetScore("ann"), expected);
        });
    }
}

TEST(DocumentStore, WhatIsDeletedAndMadeAgainBeginsEmpty) {
    const testing::TemporaryFolder folder;
    {
        server::DocumentStore store(folder.Path());
        store.Open("x/y").Get<protos::DataPlayer>().set_exp(5);
        store.Commit();
        store.Delete("x/y");
        // A document holds messages of several types side by side. Without a clean start the exp
        // of 5 would live on beside the new club, though nobody writes a DataPlayer this time.
        store.Open("x/y").Get<protos::DataClub>().set_name("new");
        store.Commit();
    }
    server::DocumentStore store(folder.Path());
    EXPECT_EQ(store.Open("x/y").Get<protos::DataPlayer>().exp(), 0);
    EXPECT_EQ(store.Open("x/y").Get<protos::DataClub>().name(), "new");
}

// That server didn't keep the lists of this one.
TEST(DocumentStore, WhatAnEarlierServerHasDeletedMeanwhileIsOnNoListAndInNobodysWay) {
    const testing::TemporaryFolder folder;
    const server::ServerOptions options{.DataFolder = folder.Path(), .Tls = false};
    nlohmann::json ann, lost;
    std::string guild, lostGuild;
    {
        testing::LocalSession local(options);
        const int port = local.Server().Port();
        testing::WireClient first(port), second(port), third(port);
        const auto join = [&](testing::WireClient& client, const std::string& name) {
            const nlohmann::json key = client.SignUp();
            local.Server().As(key["id"], testing::MakeClubRich);
            EXPECT_EQ(client.Ask<routes::PlayerChangeName>({{"name", name}}).Code, "200");
            EXPECT_EQ(client.Ask<routes::GetPvPArenaLeaderboard>().Code, "200");
            return key;
        };
        const auto found = [](testing::WireClient& client, const char* name) {
            const auto answer = client.Ask<routes::CreateGuild>({{"guildName", name}});
            return answer.As<protos::CreateGuildResponse>().dataguild().id();
        };
        ann = join(first, "Ann");
        lost = join(second, "Lost Fox");
        join(third, "Bob");
        guild = found(first, "Den");
        // Bob stays while his guild goes, and Lost Fox goes while the Den stays, so a reference is
        // left dangling from either side.
        lostGuild = found(third, "Lost Den");
        EXPECT_EQ(second.Ask<routes::JoinGuild>({{"guildId", guild}}).Code, "200");
        EXPECT_EQ(second.Ask<routes::RequestFriendship>({{"publicId", ann["id"]}}).Code, "200");
        EXPECT_EQ(first.Ask<routes::ApproveFriendship>({{"publicId", lost["id"]}}).Code, "200");
        // What they have begun together goes on, too.
        local.Server().As(ann["id"], [&](server::RouteContext& context) {
            auto& battle = server::PvPPlayer(context, ann["id"], battle::MatchType::PvpArena).Unreported();
            battle.set_match_id("unreported");
            battle.set_enemy_id(lost["id"]);
            auto& hunt = *context.Documents().Open("guilds/" + guild).Get<server::records::GuildHunts>().add_hunts();
            hunt.set_boss_key("boss1");
            // The hunt is over by a second, so its rewards are due when the questions below ask
            // for them, with a best player who is gone.
            hunt.set_ends_at(context.Now() - 1);
            hunt.set_best_player(lost["id"]);
            hunt.set_best_damage(1'000'000'000'000);
            hunt.add_hunters(ann["id"]);
        });
    }
    {
        // The server has shut down by now. Removing the entries straight from the database passes
        // by the store, which would have taken them off its lists as well.
        server::Database database(folder.Path());
        database.Remove("accounts/" + std::string(lost["id"]));
        database.Remove("guilds/" + lostGuild);
    }
    testing::LocalSession local(options);
    testing::WireClient client(local.Server().Port());
    ASSERT_EQ(client.Ask<routes::Authenticate>(ann).Code, "200");
    const std::pair<std::string_view, nlohmann::json> questions[] = {
        {routes::SearchPlayersByName::Route, {{"name", ""}}},
        {routes::SearchPlayersByName::Route, {{"name", "o"}}},
        {routes::GetFriends::Route, nlohmann::json::object()},
        {routes::SendAndCollectGifts::Route, nlohmann::json::object()},
        {routes::SearchGuild::Route, {{"name", "Den"}}},
        {routes::GetRecommendedGuilds::Route, nlohmann::json::object()},
        {routes::GetGuild::Route, {{"guildId", guild}}},
        {routes::SendGuildCommunityMail::Route, {{"mailTitle", "Hello"}, {"mailMessage", "Hello"}}},
        {routes::GetLeaderboard::Route, {{"leaderboardId", "campaignstage"}}},
        {routes::GetLeaderboardGoal::Route, {{"leaderboardKey", "campaignstage"}}},
        {routes::GetPvPArenaLeaderboard::Route, nlohmann::json::object()},
        {routes::GetPvPArenaPossibleOpponents::Route, nlohmann::json::object()},
        {routes::SendDailyGuildBossRewards::Route, nlohmann::json::object()},
    };
    for (const auto& [route, args] : questions) {
        const testing::WireClient::Reply reply = client.Ask(route, args);
        EXPECT_EQ(reply.Code, "200") << route << ": " << reply.Body;
        // Lost covers both the player Lost Fox and the guild Lost Den; the ids are looked for as
        // well, since an answer could give them without the names.
        for (const std::string& gone : {std::string(lost["id"]), std::string("Lost"), lostGuild}) {
            EXPECT_THAT(reply.Body, testing::Not(testing::HasSubstr(gone))) << route;
        }
    }
}

TEST(DocumentStore, TakesInTheFilesOfAnEarlierServerOnceAndBearsReferencesThatLeadNowhere) {
    const testing::TemporaryFolder folder;
    protos::AuthenticatePayload state;
    state.mutable_dataplayer()->set_username("Old Foxes");
    server::records::Credentials credentials;
    credentials.set_main_id("lost");
    credentials.add_token_hashes(server::HashOfSecret("token"));
    server::records::GuildMembership membership;
    membership.set_guild_id("lost");
    protos::v1::Intermediate record;
    // An account of that server: its parts are packed together with their types, and neither the
    // main account nor the guild that it refers to exists.
    record.add_values()->PackFrom(state);
    record.add_values()->PackFrom(credentials);
    record.add_values()->PackFrom(membership);
    engine::MakeFolder(folder.Path() + "/accounts");
    engine::WriteFile(folder.Path() + "/accounts/old.record", record.SerializeAsString());
    // These bytes are no valid message. The broken file must not keep the server from starting or
    // from taking in the one beside it.
    engine::WriteFile(folder.Path() + "/accounts/broken.record", "\xff\xff");
    const nlohmann::json key{{"id", "old"}, {"security_token", "token"}};
    {
        testing::LocalSession local({.DataFolder = folder.Path(), .Tls = false});
        testing::WireClient client(local.Server().Port());
        client.SignUp();
        const auto found = client.Ask<routes::SearchPlayersByName>({{"name", "fox"}});
        // The search passes over case: fox finds Old Foxes.
        EXPECT_EQ(found.As<protos::SearchFriendsResponse>().friends_size(), 1);
        ASSERT_EQ(client.Ask<routes::Authenticate>(key).Code, "200");
        local.Server().As("old", testing::MakeClubRich);
        EXPECT_EQ(client.Ask<routes::CreateGuild>({{"guildName", "Den"}}).Code, "200");
        EXPECT_EQ(client.Ask<routes::PlayerChangeName>({{"name", "New Foxes"}}).Code, "200");
    }
    testing::LocalSession local({.DataFolder = folder.Path(), .Tls = false});
    const auto again = testing::WireClient(local.Server().Port()).Ask<routes::Authenticate>(key);
    // Had the second start taken in the old file again, the name would be back to Old Foxes.
    EXPECT_EQ(again.As<protos::AuthenticateResponse>().payload().dataplayer().username(), "New Foxes");
}

}  // namespace
