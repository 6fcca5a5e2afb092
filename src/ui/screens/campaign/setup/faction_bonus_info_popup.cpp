/*
 * Fills a popup that explains which team mixes earn a bonus and how strongly one faction hits
 * another. The controller takes the figures from the hero config and works out the team's bonus
 * type once, then hands it both to the view of the team itself and to the rows, where the matching
 * one is highlighted. The views keep no copy of these figures, so another team needs another call
 * of the controller's Setup.
 */
#include "ui/screens/campaign/setup/faction_bonus_info_popup.h"

#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/heroes/hero/factions.h"
#include "metagame/heroes/hero/metagame_hero_config.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/colors.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(TeamBonusRow, Widget, teamBonusText, teamArrow, teamBackground, exampleImages)
ELEMENT(FactionBonusInfoPopupView, CanvasView, teamBonusView, teamRows, factionImages, factionArrows, factionBonusText)
SCREEN(FactionBonusInfoPopupViewController, "FactionBonusInfoPopupView")

void TeamBonusRow::Setup(const std::vector<std::string_view>& example, int attack, int defence, bool isEarned) {
    // Images beyond the example turn neutral and fade: with five images and three fires, the last
    // two are drawn at 0.2.
    for (std::size_t i = 0; i < exampleImages.size(); ++i) {
        exampleImages[i]->SetSprite(GetFactionAssetKey(i < example.size() ? example[i] : "neutral"));
        exampleImages[i]->Image().SetAlpha(i < example.size() ? 1 : 0.2f);
    }
    teamBonusText->SetText(foundation::Localize("team_bonus_type_message", attack, defence));
    teamArrow->SetColor(ThemeColor(isEarned ? "good" : "tan"));
    teamBackground->SetSpriteKey(isEarned ? "cardGold" : "card");
}

void FactionBonusInfoPopupView::SetupTeamPanel(metagame::TeamBonusType bonusType, const std::vector<int>& teamBonusAtk,
                                               const std::vector<int>& teamBonusDef) {
    // By TeamBonusType.
    const std::vector<std::string_view> examples[] = {{"fire", "fire", "fire"},
                                                      {"fire", "fire", "fire", "ice", "ice"},
                                                      {"fire", "fire", "fire", "fire"},
                                                      {"fire", "fire", "fire", "fire", "fire"}};
    // A row needs an example and both values. With four examples, three attack values and four
    // defence values, three rows show and the others are hidden.
    const std::size_t known = std::min({std::size(examples), teamBonusAtk.size(), teamBonusDef.size()});
    for (std::size_t i = 0; i < teamRows.size(); ++i) {
        teamRows[i]->SetVisible(i < known);
        if (i >= known) continue;
        // The row's index doubles as the enum's value, so the examples and both config lists have
        // to keep the order of TeamBonusType.
        teamRows[i]->Setup(examples[i], teamBonusAtk[i], teamBonusDef[i],
                           static_cast<metagame::TeamBonusType>(i) == bonusType);
    }
}

void FactionBonusInfoPopupView::SetupFactionPanel(int factionBonusDealt, int factionBonusResist) {
    factionBonusText->SetText(foundation::Localize("faction_bonus_message1", factionBonusDealt, factionBonusResist));
    // The index advances only in the second call, so image and arrow belong to the same faction;
    // too few of either makes at() throw.
    for (std::size_t i = 0; const std::string_view faction : metagame::Factions::FactionList) {
        factionImages.at(i)->SetSprite(GetFactionAssetKey(faction));
        factionArrows.at(i++)->SetColor(Colors::Faction::GetColor(faction));
    }
}

void FactionBonusInfoPopupViewController::Setup(bool isVisitor, const std::vector<std::string>& teamFactions) {
    const metagame::MetagameHeroConfig& config = Provider().ConfigCache().HeroConfig();
    const metagame::TeamBonusType bonusType = config.GetTeamBonusType(teamFactions);
    view_->teamBonusView->Setup(isVisitor, teamFactions, bonusType);
    view_->SetupTeamPanel(bonusType, config.Factions.TeamBonusAtk, config.Factions.TeamBonusDef);
    // One pair of the circle stands for all.
    const auto damagePercent = [&config](std::string_view attacker, std::string_view target) {
        return config.GetFactionAffinity(attacker).at(static_cast<std::size_t>(config.GetFactionFromString(target)));
    };
    // The same pair is read in both directions: what fire deals to nature, then what nature deals
    // to fire.
    view_->SetupFactionPanel(damagePercent("fire", "nature"), damagePercent("nature", "fire"));
}

}  // namespace ui
