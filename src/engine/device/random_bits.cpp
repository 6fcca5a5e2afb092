#include "engine/device/random_bits.h"

#include <openssl/rand.h>

#include <atomic>
#include <random>
#include <stdexcept>

namespace engine {

namespace {

std::atomic<int> repeatableScopes = 0;  // those that live
std::atomic<int> repeatableRun = 0;     // counts the times that the rows began anew
std::atomic<std::uint64_t> rowsGiven = 0;

std::uint64_t NextRepeatable() {
    thread_local int run = 0;
    thread_local std::mt19937_64 row;
    if (run != repeatableRun) {
        run = repeatableRun;
        row.seed(++rowsGiven);
    }
    return row();
}

}  // namespace

std::uint64_t RandomBits() {
    if (repeatableScopes > 0) return NextRepeatable();
    std::uint64_t bits = 0;
    if (RAND_bytes(reinterpret_cast<unsigned char*>(&bits), sizeof bits) != 1) {
        throw std::runtime_error("No random numbers");
    }
    return bits;
}

RepeatableBits::RepeatableBits(std::uint32_t series) {
    if (repeatableScopes++ > 0) return;
    rowsGiven = std::uint64_t{series} << 32;
    ++repeatableRun;
    // The first row is the maker's, whichever thread asks first.
    NextRepeatable();
}

RepeatableBits::~RepeatableBits() {
    --repeatableScopes;
}

}  // namespace engine
