/*
 * Asks FindHandler for each route of the protocol and reports those it lacks, save for pushes.
 */
#include "protocol/routes.h"

#include <gtest/gtest.h>

#include "server/route.h"

namespace server {
namespace {

TEST(Routes, EveryRequestHasAHandler) {
    for (const protocol::RouteInfo& route : protocol::AllRoutes()) {
        EXPECT_TRUE(route.IsPush() || FindHandler(route.Route)) << "Nothing serves " << route.Route;
    }
}

}  // namespace
}  // namespace server
