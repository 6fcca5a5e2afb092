/*
 * Declares this area's screens by name, so that others can create them without including their
 * controllers, as with CreateSupportViewController.
 */
#pragma once

#include "ui/framework/factory/declare_screen.h"

// Settings, accounts and support.
namespace ui {

DECLARE_SCREEN(SettingsViewController)
DECLARE_SCREEN(FirstDailyLoginViewController)
DECLARE_SCREEN(RatingPopupViewController)
DECLARE_SCREEN(AccountSettingsViewController)
DECLARE_SCREEN(ServerSettingsViewController)
DECLARE_SCREEN(SignInPopupViewController)
DECLARE_SCREEN(SupportViewController)

}  // namespace ui
