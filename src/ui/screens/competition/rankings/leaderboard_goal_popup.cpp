/*
 * Runs the popup with a ranking's goals: which are reached, by whom first, and which rewards the
 * player can still collect. Setup takes the fixed part from the config, Refresh fetches the shared
 * progress and the player's claims, and Fill combines both for each row. Collecting starts the
 * reward, then updates the notification badge and the rows at once, with a new Refresh if the
 * claim is refused. The badge is always written from the same goal data that the rows show, and
 * analytics reads it back from the badge cache.
 */
#include "ui/screens/competition/rankings/leaderboard_goal_popup.h"

#include "analytics/catalogue/analytics_wrapper.h"
#include "foundation/localization/culture.h"
#include "foundation/time/safe_clock.h"
#include "metagame/framework/badges/metagame_notification_badge_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/progression/stages/metagame_chapters_config.h"
#include "metagame/social/leaderboard/leaderboards.h"
#include "metagame/social/leaderboard/listed_goals.h"
#include "metagame/social/leaderboard/metagame_leaderboard_client.h"
#include "ui/components/theme_color.h"
#include "ui/framework/screen.h"
#include "ui/screens/competition/rankings/goal_rows.h"
#include "ui/screens/competition/rankings/goal_top_players_popup.h"
#include "ui/screens/competition/screens.h"

