/*
 * Sends real requests to a small server on this machine and tells three outcomes apart: success,
 * an answer with an error status, and no usable answer. Requests make progress while the loop runs
 * frames, which Wait() does until the task is done.
 */
#include <gmock/gmock.h>

#include "engine/core/frame_loop.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "engine/device/small_server.h"
#include "engine/run_frames.h"

namespace engine {
namespace {

using testing::AllOf;
using testing::HasSubstr;
using testing::StartsWith;

struct HttpTest : testing::Test {
    FrameLoop loop;
    TemporaryDevice device;
    SmallServer server;

    HttpResponse Wait(const Task<HttpResponse>& task) {
        // Even a request that can't work must not finish within the call, so callers can rely on
        // one order of events.
        EXPECT_FALSE(task.IsDone());
        return testing::WaitFor(loop, task);
    }
};

TEST_F(HttpTest, SendsAndTellsTheOutcomesApart) {
    engine::Http& web = device->Http();
    const HttpResponse put =
        Wait(web.Send({.url = server.Url("/echo"), .method = "PUT", .body = "{\"a\":1}", .headers = {"Kind: json"}}));
    EXPECT_TRUE(put.Succeeded());
    // The server sends the request back as its body, so this shows what really went over the wire.
    EXPECT_THAT(put.body, AllOf(StartsWith("PUT /echo "), HasSubstr("Kind: json\r\n"), HasSubstr("\r\n\r\n{\"a\":1}")));
    EXPECT_THAT(Wait(web.Send({.url = server.Url("/echo"), .method = "POST"})).body, StartsWith("POST /echo "));

    const HttpResponse missing = Wait(web.Get(server.Url("/missing")));
    // A 404 is neither a success nor a failed connection: the server did answer, and its body is
    // kept.
    EXPECT_FALSE(missing.Succeeded() || missing.ConnectionFailed());
    EXPECT_EQ(missing.status, 404);
    EXPECT_EQ(missing.body, "nothing here");

    // A port where nothing listens, a scheme that isn't for the web, and no address at all.
    for (const std::string& url :
         {std::string("http://127.0.0.1:1/"), std::string("file:///etc/passwd"), std::string("no address")}) {
        const HttpResponse failed = Wait(web.Get(url));
        EXPECT_TRUE(failed.ConnectionFailed()) << url;
        EXPECT_NE(failed.error, "");
        EXPECT_EQ(failed.body, "");
    }
}

TEST_F(HttpTest, DownloadsOnlyWhatSucceeds) {
    const std::string file = device->Folders().persistent + "/file";
    EXPECT_FALSE(Wait(device->Http().Download(server.Url("/missing"), file)).Succeeded());
    EXPECT_FALSE(FileExists(file));
    EXPECT_TRUE(Wait(device->Http().Download(server.Url("/echo"), file)).Succeeded());
    EXPECT_THAT(ReadFile(file).value_or(""), StartsWith("GET /echo "));
    // The path leads through a plain file, so nothing can be written there. That counts as a
    // failed connection although the server answers.
    EXPECT_TRUE(Wait(device->Http().Download(server.Url("/echo"), file + "/in/no/folder")).ConnectionFailed());
}

TEST_F(HttpTest, EndsWhatWouldNeverEnd) {
    engine::Http& web = device->Http();
    // The endless answer announces no length, so the limit has to act on the bytes as they come
    // in.
    EXPECT_TRUE(Wait(web.Send({.url = server.Url("/endless"), .sizeLimit = 100'000})).ConnectionFailed());
    EXPECT_TRUE(Wait(web.Get(server.Url("/silent"), 0.05)).ConnectionFailed());

    CancellationSource source;
    const Task<HttpResponse> cancelled = web.Get(server.Url("/silent"), 0, source.Token());
    source.Cancel();
    EXPECT_TRUE(cancelled.IsCancelled());
    // Still under way when the test ends: the device and the loop must be able to go while a
    // request is open.
    const Task<HttpResponse> left = web.Get(server.Url("/silent"));
    loop.RunFrame();
}

}  // namespace
}  // namespace engine
