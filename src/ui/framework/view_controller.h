#pragma once

#include <functional>
#include <string>

#include "engine/motion/tween.h"
#include "ui/framework/controller.h"
#include "ui/framework/view.h"

namespace ui {

// The half of a screen that acts. Its steps: present, focus in, focus out and in again for each screen that covers it,
// focus out, dismiss, PostDismissed, destroy.
class ViewController : public Controller {
public:
    ~ViewController() override;

    View& GetView() const { return *anyView_; }
    // The key of its view.
    const std::string& ToString() const { return name_; }

    Event<ViewController&> PostPresented;
    Event<ViewController&> PostDismissed;

    void Close() override;
    // Closes, and tells whoever has asked. Only the first answer counts.
    void Answer(bool yes = true);
    Task<bool> WaitAnswer() const { return answer_.Task(); }
    // Done at once when it isn't presented.
    Task<> WaitDismiss(CancellationToken token = {});

    // For overlays and tabs: shown without a place on the stack.
    Task<> PresentOffStack();
    Task<> DismissOffStack();
    bool IsPresentedOffStack() const { return selfPresented_; }

    // For the stack, and for whoever holds a controller as a part.
    void PresentController();
    void DismissController();
    void FocusInController();
    void FocusOutController(bool willDismiss);
    void OnPostPresented() { PostPresented.Raise(*this); }
    void OnPostDismissed();
    void OnBackButton();
    // The last step; holders pass it on to their tabs.
    virtual void Destroy() {}
    // The view goes when the controller does.
    void OwnView() { ownsView_ = true; }

protected:
    ViewController(View& view, UIContext* context);

    virtual void PresentImplementation() {}
    virtual void DismissImplementation() {}
    virtual void FocusIn() {}
    virtual void FocusOut(bool /*willDismiss*/) {}
    // The back key, and the back and close buttons of the frame.
    virtual void BackButtonImplementation();

    bool IsBackButtonEnabled = true;

private:
    friend class VCPresenter;

    Ref<View> anyView_;
    std::string name_;
    CompletionSource<bool> answer_;
    Tween transition_;
    VCPresenter* stack_ = nullptr;  // while it is on one
    bool ownsView_ = false, selfPresented_ = false, wasPushed_ = false, wantsToClose_ = false;
};

// The base of a screen's controller; T is the class of its view.
template <class T>
class ViewControllerOf : public ViewController {
public:
    using ViewType = T;

    ViewControllerOf(T& view, UIContext& context) : ViewController(view, &context), view_(&view) {}
    // For overlays, and for controllers that will be part of another.
    explicit ViewControllerOf(T& view) : ViewController(view, nullptr), view_(&view) {}

    T& GetView() const { return *view_; }

protected:
    const Ref<T> view_;
};

// For a screen whose callers work its view themselves.
template <class T>
using SimpleViewController = ViewControllerOf<T>;

// A screen that shows one of several others, as its tabs.
class IViewControllerContainer {
public:
    virtual ~IViewControllerContainer() = default;
    // Null while it shows none.
    virtual ViewController* ActiveViewController() const = 0;

    Event<ViewController&> OnActiveViewControllerChanged;
};

}  // namespace ui
