#pragma once

#include "ui/screens/campaign/setup/match_setup_view_controller.h"

namespace ui {

// The match setup of the arena and the legends, which also shows the other player's teams.
class PvpMatchSetupViewController final : public MatchSetupViewController {
public:
    using MatchSetupViewController::MatchSetupViewController;

private:
    void SetCurrentMatchInfo(int matchIndex) override;
    metagame::HeroList GetTeam(bool isVisitor) const override;
    void RefreshVisitorHeroes();
};

}  // namespace ui
