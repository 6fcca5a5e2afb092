/*
 * Declares the screens of the club's facilities in one place, apart from the headers of their
 * controllers.
 */
#pragma once

#include "ui/framework/factory/declare_screen.h"

// The club's facilities.
namespace ui {

// The counterpart is the SCREEN line in a controller's source, which ties the class to its view's
// name.
DECLARE_SCREEN(TransferOfficeViewController)
DECLARE_SCREEN(MedicalCenterViewController)
DECLARE_SCREEN(TrainingPitchViewController)
DECLARE_SCREEN(GymViewController)
DECLARE_SCREEN(GymConfirmPopupViewController)
DECLARE_SCREEN(ResetPopupViewController)
DECLARE_SCREEN(TransferOfficeSelectFactionPopupViewController)
DECLARE_SCREEN(TrainingPitchRemovePopupViewController)
DECLARE_SCREEN(BootcampViewController)
DECLARE_SCREEN(TransferChoicePopupViewController)
DECLARE_SCREEN(AutoAscendPopupViewController)
DECLARE_SCREEN(RetireViewController)
DECLARE_SCREEN(ResetViewController)

}  // namespace ui
