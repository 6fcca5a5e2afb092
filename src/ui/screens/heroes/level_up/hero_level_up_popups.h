#pragma once

#include <optional>

#include "metagame/heroes/hero/hero.h"
#include "ui/components/amounts/cost_info.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/heroes/asset_hero_ui_handler.h"
#include "ui/components/items/skill_button.h"
#include "ui/framework/root/celebration.h"
#include "ui/framework/view_controller.h"

namespace ui {

// What a level costs, against what the player has. Currencies that it doesn't take are left out.
class HeroLevelUpCostsInfo final : public Widget {
public:
    Ref<CostBarView> costBar;

    void SetupCurrencies(const metagame::Hero& hero, Controller& screen);
};

// A skill before and after a level; hidden when none changes.
class SkillChangeView final : public Widget {
public:
    Ref<foundation::SmartText> skillHeaderText;
    Ref<SkillButton> skillButton1, skillButton2;
    Ref<Node> skillArrow;

    void Setup(const std::optional<metagame::MetagameSkill>& skill, TipRegister& tips);
};

class HeroLevelUpConfirmPopupView final : public CanvasView {
public:
    Ref<AssetHeroDetailsUIHandler> hero3d;
    Ref<foundation::SmartText> levelLabel, powerLabel;
    Ref<SkillChangeView> skillChange;
    Ref<HeroLevelUpCostsInfo> costsInfo;
    Ref<Button> confirmButton;
};

// Asks before a level that takes dust.
class HeroLevelUpConfirmPopupViewController final : public ViewControllerOf<HeroLevelUpConfirmPopupView> {
public:
    HeroLevelUpConfirmPopupViewController(HeroLevelUpConfirmPopupView& view, UIContext& context);
    void Setup(const metagame::Hero& hero, const metagame::Hero& raised);
};

// One figure, before and after.
class StatChangeRow final : public Widget {
public:
    Ref<foundation::SmartText> oldValue, newValue;

    void Show(std::int64_t before, std::int64_t after);
};

class HeroLevelUpStatsPopupView final : public CanvasView {
public:
    Ref<AssetHeroDetailsUIHandler> hero3d;
    Ref<StatChangeRow> power, level, attack, defense;
    Ref<SkillChangeView> skillChange;
};

// What such a level has brought.
class HeroLevelUpStatsPopupViewController final : public ViewControllerOf<HeroLevelUpStatsPopupView>,
                                                  public ICelebration {
public:
    using ViewControllerOf::ViewControllerOf;
    void Setup(const metagame::Hero& hero, const metagame::Hero& raised);
};

}  // namespace ui
