// What takes the place of screens and overlays that nobody has defined. These definitions are weak: the linker takes
// the one in a screen's own folder wherever there is one. When every screen has its own, this file can go.

#include "ui/framework/factory/gameplay_setup.h"
#include "ui/framework/root/overlays.h"
#include "ui/framework/screen.h"
#include "ui/framework/tab_view_controller.h"

namespace ui {

// One view serves whatever key is asked for. PresentImplementation() picks the look by switching
// the two nodes.
class StandInView final : public CanvasView {
public:
    Ref<Node> asPopup, asTab;
};
ELEMENT(StandInView, CanvasView, asPopup, asTab)

namespace {

class StandInViewController final : public TabViewController<StandInView> {
public:
    StandInViewController(StandInView& view, UIContext& context, std::string key)
        : TabViewController(view, context), key_(std::move(key)) {}

    // Cuts the key at its first "Menu" or its last "View", whichever stands earlier: "GymView"
    // gives "Gym", "MainMenuView" gives "Main". Where neither occurs, both searches give npos and
    // the whole key stays.
    std::string Name() const override { return key_.substr(0, std::min(key_.find("Menu"), key_.rfind("View"))); }

private:
    void PresentImplementation() override {
        // With a Holder() but no TabHolderVC(), both nodes are off.
        view_->asPopup->SetActive(!Holder());
        view_->asTab->SetActive(TabHolderVC());
    }

    std::string key_;
};

}  // namespace

bool IsStandIn(const ViewController& screen) {
    return dynamic_cast<const StandInViewController*>(&screen);
}

// The key only names the controller; the view file is the same for all. It is copied, as the
// screen is built frames later and the string_view may be gone by then.
Task<ScreenPtr<>> ViewControllerFactory::CreateStandIn(std::string_view key, CancellationToken token) {
    return Create<StandInViewController>("StandInView", std::move(token), std::string(key)).Untyped();
}

#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-parameter"
// The body moves token, so the parameters must include one of that name; the two macros below add
// it last.
#define HC_STAND_IN(Method, Controller, key, ...)                                     \
    [[gnu::weak]] ScreenTask<Controller> ViewControllerFactory::Method(__VA_ARGS__) { \
        return CreateStandIn(key, std::move(token));                                  \
    }
#define HC_SCREEN(Method, Controller, key) HC_STAND_IN(Method, Controller, key, CancellationToken token)
#define HC_SCREEN_WITH(Method, Controller, key, ...) \
    HC_STAND_IN(Method, Controller, key, __VA_ARGS__, CancellationToken token)
#include "ui/framework/factory/screens.inc"
#include "ui/screens/store/contextual/offer_carousel_page.h"
#pragma GCC diagnostic pop

[[gnu::weak]] ScreenPtr<> CreatePackOfferPage(UIContext&, Node&) {
    return {};
}
[[gnu::weak]] ScreenPtr<> CreateMatchLoadingOverlay(ViewLoader&) {
    return {};
}
// Already done, so whoever awaits it goes on.
[[gnu::weak]] Task<> AskForClubNameAndBadge(UIContext&, CancellationToken) {
    return DoneTask();
}
[[gnu::weak]] ScreenPtr<> CreateRewardAnimationOverlay(UIContext&) {
    return {};
}

}  // namespace ui
