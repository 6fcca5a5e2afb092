#include "metagame/progression/timer/metagame_timer_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameTimerConfig>;
