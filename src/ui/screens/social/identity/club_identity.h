#pragma once

#include <string>

#include "metagame/framework/player/metagame_player_client.h"
#include "ui/framework/forward.h"

namespace ui {

// Both show at once; a tip tells when the server refuses.
void ChangeClubName(UIContext& context, const std::string& name);
void ChangeClubBadge(UIContext& context, const metagame::ClubBadgeInfo& badge, metagame::RandomBadgeParts random);

}  // namespace ui
