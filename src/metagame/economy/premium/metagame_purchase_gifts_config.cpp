#include "metagame/economy/premium/metagame_purchase_gifts_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagamePurchaseGiftsConfig>;
