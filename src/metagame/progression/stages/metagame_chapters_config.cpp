#include "metagame/progression/stages/metagame_chapters_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameChaptersConfig>;
