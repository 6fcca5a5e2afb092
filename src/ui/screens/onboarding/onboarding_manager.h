#pragma once

#include <memory>
#include <vector>

#include "engine/scene/ref.h"
#include "metagame/framework/constants/onboarding.h"
#include "ui/framework/forward.h"

namespace ui {

class OnboardingView;

// Knows which steps of the tutorial are due, and hands them to each screen that comes on top. There is one from a
// log-in at the start until the restart; it goes before the wireframe does.
class OnboardingManager {
public:
    OnboardingManager(SceneWireframe& wireframe, metagame::MetagameProvider& provider);
    ~OnboardingManager();

    static bool IsEnabled();
    // While it is, the back key does nothing.
    bool IsScreenLocked() const;

private:
    void ViewControllerChanged(ViewController& top);
    Task<> HandOver();

    SceneWireframe& wireframe_;
    metagame::MetagameProvider& provider_;
    Ref<OnboardingView> onboardingView_;
    std::weak_ptr<ViewController> currentTopMostVc_, lastTopMostVc_;
    CancellationSource life_, turn_;
    Subscription topMostChanged_;
};

}  // namespace ui
