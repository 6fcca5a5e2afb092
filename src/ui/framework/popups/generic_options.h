#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/ui/picture.h"
#include "foundation/ui/smart_text.h"
#include "ui/framework/view_controller.h"

namespace engine {
class Grid;
}

namespace ui {

class SmartButton;

class GenericOptionsView final : public CanvasView {
public:
    Ref<foundation::SmartText> headerLabel;
    Ref<Picture> banner;
    Ref<Grid> container;
    Ref<SmartButton> buttonTemplate;

    // One option in a row, for long texts.
    void SetLongMode();
    // A picture above the options.
    void ShowBanner(std::string_view spriteKey);
};

// One of several texts to choose.
class GenericOptionsViewController final : public ViewControllerOf<GenericOptionsView> {
public:
    using ViewControllerOf::ViewControllerOf;

    // Choosing closes nothing by itself.
    void Setup(std::string_view header, const std::vector<std::string>& options, std::function<void(int)> optionClicked,
               int selected);
};

}  // namespace ui
