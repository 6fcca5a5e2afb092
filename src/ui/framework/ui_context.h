#pragma once

#include <memory>

#include "ui/framework/forward.h"

namespace ui {

// What every screen is given: the way to the rest of the game. It lasts from a log-in at the start until the restart.
class UIContext {
public:
    UIContext(IAppDelegate& appDelegate, SceneWireframe& wireframe, metagame::MetagameProvider& provider,
              ViewControllerFactory& vcFactory);
    ~UIContext();

    IAppDelegate& AppDelegate() const { return appDelegate_; }
    SceneWireframe& Wireframe() const { return wireframe_; }
    metagame::MetagameProvider& Provider() const { return provider_; }
    ViewControllerFactory& VcFactory() const { return vcFactory_; }
    UIFlow& Flow() const { return *flow_; }

    // The wireframe's.
    VCPresenter& Presenter() const;
    ui::ViewLoader& ViewLoader() const;
    ui::PopupShower& PopupShower() const;
    ITipShower& TipShower() const;
    IRewardAnimator& RewardAnimator() const;

    // Cancelled by Dispose: screens and flows end what they wait for.
    CancellationToken Token() const { return life_.Token(); }
    void Dispose() { life_.Cancel(); }

private:
    IAppDelegate& appDelegate_;
    SceneWireframe& wireframe_;
    metagame::MetagameProvider& provider_;
    ViewControllerFactory& vcFactory_;
    CancellationSource life_;
    std::unique_ptr<UIFlow> flow_;
};

}  // namespace ui
