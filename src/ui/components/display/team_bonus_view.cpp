/*
 * Works out which heroes count for a team's bonus and lights one lamp for each. The first Setup
 * takes raw factions, passes them through GetTeamBonusFactions and hands the result to the second,
 * which only paints.
 */
#include "ui/components/display/team_bonus_view.h"

#include <algorithm>

#include "engine/views/element.h"
#include "metagame/heroes/hero/factions.h"
#include "metagame/heroes/hero/metagame_hero_config.h"
#include "ui/components/colors.h"

namespace ui {

using namespace engine;

std::vector<TeamBonusFaction> GetTeamBonusFactions(const std::vector<std::string>& teamFactions,
                                                   metagame::TeamBonusType teamBonusType) {
    using metagame::TeamBonusType;
    // Other factions weigh 0 here, so they can't beat a common one. In a tie the earlier place
    // wins: two of A, then two of B, gives A. For an empty team this is the end iterator, which
    // the loop below then never reads.
    const auto most = std::ranges::max_element(teamFactions, {}, [&](const std::string& faction) {
        return metagame::Factions::IsCommonFaction(faction) ? std::ranges::count(teamFactions, faction) : 0;
    });
    const bool allCount = teamBonusType == TeamBonusType::Team_3_2 || teamBonusType == TeamBonusType::Team_5;
    std::vector<TeamBonusFaction> factions;
    for (const std::string& faction : teamFactions) {
        const bool counts = allCount || faction == *most || metagame::Factions::IsLightDarkFaction(faction);
        // A free place stays dark even when all count.
        factions.push_back({faction, counts && !faction.empty() && teamBonusType != TeamBonusType::Disabled});
    }
    return factions;
}

void TeamBonusView::Setup(bool inverted, const std::vector<std::string>& teamFactions,
                          metagame::TeamBonusType teamBonusType) {
    content->SetScale({1, inverted ? -1.0f : 1.0f, 1});
    Setup(GetTeamBonusFactions(teamFactions, teamBonusType));
}

void TeamBonusView::Setup(const std::vector<TeamBonusFaction>& factions) {
    std::size_t likeFirst = 0;
    for (std::size_t i = 0; i < units.size(); ++i) {
        const bool on = i < factions.size() && factions[i].TurnOn;
        units[i]->SetColor(on ? Colors::Faction::GetColor(factions[i].Faction)
                              : backgroundColor.WithAlpha(unitOffAlpha));
        // `on` is tested first, so factions[0] is read only when there is one.
        likeFirst += on && factions[i].Faction == factions[0].Faction;
    }
    // The centre is coloured only if all lamps are lit for one faction; four of five aren't
    // enough.
    centerPentagonImage->SetColor(likeFirst == units.size() ? units[0]->GetColor() : backgroundColor);
}

ELEMENT(TeamBonusView, Widget, content, centerPentagonImage, units, backgroundColor, unitOffAlpha)

}  // namespace ui
