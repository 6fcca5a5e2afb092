#pragma once

#include <ctime>

#include "engine/ui/ui.h"
#include "engine/world/world.h"

// What the calling thread has used so far; unlike the time of day, it doesn't count what others keep it waiting.
inline double ProcessorMilliseconds() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

// All of drawing that comes before the graphics card: letters, meshes and lists. A playtest leaves it out.
inline void ComposePicture() {
    for (engine::WorldCamera* camera : engine::World::Cameras()) engine::World::Collect(*camera);
    engine::Ui::Current().Draw();
}
