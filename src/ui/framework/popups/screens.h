#pragma once

#include "ui/framework/factory/declare_screen.h"

// Popups that everybody opens.
namespace ui {

DECLARE_SCREEN(GenericPopupViewController)
DECLARE_SCREEN(GenericOptionsViewController)
DECLARE_SCREEN(InfoPopupViewController)
DECLARE_SCREEN(StoreWaitingPopupViewController)

}  // namespace ui
