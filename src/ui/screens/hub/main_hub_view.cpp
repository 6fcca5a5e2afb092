/*
 * Switches the input blocker on and returns a shared handle whose last copy, when let go, switches
 * it off if it still exists.
 */
#include "ui/screens/hub/main_hub_view.h"

#include "engine/views/element.h"
#include "ui/components/tabs/tab_bar_view.h"

namespace ui {

ELEMENT(MainHubView, CanvasView, tabHolder, widgetsHolder, inputBlocker, tabBarView)

MainHubView::InputBlockReleaser MainHubView::BlockTouches() {
    inputBlocker->SetActive(true);
    return InputBlockReleaser(nullptr, [blocker = inputBlocker](void*) {
        if (blocker) blocker->SetActive(false);
    });
}

}  // namespace ui
