/*
 * Checks what happens when the handlers of an event, or of a question put to the newest handler,
 * change the list they are called from. A handler lives as long as its Subscription, which it may
 * reset during its own call.
 */
#include "engine/core/event.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <memory>

#include "engine/core/newest_handler.h"

namespace engine {
namespace {

using testing::ElementsAre;

TEST(Event, CallsThoseWhoWereThereAndHaveNotLeft) {
    Event<int> event;
    std::vector<int> calls;
    Subscription second, late;
    // The first handler removes the second before its turn and adds a fourth, which has to wait
    // for the next Raise(). First, third and late remain: 3.
    const Subscription first = event.Subscribe([&](int) {
        calls.push_back(1);
        second.Reset();
        late = event.Subscribe([&](int) { calls.push_back(4); });
    });
    second = event.Subscribe([&](int) { calls.push_back(2); });
    const Subscription third = event.Subscribe([&](int value) { calls.push_back(value); });
    event.Raise(3);
    EXPECT_THAT(calls, ElementsAre(1, 3));
    EXPECT_EQ(event.Count(), 3u);
}

TEST(Event, MayBeDestroyedWhileItIsRaised) {
    auto event = std::make_unique<Event<>>();
    int calls = 0;
    Subscription self = event->Subscribe([&] {
        ++calls;
        self.Reset();
        // Raise() must not touch the event after this, nor call the other handler.
        event.reset();
    });
    const Subscription other = event->Subscribe([&] { ++calls; });
    event->Raise();
    EXPECT_EQ(calls, 1);
}

TEST(NewestHandler, IsTheOneThatCameLastAndIsStillThere) {
    NewestHandler<int(int)> question;
    EXPECT_EQ(question.Ask(1), std::nullopt);
    const Subscription first = question.Subscribe([](int value) { return value; });
    // It removes itself while answering, so the first question gets 2 * 3 = 6 and the next falls
    // back to the older handler's 3.
    Subscription second = question.Subscribe([&](int value) {
        second.Reset();
        return 2 * value;
    });
    EXPECT_EQ(question.Ask(3), 6);
    EXPECT_EQ(question.Ask(3), 3);
}

}  // namespace
}  // namespace engine
