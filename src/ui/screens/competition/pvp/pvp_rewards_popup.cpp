/*
 * Fills the rewards popup from a ladder passed to Setup: the player's position, the daily and
 * season rewards, and a countdown to the next daily reward that starts itself again.
 */
#include "ui/screens/competition/pvp/pvp_rewards_popup.h"

#include "ui/framework/screen.h"

namespace ui {

ELEMENT(PvPArenaRewardsPopupView, CanvasView, receiveDailyRewardsInText, rankText, dailyRewardsItemList,
        seasonRewardsItemList)
SCREEN(PvPArenaRewardsPopupViewController, "PvPArenaRewardsPopupView")

void PvPArenaRewardsPopupViewController::Setup(const metagame::PvPArenaLeaderboard& ladder) {
    view_->rankText->SetText(foundation::Localize(ladder.CurrentPlayer.GetPositionText()));
    view_->dailyRewardsItemList->Show(ladder.DailyRewards, Context());
    view_->seasonRewardsItemList->Show(ladder.SeasonRewards, Context());
    CountDownTo(ladder.UnixDailyRewardAt);
}

// Each run that ends starts the next one a day after the previous target, not after the current
// time, so the hour of the reward doesn't drift.
void PvPArenaRewardsPopupViewController::CountDownTo(std::int64_t reward) {
    view_->receiveDailyRewardsInText->Run(Provider().SafeClock(), reward,
                                          Guard([this, reward] { CountDownTo(reward + foundation::SecondsPerDay); }));
}

}  // namespace ui
