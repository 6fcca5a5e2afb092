#include "metagame/economy/chests/metagame_chests_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameChestsConfig>;
