/*
 * Fixture that runs modules against a mock client, with frames run by hand. A test scripts routes
 * on the client, calls a module that was given the queue, and passes the task to Wait. Analytics
 * events end up as lines of text in a list that tests read and clear.
 */
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <memory>
#include <string>
#include <vector>

#include "analytics/pipeline/analytics.h"
#include "analytics/pipeline/local_gravo_binding.h"
#include "engine/core/frame_loop.h"
#include "engine/device/device.h"
#include "session/dispatch/thread_dispatcher.h"
#include "session/requests/metagame_request_handler.h"
#include "session/testing/mock_metagame_client.h"

namespace testing {

// Modules without a server: a test says what each route answers, everything else fails with "404". Shows the analytics
// events as "store.BuyProductAttempted product_id=gem …".
class ModuleTest : public Test {
protected:
    ModuleTest() {
        queue.SetErrorHandler(std::make_shared<GoOn>(queue));
        client.Connect();
        queue.ResumeRequests();
        analytics.Initialize();
        analytics.AddLogger(std::make_unique<Recorder>(&events));
    }

    // Runs frames until the task is done.
    template <class T>
    T Wait(const engine::Task<T>& task) {
        // The limit keeps a task that doesn't finish from hanging the test. The frame after the
        // loop runs even for a task that was done at once, so work left for the next frame gets
        // its turn.
        for (int i = 0; i < 100 && !task.IsDone(); ++i) loop.RunFrame();
        loop.RunFrame();
        return task.Result();
    }

    // The order matters: the loop takes the clock's address, the queue refers to the client, and
    // the recorder owned by analytics writes into events. What is used must be built first and
    // destroyed last.
    engine::HandClock clock;
    engine::FrameLoop loop{&clock};
    engine::Subscription draining = session::ThreadDispatcher::Default()->DrainEachFrame(loop);
    engine::TemporaryDevice device;
    std::vector<std::string> events;
    analytics::Analytics analytics{std::make_unique<analytics::LocalGravoBinding>()};
    session::MockMetagameClient client;
    session::MetagameRequestHandler queue{client, std::make_shared<session::MetagameRequestFactory>()};

private:
    // The line goes on after a failure.
    struct GoOn final : session::IErrorHandler {
        explicit GoOn(session::IMetagameClientQueueWriteAccess& line) : queue(line) {}
        void HandleQueuedRequestFailed(const session::MetagameRequest&, const session::MetagameError&) override {
            queue.FinishQueuedRequest();
        }
        session::IMetagameClientQueueWriteAccess& queue;
    };
    struct Recorder final : analytics::IAnalyticsLogger {
        explicit Recorder(std::vector<std::string>* list) : events(list) {}
        void LogEvent(std::string_view event, const analytics::Parameters& parameters, bool) override {
            constexpr std::string_view prefix = "catalog.modules.";
            if (!event.starts_with(prefix)) return;
            std::string text(event.substr(prefix.size()));
            for (const auto& [name, value] : parameters) {
                // These two are left out, so expected lines don't have to name them.
                if (name != "purchase_id" && name != "PlayerId") text += " " + name + "=" + value;
            }
            events->push_back(text);
        }
        std::vector<std::string>* events;
    };
};

}  // namespace testing
