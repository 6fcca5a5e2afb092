#include "metagame/economy/store/metagame_pack_offer_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagamePackOfferConfig>;
