#include "metagame/economy/currencies/metagame_currencies_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameCurrenciesConfig>;
