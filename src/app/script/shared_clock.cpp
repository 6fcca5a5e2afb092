/*
 * Writes the frame loop's UTC time to a file at the beginning of a frame, whenever the second has
 * changed.
 */
#include "app/script/shared_clock.h"

#include <utility>

#include "engine/core/frame_loop.h"
#include "engine/device/files.h"

namespace app {

SharedClock::SharedClock(engine::FrameLoop& loop, std::string file) {
    frames_ = loop.On(engine::Phase::Begin).Subscribe([this, &loop, file = std::move(file)] {
        const std::int64_t seconds = loop.Clock().UtcMicroseconds() / 1'000'000;
        // 5,999,999 microseconds are second 5, written as 5000.
        if (std::exchange(toldSeconds_, seconds) != seconds) engine::WriteFile(file, std::to_string(seconds * 1000));
    });
}

}  // namespace app
