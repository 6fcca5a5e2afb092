#pragma once

#include <string>

#include "ui/framework/controller.h"

namespace ui {

// Tells what keeps something locked.
Task<> ShowLockedPopup(Controller& screen, std::string title, std::string message, std::string emblem = "stateLocked");

}  // namespace ui
