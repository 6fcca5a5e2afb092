#pragma once

#include <optional>
#include <string>

#include "services/accounts/login_provider.h"
#include "ui/framework/forward.h"

namespace ui {

// Starts the game anew as that player, whom a provider's identity may have led to.
void ChangeAccount(UIContext& context, const std::string& playerId, const std::string& securityToken,
                   std::optional<services::ProviderType> foundBy = {});

}  // namespace ui
