#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/ref.h"
#include "metagame/framework/result.h"
#include "ui/framework/cache_observer.h"
#include "ui/framework/lifetime.h"
#include "ui/framework/locker.h"
#include "ui/framework/screen_ptr.h"
#include "ui/framework/task_feedback.h"

namespace engine {
class Button;
}

namespace ui {

class TipRegister;

// What a screen's controller and its parts have in common: the way to everything else, and one mechanism for each need.
class Controller : public Lifetime {
public:
    ~Controller() override;

    // The rest of the game. Overlays have no context; a part without one of its own uses its owner's.
    UIContext& Context() const;
    metagame::MetagameProvider& Provider() const;
    ViewControllerFactory& Factory() const;
    SceneWireframe& Wireframe() const;
    PopupShower& Popups() const;
    ITipShower& Tips() const;
    IRewardAnimator& Rewards() const;
    UIFlow& Flow() const;
    // The tips that this screen's controls show.
    ui::TipRegister& TipRegister();

    // Each changes when its step is over: false within a screen's own PresentImplementation or FocusIn, still true
    // within its DismissImplementation or FocusOut. A part's override sees the change once it has called its base's.
    bool IsPresented() const { return isPresented_; }
    bool IsFocused() const { return isFocused_; }
    // Another screen has come above this one. Not any more from the beginning of FocusIn on.
    bool IsCovered() const { return focusOut_.IsCancelled(); }
    // Live from the construction on; cancelled from a dismissal until the next presentation.
    CancellationToken DismissCancellationToken() const { return dismiss_.Token(); }
    CancellationToken FocusOutCancellationToken() const { return focusOut_.Token(); }

    // Parts: one made here, a shared one, or a member of the controller.
    template <std::derived_from<IViewControllerComponent> T, class... Args>
    T& AddComponent(Args&&... args) {
        const auto component = std::make_shared<T>(std::forward<Args>(args)...);
        AddComponent(component);
        return *component;
    }
    void AddComponent(std::shared_ptr<IViewControllerComponent> component);
    void AddComponent(IViewControllerComponent& member);

    // Hearing. What is begun within PresentImplementation ends with the dismissal, within FocusIn with the focus, and
    // anywhere else with the controller. A handler is a lambda or a method; what has to wait is a method.
    void Keep(Subscription subscription) { kept_->push_back(std::move(subscription)); }
    template <class E, class Handler>
    void Listen(E& event, Handler handler) {
        Keep(event.Subscribe(Guard(Bind(std::move(handler)))));
    }
    // Clicks don't count while the handler's task runs, nor while the controller IsBusy.
    template <class B, class Handler>
    void OnClick(const Ref<B>& button, Handler handler) {
        OnClick(*button, std::move(handler));
    }
    template <class Handler>
    void OnClick(Button& button, Handler handler) {
        ListenToClicks(button, [call = Bind(std::move(handler))]() -> Task<> {
            if constexpr (std::is_void_v<decltype(call())>)
                return call(), Task<>();
            else
                return call();
        });
    }
    template <class Handler>
    void AddCacheObserverCallback(metagame::MetagameCache& cache, Handler handler,
                                  ObserverType type = ObserverType::Present) {
        cacheObserver_.Add(cache, Guard(Bind(std::move(handler))), type);
    }
    ui::CacheObserver& CacheObserver() { return cacheObserver_; }
    void SetCacheObserverEnabled(bool isEnabled);
    CacheObserveDisabler DisableCacheObserverForThisMethod() { return CacheObserveDisabler(cacheObserver_); }
    void ClearCacheObserverCallbacks() { cacheObserver_.Clear(); }

    // Busy for as long as the answer is kept; it holds nothing when the controller was busy already. Meanwhile clicks
    // and the back key do nothing:    const auto busy = BeBusy();  if (!busy) co_return;
    Locker::Unlocker BeBusy() { return busy_.LockIfAvailable(); }
    bool IsBusy() const;

