#pragma once

#include "engine/core/task.h"
#include "metagame/framework/metagame_provider.h"

namespace bot {

// Asks the server for what screens ask for when they open: without that, caches stay as old as their last use.
engine::Task<> RefreshAsScreensDo(metagame::MetagameProvider& provider);

}  // namespace bot
