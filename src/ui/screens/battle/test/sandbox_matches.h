#pragma once

#include <memory>
#include <string>

#include "ui/framework/factory/gameplay_setup.h"
#include "ui/framework/forward.h"

// Battles against enemies that are made on the spot, to look at figures and rules.
namespace ui::SandboxMatches {

// One enemy that hardly dies, against the player's campaign team.
GameplaySetup Dummy(const metagame::MetagameProvider& provider, std::string assetKey, std::string faction,
                    bool isRanged);
GameplaySetup Boss(const metagame::MetagameProvider& provider);
// A boss that turns into another when it dies.
GameplaySetup GuildBoss(const metagame::MetagameProvider& provider);
// Two heroes against 750 rats.
GameplaySetup Horde(const metagame::MetagameProvider& provider);

}  // namespace ui::SandboxMatches
