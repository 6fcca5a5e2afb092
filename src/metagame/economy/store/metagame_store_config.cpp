#include "metagame/economy/store/metagame_store_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameStoreConfig>;
