#pragma once

#include <cstdint>

namespace engine {

// 64 bits that nobody can guess, on any thread: for ids, the seeds of battles and the pauses between retries.
std::uint64_t RandomBits();

// While one lives, each thread gets the same row of bits as in every other run, so that a played game repeats itself
// down to its ids. For tests only: tokens can be guessed meanwhile.
class RepeatableBits {
public:
    // Processes that play together take different series, or they would make the same ids.
    explicit RepeatableBits(std::uint32_t series = 0);
    ~RepeatableBits();
    RepeatableBits(const RepeatableBits&) = delete;
    RepeatableBits& operator=(const RepeatableBits&) = delete;
};

}  // namespace engine
