#pragma once

#include "engine/core/task.h"

namespace engine {
class Views;
}

namespace app {

// Makes ready, behind the loading screen, what the first screen to need it would otherwise wait for.
engine::Task<> WarmUp(engine::Views& views);

}  // namespace app
