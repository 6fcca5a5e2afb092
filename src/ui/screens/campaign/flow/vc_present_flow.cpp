/*
 * Runs the checks and loading that must come before certain screens, then presents them. The tower
 * call and the consumables call hold separate locks for their whole length, so neither blocks the
 * other. The first picks between the plain tower and the choice of modes, and lands on the hub's
 * compete tab. The second works out in hours whether the consumables held cover the costs, and
 * shows its popup only if they do.
 */
#include "ui/screens/campaign/flow/vc_present_flow.h"

#include <algorithm>
#include <map>

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/time_consumables/metagame_time_consumable_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/towers/metagame_faction_tower_cache.h"
#include "metagame/progression/towers/metagame_tower_faction_client.h"
#include "ui/framework/root/result_resolving.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/screen.h"
#include "ui/screens/campaign/screens.h"
#include "ui/screens/campaign/towers/challenges_view_controller.h"
#include "ui/screens/popups/consume/use_time_consumables_popup_view_controller.h"
#include "ui/screens/popups/screens.h"

namespace ui {

Task<metagame::Result<>> VcPresentFlow::PresentWorldTower() {
    const Locker::Unlocker turn = presentingTower_.LockIfAvailable(true);
    const metagame::MetagameFeatureFlagCache& flags = Provider().FeatureFlagCache();
    // Only a locked tower comes back as an error, for the caller to show.
    if (std::string lockText; !flags.IsWorldTowerEnabled(lockText)) co_return metagame::Error(lockText);

    // Without faction towers there is no mode to choose, so the world tower's own screen opens
    // directly.
    if (!flags.IsFactionTowerEnabled()) {
        const auto screen = co_await CreateChallengesViewController(Factory(), LifeToken());
        screen->Setup(battle::MatchType::WorldTower);
        co_await PresentOnCompeteTab(screen);
        co_return metagame::Result<>();
    }
    if (!Provider().FactionTowerCache().HasAnyFactionTower()) {
        PopupShower& popups = Context().PopupShower();
        const auto refresh = WithLoadingFeedback(Provider().TowerFactionClient().RefreshFactionTowers(), popups);
        const auto refreshed = co_await refresh;
        if (!refreshed) {
            const Task<bool> told = Resolve(metagame::Error("error_generic_desc"), popups, LifeToken());
            co_await told;
            // The player has been told by now; cancelling instead of returning an error keeps the
            // caller from showing a second message.
            throw TaskCancelled();
        }
    }
    const ScreenPtr<> screen = co_await CreateSelectTowerModeViewController(Factory(), LifeToken());
    co_await PresentOnCompeteTab(screen);
    co_return metagame::Result<>();
}

Task<> VcPresentFlow::PresentOnCompeteTab(ScreenPtr<> screen) {
    // On the tab already, the screen is just stacked; from elsewhere the hub is presented with
    // that tab and the screen.
    return IsOnCompeteTab() ? PresentStackFullScreen(screen)
                            : Context().Wireframe().PresentMainHub(MainHubTab::Compete, screen);
}

Task<bool> VcPresentFlow::TryPresentUseTimeConsumables(std::vector<metagame::Currency> costs) {
    const Locker::Unlocker turn = presentingConsumables_.LockIfAvailable(true);
    const auto& stage =
        Provider().ConfigCache().StagesConfig().GetCampaignStage(Provider().PlayerCache().CampaignStageId());
    // The hours are those of the whole cost, not of what it lacks.
    std::map<std::string, std::int64_t> missingHours;
    for (const metagame::Currency& cost : costs) {
        if (Provider().CurrenciesCache().HasEnoughCurrency(cost)) continue;
        missingHours.emplace(cost.Type(), GetHoursToAmount(&stage, cost.Type(), cost.Amount()));
    }
    if (missingHours.empty()) co_return false;

    std::vector<std::string> types;
    for (const metagame::TimeConsumable& item : Provider().TimeConsumableCache().GetAllTimeConsumables()) {
        if (item.RewardCurrencyTypes().size() != 1) continue;
        const std::string& yield = item.RewardCurrencyTypes().front();
        if (std::ranges::find(costs, yield, &metagame::Currency::Type) == costs.end()) continue;
        // Takes off the hours held: 10 missing, with three items of 2 hours and one of 4, leaves
        // 0, which is enough. Currencies that are not short have no entry to reduce, yet their
        // items are still listed for the popup.
        if (missingHours.contains(yield)) missingHours[yield] -= item.Hours() * item.Amount();
        types.push_back(item.Type());
    }
    // One currency still short is enough to refuse; a surplus in another does not make up for it.
    if (std::ranges::any_of(missingHours, [](const auto& missing) { return missing.second > 0; })) co_return false;

    const auto popup = co_await CreateUseTimeConsumablesPopupViewController(Factory(), LifeToken());
    popup->Setup(std::move(costs), std::move(types));
    co_await PresentStackPopup(popup);
    co_return true;
}

bool VcPresentFlow::IsOnCompeteTab() const {
    const VCInfo* top = Context().Presenter().Peek();
    // The hub must be topmost, so a screen stacked above it counts as being elsewhere.
    if (!top || top->ViewController.Get() != Context().Wireframe().MainHubVc().Get()) return false;
    const ViewController* tab = top->ViewController.As<IViewControllerContainer>()->ActiveViewController();
    // The tab is told by its name, so this text must match what the compete menu's ToString
    // returns.
    return tab && tab->ToString() == "CompeteMenuView";
}

}  // namespace ui