namespace ui {

ELEMENT(LeaderboardGoalPopupItem, Widget, card, goalBackground, emptyClubBadgeImage, factionImage, goalTitleText,
        goalScoreText, clubNameText, achievedAtText, claimedText, clubBadge, itemView, rewardCanvasGroup, searchButton,
        collectButton)
ELEMENT(LeaderboardGoalPopupView, CanvasView, headerText, subHeaderText, factionIcon, goals)
SCREEN(LeaderboardGoalPopupViewController, "LeaderboardGoalPopupView")

bool HasGoalToCollect(const metagame::MetagameProvider& provider, std::string_view leaderboardKey) {
    // Any state but Disabled counts as lit.
    return provider.NotificationBadgeCache().GetBadgeStatus(metagame::BadgeType::HasLeaderboardGoalToCollect,
                                                            leaderboardKey) !=
           metagame::NotificationBadgeState::Disabled;
}

void LeaderboardGoalPopupItem::ShowGoal(std::string_view leaderboardKey, std::int32_t points) {
    const std::string_view faction = metagame::Leaderboards::GetFaction(leaderboardKey);
    const bool isCampaign = leaderboardKey == metagame::Leaderboards::Campaign;
    // A faction decides the colour first; without one, the campaign is blue and what remains is
    // dark.
    goalBackground->SetColor(ThemeColor(!faction.empty() ? faction : isCampaign ? "blue" : "dark"));
    factionImage->SetVisible(!faction.empty());
    factionImage->SetSprite(metagame::Leaderboards::GetScoreIcon(leaderboardKey));
    std::string title =
        isCampaign ? foundation::Localize("chapter_label") : foundation::Localize("header_world_tower", "", "");
    // Strips trailing spaces. For "Tower  " the last other character is at 4, so erasing starts at
    // 5. If there are only spaces, npos + 1 wraps to 0 and the whole title goes.
    title.erase(title.find_last_not_of(' ') + 1);
    // Faction rankings show their icon instead of a title.
    goalTitleText->SetText(faction.empty() ? title : "");
    goalScoreText->SetText(foundation::ToLongNumber(points, true));
}

void LeaderboardGoalPopupItem::ShowState(State state, const metagame::LeaderboardGoalPlayerInfo* occupant) {
    card->SetSpriteKey(state == State::Collect ? "cardGold" : state == State::Claimed ? "card" : "cardDone");
    clubBadge->SetVisible(occupant);
    emptyClubBadgeImage->SetVisible(!occupant);
    // Both branches set the name and the date, since a reused row would otherwise keep those of
    // its previous occupant.
    if (occupant) {
        const foundation::DateTime date = foundation::SafeClock::GetDateTime(occupant->UnixAchievedAt);
        clubBadge->Setup(occupant->ClubBadgeMask);
        clubNameText->SetPlayerText(occupant->Username);
        achievedAtText->SetText(foundation::Culture::OfGame().ToText(date, foundation::DateStyle::Date));
    } else {
        clubNameText->SetKey("empty_slot");
        achievedAtText->SetText("");
    }
    // A reward that can be collected has no caption here, as the collect button is visible in that
    // state.
    claimedText->SetKey(state == State::Incomplete ? "incomplete" : state == State::Claimed ? "btn_claimed" : "");
    // The list of players can be opened for any goal reached, whether or not its reward has been
    // claimed.
    searchButton->SetVisible(state != State::Incomplete);
    collectButton->SetVisible(state == State::Collect);
    rewardCanvasGroup->SetAlpha(state == State::Claimed ? 0.4f : 1);
}

void LeaderboardGoalPopupViewController::Setup(std::string leaderboardKey) {
    namespace Boards = metagame::Leaderboards;
    key_ = std::move(leaderboardKey);
    const auto* config = Provider().ConfigCache().LeaderboardGoalConfig().GetLeaderboardGoal(key_);
    // Without a config for this key there is nothing to list, so the popup closes before the
    // headers are set.
    if (!config) return Close();
    config_ = *config;
    // Fixes the number of rows; the opening position and the badge are limited to the same number,
    // so a goal that isn't listed can't light the badge.
    rows_ = metagame::CountListedGoals(config_, Provider().ConfigCache().ChaptersConfig());
    view_->headerText->SetKey(Boards::GetTitleLocalizationKey(key_));
    view_->subHeaderText->SetKey(Boards::GetSubTitleLocalizationKey(key_));
    view_->factionIcon->SetVisible(!Boards::GetFaction(key_).empty());
    view_->factionIcon->SetSprite(Boards::GetScoreIcon(key_));
}

void LeaderboardGoalPopupViewController::PresentImplementation() {
    // Reads the badge before Refresh can change it, so the event reports what the player saw on
    // the way in.
    analytics::AnalyticsWrapper::OpenLeaderboardGoalPopupView(key_, HasGoalToCollect(Provider(), key_));
    Refresh().Forget();
}

void LeaderboardGoalPopupViewController::DismissImplementation() {
    // The badge is read anew, so rewards collected while the popup was open are taken into
    // account.
    analytics::AnalyticsWrapper::CloseLeaderboardGoalPopupView(key_, HasGoalToCollect(Provider(), key_));
}

Task<> LeaderboardGoalPopupViewController::Refresh() {
    const Reply<std::pair<metagame::LeaderboardGoal, metagame::PlayerLeaderboardGoal>> reply;
    Provider().LeaderboardClient().GetLeaderboardGoal(key_, reply.Success(), reply.Failure());
    const auto fetching = FetchOrClose(*this, *view_->goals->state, reply.Task(), "error_generic");
    const auto answer = co_await fetching;
    // Has to happen before Show, because Fill reads both members and not the answer.
    std::tie(goal_, playerGoal_) = answer;
    view_->goals->Show<LeaderboardGoalPopupItem>(
        static_cast<std::size_t>(rows_), [this](LeaderboardGoalPopupItem& item, int index) { Fill(item, index); });
    // For an empty list GetFirstGoalRow still returns 0, which would be no existing row, hence the
    // check.
    if (rows_ > 0) view_->goals->rows->JumpToIndex(GetFirstGoalRow(goal_, playerGoal_, rows_));
    UpdateNotificationBadgeCache();
}

void LeaderboardGoalPopupViewController::Fill(LeaderboardGoalPopupItem& item, int index) {
    using State = LeaderboardGoalPopupItem::State;
    const auto at = static_cast<std::size_t>(index);
    const bool isReached = goal_.HasAchievedGoalIndex(index);
    // at() throws if there are fewer point values than rows, so rows_ must not exceed the size of
    // GoalPoints.
    item.ShowGoal(key_, config_.GoalPoints.at(at));
    // Being reached is tested before being claimed. With goal 2 reached but not claimed the state
    // is Collect. The occupant is passed only if the reply has an entry for this index, and the
    // pointer into goal_ is needed just for the call.
    item.ShowState(!isReached                               ? State::Incomplete
                   : playerGoal_.HasClaimedGoalIndex(index) ? State::Claimed
                                                            : State::Collect,
                   isReached && at < goal_.PlayerInfos.size() ? &goal_.PlayerInfos[at] : nullptr);
    item.itemView->Show(config_.GoalReward, Context(), ItemViewConfig::HideNewIcon | ItemViewConfig::BigAmount);
    item.WhenClicked(*item.collectButton, [this, index] { Collect(index); });
    item.WhenClicked(*item.searchButton, [this, index] { ShowTopPlayers(index).Forget(); });
}

void LeaderboardGoalPopupViewController::Collect(int index) {
    // A refusal takes it back.
    const auto refused = Guard([this] { Refresh().Forget(); });
    // playerGoal_ is handed to the client along with the claim, and the code below goes on from it
    // without waiting for a reply. The guarded callback fetches the true state again if the claim
    // is refused.
    Rewards().Play(Provider().LeaderboardClient().CollectLeaderboardGoal(key_, index, playerGoal_, {}, refused));
    // Must precede the analytics call, which gets its flag from the badge cache written here.
    UpdateNotificationBadgeCache();
    analytics::AnalyticsWrapper::CollectLeaderboardReward(key_, index, HasGoalToCollect(Provider(), key_));
    view_->goals->rows->RecalculateData();
}

Task<> LeaderboardGoalPopupViewController::ShowTopPlayers(int index) {
    const auto popup =
        co_await CreateLeaderboardGoalTopPlayersPopupViewController(Factory(), DismissCancellationToken());
    // The popup needs its goal and key before it is presented, as presenting starts its request.
    popup->Setup(index, key_);
    co_await PresentStackPopup(popup);
}

// Called after each fetch and each collection, the two places where the waiting goals can change.
void LeaderboardGoalPopupViewController::UpdateNotificationBadgeCache() {
    Provider().NotificationBadgeCache().Custom().SetCanCollectLeaderboardGoalByKey(
        key_, FindWaitingGoal(goal_, playerGoal_, rows_).has_value());
}

}  // namespace ui
