/*
 * Assembles the summon screen from its two tabs and decides whether a tab may open. The tab bar
 * asks CanPresentTab, which lets the stargazing tab through only once the player's summon cache
 * says it is unlocked; otherwise it refuses and starts a popup with the progress.
 */
#include "ui/screens/summon/summon_view_controller.h"

#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/heroes/summon/metagame_player_summon_cache.h"
#include "ui/framework/factory/assembly.h"
#include "ui/framework/screen.h"
#include "ui/screens/facilities/screens.h"
#include "ui/screens/summon/screens.h"
#include "ui/screens/summon/stargazing/stargazing_view_controller.h"
#include "ui/screens/summon/summon_locked_popup_view_controller.h"

namespace ui {

ScreenTask<SummonViewController> CreateSummonViewController(ViewControllerFactory& factory, CancellationToken token) {
    return AssembleTabs(
        factory.Create<SummonViewController>("SummonView", token),
        {{CreateTransferOfficeViewController(factory, token), metagame::BadgeType::TransferOfficeButton},
         {CreateStargazingViewController(factory, token), metagame::BadgeType::SummonStargazing}});
}
LIST_SCREEN(CreateSummonViewController, "SummonView")

SummonViewController::SummonViewController(WalletTabHolderView& view, UIContext& context)
    : WalletTabHolder(view, context) {
    // The callback captures this, so it must not be called once the controller is gone.
    tabBar_.CanPresentTab = [this](ITabViewController& tab) { return CanPresentTab(tab); };
}

void SummonViewController::ShowTab(Tab tab) {
    // Tabs are found by name, so these strings must match what the tabs call themselves.
    tabBar_.ShowTabViewControllerByName(tab == Tab::Stargazing ? "stargazing_room" : "btn_map_transfer_office");
}

bool SummonViewController::CanPresentTab(ITabViewController& tab) {
    if (!dynamic_cast<StargazingViewController*>(&tab)) return true;
    if (Provider().PlayerSummonCache().IsStargazingUnlocked()) return true;
    // The tab bar needs its answer at once, so the popup runs on as a detached task.
    ShowLockedPopup().Forget();
    return false;
}

Task<> SummonViewController::ShowLockedPopup() {
    // Held until the coroutine ends, so the screen stays busy while the popup loads. If it can't
    // be had, the request is dropped.
    const auto busy = BeBusy();
    const auto* stargazing = Provider().ConfigCache().HeroConfig().Summons.Find("stargazing");
    if (!busy || !stargazing) co_return;
    const std::int64_t required = stargazing->SummonsToUnlock;
    const auto popup = co_await CreateSummonLockedPopupViewController(Factory(), DismissCancellationToken());
    // Both summon types count towards the milestone. The texts are set before the popup is
    // presented, so it never appears empty.
    popup->Setup(Provider().PlayerSummonCache().CountSummons({"basic", "faction"}), required);
    co_await PresentStackPopup(popup);
}

}  // namespace ui
