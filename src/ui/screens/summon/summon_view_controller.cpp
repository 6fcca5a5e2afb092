#include "ui/screens/summon/summon_view_controller.h"

#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/heroes/summon/metagame_player_summon_cache.h"
#include "ui/components/wallet/simple_wallet_view_controller.h"
#include "ui/framework/factory/assembly.h"
#include "ui/framework/screen.h"
#include "ui/screens/summon/stargazing/stargazing_view_controller.h"
#include "ui/screens/summon/summon_locked_popup_view_controller.h"

namespace ui {

ELEMENT(SummonView, CanvasView, tabHolder, tabBarView, simpleWalletView)

ScreenTask<SummonViewController> ViewControllerFactory::CreateSummonViewController(CancellationToken token) {
    return AssembleTabs(Create<SummonViewController>("SummonView", token),
                        {{CreateTransferOfficeViewController(token), metagame::BadgeType::TransferOfficeButton},
                         {CreateStargazingViewController(token), metagame::BadgeType::SummonStargazing}});
}

SummonViewController::SummonViewController(SummonView& view, UIContext& context)
    : ViewControllerOf(view, context),
      wallet_(AddComponent<SimpleWalletViewController>(*view.simpleWalletView, *this)),
      tabBar_(*this, *view.tabHolder, *view.tabBarView) {
    tabBar_.CanPresentTab = [this](ITabViewController& tab) { return CanPresentTab(tab); };
    Listen(tabBar_.OnTabPresented, &SummonViewController::OnTabPresented);
}

void SummonViewController::AddTab(std::shared_ptr<ITabViewController> tabVc, bool mainTab,
                                  metagame::BadgeType badgeType, const std::string& badgeKey) {
    tabBar_.AddTabViewController(std::move(tabVc), mainTab, badgeType, badgeKey);
}

void SummonViewController::ShowTab(Tab tab) {
    tabBar_.ShowTabViewControllerByName(tab == Tab::Stargazing ? "stargazing_room" : "btn_map_transfer_office");
}

void SummonViewController::BackButtonImplementation() {
    ITabViewController* tab = tabBar_.PresentedTab();
    if (!tab || !tab->HandleBackButton()) ViewController::BackButtonImplementation();
}

bool SummonViewController::CanPresentTab(ITabViewController& tab) {
    if (!dynamic_cast<StargazingViewController*>(&tab)) return true;
    if (Provider().PlayerSummonCache().IsStargazingUnlocked()) return true;
    ShowLockedPopup().Forget();
    return false;
}

void SummonViewController::OnTabPresented(ITabViewController& tab) {
    wallet_.ShowCurrenciesOf(&tab.GetViewController());
    OnActiveViewControllerChanged.Raise(tab.GetViewController());
}

Task<> SummonViewController::ShowLockedPopup() {
    const auto busy = BeBusy();
    const auto* stargazing = Provider().ConfigCache().HeroConfig().Summons.Find("stargazing");
    if (!busy || !stargazing) co_return;
    const std::int64_t required = stargazing->SummonsToUnlock;
    const auto popup = co_await Factory().CreateSummonLockedPopupViewController(DismissCancellationToken());
    popup->Setup(Provider().PlayerSummonCache().CountSummons({"basic", "faction"}), required);
    co_await PresentStackPopup(popup);
}

}  // namespace ui
