/*
 * Draws a leaderboard in three places at once: the podium, the full list and the player's own row.
 * RefreshLeaderboard hides everything, fetches and passes the result to SetLeaderboard, which a
 * screen can also call with data it already has. The leaderboard is kept as a member because rows
 * are filled from it on demand. A non-empty PointsIcon in the options marks a ladder, and rows and
 * podium then show points as well as, or in place of, the usual score.
 */
#include "ui/screens/competition/rankings/leaderboard_list.h"

#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/social/leaderboard/leaderboards.h"
#include "metagame/social/leaderboard/metagame_leaderboard_client.h"
#include "ui/components/theme_color.h"
#include "ui/framework/screen.h"
#include "ui/screens/competition/rankings/score_text.h"
#include "ui/screens/social/profile/open_profile.h"

namespace ui {

ELEMENT(LeaderboardItem, Widget, row, scoreBackground, pointsIcon, pvpScoreText)
ELEMENT(PodiumPlace, Widget, occupant, clubBadge, clubNameText, scoreText)
ELEMENT(Podium, Widget, places)
ELEMENT(LeaderboardPartialView, Widget, players, currentPlayerLeaderboardItem)

LeaderboardPartialViewController::LeaderboardPartialViewController(LeaderboardPartialView& view, Podium& podium,
                                                                   Options options)
    : view_(&view), podium_(&podium), options_(std::move(options)) {
    // Starts out hidden, so the view's own placeholder content doesn't show before there is data.
    HideLeaderboard();
}

Task<> LeaderboardPartialViewController::RefreshLeaderboard() {
    // Clears the earlier ranking first, so it isn't visible while the new one loads.
    HideLeaderboard();
    const Reply<metagame::Leaderboard> reply;
    Provider().LeaderboardClient().GetLeaderboard(options_.LeaderboardKey, reply.Success(), reply.Failure());
    const auto fetching = FetchOrClose(*this, State(), reply.Task(), "error_loading_leaderboard");
    metagame::Leaderboard leaderboard = co_await fetching;
    SetLeaderboard(std::move(leaderboard));
}

void LeaderboardPartialViewController::HideLeaderboard() {
    view_->players->Hide();
    view_->currentPlayerLeaderboardItem->SetVisible(false);
    // Only the occupant's owner is switched off; the place itself is left as it is.
    for (const auto& place : podium_->places) place->occupant->Owner().SetActive(false);
}

void LeaderboardPartialViewController::SetLeaderboard(metagame::Leaderboard leaderboard) {
    // Must come first: Fill compares each player with leaderboard_.CurrentPlayer, and the row
    // callback reads leaderboard_.Players.
    leaderboard_ = std::move(leaderboard);
    view_->currentPlayerLeaderboardItem->SetVisible(true);
    Fill(*view_->currentPlayerLeaderboardItem, leaderboard_.CurrentPlayer);
    view_->players->Show<LeaderboardItem>(leaderboard_.Players.size(), [this](LeaderboardItem& item, int index) {
        const auto& player = leaderboard_.Players.at(static_cast<std::size_t>(index));
        Fill(item, player);
        // The handler captures the id by itself, so a tap opens the profile of the player the row
        // was filled with.
        item.WhenClicked(*item.row,
                         [this, id = player.PlayerId] { OpenProfile(*this, id, options_.DeckKey).Forget(); });
    });
    FillPodium();
}

std::string LeaderboardPartialViewController::ScoreText(const metagame::LeaderboardPlayer& player) const {
    return GetScoreText(options_.LeaderboardKey, player, Provider().ConfigCache().StagesConfig());
}

void LeaderboardPartialViewController::Fill(LeaderboardItem& item, const metagame::LeaderboardPlayer& player) {
    const bool isLadder = !options_.PointsIcon.empty();
    item.row->Show({.Id = player.PlayerId,
                    .Name = player.Username,
                    .BadgeMask = player.ClubBadgeMask,
                    .Detail = player.HasPosition() ? "" : foundation::Localize("not_ranked"),
                    .Rank = player.Position,
                    .Value = ScoreText(player),
                    .ValueIcon = std::string(metagame::Leaderboards::GetItemScoreIcon(options_.LeaderboardKey)),
                    .IsSelf = player.PlayerId == leaderboard_.CurrentPlayer.PlayerId});
    item.scoreBackground->SetVisible(isLadder);
    // The rest belongs to the ladder's points, whose background has just been hidden for other
    // rankings.
    if (!isLadder) return;
    item.row->valueIcon->Image().SetColor(ThemeColor("power"));
    item.pointsIcon->SetSpriteKey(options_.PointsIcon);
    // On a ladder the points stand here, while the row's own value still holds the result of
    // ScoreText.
    item.pvpScoreText->SetText(std::to_string(player.Score));
    TipRegister().AddMessageTip("arena_ladder_points_description", *item.scoreBackground, TipPosition::Top, 20);
}

void LeaderboardPartialViewController::FillPodium() {
    // Stops at the shorter of the two lists: with three places and two players, indices 0 and 1
    // are filled and the third place isn't touched, staying hidden after HideLeaderboard.
    for (std::size_t i = 0; i < std::min(podium_->places.size(), leaderboard_.Players.size()); ++i) {
        const PodiumPlace& place = *podium_->places[i];
        const metagame::LeaderboardPlayer& player = leaderboard_.Players[i];
        place.clubBadge->Setup(player.ClubBadgeMask);
        place.clubNameText->SetPlayerText(player.Username);
        // A podium place has room for one number, so a ladder shows the points there instead of
        // the score text.
        place.scoreText->SetText(options_.PointsIcon.empty() ? ScoreText(player) : std::to_string(player.Score));
        place.occupant->Owner().SetActive(true);
        FetchedList::FadeIn(*place.occupant);
    }
}

}  // namespace ui
