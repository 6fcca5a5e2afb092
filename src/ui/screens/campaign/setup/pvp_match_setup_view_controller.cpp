/*
 * Adds the opponent's side to the match setup by overriding two methods of the base screen.
 * Whenever a deck is selected, the visitor's line-up and bonus are drawn anew for that match.
 */
#include "ui/screens/campaign/setup/pvp_match_setup_view_controller.h"

#include "ui/components/heroes/hero_slots_helper.h"
#include "ui/framework/screen.h"
#include "ui/screens/campaign/setup/match_setup_rules.h"

namespace ui {

SCREEN(PvpMatchSetupViewController, "PvpMatchSetupView")

void PvpMatchSetupViewController::SetCurrentMatchInfo(int matchIndex) {
    // The base goes first, as it selects the match that RefreshVisitorHeroes then reads.
    MatchSetupViewController::SetCurrentMatchInfo(matchIndex);
    RefreshVisitorHeroes();
}

metagame::HeroList PvpMatchSetupViewController::GetTeam(bool isVisitor) const {
    // Player decks were put in the pitch's order when they were loaded; opponents are stored as
    // they came and are converted here.
    return isVisitor ? HeroSlotsHelper::ToViewOrder(CurrentMatchInfo().OpponentHeroes)
                     : CurrentMatchInfo().PlayerHeroes;
}

void PvpMatchSetupViewController::RefreshVisitorHeroes() {
    view_->SetVisitorTeam(CurrentMatchInfo().OpponentHeroes);
    const std::vector<std::string> factions = GetTeamFactions(GetTeam(true));
    view_->SetVisitorTeamBonus(true, factions, GetTeamBonusType(factions));
}

}  // namespace ui
