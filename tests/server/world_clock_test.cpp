/*
 * Leads WorldClock through a machine's clock that jumps back and ahead, and compares the world's
 * time after each start. When the machine falls behind, the world's time goes on from where it
 * stood; only after a full day does it follow the machine back.
 */
#include "server/world_clock.h"

#include <gtest/gtest.h>

#include "server/document.h"
#include "server/local_session.h"

namespace {

TEST(WorldClock, GoesOnWhenTheMachinesClockGoesBack) {
    constexpr std::int64_t Start = 1'900'000'000'000, Minute = 60 * 1000, Hour = 60 * Minute, Day = 24 * Hour;
    struct Moment {
        const char* What;
        std::int64_t Machine, World;
    };
    const testing::TemporaryFolder folder;
    // The rows build on each other. At -5 hours the world stays at 0, and an hour later, at -4, it
    // shows 1.
    for (const Moment& each : {Moment{"the first start", 0, 0},
                               {"the clock is behind", -5 * Hour, 0},
                               {"and runs", -4 * Hour, Hour},
                               {"it is right again, but for a second", Hour - 1000, Hour},
                               {"and runs", 2 * Hour, 2 * Hour},
                               {"it is behind by hours", -3 * Hour, 2 * Hour},
                               {"it is right again, but for minutes", 2 * Hour - 8 * Minute, 2 * Hour},
                               {"and has run that far", 2 * Hour, 2 * Hour},
                               {"it is behind by minutes", 2 * Hour - 5 * Minute, 2 * Hour},
                               {"and runs", 2 * Hour - 4 * Minute, 2 * Hour + Minute},
                               {"it is right again, but for seconds", 2 * Hour + Minute - 2000, 2 * Hour + Minute},
                               {"it is ahead", 40 * Day, 40 * Day},
                               {"it is right again", Day, 40 * Day},
                               {"and stays so", 2 * Day - 1, 41 * Day - 1},
                               {"for a day", 2 * Day, 2 * Day},
                               {"and on", 2 * Day + Hour, 2 * Day + Hour}}) {
        // New for each row, like a restart: only what Keep and Commit have written reaches the
        // next.
        server::DocumentStore documents(folder.Path());
        server::WorldClock clock([&] { return Start + each.Machine; }, documents);
        clock.Settle();
        EXPECT_EQ(clock.Now() - Start, each.World) << each.What;
        // Asking must not itself move the time.
        EXPECT_EQ(clock.Now() - Start, each.World) << each.What << ", again";
        clock.Keep();
        documents.Commit();
    }
}

}  // namespace
