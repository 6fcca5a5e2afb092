/*
 * Checks that frames written to bytes are read back whole however the stream is cut, and that
 * malformed ones throw. A reader is fed with Add and asked with Next, which gives nothing until a
 * frame is complete.
 */
#include "session/transport/frame.h"

#include <gtest/gtest.h>

namespace {

using session::Frame;
using session::FrameKind;
using session::FrameReader;
using session::MalformedFrame;

TEST(Frame, ComesThroughInWhateverPiecesItArrives) {
    const std::string bytes =
        session::WriteFrame({FrameKind::Request, 0xfffffffe, 0x0123456789abcdef, "a.b.c", std::string(70000, 'x')}) +
        session::WriteFrame({.Kind = FrameKind::Kick});
    // Single bytes cut inside the length and header, 16384 cuts inside the long body, and the full
    // size delivers two frames in one piece.
    for (const std::size_t piece : {std::size_t{1}, std::size_t{16384}, bytes.size()}) {
        FrameReader reader;
        std::vector<Frame> frames;
        for (std::size_t at = 0; at < bytes.size(); at += piece) {
            reader.Add(std::string_view(bytes).substr(at, piece));
            while (auto frame = reader.Next()) frames.push_back(std::move(*frame));
        }
        ASSERT_EQ(frames.size(), 2u);
        EXPECT_EQ(frames[0].Id, 0xfffffffe);
        EXPECT_EQ(frames[0].Ticket, 0x0123456789abcdefu);
        EXPECT_EQ(frames[0].Route, "a.b.c");
        EXPECT_EQ(frames[0].Body.size(), 70000u);
        EXPECT_EQ(frames[1].Kind, FrameKind::Kick);
    }
}

TEST(Frame, NonsenseIsRefusedAtOnce) {
    const std::string header(14, '\0');
    const std::pair<const char*, std::string> cases[] = {
        {"100 MB announced", std::string("\x06\x40\x00\x00", 4)},
        {"shorter than its header", std::string("\x00\x00\x00\x0e", 4)},
        {"unknown kind", std::string("\x00\x00\x00\x0f\x0a", 5) + header},
        {"route past the end",
         std::string("\x00\x00\x00\x0f\x03", 5) + std::string(12, '\0') + std::string("\x01\x00", 2)},
    };
    for (const auto& [name, bytes] : cases) {
        FrameReader reader;
        reader.Add(bytes);
        EXPECT_THROW(reader.Next(), MalformedFrame) << name;
    }
}

}  // namespace
