/*
 * Takes a controller through present, focus in, focus out and dismiss, and its parts along with
 * it. Coming in, the parts go first and the controller's own share last; going out, its own share
 * goes first. kept_ points to the list that Keep fills, and the steps switch it, so that a
 * subscription ends with the presentation or focus it was begun in. Tokens taken early in a step
 * tell whether something in it has closed or covered the screen.
 */
#include "ui/framework/controller.h"

#include <optional>
#include <stdexcept>

#include "engine/ui/button.h"
#include "ui/framework/popups/popup_shower.h"
#include "ui/framework/tips/tip_register.h"
#include "ui/framework/ui_context.h"
#include "ui/framework/vc_presenter.h"
#include "ui/framework/view_controller.h"

namespace ui {

namespace {

// Lets subscriptions go to another list for the length of a step.
class KeepIn {
public:
    KeepIn(std::vector<Subscription>*& kept, std::vector<Subscription>& list)
        : kept_(kept), before_(std::exchange(kept, &list)) {}
    // Puts back the former list and not simply forLife_, so that one step can run inside another,
    // also when it ends in an exception.
    ~KeepIn() { kept_ = before_; }

private:
    std::vector<Subscription>*& kept_;
    std::vector<Subscription>* before_;
};

}  // namespace

Controller::Controller(UIContext* context) : context_(context) {
    if (context) EndWith(context->Token());
    // The first part of all, so it subscribes to the caches before the other parts present.
    AddComponent(cacheObserver_);
}

Controller::~Controller() {
    EndLife();
}

UIContext& Controller::Context() const {
    if (context_) return *context_;
    if (!Holder()) throw std::logic_error("This controller has no context, and isn't part of one that has.");
    return Holder()->Context();
}
metagame::MetagameProvider& Controller::Provider() const {
    return Context().Provider();
}
ViewControllerFactory& Controller::Factory() const {
    return Context().VcFactory();
}
SceneWireframe& Controller::Wireframe() const {
    return Context().Wireframe();
}
PopupShower& Controller::Popups() const {
    return Context().PopupShower();
}
ITipShower& Controller::Tips() const {
    return Context().TipShower();
}
IRewardAnimator& Controller::Rewards() const {
    return Context().RewardAnimator();
}
UIFlow& Controller::Flow() const {
    return Context().Flow();
}

TipRegister& Controller::TipRegister() {
    // Made on first use, perhaps in the middle of a presentation, where AddComponent lets it catch
    // up. components_ never drops a part, so the pointer stays good.
    if (!tipRegister_) tipRegister_ = &AddComponent<ui::TipRegister>(Tips());
    return *tipRegister_;
}

void Controller::AddComponent(std::shared_ptr<IViewControllerComponent> component) {
    // While RunPresent loops over the parts, partsPresented_ is still false: a part added then is
    // reached by the loop itself and doesn't get the step twice.
    components_.push_back(component);
    component->OnAdded(*this);
    // One that comes late catches up.
    if (partsPresented_)
        RunStepOf(*component, &IViewControllerComponent::PresentImplementation, &Controller::whilePresented_);
    if (partsFocused_) RunStepOf(*component, &IViewControllerComponent::FocusIn, &Controller::whileFocused_);
}

void Controller::AddComponent(IViewControllerComponent& member) {
    // The pointer aliases an empty shared_ptr and so owns nothing; the member is never deleted
    // through it.
    AddComponent(std::shared_ptr<IViewControllerComponent>(std::shared_ptr<void>(), &member));
}

void Controller::ListenToClicks(Button& button, std::function<Task<>()> handler) {
    // The life token is asked first, because IsBusy may not be called on a controller that is
    // gone.
    Keep(button.OnClickAsync().Subscribe([this, life = LifeToken(), handler = std::move(handler)] {
        return life.IsCancelled() || IsBusy() ? Task<>() : handler();
    }));
}

void Controller::SetCacheObserverEnabled(bool isEnabled) {
    if (isEnabled)
        cacheObserver_.StartObserve();
    else
        cacheObserver_.StopObserve();
}

bool Controller::IsBusy() const {
    // Looks upwards only: a busy screen stops its parts' clicks, but a busy part doesn't stop its
    // screen's.
    return busy_.IsLocked() || (Holder() && Holder()->IsBusy());
}

Task<> Controller::PresentStackPopup(ScreenPtr<> screen) {
    return Context().Presenter().PushPopup(std::move(screen));
}

Task<> Controller::PresentStackPopup(ScreenTask<> screen) {
    const ScreenPtr<> made = co_await screen;
    co_await PresentStackPopup(made);
}

Task<> Controller::PresentStackFullScreen(ScreenPtr<> screen) {
    return Context().Presenter().PushFullScreen(std::move(screen));
}

Task<> Controller::PresentStackFullScreen(ScreenTask<> screen) {
    const ScreenPtr<> made = co_await screen;
    co_await PresentStackFullScreen(made);
}

Task<bool> Controller::Ask(ScreenPtr<> popup) {
    return Context().Presenter().Ask(std::move(popup));
}

void Controller::Close() {
    if (Holder()) Holder()->Close();
}

Task<> Controller::ShowError(std::string message) {
    return Popups().ShowErrorPopup(std::move(message), DismissCancellationToken());
}

// By index: a step may add parts.
template <class Step>
void Controller::ForEachComponent(Step step) {
    for (std::size_t i = 0; i < components_.size(); ++i) step(*components_[i]);
}

void Controller::RunStepOf(IViewControllerComponent& part, void (IViewControllerComponent::*step)(),
                           std::vector<Subscription> Controller::*list) {
    std::optional<KeepIn> keep;
    if (auto* controller = dynamic_cast<Controller*>(&part)) keep.emplace(controller->kept_, controller->*list);
    (part.*step)();
}

void Controller::RunPresent(const std::function<void()>& own) {
    // Renewed only when cancelled, so tokens handed out before the first presentation stay tied to
    // it.
    if (dismiss_.IsCancelled()) dismiss_ = CancellationSource();
    whilePresented_.clear();
    // Any of them may close the screen.
    const CancellationToken dismissed = DismissCancellationToken();
    ForEachComponent([&](IViewControllerComponent& component) {
        if (!dismissed.IsCancelled())
            RunStepOf(component, &IViewControllerComponent::PresentImplementation, &Controller::whilePresented_);
    });
    if (dismissed.IsCancelled()) return;
    // Set ahead of own(), so that a part added in there is presented at once.
    partsPresented_ = true;
    const KeepIn keep(kept_, whilePresented_);
    own();
    isPresented_ = !dismissed.IsCancelled();
    // own() may have gone on listening after it closed the screen, when RunDismiss had already
    // cleared the list.
    if (!isPresented_) whilePresented_.clear();
}

void Controller::RunDismiss(const std::function<void()>& own) {
    // Tokens and kept subscriptions end before own() runs. Cache callbacks aren't in that list:
    // cacheObserver_ is a part, and can still pass on changes until its own turn below.
    dismiss_.Cancel();
    whilePresented_.clear();
    partsPresented_ = false;
    own();
    ForEachComponent([](IViewControllerComponent& component) { component.DismissImplementation(); });
    isPresented_ = false;
}

void Controller::RunFocusIn(const std::function<void()>& own) {
    if (focusOut_.IsCancelled()) focusOut_ = CancellationSource();
    whileFocused_.clear();
    const CancellationToken lost = FocusOutCancellationToken();
    ForEachComponent([&](IViewControllerComponent& component) {
        if (!lost.IsCancelled()) RunStepOf(component, &IViewControllerComponent::FocusIn, &Controller::whileFocused_);
    });
    if (lost.IsCancelled()) return;
    partsFocused_ = true;
    const KeepIn keep(kept_, whileFocused_);
    own();
    isFocused_ = !lost.IsCancelled();
    if (!isFocused_) whileFocused_.clear();
}

void Controller::RunFocusOut(bool willDismiss, const std::function<void()>& own) {
    // Makes IsCovered true from here on. Only the parts are told willDismiss; own() takes no
    // argument.
    focusOut_.Cancel();
    whileFocused_.clear();
    partsFocused_ = false;
    own();
    ForEachComponent([&](IViewControllerComponent& component) { component.FocusOut(willDismiss); });
    isFocused_ = false;
}

}  // namespace ui
