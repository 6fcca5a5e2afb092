#include "metagame/progression/events/metagame_events_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameEventsConfig>;
