#include "protocol/routes.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>
#include <string>

#include "server/route.h"

namespace server {
namespace {

// Handlers that still lack routes, because their features are yet to come. Whoever completes one takes it off.
const std::set<std::string> Incomplete = {
    "metagame.leaderboardGoalHandler",
    "metagame.leaderboardHandler",
    "metagame.pvpArenaHandler",
    "metagame.pvpLegendsHandler",
};

TEST(Routes, EveryRequestHasAHandler) {
    std::set<std::string> incomplete;
    for (const protocol::RouteInfo& route : protocol::AllRoutes()) {
        if (route.IsPush() || FindHandler(route.Route)) continue;
        const std::string handler(route.Route.substr(0, route.Route.rfind('.')));
        incomplete.insert(handler);
        EXPECT_TRUE(Incomplete.contains(handler)) << "Nothing serves " << route.Route;
    }
    EXPECT_EQ(incomplete, Incomplete);
}

}  // namespace
}  // namespace server
