#include "metagame/progression/stages/metagame_stages_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameStagesConfig>;
