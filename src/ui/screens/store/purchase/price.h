#pragma once

#include <cstdint>

#include "modules/store/product.h"
#include "ui/framework/forward.h"

namespace foundation {
class SmartText;
}

namespace ui {

class PriceButton;

// Real money as its text, a currency with its icon and red if it can't be paid, and "Free" only for what is.
void ShowPrice(PriceButton& button, const modules::store::Product& product, metagame::MetagameProvider& provider);

// How often it can still be bought; nothing for a product without a limit.
void ShowLimit(foundation::SmartText& label, const modules::store::Product& product);

// A pack of gems, of which a share is advertised as a bonus.
struct PackAmounts {
    std::int64_t Base = 0, Bonus = 0;
    bool operator==(const PackAmounts&) const = default;
};
PackAmounts SplitBonus(std::int64_t amount, float discountRatio);

}  // namespace ui
