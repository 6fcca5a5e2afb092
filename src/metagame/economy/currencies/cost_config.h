#pragma once

#include <cstdint>
#include <string>

#include "base/record.h"
#include "metagame/economy/currencies/currency.h"

namespace metagame {

// A price as configurations write it: {"Currency": "soft", "Amount": 5}.
struct CostConfig {
    operator metagame::Currency() const { return {Currency, Amount}; }

    std::string Currency;
    std::int64_t Amount = 0;
    FIELDS(Currency, Amount)
};

}  // namespace metagame
