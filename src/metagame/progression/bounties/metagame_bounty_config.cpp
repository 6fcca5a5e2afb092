#include "metagame/progression/bounties/metagame_bounty_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameBountyConfig>;
