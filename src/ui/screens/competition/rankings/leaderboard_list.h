#pragma once

#include "foundation/ui/smart_text.h"
#include "metagame/social/leaderboard/leaderboard.h"
#include "ui/components/club/club_badge.h"
#include "ui/components/club/player_row.h"
#include "ui/framework/view_controller_component.h"
#include "ui/screens/competition/shared/fetched_list.h"

namespace ui {

// A place in a ranking. On the ladders of PvP it also shows the points.
class LeaderboardItem final : public Widget, public ListRow {
public:
    Ref<PlayerRow> row;
    Ref<Picture> scoreBackground, pointsIcon;
    Ref<Label> pvpScoreText;
};

// A step of the podium.
class PodiumPlace final : public Widget {
public:
    Ref<CanvasGroup> occupant;
    Ref<ClubBadge> clubBadge;
    Ref<Label> clubNameText, scoreText;
};

class Podium final : public Widget {
public:
    std::vector<Ref<PodiumPlace>> places;  // the winner's first
};

class LeaderboardPartialView final : public Widget {
public:
    Ref<FetchedList> players;
    Ref<LeaderboardItem> currentPlayerLeaderboardItem;
};

// Draws a ranking: its first three on the podium, all in the list, and the player's own place below. A tap on somebody
// opens their profile.
class LeaderboardPartialViewController final : public ViewControllerComponent {
public:
    struct Options {
        std::string LeaderboardKey;
        std::string DeckKey;          // which team the profiles show
        std::string PointsIcon = {};  // only ladders have points
    };

    LeaderboardPartialViewController(LeaderboardPartialView& view, Podium& podium, Options options);

    // For a screen that has the ranking from elsewhere.
    void SetLeaderboard(metagame::Leaderboard leaderboard);
    void HideLeaderboard();
    StateView& State() const { return *view_->players->state; }
    // The screen closes when that fails.
    Task<> RefreshLeaderboard();

private:
    std::string ScoreText(const metagame::LeaderboardPlayer& player) const;
    void Fill(LeaderboardItem& item, const metagame::LeaderboardPlayer& player);
    void FillPodium();

    Ref<LeaderboardPartialView> view_;
    Ref<Podium> podium_;
    Options options_;
    metagame::Leaderboard leaderboard_;
};

}  // namespace ui
