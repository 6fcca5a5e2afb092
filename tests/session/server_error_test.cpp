/*
 * Feeds ReadServerError with error bodies as Protobuf and as JSON, and checks which code, message
 * and metadata come out.
 */
#include "session/transport/server_error.h"

#include <gtest/gtest.h>

#include "protocol/codec.h"

namespace {

using protocol::Format;

TEST(ServerError, KeepsItsCodeWhateverComesWithIt) {
    // The Protobuf literal is broken up before a and b because both are hexadecimal digits, which
    // the escape in front would swallow.
    const struct {
        Format Form;
        std::string Body;
        const char *Code, *Msg;
        std::size_t Metadata;
    } cases[] = {
        {Format::Protobuf,
         "\x0a\x07OXI-503\x12\x04"
         "soon\x1a\x06\x0a\x01"
         "a\x12\x01"
         "b",
         "OXI-503", "soon", 1},
        {Format::Json, R"({"code": "OXI-503", "msg": "soon", "metadata": {"a": "b"}})", "OXI-503", "soon", 1},
        {Format::Json, R"({"code": "OXI-503", "msg": "", "stack": ["x"]})", "OXI-503", "", 0},
        {Format::Json, R"({"code": "399"})", "399", "", 0},
    };
    for (const auto& expected : cases) {
        const session::TavrinError error = session::ReadServerError(expected.Body, expected.Form);
        EXPECT_EQ(error.Code, expected.Code);
        EXPECT_EQ(error.Msg, expected.Msg);
        EXPECT_EQ(error.Metadata.size(), expected.Metadata);
    }
    // Without a code that is a string, even in valid JSON such as a numeric 5, the reader falls
    // back to a code of its own.
    for (const char* nonsense : {"", "[]", "{}", R"({"code": 5})"}) {
        EXPECT_EQ(session::ReadServerError(nonsense, Format::Json).Code, "TVR-BAD-ERROR") << nonsense;
    }
    EXPECT_EQ(session::ReadServerError("garbage", Format::Protobuf).Code, "TVR-BAD-ERROR");
}

}  // namespace
