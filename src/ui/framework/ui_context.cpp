/*
 * Ties what a screen needs to one cancellable life, and fetches the presenter, loader, popups,
 * tips and rewards from the wireframe at each call instead of keeping them.
 */
#include "ui/framework/ui_context.h"

#include "ui/framework/flows/ui_flow.h"
#include "ui/framework/root/scene_wireframe.h"

namespace ui {

// flow_ is declared last, so the flow is handed a context whose references and token are already
// set.
UIContext::UIContext(IAppDelegate& appDelegate, SceneWireframe& wireframe, metagame::MetagameProvider& provider,
                     ViewControllerFactory& vcFactory)
    : appDelegate_(appDelegate),
      wireframe_(wireframe),
      provider_(provider),
      vcFactory_(vcFactory),
      life_({wireframe.DisposeCancellationToken()}),
      flow_(std::make_unique<UIFlow>(*this)) {}

UIContext::~UIContext() {
    // Cancels while flow_ still exists, since members are destroyed only after this body.
    Dispose();
}

VCPresenter& UIContext::Presenter() const {
    return wireframe_.Presenter();
}
ViewLoader& UIContext::ViewLoader() const {
    return wireframe_.ViewLoader();
}
PopupShower& UIContext::PopupShower() const {
    return wireframe_.PopupShower();
}
ITipShower& UIContext::TipShower() const {
    return wireframe_.TipShower();
}
IRewardAnimator& UIContext::RewardAnimator() const {
    return wireframe_.RewardAnimator();
}

}  // namespace ui
