#include "foundation/audio/audio_manager.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "ui/components/tabs/tab_bar.h"
#include "ui/framework/screen.h"
#include "ui/framework/tab_view_controller.h"
#include "ui/screens/hub/hub_roles.h"

namespace ui {

class HeroesMenuView final : public CanvasView {
public:
    Ref<Node> tabHolder, tabStrip;
    Ref<TabBarView> tabBar;
};

// The hub's tab of heroes. It has tabs of its own: the club's heroes and the collection.
class HeroesMenuViewController final : public TabViewController<HeroesMenuView>,
                                       public IViewControllerContainer,
                                       public IHeroesMenu {
public:
    HeroesMenuViewController(HeroesMenuView& view, UIContext& context)
        : TabViewController(view, context), tabBar_(*this, *view.tabHolder, *view.tabBar) {
        Listen(tabBar_.OnTabPresented,
               [this](ITabViewController& tab) { OnActiveViewControllerChanged.Raise(tab.GetViewController()); });
        AddCacheObserverCallback(Provider().FeatureFlagCache(), &HeroesMenuViewController::ShowTabs);
    }

    std::string Name() const override { return foundation::Localize("tab_heroes"); }
    std::optional<std::uint32_t> Audio() const override { return foundation::EVENTS::PLAY_SFX_BTN_MENU_STARS; }
    ViewController* ActiveViewController() const override { return tabBar_.PresentedTabViewController(); }
    void Destroy() override { tabBar_.Destroy(); }

    void AddTab(std::shared_ptr<ITabViewController> tab, bool mainTab, metagame::BadgeType badgeType) override {
        tabBar_.AddTabViewController(std::move(tab), mainTab, badgeType);
        ShowTabs();
    }

private:
    // The collection opens in the middle of a game.
    void ShowTabs() { view_->tabStrip->SetActive(Provider().FeatureFlagCache().IsPortraitsUnlocked()); }

    void PresentImplementation() override {
        ShowTabs();
        if (auto* audio = foundation::AudioManager::Instance()) audio->PlayCampaignMusic();
    }

    void FocusIn() override {
        if (ViewController* tab = ActiveViewController()) tab->FocusInController();
    }

    void FocusOut(bool willDismiss) override {
        ViewController* tab = ActiveViewController();
        if (tab && !willDismiss) tab->FocusOutController(false);
    }

    TabBar tabBar_;
};

ELEMENT(HeroesMenuView, CanvasView, tabHolder, tabStrip, tabBar)
SCREEN(HeroesMenuViewController, "HeroesMenuView")

}  // namespace ui
