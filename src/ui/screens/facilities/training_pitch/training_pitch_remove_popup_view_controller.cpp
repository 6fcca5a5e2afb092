/*
 * Shows one hero twice, with the present level on the left and the base level on the right, and
 * answers true when the player confirms.
 */
#include "ui/screens/facilities/training_pitch/training_pitch_remove_popup_view_controller.h"

#include "ui/framework/screen.h"

namespace ui {

ELEMENT(TrainingPitchRemovePopupView, CanvasView, leftHeroButton, rightHeroButton, leftHeroLevelText,
        rightHeroLevelText, confirmButton)
SCREEN(TrainingPitchRemovePopupViewController, "TrainingPitchRemovePopupView")

TrainingPitchRemovePopupViewController::TrainingPitchRemovePopupViewController(TrainingPitchRemovePopupView& view,
                                                                               UIContext& context)
    : ViewControllerOf(view, context) {
    OnClick(view.confirmButton, [this] { Answer(true); });
}

// Has to be called before the popup is shown, as the constructor fills in no hero. For a hero of
// base level 80 whom the pitch lifts to 120, the left side reads 120 and the right side 80.
void TrainingPitchRemovePopupViewController::Setup(const metagame::HeroPtr& hero) {
    view_->leftHeroButton->Setup(hero, {}, {}, ItemViewConfig::HideNewIcon);
    view_->rightHeroButton->Setup(hero, {}, {}, ItemViewConfig::HideNewIcon);
    view_->leftHeroLevelText->SetKey("level_indicator", hero->Level());
    view_->rightHeroLevelText->SetKey("level_indicator", hero->BaseLevel());
}

}  // namespace ui
