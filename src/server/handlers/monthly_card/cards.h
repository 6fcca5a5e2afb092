#pragma once

#include <string>
#include <vector>

#include "metagame/economy/monthly_cards/monthly_card.h"

namespace server {

class RouteContext;

// Null for a card that doesn't exist.
const metagame::MetagameStoreConfig::MonthlyCardConfig* FindMonthlyCardConfig(RouteContext& context,
                                                                              const std::string& cardKey);
// The player's card as the game sees it. There is one for each kind, with no days left unless it was bought. Refuses
// the request for a card that doesn't exist.
metagame::MonthlyCard GetMonthlyCard(RouteContext& context, const std::string& cardKey);
void SaveMonthlyCard(RouteContext& context, const metagame::MonthlyCard& card);
// The player has bought a card.
void AddMonthlyCard(RouteContext& context, const std::string& cardKey);

}  // namespace server
