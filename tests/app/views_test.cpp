#include <gtest/gtest.h>

#include "engine/driver/host.h"
#include "foundation/localization/localization_manager.h"
#include "foundation/ui/smart_text.h"

namespace {

// Every view file of the game can be made as it is written: all elements, attributes, sprites and texts exist, and all
// parts and methods of their classes are found.
TEST(ViewFiles, LoadAndBind) {
    engine::Host host({.headless = true, .graphics = false});
    const engine::Task<> texts = foundation::LocalizationManager::Initialize();
    while (!texts.IsDone()) host.RunFrame();
    foundation::ConnectLabels();
    const auto names = host.Views().Names();
    EXPECT_FALSE(names.empty());
    for (const std::string& name : names) {
        try {
            host.Views().Create(name, host.Ui().Root()).Destroy();
            host.RunFrame();
        } catch (const std::exception& error) {
            ADD_FAILURE() << error.what();
        }
    }
}

}  // namespace
