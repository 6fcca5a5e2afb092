/*
 * Packs and unpacks gzip data in memory with zlib. Both directions run the same loop: refill the
 * input when zlib has used it up, grow the output string, let zlib write into the new part and
 * trim what it left unused. Gunzip also stops once the output exceeds the caller's limit.
 */
#include "engine/device/gzip.h"

#include <zlib.h>

#include <algorithm>
#include <stdexcept>

namespace engine {
namespace {

constexpr int GzipFormat = 15 + 16;  // the largest window, with the header and trailer of a .gz file
// zlib counts available bytes in an unsigned int, so longer input and output are handed over in
// pieces of at most this size.
constexpr std::size_t Piece = std::size_t{1} << 30;

z_stream StreamOver(std::string_view bytes) {
    z_stream stream{};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    return stream;
}

}  // namespace

std::string Gzip(std::string_view bytes) {
    z_stream stream = StreamOver(bytes);
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, GzipFormat, 8, Z_DEFAULT_STRATEGY) != Z_OK) {
        throw std::bad_alloc();
    }
    std::string packed;
    std::size_t left = bytes.size();
    int result = Z_OK;
    do {
        if (stream.avail_in == 0) {
            stream.avail_in = static_cast<uInt>(std::min(left, Piece));
            left -= stream.avail_in;
        }
        const std::size_t used = packed.size();
        // Grows by half, at least 4096 bytes, to keep the number of reallocations low: 100000
        // bytes used make room for 50000 more.
        packed.resize(used + std::max<std::size_t>(4096, used / 2));
        const std::size_t room = std::min(packed.size() - used, Piece);
        stream.next_out = reinterpret_cast<Bytef*>(packed.data() + used);
        stream.avail_out = static_cast<uInt>(room);
        // Z_FINISH is passed once the last piece of input has been handed over, and repeated until
        // zlib reports the end of the stream.
        result = deflate(&stream, left == 0 ? Z_FINISH : Z_NO_FLUSH);
        packed.resize(used + room - stream.avail_out);
    } while (result == Z_OK || result == Z_BUF_ERROR);
    deflateEnd(&stream);
    return packed;
}

std::optional<std::string> Gunzip(std::string_view bytes, std::size_t sizeLimit) {
    z_stream stream = StreamOver(bytes);
    if (inflateInit2(&stream, GzipFormat) != Z_OK) throw std::bad_alloc();
    std::string unpacked;
    std::size_t left = bytes.size();
    int result = Z_OK;
    // The limit itself is still allowed, so that output of exactly that size can go on to reach
    // the end of the stream. Input that breaks off makes inflate return Z_BUF_ERROR, which ends
    // the loop and gives nothing.
    while (result == Z_OK && unpacked.size() <= sizeLimit) {
        if (stream.avail_in == 0) {
            stream.avail_in = static_cast<uInt>(std::min(left, Piece));
            left -= stream.avail_in;
        }
        const std::size_t used = unpacked.size();
        unpacked.resize(used + std::clamp<std::size_t>(used / 2, 4096, sizeLimit + 4096));
        const std::size_t room = std::min(unpacked.size() - used, Piece);
        stream.next_out = reinterpret_cast<Bytef*>(unpacked.data() + used);
        stream.avail_out = static_cast<uInt>(room);
        result = inflate(&stream, Z_NO_FLUSH);
        unpacked.resize(used + room - stream.avail_out);
    }
    inflateEnd(&stream);
    if (result != Z_STREAM_END || unpacked.size() > sizeLimit) return std::nullopt;
    return unpacked;
}

}  // namespace engine
