#pragma once

#include "engine/motion/figure.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/guild/boss/guild_boss.h"

namespace ui {

class GuildBossUnlockPopupView final : public CanvasView {
public:
    Ref<Figure> bossFigure;
    Ref<Label> descriptionText, unlockCostLabel;
    Ref<SmartButton> confirmButton, cancelButton;
};

// A leader spends the guild's activity points on a boss; others are told who can. It answers yes when the boss is open.
class GuildBossUnlockPopupViewController final : public ViewControllerOf<GuildBossUnlockPopupView> {
public:
    GuildBossUnlockPopupViewController(GuildBossUnlockPopupView& view, UIContext& context);

    void Setup(const GuildBoss& boss);

private:
    void Draw();
    Task<> OnConfirmClicked();

    GuildBoss boss_;
};

}  // namespace ui
