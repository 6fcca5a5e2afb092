/*
 * Instantiates the configuration template for the friends' limits in this one place.
 */
#include "metagame/social/friends/metagame_friends_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameFriendsConfig>;
