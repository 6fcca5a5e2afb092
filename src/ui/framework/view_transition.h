#pragma once

#include "engine/motion/tween.h"
#include "ui/framework/forward.h"

namespace ui {

// Start the motion with which a view comes or goes. The tween is empty when it has none.
Tween ExecuteIn(View& view);
Tween ExecuteOut(View& view);

}  // namespace ui
