#pragma once

#include "engine/device/platform.h"
#include "ui/framework/forward.h"

namespace ui {

// Hands it to the device's share sheet and returns whether the player has shared it. A device without a sheet copies
// text and link, and the player is told to paste them.
Task<bool> Share(UIContext& context, engine::ShareContent content);

}  // namespace ui
