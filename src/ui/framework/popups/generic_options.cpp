/*
 * Fills a popup with one button per option, each copied from the view's template, and passes the
 * index of a clicked one to the caller's callback. Setup only adds copies, so each call adds
 * another row of buttons.
 */
#include "ui/framework/popups/generic_options.h"

#include "engine/ui/layout_group.h"
#include "engine/views/views.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(GenericOptionsView, CanvasView, headerLabel, banner, container, buttonTemplate)
SCREEN(GenericOptionsViewController, "GenericOptionsView")

void GenericOptionsView::SetLongMode() {
    // Scales the present width, so call it once: 300 becomes 600, and a second call would make it
    // 1200.
    container->SetCellSize(container->CellSize() * Vec2{2, 1});
    container->SetColumns(1);
}

void GenericOptionsView::ShowBanner(std::string_view spriteKey) {
    banner->SetVisible(true);
    banner->SetSpriteKey(spriteKey);
}

void GenericOptionsViewController::Setup(std::string_view header, const std::vector<std::string>& options,
                                         std::function<void(int)> optionClicked, int selected) {
    view_->headerLabel->SetKey(header);
    for (int i = 0; i < std::ssize(options); ++i) {
        SmartButton& button = Views::Current().Copy(*view_->buttonTemplate);
        button.SetKey(options[static_cast<std::size_t>(i)]);
        // An index outside the list, such as -1, marks none.
        button.SetType(i == selected ? ButtonType::Primary : ButtonType::Secondary);
        if (i == selected) button.SetIconKey("iconCheck");
        if (optionClicked) OnClick(button, [optionClicked, i] { optionClicked(i); });
    }
}

}  // namespace ui
