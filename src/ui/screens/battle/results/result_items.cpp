/*
 * Fills the widgets that make up the results: heroes, missions, clubs and the battles of a row.
 * Each Setup writes the given data straight into the child elements and keeps no copy in a field,
 * so a change needs another call. A battle's line passes its two sides on to the team widgets,
 * with the outcome turned round for the visitors.
 */
#include "ui/screens/battle/results/result_items.h"

#include "engine/views/element.h"
#include "foundation/localization/game_localization_extensions.h"
#include "metagame/social/leaderboard/leaderboards.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/colors.h"
#include "ui/screens/battle/view/ultimate_band.h"

namespace ui {

ELEMENT(SummaryHeroInfoView, Widget, body, mvpMark, borderImage, figure, factionImage, heroNameLabel, totalDamageLabel,
        heroLevelLabel)
ELEMENT(ResultsArea, BasicButton)
ELEMENT(GameplayResultsQuestProgressItem, Widget, checkmarkImage, missionNameText, missionProgressText)
ELEMENT(GameplayResultClubInfo, Widget, badge, clubName, scoreText, scoreContainer, scoreIconImage)
ELEMENT(GameplayResultMatchTeamInfo, Widget, winHeader, loseHeader, teamNameText, heroItemViews)
ELEMENT(GameplayResultMatchInfo, Widget, matchText, scoreText, homeTeamInfo, visitorTeamInfo)

void SummaryHeroInfoView::SetupHero(const ResultHero& hero, bool isMVP, bool hasWon) {
    figure->SetKey(GetHeroFigure(hero.AssetKey));
    figure->Player().Play(hasWon ? "victory" : "defeat");
    figure->SetColor(hasWon ? Color{1, 1, 1, 1} : ThemeColor("#B4B8DC"));
    const float size = isMVP ? 1 : 0.85f;
    // The scale goes to the figure's node, not to this widget's own: the MVP stands at full size,
    // the others at 85 percent.
    figure->Owner().SetScale({size, size, 1});
    mvpMark->SetActive(isMVP);
    borderImage->SetActive(isMVP);
    factionImage->SetSprite(GetFactionAssetKey(hero.Faction));
    heroNameLabel->SetText(foundation::ToLocalizedHeroName(hero.HeroKey));
    heroNameLabel->SetColor(isMVP ? ThemeColor("goldLight") : Color{1, 1, 1, 1});
    heroLevelLabel->SetKey("level_indicator", hero.Level);
    // More than eight digits don't fit under a hero.
    totalDamageLabel->SetText(hero.Damage < 100'000'000 ? foundation::Localize("results_damage", hero.Damage)
                                                        : foundation::ToLongNumber(hero.Damage, true));
    totalDamageLabel->SetColor(Colors::Faction::GetColor(hero.Faction));
}

// Measures the straight way from press to release, and exactly 80 still counts as a tap. A finger
// that slid 50 across and 50 down has moved about 71 and clicks; 60 and 60 make about 85 and are
// dropped.
void ResultsArea::OnPointerClick(const PointerEvent& event) {
    constexpr float wobble = 80;
    if ((event.position - event.pressPosition).Length() <= wobble) BasicButton::OnPointerClick(event);
}

void GameplayResultsQuestProgressItem::Setup(const metagame::QuestTracker::QuestTrackInfo& mission) {
    checkmarkImage->SetActive(mission.IsComplete);
    missionNameText->SetText(mission.LocalizedMissionName);
    missionProgressText->SetText(foundation::Localize("results_mission_progress", mission.Progress, mission.Milestone));
    for (const auto& text : {missionNameText, missionProgressText})
        text->SetColor(ThemeColor(mission.IsComplete ? "good" : "ink"));
}

void GameplayResultClubInfo::Setup(const battle::MatchClub& club) {
    badge->Setup(club.BadgeId);
    clubName->SetPlayerText(club.Name.value_or(""));
    // A score is hidden until ShowScore turns it on, so ShowScore has to come after Setup.
    scoreContainer->SetActive(false);
}

void GameplayResultClubInfo::ShowScore(std::string_view leaderboardKey, std::int64_t score, std::int64_t delta) {
    scoreContainer->SetActive(true);
    scoreIconImage->SetSprite(metagame::Leaderboards::GetScoreIcon(leaderboardKey));
    scoreText->SetText(ToScoreLine(score, delta));
}

void GameplayResultMatchTeamInfo::Setup(bool isWinner, std::string_view teamName, metagame::HeroList heroes) {
    using enum ItemViewConfig;
    winHeader->SetActive(isWinner);
    loseHeader->SetActive(!isWinner);
    teamNameText->SetPlayerText(teamName);
    // Empty places go first, so the heroes close up: one, none, another fill the first two views.
    // The list was taken by value, which leaves the caller's deck whole.
    std::erase(heroes, nullptr);
    for (std::size_t i = 0; i < heroItemViews.size(); ++i) {
        // Views without a hero are hidden, and heroes beyond the last view aren't shown. The
        // losing side is drawn in grey.
        heroItemViews[i]->SetVisible(i < heroes.size());
        if (i < heroes.size())
            heroItemViews[i]->Setup(heroes[i], {}, {},
                                    ShowLevel | UseResonatedLevel | HideNewIcon | (isWinner ? None : IsGrayscale));
    }
}

// One flag settles both sides, so there is no draw here: the text and its colour speak for the
// home team, and the visitors get the opposite.
void GameplayResultMatchInfo::Setup(int matchNumber, bool isHomeWinner, std::string_view homeTeamName,
                                    std::string_view visitorTeamName, const metagame::HeroList& homeHeroes,
                                    const metagame::HeroList& visitorHeroes) {
    matchText->SetKey("battle_n", matchNumber);
    scoreText->SetKey(isHomeWinner ? "results_victory" : "results_defeat");
    scoreText->SetColor(ThemeColor(isHomeWinner ? "good" : "bad"));
    homeTeamInfo->Setup(isHomeWinner, homeTeamName, homeHeroes);
    visitorTeamInfo->Setup(!isHomeWinner, visitorTeamName, visitorHeroes);
}

}  // namespace ui
