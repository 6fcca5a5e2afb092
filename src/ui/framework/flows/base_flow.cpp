/*
 * Links a flow to its context, from which the provider, factory and presenter are fetched at each
 * call; the context must outlive the flow.
 */
#include "ui/framework/flows/base_flow.h"

#include "ui/framework/ui_context.h"
#include "ui/framework/vc_presenter.h"

namespace ui {

BaseFlow::BaseFlow(UIContext& context) : context_(context) {
    // Cancelling the context's token cancels LifeToken() and the coroutines waiting in the flow.
    EndWith(context.Token());
}

metagame::MetagameProvider& BaseFlow::Provider() const {
    return context_.Provider();
}

ViewControllerFactory& BaseFlow::Factory() const {
    return context_.VcFactory();
}

Task<> BaseFlow::PresentStackPopup(ScreenPtr<> screen) const {
    return context_.Presenter().PushPopup(std::move(screen));
}

Task<> BaseFlow::PresentStackFullScreen(ScreenPtr<> screen) const {
    return context_.Presenter().PushFullScreen(std::move(screen));
}

}  // namespace ui
