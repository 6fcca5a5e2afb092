/*
 * Puts another player in place of the current one and restarts the game. The order matters: the
 * token is replaced and the login controller told first, and the restart comes last, so that it
 * finds the new player in place.
 */
#include "ui/screens/settings/account/change_account.h"

#include "battle/presentation/match/time_manager.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "services/accounts/i_login_controller.h"
#include "ui/framework/root/i_app_delegate.h"
#include "ui/framework/ui_context.h"

namespace ui {

void ChangeAccount(UIContext& context, const std::string& playerId, const std::string& securityToken,
                   std::optional<services::ProviderType> foundBy) {
    context.Provider().PlayerCache().ReplaceAuthToken(playerId, securityToken);
    services::ILoginController::Current().ChangeAccount(foundBy);
    // The other club may not have earned this one's speeds.
    battle::TimeManager::Reset();
    context.AppDelegate().RestartGame();
}

}  // namespace ui
