#pragma once

#include <string>

#include "metagame/economy/currencies/currency.h"
#include "metagame/heroes/hero/hero.h"

// What it costs and brings to take a hero back to level 1.
namespace ui::ResetHeroHelper {

// The hero, its gear, and what its levels have cost.
metagame::ListedItems CashBackAllItems(const metagame::HeroPtr& hero, const metagame::MetagameProvider& provider);
// Of the amount 0 early in the campaign.
metagame::Currency Cost(const metagame::MetagameProvider& provider);
bool CanPay(const metagame::MetagameProvider& provider);
// That the training pitch falls with this hero, for the question; empty when it doesn't.
std::string PitchWarning(const std::string& heroId, const metagame::MetagameProvider& provider);
bool DefendsInArena(const std::string& heroId, const metagame::MetagameProvider& provider);

}  // namespace ui::ResetHeroHelper
