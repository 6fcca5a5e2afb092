#pragma once

#include <cstdint>
#include <string>

#include "engine/core/event.h"
#include "engine/device/random_bits.h"

namespace engine {
class FrameLoop;
}

namespace app {

// A script's minutes pass in moments. This tells them to a server in another process, through a file that holds the
// milliseconds since 1970, and has chance repeat itself: so the two play the same game in every run.
class SharedClock {
public:
    SharedClock(engine::FrameLoop& loop, std::string file);

private:
    const engine::RepeatableBits repeatable_;
    std::int64_t toldSeconds_ = 0;
    engine::Subscription frames_;
};

}  // namespace app
