/*
 * Checks clocks, calendar dates, the task barrier, retry delays and waits on the frame loop. Time
 * comes from a hand clock that moves only when a test moves it, so the expected values are exact
 * and only the retry delays are random. The async fixture joins such a clock to a frame loop: a
 * test starts its waits, steps through frames and compares the order in which callbacks arrived.
 */
#include <gmock/gmock.h>

#include <stdexcept>
#include <string>
#include <vector>

#include "engine/core/faults.h"
#include "engine/core/frame_loop.h"
#include "foundation/async/async_utils.h"
#include "foundation/async/network_utils.h"
#include "foundation/async/task_barrier.h"
#include "foundation/time/local_time.h"
#include "foundation/time/safe_clock.h"

namespace foundation {
namespace {

using testing::ElementsAre;

constexpr std::int64_t Day = 86'400;

TEST(SafeClockTest, CarriesTheServersTimeForward) {
    engine::HandClock device(1'000'000);
    SafeClock clock(&device);
    EXPECT_EQ(clock.Now(), 1'000'000);
    // From here on the device's 1,000,000 stands for the server's 5000, and only the time that
    // passes afterwards is added: ten seconds later it is 5010.
    clock.SetServerTimestamp(5000);
    device.Advance(10);
    EXPECT_EQ(clock.Now(), 5010);
    device.Advance(Day);
    EXPECT_EQ(clock.Now(), 5010 + Day);
    // The time is now 5010 + 86,400 = 91,410, and the last midnight before it is 86,400.
    EXPECT_EQ(clock.SameDayMidnight(), Day);
    // Sets the device's date back by an hour. Only the five seconds that really pass may count, so
    // changing the date doesn't move the game's time.
    device.SetUtc(1'000'010 + Day - 3600);
    device.Advance(5);
    EXPECT_EQ(clock.Now(), 5015 + Day);
}

TEST(SafeClockTest, ACopyIsSetByLaterLogInsToo) {
    engine::HandClock device(1'000'000);
    SafeClock clock(&device);
    // Taken before the server's time is known, so the copy can give the right answer only if it
    // shares its state with the original.
    const SafeClock copy = clock;
    clock.SetServerTimestamp(5000);
    device.Advance(10);
    EXPECT_EQ(copy.Now(), 5010);
}

TEST(SafeClockTest, CountsDaysInUtc) {
    const struct {
        std::int64_t time, midnight;
        int weekday;
    } cases[] = {{0, 0, 5},     {Day - 1, 0, 5},       {Day, Day, 6},
                 {-1, -Day, 4}, {3 * Day, 3 * Day, 1}, {1'709'210'096, 1'709'164'800, 5}};  // the last: 2024-02-29
    // Days of the week count from Sunday as 1, which makes the first day of 1970, a Thursday, 5.
    // The case of -1 shows that midnight is rounded down, to -86,400, and not towards zero.
    for (const auto& [time, midnight, weekday] : cases) {
        EXPECT_EQ(SafeClock::Midnight(time), midnight) << time;
        EXPECT_EQ(SafeClock::GetDayOfWeek(time), weekday) << time;
    }
    // The first second of the year 10000, and below it the last one before the year 1: each lies
    // one step outside what a date can hold.
    EXPECT_THROW(SafeClock::GetDateTime(253'402'300'800), std::out_of_range);
    EXPECT_THROW(SafeClock::GetDateTime(-62'135'596'801), std::out_of_range);
}

TEST(DateTimeTest, KnowsThePlayersOwnDay) {
    // The clocks go forward at 2 on 2024-03-31.
    const char* before = getenv("TZ");
    // Copied, because the pointer from getenv need not stay valid after setenv.
    const std::string zone = before ? before : "";
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    tzset();
    const std::int64_t noon = ToEpoch(DateTime(2024, 3, 31, 10));
    // At ten UTC the clocks have already gone forward, so local time is two hours ahead.
    EXPECT_EQ(ToLocalTime(noon), DateTime(2024, 3, 31, 12));
    // That day's midnight came before the change, when local time was one hour ahead, so it is
    // 23:00 UTC. With the offset of noon it would be wrongly 22:00.
    EXPECT_EQ(LocalMidnight(noon), ToEpoch(DateTime(2024, 3, 30, 23)));
    // The zone belongs to the whole process, so it is put back, or removed if there was none.
    before ? setenv("TZ", zone.c_str(), 1) : unsetenv("TZ");
    tzset();
}

TEST(DateTimeTest, ConvertsAndStoresDates) {
    const DateTime epoch(1970, 1, 1);
    // Ticks are 100 nanoseconds long, so this is 1.9 seconds. The fraction is dropped on both
    // sides of the epoch, giving 1 and -1; rounding down would give -2.
    const DateTime::Duration almostTwo(19'000'000);
    EXPECT_EQ(ToEpoch(epoch + almostTwo), 1);
    EXPECT_EQ(ToEpoch(epoch - almostTwo), -1);
    // The hour is taken as it stands, with no zone offset, though the date is marked as local.
    EXPECT_EQ(ToEpoch(DateTime(1970, 1, 1, 1, 0, 0, DateTimeKind::Local)), 3600);
    EXPECT_EQ(FromEpoch(0).Kind(), DateTimeKind::Utc);
    EXPECT_TRUE(DateTime().IsZero());
    EXPECT_THROW(DateTime() - DateTime::Duration(1), std::out_of_range);

    const DateTime date(2031, 2, 3, 4, 5, 6);
    EXPECT_EQ(date.ToInvariantText(), "02/03/2031 04:05:06");
    for (const DateTime& stored : {date, DateTime(), DateTime(9999, 12, 31, 23, 59, 59)}) {
        EXPECT_EQ(DateTime::FromInvariantText(stored.ToInvariantText()), stored);
    }
    // The day must exist, the hour must be below 24, and nothing may follow the seconds.
    for (const char* text : {"", "03.02.2031", "02/30/2031 04:05:06", "02/03/2031 24:05:06", "02/03/2031 04:05:06 x"}) {
        EXPECT_EQ(DateTime::FromInvariantText(text), std::nullopt) << text;
    }
}

TEST(TaskBarrierTest, RunsItsCompletionsWhenAllIsDone) {
    std::string log;
    TaskBarrier barrier({"a", "b"}, {[&] { log += '1'; }, [&] { log += '2'; }});
    barrier.TaskDone("a");
    barrier.TaskDone("unknown");
    EXPECT_EQ(log, "");
    barrier.TaskDone("b");
    EXPECT_EQ(log, "12");
    // Reporting a task again when all are done runs the completions once more.
    barrier.TaskDone("b");
    EXPECT_EQ(log, "1212");

    // Takes effect with the next run: that one still adds "12", and after it the two completions
    // are gone.
    barrier.DestroyCompletionAfterExecution();
    barrier.TaskDone("a");
    barrier.AddTask("a");
    barrier.AddCompletion([&] { log += '3'; });
    // The barrier waits for "a" again since it was added anew, so nothing runs until that is
    // reported, and then only the third completion does.
    barrier.TaskDone("b");
    EXPECT_EQ(log, "121212");
    barrier.TaskDone("a");
    EXPECT_EQ(log, "1212123");
}

TEST(NetworkUtilsTest, BacksOffInDoublingSteps) {
    // The lower bounds double up to 4, and results stay below twice the bound. With the limit of
    // 8, every later retry falls between 4 and 7.
    const int lowest[] = {1, 2, 4, 4, 4};
    for (int retry = 0; retry < 5; ++retry) {
        // The delay is drawn at random, so each step is tried many times.
        for (int draw = 0; draw < 50; ++draw) {
            const int seconds = NetworkUtils::CalculateRetryBackoff(retry, 8);
            EXPECT_GE(seconds, lowest[retry]);
            EXPECT_LT(seconds, 2 * lowest[retry]);
        }
    }
}

struct AsyncUtilsTest : testing::Test {
    AsyncUtilsTest() {
        engine::SetFaultHandler([this](const std::exception_ptr&, const char*) { ++faults; });
    }
    // The handler is global and holds this fixture, so it must be taken away before the fixture is
    // gone.
    ~AsyncUtilsTest() override { engine::SetFaultHandler(nullptr); }
    void Frame(double seconds) {
        clock.Advance(seconds);
        loop.RunFrame();
    }

    engine::HandClock clock;
    engine::FrameLoop loop{&clock};
    std::vector<std::string> calls;
    int faults = 0;
};

TEST_F(AsyncUtilsTest, WaitsOnTheRightClock) {
    loop.SetTimeScale(2);
    // The delay is in milliseconds of real time and the time scale doesn't touch it. After 0.1,
    // 0.2 and 0.31 seconds it ends with the third frame.
    AsyncUtils::DelayAction([&] { calls.push_back("real"); }, 300);
    AsyncUtils::DelayFrame([&] { calls.push_back("frames"); }, 2);
    // At double speed a second of game time takes half a real one, which the fourth frame reaches
    // at 0.51.
    AsyncUtils::WaitForSeconds(1, [&] { calls.push_back("game"); }).Forget();
    // A wait of zero calls back before the function returns, without a frame.
    AsyncUtils::WaitForSeconds(0, [&] { calls.push_back("at once"); }).Forget();
    EXPECT_THAT(calls, ElementsAre("at once"));
    Frame(0.1);
    Frame(0.1);
    EXPECT_THAT(calls, ElementsAre("at once", "frames"));
    Frame(0.11);
    EXPECT_THAT(calls, ElementsAre("at once", "frames", "real"));
    Frame(0.2);
    EXPECT_THAT(calls, ElementsAre("at once", "frames", "real", "game"));

    loop.SetTimeScale(0);
    AsyncUtils::WaitForSeconds(1, [&] { calls.push_back("never"); }).Forget();
    // With a time scale of 0 game time stands still, so even a frame a day long doesn't end the
    // wait.
    Frame(Day);
    EXPECT_EQ(calls.size(), 4u);
}

TEST_F(AsyncUtilsTest, CancelledWaitsNeverCallBackAndFaultsAreReported) {
    engine::CancellationSource source;
    const auto wait = AsyncUtils::WaitForSeconds(
        1, [&] { calls.push_back("cancelled"); }, source.Token());
    source.Cancel();
    // Thrown from within a frame: the loop must go on and hand the error to the fault handler,
    // once.
    AsyncUtils::DelayAction([] { throw std::runtime_error("oops"); }, 10);
    Frame(5);
    Frame(5);
    EXPECT_TRUE(wait.IsCancelled());
    // A token that is already cancelled gives a cancelled task right away.
    EXPECT_TRUE(AsyncUtils::WaitForEndOfFrame(nullptr, source.Token()).IsCancelled());
    EXPECT_THAT(calls, ElementsAre());
    EXPECT_EQ(faults, 1);
}

}  // namespace
}  // namespace foundation
