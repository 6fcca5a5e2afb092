/*
 * Reshapes the list of idle rewards for display, in place.
 */
#include "ui/screens/campaign/idle/idle_reward_items.h"

#include <algorithm>

#include "metagame/economy/currencies/currencies.h"
#include "metagame/economy/currencies/currency.h"
#include "metagame/economy/items/items.h"

namespace ui {

void SeparateVipItem(metagame::ListedItems& items, std::string_view currencyType, std::int32_t bonusPercent) {
    const auto whole = metagame::FindItem(items, metagame::Categories::Currency, currencyType);
    if (!whole || bonusPercent < 1) return;
    std::erase(items, whole);
    // The amount already includes the bonus, so 120 at 20 percent splits into 100 and 20. Division
    // rounds down, and the remainder stays with the base.
    const std::int64_t bonus = whole->Amount() * bonusPercent / (bonusPercent + 100);
    items.push_back(std::make_shared<metagame::Currency>(whole->Type(), whole->Amount() - bonus));
    if (bonus > 0) items.push_back(std::make_shared<metagame::Currency>(whole->Type(), bonus, true));
}

void SortIdleRewards(metagame::ListedItems& items) {
    using namespace metagame::Currencies;
    static constexpr std::string_view First[] = {Soft, HeroExp, Dust};
    // Types outside the table all map to its end, so they compare equal and the stable sort keeps
    // their order.
    std::ranges::stable_sort(items, {}, [](const auto& item) { return std::ranges::find(First, item->Type()); });
}

}  // namespace ui
