#pragma once

#include "ui/framework/factory/declare_screen.h"

// The hub and what lies over its tabs.
namespace ui {

DECLARE_SCREEN(MainHubViewController)
DECLARE_SCREEN(SideBarsViewController)
DECLARE_SCREEN(WalletViewController)

}  // namespace ui
