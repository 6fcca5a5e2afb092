#pragma once

#include "metagame/framework/result.h"
#include "ui/framework/forward.h"
#include "ui/framework/root/main_hub_tab.h"

// What a failed call leads to, for those that are no controllers; these have Call, TryCall and CallOrClose.
namespace ui {

// Tells the player of a failure; false then, once the popup is closed.
Task<bool> Resolve(metagame::Result<> result, PopupShower& popupShower, CancellationToken token);

// After a failure has been told, goes to the hub and ends cancelled.
Task<> ResolveWithBackToMainMenuOnError(metagame::Result<> result, SceneWireframe& wireframe, MainHubTab tab,
                                        CancellationToken token);

// Gives the data of a call. After a failure has been told it ends cancelled.
template <class T>
Task<T> ResolveWithCancellationOnError(Task<metagame::Result<T>> call, PopupShower& popupShower,
                                       CancellationToken token) {
    metagame::Result<T> result = co_await call;
    token.ThrowIfCancelled();
    const Task<bool> resolved = Resolve(result, popupShower, token);
    const bool succeeded = co_await resolved;
    if (!succeeded) throw TaskCancelled();
    if constexpr (!std::is_void_v<T>) co_return std::move(result.Data);
}

}  // namespace ui
