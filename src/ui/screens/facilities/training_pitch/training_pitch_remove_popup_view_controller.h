#pragma once

#include "foundation/ui/smart_text.h"
#include "metagame/heroes/hero/hero.h"
#include "ui/components/items/item_view.h"
#include "ui/framework/view_controller.h"

namespace ui {

class TrainingPitchRemovePopupView final : public CanvasView {
public:
    Ref<ItemView> leftHeroButton, rightHeroButton;
    Ref<foundation::SmartText> leftHeroLevelText, rightHeroLevelText;
    Ref<Button> confirmButton;
};

// Shows the level that a hero would fall back to, and answers whether it shall leave the pitch.
class TrainingPitchRemovePopupViewController final : public ViewControllerOf<TrainingPitchRemovePopupView> {
public:
    TrainingPitchRemovePopupViewController(TrainingPitchRemovePopupView& view, UIContext& context);

    void Setup(const metagame::HeroPtr& hero);
};

}  // namespace ui
