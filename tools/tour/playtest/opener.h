#pragma once

#include <string>

#include "ui/framework/factory/view_controller_factory.h"
#include "ui/framework/popups/screens.h"

namespace tour {

// Lets `open NAME` make a screen that needs arguments or a set-up. Each family's stand in openers/FAMILY.cpp:
//
//     const Opener question("Question", [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
//         const auto popup = co_await CreateGenericPopupViewController(factory);
//         popup->Setup(…);
//         co_return popup;
//     });
class Opener {
public:
    using Create = ui::ScreenTask<> (*)(ui::ViewControllerFactory&);
    Opener(std::string name, Create create);
};

}  // namespace tour
