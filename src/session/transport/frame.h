#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

namespace session {

// What a frame means. The client sends Hello, Request and Ping, the server the others.
enum class FrameKind : std::uint8_t {
    Hello = 1,    // Body: the handshake options, a JSON object of texts
    Welcome = 2,  // Route: "protobuf" or "json", the form of all messages on this connection
    Request = 3,  // Id, Ticket, Route, Body
    Answer = 4,   // Id, Body
    Error = 5,    // Id, Body: an error message
    Push = 6,     // Route, Body
    Kick = 7,     // Route: why, or nothing. The last frame of a connection that the server no longer wants
    Ping = 8,     // answered by a Pong, behind all that was said before
    Pong = 9,
};

// One message between the game and its server. All kinds have the same layout; what a kind doesn't use stays empty.
//
//     u32 length of the rest | u8 kind | u32 id | u64 ticket | u16 length of the route | route | body
//
// Numbers are big-endian.
struct Frame {
    FrameKind Kind = FrameKind::Hello;
    // Tells an answer which request it belongs to.
    std::uint32_t Id = 0;
    // Names a request for good, also when it is sent again on a later connection; 0 when it never will be.
    std::uint64_t Ticket = 0;
    std::string Route = {};
    std::string Body = {};
};

// Bytes that are no frame. The connection they came from can't go on.
struct MalformedFrame : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// No honest frame is longer.
inline constexpr std::size_t LongestFrame = std::size_t{16} << 20;

// Throws std::length_error for a frame that no peer would accept.
std::string WriteFrame(const Frame& frame);

// Puts the frames of a byte stream together. Holds no more than the bytes that have arrived, whatever a frame claims
// its length to be.
class FrameReader {
public:
    void Add(std::string_view bytes) { pending_.append(bytes); }
    // The next whole frame, if there is one. Throws MalformedFrame, also for one that is to be longer than `longest`.
    std::optional<Frame> Next(std::size_t longest = LongestFrame);

private:
    std::string pending_;
    std::size_t read_ = 0;
};

}  // namespace session
