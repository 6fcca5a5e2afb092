/*
 * Declares the goals popup with its rows, its view and its controller. A row is drawn in two
 * steps, ShowGoal for what the goal is and ShowState for how far it has got, and the controller
 * calls both whenever it fills a row. The controller keeps the config and the fetched progress as
 * members, because rows are filled repeatedly while the list is in use.
 */
#pragma once

#include "foundation/ui/smart_text.h"
#include "metagame/social/leaderboard/leaderboard_goal.h"
#include "metagame/social/leaderboard/metagame_leaderboard_goal_config.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/club/club_badge.h"
#include "ui/components/items/item_view.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/competition/shared/fetched_list.h"

namespace ui {

class LeaderboardGoalPopupItem final : public Widget, public ListRow {
public:
    // Incomplete is a goal nobody has reached, Collect one that is reached with the player's
    // reward unclaimed, and Claimed one whose reward the player has taken.
    enum class State { Incomplete, Collect, Claimed };

    Ref<Picture> card, goalBackground, emptyClubBadgeImage;
    Ref<AssetSpriteHandler> factionImage;
    Ref<foundation::SmartText> goalTitleText, goalScoreText, clubNameText, achievedAtText, claimedText;
    Ref<ClubBadge> clubBadge;
    Ref<ItemView> itemView;
    Ref<CanvasGroup> rewardCanvasGroup;
    Ref<SmartButton> searchButton, collectButton;

    void ShowGoal(std::string_view leaderboardKey, std::int32_t points);
    // Without an occupant the slot is empty.
    void ShowState(State state, const metagame::LeaderboardGoalPlayerInfo* occupant);
};

class LeaderboardGoalPopupView final : public CanvasView {
public:
    Ref<foundation::SmartText> headerText, subHeaderText;
    Ref<AssetSpriteHandler> factionIcon;
    Ref<FetchedList> goals;
};

// The goals of a ranking. Whoever reaches one first opens its reward for everybody.
class LeaderboardGoalPopupViewController final : public ViewControllerOf<LeaderboardGoalPopupView> {
public:
    using ViewControllerOf::ViewControllerOf;

    // Call before presenting: the request and the analytics events all use the key stored here.
    void Setup(std::string leaderboardKey);

private:
    void PresentImplementation() override;
    void DismissImplementation() override;
    Task<> Refresh();
    void Fill(LeaderboardGoalPopupItem& item, int index);
    void Collect(int index);
    Task<> ShowTopPlayers(int index);
    void UpdateNotificationBadgeCache();

    std::string key_;
    // A copy taken in Setup, so rows don't depend on the config cache afterwards.
    metagame::MetagameLeaderboardGoalConfig::LeaderboardGoalItem config_;
    metagame::LeaderboardGoal goal_;
    metagame::PlayerLeaderboardGoal playerGoal_;
    // The number of goals listed, 0 until Setup has found a config.
    int rows_ = 0;
};

// Whether the ranking's dot is lit.
bool HasGoalToCollect(const metagame::MetagameProvider& provider, std::string_view leaderboardKey);

}  // namespace ui
