#include "metagame/economy/time_consumables/metagame_time_consumable_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameTimeConsumableConfig>;
