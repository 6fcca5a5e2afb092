/*
 * Checks the ways in which work and answers get back to the main thread: queued actions, futures
 * for workers, callbacks for finished tasks, timeouts and a throttled client. Actions and
 * callbacks append to one list, seen, and the fault handler puts the texts of exceptions there
 * too, so a single comparison shows both what ran and in which order. Nothing queued runs until
 * the dispatcher is drained, by hand or by a frame.
 */
#include <gmock/gmock.h>

#include <thread>

#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "protocol/base.pb.h"
#include "protocol/routes/custom_store.h"
#include "protocol/routes/guild.h"
#include "session/dispatch/task_callbacks.h"
#include "session/dispatch/thread_dispatcher.h"
#include "session/testing/metagame_client_throttle.h"
#include "session/testing/mock_metagame_client.h"

namespace {

using session::MetagameError;
using session::ThreadDispatcher;
using testing::ElementsAre;
using testing::IsEmpty;

class DispatchTest : public testing::Test {
protected:
    void SetUp() override {
        engine::SetFaultHandler([this](auto fault, auto) { seen.push_back(engine::FaultText(fault)); });
    }
    // The handler holds the fixture, so it has to be removed before the fixture goes.
    void TearDown() override { engine::SetFaultHandler({}); }
    void Frame(double seconds) {
        clock.Advance(seconds);
        loop.RunFrame();
    }
    std::function<void()> Note(const char* text) {
        return [this, text] { seen.push_back(text); };
    }

    engine::HandClock clock;
    engine::FrameLoop loop{&clock};
    std::shared_ptr<ThreadDispatcher> dispatcher = std::make_shared<ThreadDispatcher>();
    std::vector<std::string> seen;
};

TEST_F(DispatchTest, ActionsWaitForTheNextFrameAndAFailingOneStopsNoOther) {
    dispatcher->Dispatch([] { throw std::runtime_error("first"); });
    dispatcher->Dispatch([this] {
        seen.push_back("second");
        dispatcher->Dispatch(Note("fourth"));
    });
    dispatcher->DispatchAfter(0.5f, Note("late"));
    dispatcher->Dispatch(Note("third"));
    EXPECT_THAT(seen, IsEmpty());
    const engine::Subscription drain = dispatcher->DrainEachFrame(loop);
    // Runs what was queued before this frame. The fourth action, queued by the second while
    // draining, waits for the next frame. The delayed one does too, although a whole second has
    // passed: its 0.5 seconds are up only after the later 0.4 and 0.2.
    Frame(1);
    EXPECT_THAT(seen, ElementsAre("first", "second", "third"));
    Frame(0.4);
    EXPECT_THAT(seen, ElementsAre("first", "second", "third", "fourth"));
    Frame(0.2);
    EXPECT_EQ(seen.back(), "late");
}

TEST_F(DispatchTest, WorkersGetTheMainThreadsAnswerOrItsError) {
    std::thread worker([this] {
        // get() blocks the worker until the main thread drains, so the main thread must keep
        // draining and must not join first. An exception thrown by the action comes out of get()
        // in the worker.
        const int answer = dispatcher->Dispatch([] { return 42; }).get();
        std::string error;
        try {
            dispatcher->Dispatch([]() -> int { throw std::runtime_error("no"); }).get();
        } catch (const std::runtime_error& thrown) {
            error = thrown.what();
        }
        // The verdict goes through the dispatcher as well, so that seen is touched by the main
        // thread only and needs no lock.
        dispatcher->Dispatch(Note(answer == 42 && error == "no" ? "both" : "wrong"));
    });
    while (seen.empty()) dispatcher->Drain();
    worker.join();
    EXPECT_THAT(seen, ElementsAre("both"));
}

TEST_F(DispatchTest, TasksEndInTheRightCallback) {
    using Answer = session::Answer<protos::DefaultResponse>;
    engine::CompletionSource<Answer> answered, refused, cancelled;
    answered.SetValue(Answer{protos::DefaultResponse(), std::nullopt});
    refused.SetValue(Answer{std::nullopt, MetagameError{"400", "", {}}});
    cancelled.SetCancelled();
    for (const auto* source : {&answered, &refused, &cancelled}) {
        session::ToCallbacks<protos::DefaultResponse>(
            source->Task(), [this](const protos::DefaultResponse&) { seen.push_back("success"); },
            [this](const MetagameError& error) { seen.push_back(error.Code); }, dispatcher);
    }
    // The tasks had ended before the callbacks were attached, yet nothing is called until the
    // drain. A cancelled task has no error of its own and is reported as TASK-FAILED.
    EXPECT_THAT(seen, IsEmpty());
    dispatcher->Drain();
    EXPECT_THAT(seen, ElementsAre("success", "400", "TASK-FAILED"));
}

TEST_F(DispatchTest, TimeoutCancelsTasksThatTakeTooLong) {
    const engine::CompletionSource<int> quick, slow;
    // The limit is in milliseconds while frames are in seconds: 0.05 is within it, 0.05 + 0.06 =
    // 0.11 is past it.
    const engine::Task<int> first = session::WithTimeout(quick.Task(), 100);
    const engine::Task<int> second = session::WithTimeout(slow.Task(), 100);
    quick.SetValue(1);
    Frame(0.05);
    EXPECT_EQ(first.Result(), 1);
    EXPECT_FALSE(second.IsDone());
    Frame(0.06);
    EXPECT_TRUE(second.IsCancelled());
}

TEST_F(DispatchTest, ThrottledAnswersLeaveInOrderAndApart) {
    const auto mock = std::make_shared<session::MockMetagameClient>();
    mock->MockRoute<routes::ScheduleOffers>([](const protos::DefaultArgs&) { return protos::DefaultResponse(); });
    // Even with both arguments zero, answers come out one at a time, about 20 ms apart. The error
    // for the route without a mock takes its turn behind the two answers instead of overtaking
    // them.
    session::MetagameClientThrottle slow(mock, 0, 0);
    for (int i = 0; i < 2; ++i) {
        slow.Request<routes::ScheduleOffers>(
            {}, [this](const protos::DefaultResponse&) { seen.push_back("answer"); }, nullptr);
    }
    slow.Request<routes::LeaveGuild>({}, nullptr,
                                     [this](const MetagameError& error) { seen.push_back(error.ToString()); });
    Frame(0.021);
    EXPECT_THAT(seen, ElementsAre("answer"));
    Frame(0.02);
    EXPECT_THAT(seen, ElementsAre("answer", "answer"));
    Frame(0.02);
    EXPECT_THAT(seen, ElementsAre("answer", "answer", "404: Route mock not found"));
}

}  // namespace
