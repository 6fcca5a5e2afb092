/*
 * Instantiates the configuration template for the advancement rewards.
 */
#include "metagame/economy/store/metagame_advancement_rewards_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameAdvancementRewardsConfig>;
