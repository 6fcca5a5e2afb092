/*
 * Takes the player from the menus into a battle and back again. The loading curtain is shown
 * first, the screen is made and presented after that, and the curtain is hidden on success as well
 * as on failure. A load that fails or is cancelled ends in ReturnToMenus, unless the context
 * itself has been cancelled.
 */
#include "ui/screens/battle/screen/start_battle.h"

#include "engine/core/faults.h"
#include "foundation/audio/audio_manager.h"
#include "metagame/progression/match/metagame_match_client.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/screen.h"
#include "ui/screens/battle/screens.h"

namespace ui {

Task<bool> StartBattle(UIContext& context, GameplaySetup setup, CancellationToken token) {
    // The context goes when the game restarts.
    const CancellationToken alive = context.Token();
    // A catch handler cannot contain co_await, so the fault is only noted there and the popup is
    // shown further down.
    bool failed = false;
    try {
        co_await context.Wireframe().MatchLoadingShower().Show();
        alive.ThrowIfCancelled();
        const auto making = CreateGameplayViewController(context.VcFactory(), std::move(setup), token);
        const ScreenPtr<> battle = co_await making;
        alive.ThrowIfCancelled();
        const Task<> presented = context.Wireframe().PresentGameplay(battle, token);
        co_await presented;
        alive.ThrowIfCancelled();
        context.Wireframe().MatchLoadingShower().Hide().Forget();
        co_return true;
    } catch (const TaskCancelled&) {
    } catch (...) {
        ReportCurrentFault("loading a battle");
        failed = true;
    }
    // A cancelled load goes on from here to the menus without a popup. If the context was
    // cancelled, this throws again before the context is touched.
    alive.ThrowIfCancelled();
    ReturnToMenus(context);
    context.Wireframe().MatchLoadingShower().Hide().Forget();
    if (failed) co_await context.PopupShower().ShowErrorPopup("error_generic_desc", token);
    co_return false;
}

Task<bool> StartBattle(Controller& from, GameplaySetup setup) {
    return StartBattle(from.Context(), std::move(setup), from.DismissCancellationToken());
}

void ReturnToMenus(UIContext& context) {
    context.Wireframe().EndGameplay();
    context.Provider().MatchClient().LeaveBattle();
    context.Provider().QuestCache().QuestTracker().StopTrack("match");
    if (auto* audio = foundation::AudioManager::Instance()) {
        audio->TriggerSoundEvent(foundation::EVENTS::STOP_MX_GAMEPLAY);
        audio->SetMetagameContext().Forget();
    }
}

}  // namespace ui
