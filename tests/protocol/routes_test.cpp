/*
 * Checks the table of routes twice over: the compiler settles which routes are requests and which
 * are pushes, and the tests then walk and search the table itself. Lookup goes by the full name
 * sent on the wire and gives null for a name that isn't in the table.
 */
#include "protocol/routes.h"

#include <gmock/gmock.h>
#include <google/protobuf/descriptor.h>

#include <set>
#include <string>

#include "protocol/routes/guild.h"
#include "protocol/routes/hero.h"
#include "protocol/routes/match.h"

namespace {

static_assert(protocol::RequestRoute<routes::HeroLevelUp> && !protocol::PushRoute<routes::HeroLevelUp>);
static_assert(protocol::PushRoute<routes::GuildUpdated> && !protocol::RequestRoute<routes::GuildUpdated>);

TEST(Routes, EachRouteStandsOnceAndIsWellFormed) {
    std::set<std::string_view> seen;
    for (const protocol::RouteInfo& route : protocol::AllRoutes()) {
        EXPECT_THAT(std::string(route.Route), testing::MatchesRegex("metagame\\.[a-z]\\w*Handler\\.[a-z]\\w*"));
        // insert gives false in second when the name was there before, so a route listed twice
        // fails here under its name.
        EXPECT_TRUE(seen.insert(route.Route).second) << route.Route;
    }
}

TEST(Routes, AreFoundByWhatTheyAreOnTheWire) {
    const protocol::RouteInfo* summon = protocol::FindRoute("metagame.heroHandler.simpleSummon");
    ASSERT_NE(summon, nullptr);
    EXPECT_EQ(summon->Args->full_name(), "protos.SimpleSummonArgs");
    EXPECT_EQ(summon->Answer->full_name(), "protos.SimpleSummonResponse");

    const protocol::RouteInfo* result = protocol::FindRoute(routes::MatchResult::Route);
    ASSERT_NE(result, nullptr);
    EXPECT_TRUE(result->IsPush());
    EXPECT_EQ(result->Answer->full_name(), "protos.ReportMatchResponse");

    EXPECT_EQ(protocol::FindRoute("metagame.heroHandler.levelDown"), nullptr);
}

}  // namespace
