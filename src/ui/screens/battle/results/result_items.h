#pragma once

#include <string_view>
#include <vector>

#include "engine/motion/figure.h"
#include "foundation/ui/smart_text.h"
#include "metagame/heroes/hero/hero.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/buttons/basic_button.h"
#include "ui/components/club/club_badge.h"
#include "ui/components/items/item_view.h"
#include "ui/screens/battle/results/battle_results.h"

namespace ui {

// A hero on the results' stage, with what it has dealt.
class SummaryHeroInfoView final : public Widget {
public:
    Ref<Node> body, mvpMark, borderImage;
    Ref<Figure> figure;
    Ref<AssetSpriteHandler> factionImage;
    Ref<foundation::SmartText> heroNameLabel, totalDamageLabel, heroLevelLabel;

    void SetupHero(const ResultHero& hero, bool isMVP, bool hasWon);
};

// All of the results. A tap on what is no button itself continues, but no swipe: whoever has just led a runner may still
// be at it.
class ResultsArea final : public BasicButton {
public:
    void OnPointerClick(const PointerEvent& event) override;
};

// A mission that the battle has advanced.
class GameplayResultsQuestProgressItem final : public Widget {
public:
    Ref<Node> checkmarkImage;
    Ref<foundation::SmartText> missionNameText, missionProgressText;

    void Setup(const metagame::QuestTracker::QuestTrackInfo& mission);
};

// One of the two clubs of a duel; where the duel counts for a ranking, with its score.
class GameplayResultClubInfo final : public Widget {
public:
    Ref<ClubBadge> badge;
    Ref<Label> clubName, scoreText;
    Ref<Node> scoreContainer;
    Ref<AssetSpriteHandler> scoreIconImage;

    void Setup(const battle::MatchClub& club);
    void ShowScore(std::string_view leaderboardKey, std::int64_t score, std::int64_t delta);
};

// One side of one battle of a row.
class GameplayResultMatchTeamInfo final : public Widget {
public:
    Ref<Node> winHeader, loseHeader;
    Ref<Label> teamNameText;
    std::vector<Ref<ItemView>> heroItemViews;

    void Setup(bool isWinner, std::string_view teamName, metagame::HeroList heroes);
};

// One battle of a row.
class GameplayResultMatchInfo final : public Widget {
public:
    Ref<foundation::SmartText> matchText, scoreText;
    Ref<GameplayResultMatchTeamInfo> homeTeamInfo, visitorTeamInfo;

    void Setup(int matchNumber, bool isHomeWinner, std::string_view homeTeamName, std::string_view visitorTeamName,
               const metagame::HeroList& homeHeroes, const metagame::HeroList& visitorHeroes);
};

}  // namespace ui
