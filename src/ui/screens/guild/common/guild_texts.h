#pragma once

#include <cstdint>
#include <string>

#include "foundation/localization/localization_extensions.h"
#include "metagame/social/guild/guild.h"

namespace ui {

// As much of the id as players need to search for it.
std::string ShortGuildId(const metagame::Guild& guild);
// "5/20"
std::string OutOf(std::int64_t amount, std::int64_t limit);
// "1,234,567"
std::string WithSeparators(std::int64_t number);
// Both are texts with tags; so is the announcement, in which nothing that a player wrote is one.
std::string ActivityPointsTip(const metagame::Guild& guild);
std::string GuildLevelTip(const metagame::Guild& guild);
std::string AnnouncementText(const metagame::Guild& guild);
// "15K / 20K". Points that don't suffice are red and short.
std::string UnlockCostText(std::int64_t points, std::int64_t cost, foundation::NumberType whenEnough);

}  // namespace ui
