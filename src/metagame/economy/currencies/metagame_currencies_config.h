#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// Every kind of currency.
struct MetagameCurrenciesConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
