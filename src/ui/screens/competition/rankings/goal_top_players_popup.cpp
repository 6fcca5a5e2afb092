/*
 * Fetches the players who reached one goal of a leaderboard and lists them with rank, badge and
 * the time of the achievement. Setup only stores what to ask for; Refresh sends the request when
 * the popup is presented and closes the popup if the answer doesn't come.
 */
#include "ui/screens/competition/rankings/goal_top_players_popup.h"

#include "foundation/localization/culture.h"
#include "foundation/time/safe_clock.h"
#include "metagame/social/leaderboard/metagame_leaderboard_client.h"
#include "ui/components/club/player_row.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(LeaderboardGoalTopPlayersPopupView, CanvasView, players)
SCREEN(LeaderboardGoalTopPlayersPopupViewController, "LeaderboardGoalTopPlayersPopupView")

void LeaderboardGoalTopPlayersPopupViewController::Setup(int goalIndex, std::string leaderboardKey) {
    goalIndex_ = goalIndex;
    key_ = std::move(leaderboardKey);
}

Task<> LeaderboardGoalTopPlayersPopupViewController::Refresh() {
    const Reply<std::vector<metagame::LeaderboardGoalPlayerInfo>> reply;
    Provider().LeaderboardClient().GetLeaderboardGoalTopPlayers(key_, goalIndex_, reply.Success(), reply.Failure());
    // The wait is tied to the popup's dismissal token, and the list's state view shows the loading
    // meanwhile.
    const auto fetching = WithFeedback(WithToken(reply.Task(), DismissCancellationToken()), false,
                                       LoadingFeedback(*view_->players->state));
    const auto answer = co_await fetching;
    if (!answer) co_return Close();
    // The lambda owns a copy of the players because rows can be filled after this coroutine has
    // finished.
    view_->players->Show<PlayerRow>(answer.Data.size(), [players = answer.Data](PlayerRow& row, int index) {
        const auto& player = players.at(static_cast<std::size_t>(index));
        const foundation::DateTime time = foundation::SafeClock::GetDateTime(player.UnixAchievedAt);
        // The rank is the place in the reply, index 0 being rank 1, so the order received is the
        // order shown.
        row.Show({.Name = player.Username,
                  .BadgeMask = player.ClubBadgeMask,
                  .Detail = "UTC:" + foundation::Culture::OfGame().ToText(time, foundation::DateStyle::General),
                  .Rank = index + 1});
    });
}

}  // namespace ui
