#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <optional>
#include <typeinfo>
#include <vector>

#include "ui/framework/lifetime.h"
#include "ui/framework/screen_ptr.h"

namespace ui {

struct VCInfo {
    ScreenPtr<> ViewController;
    bool IsFullScreen = false;
};

// The stack of screens. The topmost has the focus; all down to the nearest full screen are seen.
//
// Stack, focus and views have changed when a call returns; its task is done when the view has finished moving, and
// touches are blocked until then. A screen that has left hears PostDismissed no sooner than at the end of the frame's
// current phase.
class VCPresenter : public Lifetime {
public:
    ~VCPresenter() override;

    Task<> PushPopup(ScreenPtr<> screen) { return Push({std::move(screen), false}); }
    Task<> PushFullScreen(ScreenPtr<> screen) { return Push({std::move(screen), true}); }
    // Pushes a popup and waits for its answer.
    Task<bool> Ask(ScreenPtr<> popup);

    // The bottom screen stays in all of these.
    Task<> Back();
    void BackUntil(const ViewController& screen);
    // The screen and all above it; the screen alone.
    void Close(const ViewController& screen);
    void Remove(const ViewController& screen);
    void ShowRoot();
    void ClearStack(bool keepRoot);
    // The game restarts: every screen is dismissed before this returns.
    void Dispose();

    // Null when the stack is empty.
    const VCInfo* Peek() const { return entries_.empty() ? nullptr : &entries_.back(); }
    // From the bottom up.
    const std::vector<VCInfo>& Entries() const { return entries_; }
    // Whether a screen of exactly this class is on the stack.
    template <class T>
    bool IsShowing() const {
        return IsShowing(typeid(T));
    }

    Event<ViewController&> OnPresent, OnDismiss, OnFocusIn, OnFocusOut;

    // The steps for a controller that has no place on the stack.
    static Task<> Present(ViewController& screen);
    static Task<> Dismiss(ViewController& screen);

private:
    Task<> Push(VCInfo entry);
    // Takes the entries from `first` to before `end` off the stack.
    Task<> Pop(std::size_t first, std::size_t end);
    Task<> Leave(ScreenPtr<> screen, bool hadFocus);
    void ShowUntilFullScreen(bool shown);
    void FocusTop();
    bool IsTop(const ViewController& screen) const;
    bool IsShowing(const std::type_info& type) const;
    std::size_t IndexOf(const ViewController& screen) const;

    static Task<> MoveIn(ViewController& screen);
    // Done at once for a view that nobody has seen.
    static Task<> MoveOut(ViewController& screen, CancellationToken hurry);

    std::vector<VCInfo> entries_;
    CancellationSource hurry_;
    std::optional<std::uint64_t> lastUncovering_;  // the frame in which a view has last gone
};

}  // namespace ui
