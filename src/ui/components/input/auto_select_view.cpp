#include "ui/components/input/auto_select_view.h"

#include "engine/views/element.h"

namespace ui {

using namespace engine;

void AutoSelectView::Switch(bool on, bool notify) {
    const bool changes = on != IsCooldownActive();
    button->SetSelected(on);
    cooldownContainer->SetActive(on);
    cooldown_ = {};
    ShowFill(0);
    if (on) {
        cooldown_ = Animate<float>(*this, 0, 1, cooldownDuration_, [this](float progress) { ShowFill(progress); })
                        .Ease(Ease::Linear)
                        .Unscaled()
                        .OnComplete([this] {
                            if (OnCooldownFinished) OnCooldownFinished();
                        });
    }
    if (changes && notify && OnAutoSelectValueChanged) OnAutoSelectValueChanged(on);
}

void AutoSelectView::OnDisabled() {
    // When the view is being destroyed its parts may have gone before it.
    if (button && cooldownContainer && fillImage) StopSelectCooldown(false);
}

// It grows from the middle outwards.
void AutoSelectView::ShowFill(float progress) {
    fillImage->SetAnchors({(1 - progress) / 2, 0}, {(1 + progress) / 2, 1});
}

ELEMENT(AutoSelectView, Widget, button, cooldownContainer, fillImage, SetCooldownDuration, OnButton)

}  // namespace ui
