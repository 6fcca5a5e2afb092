#pragma once

#include "ui/framework/locker.h"
#include "ui/framework/screen_ptr.h"

namespace ui {

// A row of screens that several others start in the same way, and that must not overlap with itself. Its coroutines end
// when the game restarts.
class BaseFlow : public Lifetime {
public:
    explicit BaseFlow(UIContext& context);

protected:
    UIContext& Context() const { return context_; }
    metagame::MetagameProvider& Provider() const;
    ViewControllerFactory& Factory() const;
    Task<> PresentStackPopup(ScreenPtr<> screen) const;
    Task<> PresentStackFullScreen(ScreenPtr<> screen) const;

    Locker locker_;

private:
    UIContext& context_;
};

}  // namespace ui
