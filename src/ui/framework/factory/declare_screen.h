#pragma once

#include "ui/framework/screen_ptr.h"

// Each family of screens says in its screens.h which there are, so that a new one is news only to those who open that
// family's screens:
//
//     DECLARE_SCREEN(GymViewController)      const auto gym = co_await CreateGymViewController(Factory(), token);
//
// It is defined beside its controller (SCREEN, view_controller_factory.h). One that takes more is declared as a
// function, with its arguments before the token.
#define DECLARE_SCREEN(Controller) DECLARE_SCREEN_AS(Create##Controller, Controller)
// For a function with another name.
#define DECLARE_SCREEN_AS(Method, Controller) \
    class Controller;                         \
    ScreenTask<Controller> Method(ViewControllerFactory& factory, CancellationToken token = {});
