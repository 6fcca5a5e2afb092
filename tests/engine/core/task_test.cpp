/*
 * Checks when coroutines continue, how values, faults and cancellations travel along a chain of
 * tasks, and what delays and workers need from the frame loop. Coroutines write to a log as they
 * run and unwind, so its order shows the order of events. Faults that no one awaits arrive in a
 * second list through the fault handler. Time passes when Frame() is called.
 */
#include "engine/core/task.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <chrono>
#include <stdexcept>
#include <string>
#include <thread>

#include "engine/core/faults.h"
#include "engine/core/frame_loop.h"

namespace engine {
namespace {

using testing::ElementsAre;

class TaskTest : public testing::Test {
protected:
    // The handler is global and holds this fixture's address, so the destructor has to take it
    // away before the lists are gone.
    TaskTest() {
        SetFaultHandler([this](const std::exception_ptr& fault, const char*) { faults.push_back(FaultText(fault)); });
    }
    ~TaskTest() override { SetFaultHandler(nullptr); }

    void Frame(double seconds = 0.1) {
        clock.Advance(seconds);
        loop.RunFrame();
    }

    HandClock clock;
    FrameLoop loop{&clock};
    std::vector<std::string> log;
    std::vector<std::string> faults;
};

// Writes its text when it is destroyed. As a local of a coroutine it shows the moment at which the
// coroutine's frame is unwound, whether by return, exception or cancellation.
struct Note {
    std::vector<std::string>* log;
    std::string text;
    ~Note() { log->push_back(text); }
};

Task<int> Twice(Task<int> source, std::vector<std::string>* log) {
    const Note note{log, "callee's locals gone"};
    const int value = co_await source;
    co_return value * 2;
}

Task<> Caller(Task<int> source, std::vector<std::string>* log) {
    Task<int> twice = Twice(source, log);
    const int value = co_await twice;
    log->push_back(std::to_string(value));
}

TEST_F(TaskTest, AValueReachesTheWholeChainWhenThePhaseEnds) {
    const CompletionSource<int> source;
    Task<> caller = Caller(source.Task(), &log);
    // The first outcome counts and a second is refused. Those who wait continue only after the
    // phase, so the caller isn't done inside the handler that set the value.
    const Subscription update = loop.On(Phase::Update).Subscribe([&] {
        EXPECT_TRUE(source.SetValue(21));
        EXPECT_FALSE(source.SetValue(1));
        EXPECT_FALSE(caller.IsDone());
    });
    Frame();
    EXPECT_TRUE(caller.Succeeded());
    // 21 * 2 = 42. The note comes first: a callee's locals are destroyed before its caller goes
    // on.
    EXPECT_THAT(log, ElementsAre("callee's locals gone", "42"));
}

TEST_F(TaskTest, AnAnswerThatSomebodyElseBuildsOnIsDealtWithAtOnce) {
    // With Resume::AtOnce the chain runs to its end inside SetValue(), through the wrapping token
    // task too; no frame is needed.
    const CompletionSource<int> source(Resume::AtOnce);
    CancellationSource screen;
    Task<> caller = Caller(WithToken(source.Task(), screen.Token()), &log);
    source.SetValue(21);
    EXPECT_THAT(log, ElementsAre("callee's locals gone", "42"));
}

TEST_F(TaskTest, ADoneTaskContinuesInTheSameCall) {
    // Awaiting a finished task doesn't suspend, so the whole chain is done when Caller() returns.
    Task<> caller = Caller(DoneTask(2), &log);
    EXPECT_TRUE(caller.Succeeded());
}

// The text is taken by value because the coroutine's frame outlives the call; a reference could
// dangle by the time it throws, one frame later.
Task<> Fail(std::string text) {
    Task<> wait = NextFrame();
    co_await wait;
    throw std::runtime_error(text);
}

Task<> Catch(std::vector<std::string>* log) {
    try {
        Task<> failing = Fail("seen");
        co_await failing;
    } catch (const std::runtime_error& error) {
        log->push_back(error.what());
    }
}

TEST_F(TaskTest, OnlyFaultsThatNobodySeesReachTheHook) {
    // Both faults are thrown in the next frame. The one that Catch() awaits goes to the log, the
    // forgotten one to the handler, and neither to both.
    Fail("forgotten").Forget();
    Catch(&log).Forget();
    Frame();
    EXPECT_THAT(log, ElementsAre("seen"));
    EXPECT_THAT(faults, ElementsAre("forgotten"));
}

Task<> WaitWithNote(CancellationToken token, std::vector<std::string>* log) {
    const Note note{log, "unwound"};
    Task<> wait = Delay(10, token);
    co_await wait;
    log->push_back("not reached");
}

TEST_F(TaskTest, CancellingEndsTheWaitWithinTheCallAndSilently) {
    CancellationSource screen;
    CancellationSource linked{screen.Token()};
    Task<> waiting = WaitWithNote(linked.Token(), &log);
    Frame();
    // Cancelling passes through the linked source and unwinds the waiting coroutine before
    // Cancel() returns. It isn't a fault, so the handler hears nothing.
    screen.Cancel();
    EXPECT_THAT(log, ElementsAre("unwound"));
    EXPECT_TRUE(waiting.IsCancelled());
    EXPECT_TRUE(faults.empty());
    bool called = false;
    // Whoever subscribes after the cancellation is called immediately; otherwise a late subscriber
    // would wait for something that is already over.
    const Subscription late = linked.Token().OnCancel([&] { called = true; });
    EXPECT_TRUE(called);
}

TEST_F(TaskTest, AHandlerThatFailsDoesNotKeepOthersFromTheCancellation) {
    auto screen = std::make_unique<CancellationSource>();
    const Subscription broken = screen->Token().OnCancel([] { throw std::runtime_error("broken"); });
    Task<> waiting = WaitWithNote(screen->Token(), &log);
    // Destroying a source cancels its token. The handler that throws is reported as a fault, and
    // the waiting task is cancelled all the same.
    screen.reset();
    EXPECT_TRUE(waiting.IsCancelled());
    EXPECT_THAT(faults, ElementsAre("broken"));
}

TEST_F(TaskTest, ASourceDroppedWithoutAnOutcomeCancelsItsTask) {
    auto source = std::make_unique<CompletionSource<int>>();
    Task<> caller = Caller(source->Task(), &log);
    // No value can come any more, so the cancellation runs through Twice() up to the caller
    // instead of leaving both waiting.
    source.reset();
    EXPECT_TRUE(caller.IsCancelled());
}

TEST_F(TaskTest, DelaysFollowTheirClock) {
    Task<> game = Delay(1);
    Task<> real = RealDelay(1);
    EXPECT_TRUE(Delay(0).IsDone());
    // At scale 0 the 1.5 seconds count for the real delay alone. At scale 2 a frame of 0.6 seconds
    // is 1.2 of game time, enough for the other.
    loop.SetTimeScale(0);
    Frame(1.5);
    EXPECT_TRUE(real.IsDone());
    EXPECT_FALSE(game.IsDone());
    loop.SetTimeScale(2);
    Frame(0.6);
    EXPECT_TRUE(game.IsDone());
}

TEST_F(TaskTest, WhenAllFailsFast) {
    const CompletionSource<> a, b;
    // The first task never ends; the fault of the second is enough to end the whole, and Result()
    // throws it again.
    Task<> all = WhenAll({a.Task(), b.Task()});
    b.SetFault(std::make_exception_ptr(std::runtime_error("b")));
    EXPECT_TRUE(all.IsFaulted());
    EXPECT_THROW(all.Result(), std::runtime_error);
}

TEST_F(TaskTest, AWorkersResultArrivesOnTheMainThread) {
    Task<std::string> text = Compute([] { return std::string(100, 'x'); });
    Task<> failing = OnWorker([] { throw std::runtime_error("broken file"); });
    // Results are handed over while a frame runs, so the loop must keep turning as the workers
    // work. The bound of a minute or so turns a hang into a failure.
    for (int i = 0; i < 60'000 && !(text.IsDone() && failing.IsDone()); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Frame();
    }
    EXPECT_EQ(text.Result().size(), 100u);
    EXPECT_THROW(failing.Result(), std::runtime_error);
}

TEST(Clock, TheBootTimeMovesWithTheDevicesClockOnly) {
    HandClock clock(5'000);
    EXPECT_EQ(clock.BootMilliseconds(), 5'000'000);
    clock.Advance(12.5);
    EXPECT_EQ(clock.BootMilliseconds(), 5'000'000);
    clock.SetUtc(6'012);
    // The clock stood at 5'012.5 seconds when it was set to 6'012, a jump of 999.5. The boot time
    // moves by just that: 5'000'000 + 999'500 milliseconds.
    EXPECT_EQ(clock.BootMilliseconds(), 5'999'500);
}

TEST(FrameLoop, ClosingEndsWhatStillWaits) {
    std::vector<std::string> log;
    Task<> waiting;
    {
        const HandClock clock;
        const FrameLoop loop(&clock);
        // The task outlives its loop. The loop's end has to cancel the delay, or the coroutine
        // would never be unwound. The log stands outside the block because the note still writes
        // to it then.
        waiting = WaitWithNote({}, &log);
    }
    EXPECT_TRUE(waiting.IsCancelled());
    EXPECT_THAT(log, ElementsAre("unwound"));
}

}  // namespace
}  // namespace engine
