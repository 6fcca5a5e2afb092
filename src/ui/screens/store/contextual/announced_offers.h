#pragma once

namespace metagame {
class MetagameProvider;
}

// The offers that a popup of their own announces: whoever has what they sell is spared it.
namespace ui {

bool HasAdvancementRewards(const metagame::MetagameProvider& provider);
// Not one that is about to run out.
bool HasMonthlyCard(const metagame::MetagameProvider& provider);

}  // namespace ui
