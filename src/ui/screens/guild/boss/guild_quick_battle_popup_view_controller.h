#pragma once

#include "engine/motion/figure.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/guild/boss/guild_boss.h"

namespace ui {

struct BattleResults;

class GuildQuickBattlePopupView final : public CanvasView {
public:
    Ref<Figure> bossFigure;
    Ref<Label> previousDamageText, previousRewardsText;
    Ref<SmartButton> confirmButton;
};

// Has the server repeat the player's last fight for every try that is left, and shows what that has brought.
class GuildQuickBattlePopupViewController final : public ViewControllerOf<GuildQuickBattlePopupView> {
public:
    GuildQuickBattlePopupViewController(GuildQuickBattlePopupView& view, UIContext& context);

    void Setup(const GuildBoss& boss);

private:
    void Draw();
    Task<> OnConfirmClicked();
    // Of a battle that nobody has played.
    BattleResults MakeResults(std::int64_t damage, std::vector<metagame::Reward> rewards) const;

    GuildBoss boss_;
};

}  // namespace ui
