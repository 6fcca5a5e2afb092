#pragma once

#include <string>
#include <vector>

#include "foundation/ui/smart_text.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/display/team_bonus_view.h"
#include "ui/framework/view_controller.h"

namespace ui {

// One kind of team bonus: a team that would earn it, and what it gives.
class TeamBonusRow final : public Widget {
public:
    Ref<foundation::SmartText> teamBonusText;
    Ref<Picture> teamArrow, teamBackground;
    std::vector<Ref<AssetSpriteHandler>> exampleImages;

    void Setup(const std::vector<std::string_view>& example, int attack, int defence, bool isEarned);
};

class FactionBonusInfoPopupView final : public CanvasView {
public:
    Ref<TeamBonusView> teamBonusView;
    std::vector<Ref<TeamBonusRow>> teamRows;
    // In the order of Factions::FactionList.
    std::vector<Ref<AssetSpriteHandler>> factionImages;
    std::vector<Ref<Picture>> factionArrows;
    Ref<foundation::SmartText> factionBonusText;

    void SetupTeamPanel(metagame::TeamBonusType bonusType, const std::vector<int>& teamBonusAtk,
                        const std::vector<int>& teamBonusDef);
    void SetupFactionPanel(int factionBonusDealt, int factionBonusResist);
};

// Explains what heroes of one faction give each other, and which faction beats which.
class FactionBonusInfoPopupViewController final : public ViewControllerOf<FactionBonusInfoPopupView> {
public:
    using ViewControllerOf::ViewControllerOf;

    void Setup(bool isVisitor, const std::vector<std::string>& teamFactions);
};

}  // namespace ui
