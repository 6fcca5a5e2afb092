#pragma once

#include <functional>
#include <vector>

#include "metagame/social/guild/guild_member.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/framework/controller.h"

namespace ui {

using GuildMembers = std::vector<metagame::GuildMemberPtr>;

// Lists members in the order given in a <RowList cell="GuildMemberItem"/>, which keeps its place. Without a register
// the rows show no tips.
void ShowGuildMembers(ScrollerGrid& list, GuildMembers members, Controller& screen, TipRegister* tips,
                      std::function<void(metagame::GuildMemberPtr)> memberClicked);

}  // namespace ui
