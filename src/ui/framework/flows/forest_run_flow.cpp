/*
 * Turns the star steps of the config into rows, hands them to a popup and presents it, all under
 * the flow's lock.
 */
#include "ui/framework/flows/forest_run_flow.h"

#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/progression/shooter/metagame_shooter_cache.h"
#include "metagame/progression/shooter/metagame_shooter_config.h"
#include "ui/framework/factory/screen_roles.h"
#include "ui/framework/factory/view_controller_factory.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/popups/screens.h"

namespace ui {

Task<> ForestRunFlow::ShowStarProgressRewardListPopup(std::string starSprite) {
    // Throws when the lock is taken, so a second call is cancelled instead of queued. The lock is
    // held until the popup is presented.
    const Locker::Unlocker turn = locker_.LockIfAvailable(true);
    std::vector<IRewardListPopup::CellInfo> rows;
    for (const auto& step : Provider().ConfigCache().ShooterConfig().StarRewards) {
        // A step is reached at exactly its number: with 10 stars, step 10 counts and step 11
        // doesn't.
        rows.push_back({std::to_string(step.Stars), Provider().ShooterCache().CollectedStars() >= step.Stars,
                        starSprite, metagame::RewardEnricher(Provider()).ToItems(step.Rewards)});
    }
    const ScreenPtr<> popup = co_await CreateRewardListPopupViewController(Factory(), LifeToken());
    popup.As<IRewardListPopup>()->Setup("star_rewards", std::move(rows));
    co_await PresentStackPopup(popup);
}

}  // namespace ui
