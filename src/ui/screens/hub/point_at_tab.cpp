/*
 * Finds the hub that holds the given tab, looks up another tab's button by its localized name and
 * runs a one-step guide pointing at it.
 */
#include "ui/screens/hub/point_at_tab.h"

#include "foundation/localization/localization_extensions.h"
#include "ui/components/tabs/tab_bar_view.h"
#include "ui/framework/tab_view_controller.h"
#include "ui/screens/hub/main_hub_view_controller.h"
#include "ui/screens/onboarding/guide.h"

namespace ui {

void PointAtTab(const ITabViewController& from, const Guide& guide, std::string_view tabName, std::string lockMessage,
                std::string report) {
    const auto* hub = dynamic_cast<MainHubViewController*>(from.TabHolderVC());
    const ITabBarButtonView* tab =
        hub ? hub->GetView().tabBarView->GetButtonByName(foundation::Localize(tabName)) : nullptr;
    // Outside a hub, or when no button bears that name, no guide runs and the message is dropped.
    if (!tab) return;
    guide.Run({{.Lock = 0.4f,
                .At = tab->LayoutRect(),
                .Dark = Dark::Block,
                .Hand = Hand::Tap,
                .Say = std::move(lockMessage),
                .Report = std::move(report)}});
}

}  // namespace ui
