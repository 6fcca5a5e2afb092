/*
 * Shows a button's cooldown as an overlay that empties, followed by a short stretch of the button.
 * The overlay's visibility is itself the cooldown state that InCooldown reads.
 */
#include "ui/screens/battle/view/gameplay_tab_button.h"

#include "battle/presentation/match/time_manager.h"
#include "engine/motion/node_tweens.h"
#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"

namespace ui {

ELEMENT(GameplayTabButton, Widget, tabButton, cooldownImage)

void GameplayTabButton::DoCooldownAnimation(float duration, std::function<void()> onComplete) {
    if (InCooldown()) return;
    cooldownImage->SetVisible(true);
    cooldownImage->SetFillAmount(1);
    Sequence cooldown(*this);
    // The steps run one after another, so the button rests 0.2 longer than the duration, and
    // onComplete comes after the stretch. The overlay is hidden first, which lets onComplete start
    // the next cooldown.
    cooldown.Append(FillTo(*cooldownImage, 0, duration))
        .Append(ScaleTo(Owner(), Vec3(1, 1.2f, 1), 0.1f).Ease(Ease::OutSine))
        .Append(ScaleTo(Owner(), 1, 0.1f).Ease(Ease::InSine))
        .OnComplete([this, onComplete = std::move(onComplete)] {
            cooldownImage->SetVisible(false);
            if (onComplete) onComplete();
        });
    battle::TimeExtensions::PlayIndependentTimescale(cooldown, battle::TimeManager::TimeScale());
}

}  // namespace ui
