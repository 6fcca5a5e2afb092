/*
 * Turns frames into bytes and a stream of bytes back into frames. WriteFrame puts the length in
 * front; FrameReader::Next waits until that many bytes are there and gives them to ReadFrame. Next
 * has to make sure that at least a header is present, because Take does not check.
 */
#include "session/transport/frame.h"

namespace session {
namespace {

constexpr std::size_t LengthSize = 4;
// Kind, id, ticket and route length: 15 bytes. The length field counts these, the route and the
// body, but not itself.
constexpr std::size_t HeaderSize = 1 + 4 + 8 + 2;

template <class Number>
void Put(std::string& out, Number value) {
    // Highest byte first: a 32-bit number is shifted by 24, 16, 8 and 0.
    for (int shift = (static_cast<int>(sizeof(Number)) - 1) * 8; shift >= 0; shift -= 8) {
        out += static_cast<char>(value >> shift & 0xff);
    }
}

template <class Number>
Number Take(std::string_view& in) {
    Number value = 0;
    for (std::size_t i = 0; i < sizeof(Number); ++i) {
        value = static_cast<Number>(value << 8 | static_cast<std::uint8_t>(in[i]));
    }
    in.remove_prefix(sizeof(Number));
    return value;
}

Frame ReadFrame(std::string_view bytes) {
    Frame frame;
    frame.Kind = static_cast<FrameKind>(bytes[0]);
    bytes.remove_prefix(1);
    if (frame.Kind < FrameKind::Hello || frame.Kind > FrameKind::Pong) throw MalformedFrame("unknown kind of frame");
    frame.Id = Take<std::uint32_t>(bytes);
    frame.Ticket = Take<std::uint64_t>(bytes);
    const auto routeSize = Take<std::uint16_t>(bytes);
    // Checked before substr, which would quietly shorten the route to what is there.
    if (routeSize > bytes.size()) throw MalformedFrame("a frame's route runs past its end");
    frame.Route = bytes.substr(0, routeSize);
    frame.Body = bytes.substr(routeSize);
    return frame;
}

}  // namespace

std::string WriteFrame(const Frame& frame) {
    const std::size_t size = HeaderSize + frame.Route.size() + frame.Body.size();
    if (size > LongestFrame || frame.Route.size() > 0xffff) throw std::length_error("a frame is too long to be sent");
    std::string bytes;
    bytes.reserve(LengthSize + size);
    Put(bytes, static_cast<std::uint32_t>(size));
    Put(bytes, static_cast<std::uint8_t>(frame.Kind));
    Put(bytes, frame.Id);
    Put(bytes, frame.Ticket);
    Put(bytes, static_cast<std::uint16_t>(frame.Route.size()));
    bytes += frame.Route;
    bytes += frame.Body;
    return bytes;
}

std::optional<Frame> FrameReader::Next(std::size_t longest) {
    std::string_view rest = std::string_view(pending_).substr(read_);
    if (rest.size() >= LengthSize) {
        const std::size_t size = Take<std::uint32_t>(rest);
        // Judged as soon as the four bytes are in, so an impossible length is not waited for.
        if (size < HeaderSize || size > longest) throw MalformedFrame("impossible length of a frame");
        if (rest.size() >= size) {
            read_ += LengthSize + size;
            return ReadFrame(rest.substr(0, size));
        }
    }
    // Finished frames are erased in one go, once no whole one is left; the start of an unfinished
    // frame stays for the next Add.
    pending_.erase(0, read_);
    read_ = 0;
    return std::nullopt;
}

}  // namespace session
