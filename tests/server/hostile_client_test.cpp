/*
 * Plays a client that breaks the rules, with nonsense, oversized or repeated requests and wrong
 * dates, and checks that the server refuses these, keeps its limits and goes on serving. The
 * fixture holds a server and a logged-in player with a rich club. Tests send through client_, and
 * reach into the server's state with As to set a scene or see the outcome. Time is what now_ says,
 * so days pass by adding seconds. Limits come from server::Bounds, so that the tests follow when
 * those change.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <atomic>
#include <limits>

#include "battle/simulation/data/match_type.h"
#include "battle/simulation/match/known_courses.h"
#include "engine/core/log_keeper.h"
#include "engine/core/terminal.h"
#include "foundation/time/safe_clock.h"
#include "metagame/heroes/empty_id.h"
#include "metagame/progression/quests/metagame_quest_config.h"
#include "metagame/progression/quests/quests.h"
#include "metagame/social/guild/metagame_guild_bosses_config.h"
#include "metagame/social/mailbox/mailbox_entry.h"
#include "protocol/authentication/authenticate.pb.h"
#include "protocol/collect_rewards.pb.h"
#include "protocol/configuration/get_configs.pb.h"
#include "protocol/data_chat_rooms.pb.h"
#include "protocol/data_friends.pb.h"
#include "protocol/data_season.pb.h"
#include "protocol/get_friends.pb.h"
#include "protocol/get_guild_bosses.pb.h"
#include "protocol/get_pvp_arena_possible_opponents.pb.h"
#include "protocol/get_store_offers.pb.h"
#include "protocol/mailbox_get_all_valid.pb.h"
#include "protocol/refresh_gauntlet.pb.h"
#include "protocol/reward.pb.h"
#include "protocol/routes/account_recovery.h"
#include "protocol/routes/authentication.h"
#include "protocol/routes/bounty.h"
#include "protocol/routes/chat.h"
#include "protocol/routes/configuration.h"
#include "protocol/routes/custom_store.h"
#include "protocol/routes/deck.h"
#include "protocol/routes/friends.h"
#include "protocol/routes/gauntlet.h"
#include "protocol/routes/gear.h"
#include "protocol/routes/guild.h"
#include "protocol/routes/hero.h"
#include "protocol/routes/mailbox.h"
#include "protocol/routes/match.h"
#include "protocol/routes/monthly_card.h"
#include "protocol/routes/player.h"
#include "protocol/routes/player_events.h"
#include "protocol/routes/player_profile.h"
#include "protocol/routes/portrait.h"
#include "protocol/routes/pvp_arena.h"
#include "protocol/routes/quest.h"
#include "protocol/routes/resonation.h"
#include "protocol/routes/seasons.h"
#include "protocol/routes/store.h"
#include "protocol/routes/timer.h"
#include "protocol/routes/wallet.h"
#include "server/bounds.h"
#include "server/failure.h"
#include "server/handlers/economy/balances.h"
#include "server/handlers/economy/excess_mail.h"
#include "server/handlers/guild/guild.h"
#include "server/handlers/mailbox/mail.h"
#include "server/handlers/monthly_card/cards.h"
#include "server/local_session.h"
#include "server/rich_club.h"
#include "server/route.h"
#include "server/scoreboard.h"
#include "server/typed_config.h"
#include "server/wire_client.h"

namespace {

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;
using nlohmann::json;
using testing::WireClient;
namespace Bounds = server::Bounds;

class HostileClient : public testing::Test {
protected:
    // Runs once the members below are made, so the account of key_ exists already. The log-in
    // comes after the club was made rich on the server.
    HostileClient() {
        local_.Server().As(key_["id"], testing::MakeClubRich);
        LogIn();
    }
    int Port() { return local_.Server().Port(); }
    // Logs in again on the same connection and gives the player's whole state as it now stands.
    // Some tests call it just for what the server does at a log-in, such as clearing out or
    // putting right what is out of date.
    protos::AuthenticatePayload LogIn() {
        return client_.Ask<routes::Authenticate>(key_).As<protos::AuthenticateResponse>().payload();
    }

    // The clock is set right, and believed.
    void SetBack(std::int64_t seconds) {
        now_ -= seconds;
        local_.Server().TrustClock();
    }

    // The order of these four matters: the server's clock reads now_, the client needs the
    // server's port, and the key comes from the client's sign-up. Atomic, because the server may
    // ask for the time while a test changes it. In seconds, where the server wants milliseconds.
    std::atomic<std::int64_t> now_ = 1'900'000'000;
    testing::LocalSession local_{{.Tls = false, .UtcMilliseconds = [this] { return now_ * 1000; }, .PlayMoney = true}};
    WireClient client_{Port()};
    json key_ = client_.SignUp();
};

// Sets every field, and gives each list one entry.
void FillWith(Message& message, const std::string& text, std::int64_t number, int depth = 0) {
    // Reflection reaches the fields of a type that isn't known here, so one function serves for
    // the arguments of all routes.
    const auto& set = *message.GetReflection();
    // A plain cast would turn INT64_MAX into -1; clamped, it becomes the largest 32-bit value,
    // which is what the test is after.
    const auto small = static_cast<std::int32_t>(std::clamp<std::int64_t>(number, INT32_MIN, INT32_MAX));
    for (int i = 0; i < message.GetDescriptor()->field_count(); ++i) {
        const FieldDescriptor* field = message.GetDescriptor()->field(i);
        const bool isList = field->is_repeated();
        switch (field->cpp_type()) {
            case FieldDescriptor::CPPTYPE_STRING:
                isList ? set.AddString(&message, field, text) : set.SetString(&message, field, text);
                break;
            case FieldDescriptor::CPPTYPE_INT32:
                isList ? set.AddInt32(&message, field, small) : set.SetInt32(&message, field, small);
                break;
            case FieldDescriptor::CPPTYPE_INT64:
                isList ? set.AddInt64(&message, field, number) : set.SetInt64(&message, field, number);
                break;
            case FieldDescriptor::CPPTYPE_MESSAGE:
                // Messages may contain themselves, so it ends here. A message three levels down
                // still gets its plain fields, but no further messages.
                if (depth == 3) break;
                FillWith(isList ? *set.AddMessage(&message, field) : *set.MutableMessage(&message, field), text, number,
                         depth + 1);
                break;
            // Enums, booleans and other kinds of number keep their defaults.
            default:
                break;
        }
    }
}

TEST_F(HostileClient, NonsenseOnAnyRouteIsNeverTheServersMistake) {
    // Some are junk, others are real names of a currency, quest or deck and ids of this player, so
    // that requests also get past the first lookup and on into the handler.
    const std::string texts[] = {"", "../x", "hard", "quest_daily", "campaign", key_["id"], LogIn().heroes(0).id()};
    for (const protocol::RouteInfo& route : protocol::AllRoutes()) {
        // Pushes go from the server to the client and can't be asked for.
        if (route.IsPush() || route.Route == routes::CreateAccount::Route) continue;
        for (const std::string& text : texts) {
            for (const std::int64_t number : {INT64_MIN, std::int64_t{-1}, std::int64_t{1}, INT64_MAX}) {
                const auto args = WireClient::NewArgs(route.Route);
                FillWith(*args, text, number);
                // Any answer but two will do, even 200. 500 would be an error of the server's own,
                // and lost means that the connection was closed.
                EXPECT_THAT(client_.AskWithBytes(route.Route, protocol::Encode(*args)).Code,
                            testing::Not(testing::AnyOf("500", "lost")))
                    << route.Route << " " << args->ShortDebugString();
            }
            // With no fields to fill, another text would send the same empty bytes again.
            if (route.Args->field_count() == 0) break;
        }
    }
    const json tooMuch{
        {"source_currency_type", "hard"}, {"destination_currency_type", "soft"}, {"destination_amount", INT64_MAX}};
    // The largest amount there is must be refused, not run over into a small price.
    EXPECT_EQ(client_.Ask<routes::ConvertCurrency>(tooMuch).Code, "400");
}

TEST_F(HostileClient, MalformedBattleInputsAreRefused) {
    // From here on client_ plays as a new account instead of that of key_.
    client_.SignUp();
    // Starts a match for each input, so that the report is judged by the input and doesn't fail
    // for want of a match.
    const auto report = [&](const char* input) {
        EXPECT_EQ(client_.Ask<routes::StartMatch>({{"matchType", battle::MatchType::Campaign}}).Code, "200");
        return client_.Ask<routes::ReportMatch>({{"matchType", battle::MatchType::Campaign}, {"inputs", {input}}}).Code;
    };
    // No JSON, a list where an object belongs, a text for the tick, and a choice below zero.
    for (const char* input :
         {"?", "[]", R"({"Tick": "x"})", R"({"Type": "BuffSelection", "Tick": 5, "Param1": "-7"})"}) {
        EXPECT_EQ(report(input), "400") << input;
    }
    // These can be read but point to no fighter or choice. The battle may pass over them or refuse
    // the report; what counts is that it ends in one of the two.
    for (const char* ofNobody :
         {R"({"Type": "AttackUltimate", "Tick": 5})", R"({"Type": "AttackUltimate", "Tick": 5, "Param1": "x"})",
          R"({"Type": "AttackUltimate", "Tick": 5, "Param1": "2000000000"})",
          R"({"Type": "BuffSelection", "Tick": 5, "Param1": "x"})"}) {
        EXPECT_THAT(report(ofNobody), testing::AnyOf("200", "400")) << ofNobody;
    }
}

TEST_F(HostileClient, ATeamWithTooFewPlacesIsTheClientsMistake) {
    const json arena{{"matchType", battle::MatchType::PvpArena}};
    // One hero in one place. Saving such a team is allowed, and so is starting a match with it;
    // the lack comes out at the report, when the battle needs its five slots.
    const json team{{"deckKey", "pvparena"}, {"setDeckInfos", {{{"heroIds", {LogIn().heroes(0).id()}}}}}};
    ASSERT_EQ(client_.Ask<routes::SetMultipleDecks>(team).Code, "200");
    const auto opponents = client_.Ask<routes::GetPvPArenaPossibleOpponents>()
                               .As<protos::GetPvPArenaPossibleOpponentsResponse>()
                               .dataplayers();
    const json enemy{{"enemyPlayerId", opponents.at(0).dataleaderboardplayer().playerid()}};
    ASSERT_EQ(client_.Ask<routes::SetPvPArenaMatchEnemy>(enemy).Code, "200");
    ASSERT_EQ(client_.Ask<routes::StartMatch>(arena).Code, "200");
    const WireClient::Reply reply = client_.Ask<routes::ReportMatch>(arena);
    EXPECT_EQ(reply.Code, "400");
    EXPECT_THAT(reply.Body, testing::HasSubstr("five slots"));
}

TEST_F(HostileClient, ErrorTextsAreShortAndReadable) {
    // A route name with a byte that isn't valid UTF-8, a line break and 5000 letters. An error
    // that repeated it in full would break the limit below.
    const WireClient::Reply reply = client_.AskWithBytes("\xff\n" + std::string(5000, 'x'), "");
    EXPECT_EQ(reply.Code, "404");
    EXPECT_LT(reply.Body.size(), 1000u);
}

std::atomic<int> refusedLogouts = 0;
// Constructed at start-up, it holds for the servers of all tests in this program, so it looks for
// a name that just one test uses. The count goes up before Require ends the function.
const server::AtLogout refuseToGo([](server::RouteContext& context) {
    if (context.Player().username() != "Sore Loser") return;
    ++refusedLogouts;
    server::Require(false, "Not yet");
});

TEST_F(HostileClient, ALogoutThatFailsEndsNothing) {
    {
        // The connection closes with the end of this block, and that logs the player out.
        WireClient other(Port());
        other.SignUp();
        other.Ask<routes::PlayerChangeName>({{"name", "Sore Loser"}});
    }
    // The log-out runs on the server in its own time, so the test waits for it. The log-in that
    // follows shows that the server still answers.
    ASSERT_TRUE(local_.Until([] { return refusedLogouts > 0; }));
    LogIn();
}

TEST_F(HostileClient, ArgumentsAreBounded) {
    const auto many = [](std::size_t count, const json& entry) { return json(std::vector<json>(count, entry)); };
    const json group{{"heroIds", many(900, "x")}};
    // In each case one argument is longer than its bound, be it a list, a text or, in the last,
    // the lists within a list: 10 groups of 900 make 9000 ids.
    const std::pair<std::string_view, json> cases[] = {
        {routes::NotifyQuestStepsFromClient::Route, {{"steps", many(50, {{"id", "share_game"}})}}},
        {routes::GetConfigs::Route, {{"configs", many(2000, {{"name", "hero"}})}}},
        {routes::GetPublicProfiles::Route, {{"account_ids", many(500, key_["id"])}}},
        {routes::UpdateProfile::Route, {{"profile", {{"custom_fields", std::string(100'000, 'A')}}}}},
        {routes::CreateGuild::Route, {{"guildName", "Foxes"}, {"guildLanguage", std::string(100, 'x')}}},
        {routes::SearchPlayersByName::Route, {{"name", std::string(5000, 'x')}}},
        {routes::HeroAscendMultiple::Route, {{"heroIdsList", many(10, group)}}},
    };
    for (const auto& [route, args] : cases)
        EXPECT_THAT(client_.Ask(route, args).Body, testing::StartsWith("Too long")) << route;
    // The bounds name their fields as text, which the compiler can't check. A field renamed in the
    // protocol would lose its bound unnoticed but for this.
    for (const Bounds::OfField& bound : Bounds::Fields) {
        EXPECT_TRUE(google::protobuf::DescriptorPool::generated_pool()->FindFieldByName(std::string(bound.Field)))
            << "There is no " << bound.Field;
    }
    const auto configs = client_.Ask<routes::GetConfigs>({{"configs", many(50, {{"name", "hero"}})}});
    // Fifty are within the bound, but the same configuration is sent once.
    EXPECT_EQ(configs.As<protos::GetConfigsResponse>().updated_configs_size(), 1);
}

TEST_F(HostileClient, FramesAreSmallBeforeTheLoginAndBoundedAfter) {
    const std::string_view route = routes::ReportMatch::Route;
    // A body as long as the limit for the whole frame is over it with the route added. The same
    // one passes after the log-in, where 400 means that it was read and found wrong. The last
    // request costs client_ its connection, so it has to come at the end.
    EXPECT_EQ(WireClient(Port()).AskWithBytes(route, std::string(Bounds::LongestFrameOfStranger, 0)).Code, "lost");
    EXPECT_EQ(client_.AskWithBytes(route, std::string(Bounds::LongestFrameOfStranger, 0)).Code, "400");
    EXPECT_EQ(client_.AskWithBytes(route, std::string(Bounds::LongestFrameOfPlayer, 0)).Code, "lost");
}

TEST_F(HostileClient, IdleStrangersMakeRoomForEachOtherAndKeepNobodyOut) {
    std::vector<std::unique_ptr<WireClient>> strangers;
    // One connection more than there is room for, as i starts at 0 and runs up to the bound
    // itself. The server gives up the oldest for it.
    for (std::size_t i = 0; i <= Bounds::MostStrangers; ++i) strangers.push_back(std::make_unique<WireClient>(Port()));
    EXPECT_EQ(strangers.front()->Ask<routes::CreateAccount>().Code, "lost");
    EXPECT_EQ(WireClient(Port()).Ask<routes::CreateAccount>().Code, "200");
    // The connection of the fixture is logged in and so is no stranger; it must have outlasted
    // them.
    LogIn();
}

TEST_F(HostileClient, LoggedInConnectionsOfOneAddressLeaveRoomForOthers) {
    // Without SeveralDevices a new log-in would end the one before, and no crowd would come
    // together.
    testing::LocalSession local({.Tls = false, .SeveralDevices = true});
    // Comes from another loopback address, so it isn't counted with the crowd.
    WireClient guest(local.Server().Port(), "127.0.0.2");
    guest.SignUp();
    std::vector<std::unique_ptr<WireClient>> crowd;
    json key;
    // Again one more than the bound. They share one account, made over the first connection, so
    // that a single sign-up is enough.
    for (std::size_t i = 0; i <= Bounds::MostConnectionsOfAddress; ++i) {
        crowd.push_back(std::make_unique<WireClient>(local.Server().Port()));
        if (i == 0) key = crowd.front()->SignUp();
        ASSERT_EQ(crowd.back()->Ask<routes::Authenticate>(key).Code, "200");
    }
    EXPECT_EQ(crowd.front()->Ask<routes::GetFriends>().Code, "lost");
    EXPECT_EQ(guest.Ask<routes::GetFriends>().Code, "200");
}

TEST_F(HostileClient, OnlySoManyAccountsAreMadeInAnHour) {
    // Starts at 1 because the fixture's own account counts too. With it the hour's number is
    // reached, and the next is refused.
    for (int made = 1; made < Bounds::NewAccountsPerHour; ++made) client_.SignUp();
    EXPECT_EQ(WireClient(Port()).Ask<routes::CreateAccount>().Code, "429");
    now_ += 60 * 60;
    EXPECT_EQ(WireClient(Port()).Ask<routes::CreateAccount>().Code, "200");
}

TEST_F(HostileClient, AccountsThatNobodyPlaysWithGo) {
    const json played = client_.SignUp(), abandoned = client_.SignUp();
    // Progress in the campaign is what sets this account apart from the abandoned one.
    local_.Server().As(played["id"], [](server::RouteContext& context) { context.Player().set_campaignstageid(2); });
    for (int i = 0; i < 2; ++i) LogIn();  // the second comes after the others' log-outs
    now_ += (Bounds::DaysUnplayedAccountsStay + 1) * 24 * 60 * 60;
    // As after a time with an earlier server, which didn't keep the list of such accounts.
    local_.Server().As("", [&](server::RouteContext& context) {
        // Puts the played account on the list where it doesn't belong. The clearing must look at
        // the account itself before it deletes.
        server::Scoreboard(context.Documents(), "unplayed accounts").Set({.Id = played["id"], .Score = 0});
    });
    // This log-in gives the server the occasion to clear out; then 401 shows an account gone and
    // 200 one that stayed.
    LogIn();
    EXPECT_EQ(client_.Ask<routes::Authenticate>(abandoned).Code, "401");
    EXPECT_EQ(client_.Ask<routes::Authenticate>(played).Code, "200");
}

TEST_F(HostileClient, OnlyLanguagesOfTheGameHaveRooms) {
    const auto rooms = [&](const char* language) {
        return client_.Ask<routes::ChatAuthorizeUser>({{"language", language}}).As<protos::DataChatRooms>().rooms();
    };
    EXPECT_THAT(rooms("de"), testing::Contains("language/de-1"));
    EXPECT_THAT(rooms("made-up"), testing::Not(testing::Contains(testing::StartsWith("language"))));
}

TEST_F(HostileClient, ANewAccountDisturbsNobody) {
    // An account fresh from its sign-up, unlike that of the fixture, whose rich club is allowed to
    // ask for friendship in other tests.
    WireClient client(Port());
    client.SignUp();
    EXPECT_EQ(client.Ask<routes::ChatAuthorizeUser>().Code, "400");
    EXPECT_EQ(client.Ask<routes::RequestFriendship>({{"publicId", key_["id"]}}).Code, "400");
}

TEST_F(HostileClient, RefusalsDontFillTheLog) {
    std::atomic<int> lines = 0;
    // The terminal stays quiet while the log itself takes in everything from Log up, so that the
    // keeper can count.
    engine::SetTerminalThreshold(engine::LogLevel::Exception);
    engine::SetLogThreshold(engine::LogLevel::Log);
    engine::SetLogKeeper([&](engine::LogLevel, std::string_view) { ++lines; });
    WireClient stranger(Port());
    for (int i = 0; i < 100; ++i) stranger.AskWithBytes("no.such.route", "");
    // Refusals to a stranger leave no line at all.
    EXPECT_EQ(lines, 0);
    for (int i = 0; i < 100; ++i) client_.AskWithBytes("no.such.route", "");
    // For a player the first few of a minute are written and the rest just counted.
    EXPECT_EQ(lines, Bounds::RefusalsToldPerMinute);
    // The first call sums up the counted ones in one line, and the second finds nothing left to
    // tell.
    for (int i = 0; i < 2; ++i) server::TellOfCounted();
    EXPECT_EQ(lines, Bounds::RefusalsToldPerMinute + 1);
    // The keeper holds a reference to lines and has to go before that does. Log settings are
    // shared by the whole program, so the next test would inherit them too.
    engine::SetLogKeeper({});
    engine::SetLogThreshold(engine::LogLevel::Exception);
    engine::SetTerminalThreshold(engine::LogLevel::Log);
}

TEST_F(HostileClient, WhatAFullClubCantTakeDoesNotPileUpWithoutEnd) {
    local_.Server().As(key_["id"], [](server::RouteContext& context) {
        // With every slot taken, a summoned hero has to go to the mailbox.
        while (context.State().heroes_size() < server::GetHeroSlots(context)) {
            context.State().add_heroes()->set_iteminfoid("hero_nat_archer");
        }
        // The same currency is gathered in one letter: 1000 times 5 gives the amount of 5000
        // checked at the end.
        for (int i = 0; i < 1000; ++i) server::MailExcess(context, {"currency", "soft", 5});
    });
    const json summon{{"summonType", "basic"}, {"summonAmount", 1}};
    WireClient::Reply reply;
    // Ends at the first refusal for a full mailbox, or after 1000 tries should there be none.
    for (int i = 0; i < 1000 && reply.Code != "OXI-600"; ++i) reply = client_.Ask<routes::HeroSimpleSummon>(summon);
    EXPECT_EQ(reply.Body, "mailbox_is_full");
    const auto mails = LogIn().datamailbox();
    EXPECT_EQ(static_cast<std::size_t>(mails.size()), Bounds::MostRewardLetters);
    EXPECT_EQ(mails[0].rewards(0).amount(), 5000u);
}

TEST_F(HostileClient, PaidGoodsDoNotPileUpInTheMailbox) {
    const json gems{{"productId", "gems_60"}, {"sku", "diamonds_60"}};
    WireClient::Reply paid{"200", ""};
    std::size_t payments = 0;
    for (; paid.Code == "200" && payments < 1000; ++payments) {
        paid = client_.Ask<routes::PayWithPlayMoney>(gems);
        // Claims after payments 0, 7, 14 and so on. In between, orders are left pending, so the
        // limit has to count both the letters and what is still to become one.
        if (payments % 7 == 0) client_.Ask<routes::ClaimPendingOrders>();
    }
    EXPECT_EQ(paid.Body, "mailbox_is_full");
    // Claims the rest. The box ends up exactly full, which shows that the pending orders were
    // counted before another payment was accepted.
    client_.Ask<routes::ClaimPendingOrders>();
    EXPECT_EQ(static_cast<std::size_t>(LogIn().datamailbox_size()), Bounds::MostRewardLetters);
}

TEST_F(HostileClient, AFloodOfMailPushesOutOldLettersButNoReward) {
    local_.Server().As(key_["id"], [](server::RouteContext& context) {
        // The oldest letter, and the one that holds a reward.
        protos::DataMailbox& gift = *context.State().add_datamailbox();
        gift.set_id("gift");
        gift.add_rewards()->set_category("currency");
    });
    ASSERT_EQ(client_.Ask<routes::CreateGuild>({{"guildName", "Foxes"}}).Code, "200");
    for (std::size_t i = 1; i <= Bounds::MostLetters + 20; ++i) {
        const json mail{{"mailTitle", "Letter " + std::to_string(i)}, {"mailMessage", "Hello"}};
        ASSERT_EQ(client_.Ask<routes::SendGuildCommunityMail>(mail).Code, "200");
        // Goes on until the day's number is used up. Then one more letter is refused, and the
        // clock moves to the next day.
        if (i % Bounds::CommunityMailPerDay != 0) continue;
        ASSERT_EQ(client_.Ask<routes::SendGuildCommunityMail>(mail).Body, "guild_mail_limit");
        now_ += 24 * 60 * 60;
    }
    const auto mails = LogIn().datamailbox();
    // Letters without a reward are held to the bound, and the gift comes on top. Twenty were too
    // many, so Letters 1 to 20 went and Letter 21 is the oldest left.
    ASSERT_EQ(static_cast<std::size_t>(mails.size()), Bounds::MostLetters + 1);
    EXPECT_EQ(mails[0].id(), "gift");
    EXPECT_THAT(mails[1].metadata().kind(), testing::HasSubstr("Letter 21"));
}

TEST_F(HostileClient, NamesAndIdsAreChecked) {
    // Blank names, control characters, and characters that can't be seen or that turn the
    // direction of the text.
    for (const char* name :
         {"    ", "a\nb\nc", "ab\x7f", "ab\xe2\x80\xaez", "\xe2\x80\x8b \xe2\x80\x8b", "\u3164\u3164\u3164"}) {
        EXPECT_EQ(client_.Ask<routes::PlayerChangeName>({{"name", name}}).Code, "OXI-600") << name;
        EXPECT_EQ(client_.Ask<routes::CreateGuild>({{"guildName", name}}).Code, "OXI-600") << name;
    }
    // An identity from a provider that the server doesn't know.
    const json identity{{"provider_name", "mine"}, {"provider_user_id", "a"}, {"provider_user_token", "b"}};
    EXPECT_EQ(client_.Ask<routes::AssociateAccountToPlayer>(identity).Code, "400");

    std::string own;
    local_.Server().As(key_["id"], [&](server::RouteContext& context) {
        own = context.State().heroes(0).id();
        // A bounty for one hero of the player and one of a friend, with a demand for one of rarity
        // A.
        protos::DataBountySlot& slot = *context.State().add_databountyslot();
        slot.set_slotid("team");
        slot.set_playerheroslotsamount(1);
        slot.set_friendheroslotsamount(1);
        protos::BountyRarityRequirement& requirement = *slot.add_rarityrequirement();
        requirement.set_rarity("A");
        requirement.set_amount(1);
    });
    const auto send = [&](std::vector<std::string> heroes) {
        return client_.Ask<routes::BountyDispatchHeroes>({{"bounty", {{{"slotId", "team"}, {"heroes", heroes}}}}}).Code;
    };
    EXPECT_EQ(send({own, "made up"}), "400");
    ASSERT_EQ(client_.Ask<routes::RequestFriendship>({{"publicId", "house-1"}}).Code, "200");
    std::string lent;
    local_.Server().As("house-1", [&](server::RouteContext& context) { lent = context.State().heroes(0).id(); });
    // Both heroes exist now, but neither meets the rarity. Once that requirement is taken away
    // below, the same two are accepted.
    EXPECT_EQ(send({own, lent}), "400");
    local_.Server().As(key_["id"], [&](server::RouteContext& context) {
        context.State().mutable_databountyslot()->rbegin()->clear_rarityrequirement();
    });
    EXPECT_EQ(send({own, lent}), "200");
}

// Gives back a reference into the player's state, so that a caller can add to it, such as the
// expiry that makes a hero a guest.
protos::DataInventoryHero& AddHero(server::RouteContext& context, const char* id, const char* kind) {
    protos::DataInventoryHero& hero = *context.State().add_heroes();
    hero.set_id(id);
    hero.set_iteminfoid(kind);
    hero.set_tier(protos::E);
    hero.set_baselevel(1);
    return hero;
}

TEST_F(HostileClient, TeamsAreThoseThatTheGameLetsPlayersForm) {
    using Team = std::vector<std::string>;
    local_.Server().As(key_["id"], [](server::RouteContext& context) {
        for (const char* id : {"archer", "other archer"}) AddHero(context, id, "hero_nat_archer");
        AddHero(context, "draco", "hero_fir_draco");
        AddHero(context, "missile", "hero_nat_missile");
        AddHero(context, "guest", "hero_lig_oracle").set_expiresat(context.Now() + 1000);
    });
    // Makes one deck of each team, with its place in the list as the id, and gives the code of the
    // answer.
    const auto save = [&](const char* deckKey, const std::vector<Team>& teams) {
        json decks = json::array();
        for (const auto& team : teams) decks.push_back({{"deckId", decks.size()}, {"heroIds", team}});
        return client_.Ask<routes::SetMultipleDecks>({{"deckKey", deckKey}, {"setDeckInfos", decks}}).Code;
    };
    // The cases build on each other, as accepted teams stay saved. The second swaps archer and
    // draco, so the teams must be judged together: one by one, draco would still be in the second.
    // The fourth puts missile in the first team while the third holds it. Two heroes of one kind
    // may be in different teams but not in the same, and a guest may play the campaign but not the
    // arena.
    const struct {
        const char* DeckKey;
        std::vector<Team> Teams;
        const char* Code;
    } cases[] = {{"pvplegends", {{"archer"}, {"draco"}, {"missile"}}, "200"},
                 {"pvplegends", {{"draco"}, {"archer"}}, "200"},
                 {"pvplegends", {{"draco"}, {"draco"}}, "400"},
                 {"pvplegends", {{"missile"}}, "400"},  // who is in the third team still
                 {"pvplegends", {{"archer"}, {"other archer"}}, "200"},
                 {"campaign", {{"archer", "other archer"}}, "400"},
                 {"campaign", {{"archer", "archer"}}, "400"},
                 {"campaign", {{"archer", "guest"}}, "200"},
                 {"pvparena", {{"archer", "guest"}}, "400"}};
    for (const auto& test : cases) EXPECT_EQ(save(test.DeckKey, test.Teams), test.Code) << json(test.Teams);

    // Such a team from before can be changed like any other.
    local_.Server().As(key_["id"], [](server::RouteContext& context) {
        protos::DataDeck& deck = *context.State().add_datadecks();
        deck.set_deckkey("pvparena");
        for (const char* id : {"archer", "other archer", "guest", "draco"}) deck.add_heroids(id);
    });
    // The log-in clears the place of the second archer and that of the guest. The places
    // themselves stay, so that draco is still the fourth.
    const protos::AuthenticatePayload state = LogIn();
    const std::string none(metagame::EmptyId);
    EXPECT_THAT(state.datadecks().rbegin()->heroids(), testing::ElementsAre("archer", none, none, "draco"));
}

// With what can be done to a hero of the club.
TEST_F(HostileClient, GuestsLeaveAsTheyCame) {
    // member and double are of one kind, and guest has an expiry. The gear of guest and the gear
    // without a wearer expire as well; that of member stays.
    local_.Server().As(key_["id"], [](server::RouteContext& context) {
        server::Earn(context, {"soft", 100'000});
        server::Earn(context, {"hero-exp", 100'000});
        AddHero(context, "member", "hero_fir_draco");
        AddHero(context, "double", "hero_fir_draco");
        AddHero(context, "guest", "hero_lig_oracle").set_expiresat(context.Now() + 1000);
        for (const char* wearer : {"guest", "member", ""}) {
            protos::DataGear& gear = *context.State().add_datagears();
            gear.set_id(std::string("gear of ") + wearer);
            gear.set_heroid(wearer);
            gear.set_iteminfoid("gear_balance_head_9");
            if (*wearer != 'm') gear.set_expiresat(context.Now() + 1000);
        }
        protos::DataBountySlot& slot = *context.State().add_databountyslot();
        slot.set_slotid("bounty");
        slot.set_playerheroslotsamount(1);
        slot.set_friendheroslotsamount(1);
    });
    const auto toBounty = [](const json& heroes) {
        return json{{"bounty", {{{"slotId", "bounty"}, {"heroes", heroes}}}}};
    };
    // The second place is for a friend's hero, so another of the player's own can't fill it.
    EXPECT_EQ(client_.Ask<routes::BountyDispatchHeroes>(toBounty({"member", "double"})).Code, "400");
    for (const auto& [hero, kind, code] :
         {std::tuple("guest", "hero_lig_oracle", "400"), std::tuple("member", "hero_fir_draco", "200")}) {
        // The same requests for both heroes: refused for the guest, accepted for the member, so
        // the refusals are due to the guest and not to the requests. Retiring comes last, as the
        // hero is gone after it.
        const std::pair<std::string_view, json> requests[] = {
            {routes::PortraitCollectProgression::Route, {{"heroInfoID", kind}}},
            {routes::PortraitMarkStorySeen::Route, {{"itemInfoID", kind}}},
            {routes::HeroLevelUp::Route, {{"heroId", hero}, {"targetLevel", 2}}},
            {routes::RemoveGear::Route, {{"gearId", std::string("gear of ") + hero}}},
            {routes::EquipAllGears::Route, {{"heroId", hero}}},
            {routes::RemoveAllGears::Route, {{"heroId", hero}}},
            {routes::BountyDispatchHeroes::Route, toBounty({hero})},
            {routes::HeroRetire::Route, {{"heroIds", {hero}}}}};
        for (const auto& [route, args] : requests) EXPECT_EQ(client_.Ask(route, args).Code, code) << route << args;
    }
    // The other gears of this kind are those that expire, so there is nothing that may be melted.
    const json melted{{"gearId", "gear of member"}, {"mapGearGroupKeyToAmount", {{"gear_balance_head_9:f:e0", 1}}}};
    EXPECT_EQ(client_.Ask<routes::EnhanceGear>({{"enhanceGearInfo", melted}}).Code, "400");
}

TEST_F(HostileClient, HugeAmountsDoNotAddUpToNothing) {
    local_.Server().As(key_["id"], [](server::RouteContext& context) {
        protos::DataGear& gear = *context.State().add_datagears();
        gear.set_id("gear");
        gear.set_iteminfoid("gear_balance_head_9");
    });
    // Four times 2^62 is 2^64, which is 0 in 64 bits. A sum that ran over would ask for no tokens
    // at all.
    const json token{{"type", "currency_common_enhancement_token"}, {"amount", std::int64_t{1} << 62}};
    const json info{{"gearId", "gear"}, {"tokenCurrencies", {token, token, token, token}}};
    EXPECT_EQ(client_.Ask<routes::EnhanceGear>({{"enhanceGearInfo", info}}).Code, "400");
}

TEST_F(HostileClient, NoDateBringsAWholeMonthlyCardAtOnce) {
    std::string card;
    local_.Server().As(key_["id"], [&](server::RouteContext& context) {
        card = context.State().datamonthlycards(0).monthlycardkey();
        server::AddMonthlyCard(context, card);
    });
    const auto collect = [&](std::int64_t when) {
        return client_.Ask<routes::CollectMonthlyCardDailyRewards>({{"monthlyCardKey", card}, {"unixClientNow", when}});
    };
    // A date as far back as can be written must not be taken for a long wait with many days to
    // collect.
    EXPECT_EQ(collect(std::numeric_limits<std::int64_t>::min()).Code, "400");
    EXPECT_EQ(collect(now_).Code, "200");
    // The day's share was taken by the request before.
    EXPECT_EQ(collect(now_).Code, "400");
}

// Each log-in puts right what was kept of a day that hasn't come.
TEST_F(HostileClient, ATimeAheadBringsNothingForward) {
    // Half a minute before midnight, so that a client 60 seconds ahead is 30 seconds into
    // tomorrow.
    now_ = foundation::SafeClock::Midnight(now_) + foundation::SecondsPerDay - 30;
    std::string card;
    local_.Server().As(key_["id"], [&](server::RouteContext& context) {
        card = context.State().datamonthlycards(0).monthlycardkey();
        server::AddMonthlyCard(context, card);
    });
    const json today{{"monthlyCardKey", card}, {"unixClientNow", now_.load()}};
    const json ahead{{"monthlyCardKey", card}, {"unixClientNow", now_ + 60}};
    EXPECT_EQ(client_.Ask<routes::CollectMonthlyCardDailyRewards>(today).Code, "200");
    // Takes what has gathered up to now, so that rewards in the rounds below could come from the
    // minute ahead alone.
    client_.Ask<routes::TimerCollectRewards>({{"unixClientNow", now_.load()}});
    // Ten rounds, as each log-in is another chance for tomorrow's share to slip through.
    for (int round = 0; round < 10; ++round) {
        LogIn();
        EXPECT_EQ(client_.Ask<routes::CollectMonthlyCardDailyRewards>(ahead).Code, "400");
        const auto idle = client_.Ask<routes::TimerCollectRewards>({{"unixClientNow", now_ + 60}});
        EXPECT_EQ(idle.As<protos::CollectRewardsResponse>().rewards_size(), 0);
    }
}

TEST_F(HostileClient, ACopyWithOtherRulesIsToldToUpdate) {
    const auto logIn = [&](const json& game) {
        json key = key_;
        key["payload"] = game;
        return client_.Ask<routes::Authenticate>(key).Code;
    };
    // The rules are known by their hash. Server and test are one program, so EngineHash gives the
    // value that the server has.
    const json older{{"version", "1.0.0"}}, own{{"rules", battle::EngineHash()}};
    EXPECT_EQ(logIn(older), "OXI-010");
    EXPECT_EQ(client_.Ask<routes::CreateAccount>({{"payload", older}}).Code, "OXI-010");
    EXPECT_EQ(logIn(own), "200");
}

TEST_F(HostileClient, ListsOfFriendsDoNotGrowWithStrangers) {
    ASSERT_EQ(client_.Ask<routes::RequestFriendship>({{"publicId", "house-1"}}).Code, "200");
    ASSERT_EQ(client_.Ask<routes::SendGift>({{"publicId", "house-1"}}).Code, "200");
    local_.Server().As(key_["id"], [](server::RouteContext& context) {
        // Neither the request nor the gift has put an entry on the other side's list.
        EXPECT_EQ(context.Account("house-1").Read<protos::DataFriends>().friends_size(), 0);
        // Starts at 1 to leave room for one more: house-2 still fits, and house-3 is over the
        // bound.
        for (int i = 1; i < Bounds::MostAskedOrBlocked; ++i) {
            context.Own<protos::DataFriends>().add_friends()->set_status(protos::FriendshipStatus::blocked);
        }
    });
    EXPECT_EQ(client_.Ask<routes::BlockFriend>({{"publicId", "house-2"}}).Code, "200");
    EXPECT_EQ(client_.Ask<routes::BlockFriend>({{"publicId", "house-3"}}).Code, "OXI-600");
}

TEST_F(HostileClient, LeadersDontTakeTheLevelThatTheyGive) {
    std::vector<std::string> ids = {"a", "b", "c", "d", "e", "f"};
    local_.Server().As(key_["id"], [&](server::RouteContext& context) {
        // A copy, because clear_heroes takes away the original. The six heroes are then alike but
        // for their ids.
        protos::DataInventoryHero hero = context.State().heroes(0);
        context.State().clear_heroes();
        for (const std::string& id : ids) {
            hero.set_id(id);
            *context.State().add_heroes() = hero;
        }
    });
    const auto trains = [&](const std::string& id) {
        return client_.Ask<routes::SetHeroToResonated>({{"heroId", id}}).Code == "200";
    };
    // Five of the six give the level, and with equal heroes just one is left that can take it. A
    // server that let leaders train would answer 200 more often.
    EXPECT_EQ(std::ranges::count_if(ids, trains), 1) << "five of them lead";
}

TEST_F(HostileClient, AFriendIsWorthOneGiftADay) {
    const json house{{"publicId", "house-1"}};
    // The friendship is ended and made anew between the two gifts, so the count of the day can't
    // be kept with the friendship.
    for (const auto& [gift, code] : {std::pair("the first", "200"), {"another", "400"}}) {
        ASSERT_EQ(client_.Ask<routes::RequestFriendship>(house).Code, "200");
        EXPECT_EQ(client_.Ask<routes::SendGift>(house).Code, code) << gift;
        ASSERT_EQ(client_.Ask<routes::DeleteFriendship>(house).Code, "200");
    }
}

TEST_F(HostileClient, BossTriesOfTheDayAreTakenAlongToAnotherGuild) {
    std::string boss;
    // Moves the player to a new guild in which the boss was unlocked at the given time.
    const auto joinGuild = [&](std::int64_t unlockedAt) {
        local_.Server().As(key_["id"], [&](server::RouteContext& context) {
            const auto& bosses = server::Config<metagame::MetagameGuildBossesConfig>(context).Bosses;
            // Looks for a boss that has to be unlocked first, as the time of unlocking matters
            // here. The configuration must hold one.
            boss = std::ranges::find_if(bosses, [](const auto& each) {
                       return each.second.UnlockActivityPoints > 0;
                   })->first;
            server::Guild guild = server::Guild::Create(context);
            guild.AddMember(context.PlayerId(), "owner");
            (*guild.Data().mutable_bossesunixunlockedat())[boss] = unlockedAt;
        });
    };
    const auto tries = [&]() -> protos::DataGuildBoss {
        const auto bosses = client_.Ask<routes::GetGuildBosses>().As<protos::GetGuildBossesResponse>().bosses();
        return *std::ranges::find(bosses, boss, &protos::DataGuildBoss::key);
    };
    joinGuild(now_);
    EXPECT_EQ(tries().trials(), 0);
    local_.Server().As(key_["id"], [&](server::RouteContext& context) {
        for (auto& each : *context.Own<protos::GetGuildBossesResponse>().mutable_bosses()) each.set_trials(7);
    });
    // The tries stay at 7 in the new guild, though its boss was unlocked 20 hours ago.
    joinGuild(now_ - 20 * 60 * 60);
    EXPECT_EQ(tries().trials(), 7);
    now_ += 12 * 60 * 60;
    joinGuild(now_);
    EXPECT_EQ(tries().trials(), 7);
    // Half a day was not enough, even with another change of guild; 24 hours after the first look
    // the tries begin again at 0.
    now_ += 12 * 60 * 60;
    EXPECT_EQ(tries().trials(), 0);
}

TEST_F(HostileClient, EventsOfAClockThatRanAheadAreNotOnYet) {
    constexpr std::int64_t ahead = 40 * 24 * 60 * 60;
    // Events are made for a time 40 days ahead and kept. After the clock is set back they would
    // start in the future unless the log-in puts them right.
    now_ += ahead;
    EXPECT_GT(LogIn().dataplayerevents_size(), 0);
    SetBack(ahead);
    const protos::AuthenticatePayload state = LogIn();
    for (const protos::DataPlayerEvent& event : state.dataplayerevents()) EXPECT_LE(event.eventstart(), now_);
}

// The latest moment under each name, from the year 2027 on.
void NoteMoments(const json& told, const std::string& name, std::map<std::string, std::int64_t>& latest) {
    // Objects add their key to the name, and entries of a list share the name of the list, so that
    // what stays is the latest moment of the list.
    if (told.is_structured()) {
        for (const auto& [key, value] : told.items())
            NoteMoments(value, told.is_array() ? name : name + "." + key, latest);
    } else if (told.is_string() && told.get_ref<const std::string&>().size() == 10) {
        // Protobuf's JSON writes 64-bit numbers as text, and seconds of our time have ten digits.
        // Ten letters that are no number come out as 0 and are dropped below.
        const std::int64_t moment = std::atoll(told.get_ref<const std::string&>().c_str());
        if (moment > 1'800'000'000) latest[name] = std::max(latest[name], moment);
    }
}

TEST_F(HostileClient, NothingWaitsForTheTimeOfAClockThatRanAhead) {
    const auto ask = [&] {
        local_.Server().As(key_["id"], [](server::RouteContext& context) {
            // A new letter each time, so that the mailbox has fresh dates to show. Both functions
            // are found through the namespace of context.
            SendMail(context, context.PlayerId(), WriteMail(context, metagame::MailboxMessageType::Custom));
        });
        std::map<std::string, std::int64_t> latest;
        const auto note = [&](const Message& told) {
            NoteMoments(json::parse(protocol::Encode(told, protocol::Format::Json)), told.GetTypeName(), latest);
        };
        note(LogIn());
        note(client_.Ask<routes::GetStoreOffers>().As<protos::GetStoreOffersResponse>());
        note(client_.Ask<routes::SeasonsRefresh>().As<protos::RefreshSeasonsResponse>());
        note(client_.Ask<routes::RefreshGauntlet>().As<protos::RefreshGauntletResponse>());
        note(client_.Ask<routes::GetFriends>().As<protos::GetFriendsResponse>());
        note(client_.Ask<routes::MailboxGetAllValid>().As<protos::MailboxGetAllValidResponse>());
        return latest;
    };
    constexpr std::int64_t ahead = 40 * 24 * 60 * 60;
    const auto before = ask();
    now_ += ahead;
    // Run for what the server keeps of it; the answers themselves don't matter.
    ask();
    SetBack(ahead);
    for (const auto& [name, moment] : ask()) {
        // now_ is back at its first value. What was told before must not be later than it was
        // then, and what is new must not lie ahead of now.
        const auto known = before.find(name);
        EXPECT_LE(moment, known == before.end() ? now_.load() : known->second) << name;
    }
}

TEST_F(HostileClient, AnEventsGiftIsGivenOnceThoughTheClockIsSetBack) {
    now_ += 3 * 24 * 60 * 60;
    // The second round logs in again, so the gift has to be remembered through whatever the log-in
    // does to the event after the clock went back.
    const auto take = [&] {
        LogIn();
        EXPECT_EQ(client_.Ask<routes::GetStoreContent>().Code, "200");
        return client_.Ask<routes::BuyProduct>({{"productId", "road_free"}}).Code;
    };
    EXPECT_EQ(take(), "200");
    SetBack(600);
    EXPECT_NE(take(), "200");
}

TEST_F(HostileClient, AnEventsHeroIsForThoseWhoWereInTime) {
    constexpr const char* Key = "quest_exploration_1";
    now_ += 5 * foundation::SecondsPerDay;
    const protos::AuthenticatePayload state = LogIn();
    const auto event = std::ranges::find(state.dataplayerevents(), Key, &protos::DataPlayerEvent::eventkind);
    ASSERT_NE(event, state.dataplayerevents().end());
    // event points into state, a copy that later log-ins don't touch.
    const auto collect = [&](std::int64_t when) {
        return client_.Ask<routes::CollectPlayerEventRewards>({{"eventId", event->id()}, {"unixClientNow", when}}).Code;
    };
    EXPECT_EQ(collect(now_), "400");  // with nothing done for it
    // Marks the missions of the event as done, straight in the state. The board is kept under the
    // numbered name, the rules under the name without the number.
    local_.Server().As(key_["id"], [&](server::RouteContext& context) {
        auto& quests = *context.State().mutable_dataquests();
        protos::DataQuest& board = *std::ranges::find(quests, Key, &protos::DataQuest::questid);
        const auto& rules = *Config<metagame::MetagameQuestConfig>(context).TryGetEventQuestInfo("quest_exploration");
        for (const auto& group : rules.GroupMissions) board.add_collectedgroupmissionids(group.Id);
    });
    // Ten minutes after the end. A collection dated now is too late, while one dated 10 seconds
    // before the end is accepted, and that just once.
    now_ = event->eventend() + 600;
    LogIn();
    EXPECT_EQ(collect(now_), "400");
    EXPECT_EQ(collect(event->eventend() - 10), "200");
    EXPECT_EQ(collect(event->eventend() - 10), "400");
}

TEST_F(HostileClient, AnEarlierMomentBringsNoGiftAgain) {
    // Gives the number of rewards, which is 0 when nothing was left to collect.
    const auto collect = [&](std::int64_t when) {
        const json all{
            {"questId", metagame::Quests::FirstDailyLogin}, {"collectAllMissions", true}, {"unixClientNow", when}};
        return client_.Ask<routes::CollectQuestMissions>(all).As<protos::RewardsResponse>().rewards_size();
    };
    EXPECT_EQ(collect(now_), 1);
    // Ten minutes past midnight. In the loop, 1200 seconds less is ten minutes before midnight, so
    // the date falls on the day before, whose gift is gone already.
    now_ = foundation::SafeClock::Midnight(now_) + 600;
    for (int day = 0; day < 4; ++day) {
        now_ += foundation::SecondsPerDay;
        LogIn();
        EXPECT_EQ(collect(now_), 1);
        EXPECT_EQ(collect(now_ - 1200), 0);
    }
}

TEST_F(HostileClient, OneAbsencePaysItsIdleRewardsOnce) {
    // The soft currency of one answer, or 0 if it has none.
    const auto collect = [&](std::int64_t when) {
        const auto answer = client_.Ask<routes::TimerCollectRewards>({{"unixClientNow", when}});
        const auto rewards = answer.As<protos::CollectRewardsResponse>().rewards();
        const auto soft = std::ranges::find(rewards, "soft", &protos::Reward::type);
        return soft == rewards.end() ? std::int64_t{0} : std::int64_t{soft->amount()};
    };
    constexpr std::int64_t halfDay = 12 * 60 * 60;
    // One claim for an absence of 60 half days. Adding to now_ gives the new time, which goes
    // along as the date.
    const std::int64_t honest = collect(now_ += 60 * halfDay);
    ASSERT_GT(honest, 0);
    now_ += 60 * halfDay;
    std::int64_t backDated = 0;
    // An absence as long as the first, claimed in 60 parts that are dated half a day apart and end
    // with now. Together they must bring about what the single claim did, with a little left for
    // rounding.
    for (std::int64_t back = 59; back >= 0; --back) backDated += collect(now_ - back * halfDay);
    EXPECT_GE(backDated, honest * 99 / 100);
    EXPECT_LE(backDated, honest * 102 / 100);
}

}  // namespace
