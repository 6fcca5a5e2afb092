/*
 * Runs a screen's steps on behalf of the stack or of a holder, and carries its answer to whoever
 * waits for it. Closing goes to whatever shows the screen, which then calls back into the
 * dismissing steps here. The last of them, OnPostDismissed, settles an answer that is still open.
 */
#include "ui/framework/view_controller.h"

#include <stdexcept>

#include "engine/core/log.h"
#include "ui/framework/vc_presenter.h"

namespace ui {

ViewController::ViewController(View& view, UIContext* context)
    : Controller(context), anyView_(&view), name_(view.Owner().Name()) {
    EndWith(view.LifeToken());
}

ViewController::~ViewController() {
    EndLife();
    // A view that is already being destroyed is left alone.
    if (ownsView_ && anyView_ && !anyView_->Owner().IsDying()) anyView_->Owner().Destroy();
}

void ViewController::Close() {
    if (stack_)
        stack_->Close(*this);
    else if (Holder())
        Holder()->Close();
    else if (!wasPushed_)
        wantsToClose_ = true;
}

void ViewController::Answer(bool yes) {
    // Before Close, since dismissal answers false and only the first answer counts.
    answer_.SetValue(yes);
    Close();
}

Task<> ViewController::WaitDismiss(CancellationToken token) {
    // Without this, a screen that is already gone would never raise the event waited for.
    if (!IsPresented() || DismissCancellationToken().IsCancelled()) co_return;
    const CompletionSource<> dismissed;
    const Subscription heard = PostDismissed.Subscribe([dismissed](ViewController&) { dismissed.SetValue(); });
    const Task<> wait = WithToken(dismissed.Task(), token);
    co_await wait;
}

Task<> ViewController::PresentOffStack() {
    selfPresented_ = true;
    return VCPresenter::Present(*this);
}

Task<> ViewController::DismissOffStack() {
    // The flag is cleared along with the test, so a second dismissal throws instead of repeating
    // the steps.
    if (!std::exchange(selfPresented_, false))
        throw std::logic_error(fmt::format("ViewController [{0}]: Not presented using selfPresent", name_));
    return VCPresenter::Dismiss(*this);
}

void ViewController::PresentController() {
    RunPresent([this] { PresentImplementation(); });
}

void ViewController::DismissController() {
    if (DismissCancellationToken().IsCancelled())
        LogWarning("Dismiss called twice without a present in [view: {}]", name_);
    RunDismiss([this] { DismissImplementation(); });
}

void ViewController::FocusInController() {
    RunFocusIn([this] { FocusIn(); });
}

void ViewController::FocusOutController(bool willDismiss) {
    // A covered screen that is dismissed has lost the focus before.
    if (FocusOutCancellationToken().IsCancelled() && !willDismiss)
        LogWarning("Focus out called twice without a focus in [view: {}]", name_);
    RunFocusOut(willDismiss, [&] { FocusOut(willDismiss); });
}

void ViewController::OnPostDismissed() {
    // Closing without an answer counts as a no; after Answer(true) this changes nothing.
    answer_.SetValue(false);
    PostDismissed.Raise(*this);
}

void ViewController::OnBackButton() {
    if (!IsBusy()) BackButtonImplementation();
}

void ViewController::BackButtonImplementation() {
    if (IsBackButtonEnabled) Close();
}

void ThrowWrongScreen(const ViewController& screen, const std::type_info& wanted) {
    throw std::logic_error(fmt::format("The controller of {} is no {}.", screen.ToString(), wanted.name()));
}

}  // namespace ui