    // Other screens: one that is made and set up, or straight from the factory. Done when it has come in.
    Task<> PresentStackPopup(ScreenPtr<> screen);
    Task<> PresentStackPopup(ScreenTask<> screen);
    Task<> PresentStackFullScreen(ScreenPtr<> screen);
    Task<> PresentStackFullScreen(ScreenTask<> screen);
    // Pushes a popup and waits for its Answer(); one that goes away by other means has said no.
    Task<bool> Ask(ScreenPtr<> popup);
    // Closes this screen and what lies above it; a tab or a part closes the screen that it is in. It happens once, and
    // a screen that closes before it is pushed is never shown. PostDismissed comes after this call has returned.
    virtual void Close();

    // Waits for the server with touches blocked, and with the loading popup if it takes long. A failure is told to the
    // player, in the error's words or those of `errorMessage`, and then ends the calling coroutine silently; so does
    // the screen's dismissal.
    template <class T>
    Task<T> Call(Task<metagame::Result<T>> call, std::string errorMessage = {}) {
        return DataOrCancel(TryCall(std::move(call), std::move(errorMessage)));
    }
    // The same, but the caller goes on after a failure has been told.
    template <class T>
    Task<metagame::Result<T>> TryCall(Task<metagame::Result<T>> call, std::string errorMessage = {}) {
        const CancellationToken dismissed = DismissCancellationToken();
        const auto waiting = WithLoadingFeedback(std::move(call), Popups());
        metagame::Result<T> result = co_await waiting;
        dismissed.ThrowIfCancelled();
        if (!result) {
            const Task<> told = ShowError(errorMessage.empty() ? result.Error.Message : errorMessage);
            co_await told;
        }
        co_return result;
    }
    // For what a screen can't do without: after a failure has been told, the screen closes.
    template <class T>
    Task<T> CallOrClose(Task<metagame::Result<T>> call, std::string errorMessage = {}) {
        const auto tried = TryCall(std::move(call), std::move(errorMessage));
        const metagame::Result<T> result = co_await tried;
        if (!result) Close();
        co_return co_await DataOrCancel(tried);
    }

protected:
    explicit Controller(UIContext* context);

    // The four steps. `own` is the controller's own share in it.
    void RunPresent(const std::function<void()>& own);
    void RunDismiss(const std::function<void()>& own);
    void RunFocusIn(const std::function<void()>& own);
    void RunFocusOut(bool willDismiss, const std::function<void()>& own);
    Controller* Holder() const { return static_cast<Controller*>(Owner()); }
    bool HasContext() const { return context_ || (Holder() && Holder()->HasContext()); }

private:
    template <class F>
    F Bind(F handler) {
        return handler;
    }
    template <class Self, class R, class... Args>
    auto Bind(R (Self::*method)(Args...)) {
        return [self = static_cast<Self*>(this), method](Args... args) { return (self->*method)(args...); };
    }
    template <class Self, class R, class... Args>
    auto Bind(R (Self::*method)(Args...) const) {
        return [self = static_cast<Self*>(this), method](Args... args) { return (self->*method)(args...); };
    }
    template <class T>
    static Task<T> DataOrCancel(Task<metagame::Result<T>> call) {
        metagame::Result<T> result = co_await call;
        if (!result) throw TaskCancelled();
        if constexpr (!std::is_void_v<T>) co_return std::move(result.Data);
    }
    void ListenToClicks(Button& button, std::function<Task<>()> handler);
    Task<> ShowError(std::string message);
    template <class Step>
    void ForEachComponent(Step step);
    // A step of a part; what the part begins to hear in it goes to that list of its own.
    static void RunStepOf(IViewControllerComponent& part, void (IViewControllerComponent::*step)(),
                          std::vector<Subscription> Controller::*list);

    UIContext* context_;
    ui::CacheObserver cacheObserver_;
    ui::TipRegister* tipRegister_ = nullptr;
    std::vector<std::shared_ptr<IViewControllerComponent>> components_;
    std::vector<Subscription> forLife_, whilePresented_, whileFocused_;
    std::vector<Subscription>* kept_ = &forLife_;
    Locker busy_;
    CancellationSource dismiss_, focusOut_;
    bool isPresented_ = false, isFocused_ = false;
    // Whether the parts have had the step; the controller's own share may still be to come.
    bool partsPresented_ = false, partsFocused_ = false;
};

}  // namespace ui
