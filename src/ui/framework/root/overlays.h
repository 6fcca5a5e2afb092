#pragma once

#include <memory>

#include "engine/ui/rect_transform.h"
#include "ui/framework/screen_ptr.h"

namespace ui {

class ILoadProgress;

// In the order of their severity.
enum class ConnectionStatus { Ok, SilentResync, BlockingResync, Saving };

class IConnectionIndicator {
public:
    virtual ~IConnectionIndicator() = default;
    virtual void SetConnectionStatus(ConnectionStatus status) = 0;
};

class ITapFeedback {
public:
    virtual ~ITapFeedback() = default;
    // Touches on this element show nothing; null: all do.
    virtual void SetExceptionRect(RectTransform* rect) = 0;
};

class IMatchLoadingShower {
public:
    virtual ~IMatchLoadingShower() = default;
    virtual Task<> Show() = 0;
    virtual Task<> Hide() = 0;
};

class IIntroMotion {
public:
    virtual ~IIntroMotion() = default;
    virtual Task<> WaitFinish() = 0;
};

// What the wireframe shows beside the stack. Each is defined with its controller, which puts its view on its layer and
// has the interface named here:    return loader.Load<ConnectionViewController>("ConnectionView");
ScreenPtr<> CreateLoadingOverlay(ViewLoader& loader, std::shared_ptr<ILoadProgress> progress);
ScreenPtr<> CreateIntroMotionOverlay(ViewLoader& loader);      // IIntroMotion
ScreenPtr<> CreateConnectionOverlay(ViewLoader& loader);       // IConnectionIndicator
ScreenPtr<> CreateTapFeedbackOverlay(ViewLoader& loader);      // ITapFeedback
ScreenPtr<> CreateMatchLoadingOverlay(ViewLoader& loader);     // IMatchLoadingShower
ScreenPtr<> CreateTipOverlay(UIContext& context);              // ITipShower
ScreenPtr<> CreateRewardAnimationOverlay(UIContext& context);  // IRewardAnimator

}  // namespace ui
