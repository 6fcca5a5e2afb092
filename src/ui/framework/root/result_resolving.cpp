/*
 * Tells the player of a failed result and waits until the popup is closed, then either reports
 * false or leads back to the hub.
 */
#include "ui/framework/root/result_resolving.h"

#include "ui/framework/popups/popup_shower.h"
#include "ui/framework/root/scene_wireframe.h"

namespace ui {

Task<bool> Resolve(metagame::Result<> result, PopupShower& popupShower, CancellationToken token) {
    if (result) co_return true;
    const Task<> told = popupShower.ShowErrorPopup(result.Error.Message, token);
    co_await told;
    co_return false;
}

Task<> ResolveWithBackToMainMenuOnError(metagame::Result<> result, SceneWireframe& wireframe, MainHubTab tab,
                                        CancellationToken token) {
    const Task<bool> resolved = Resolve(result, wireframe.PopupShower(), token);
    const bool succeeded = co_await resolved;
    if (succeeded) co_return;
    co_await wireframe.PresentMainHub(tab);
    // Thrown although the hub was reached, so that the caller's remaining steps don't run after
    // the failure.
    throw TaskCancelled();
}

}  // namespace ui
