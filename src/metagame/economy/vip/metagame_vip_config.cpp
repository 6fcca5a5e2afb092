#include "metagame/economy/vip/metagame_vip_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameVIPConfig>;
