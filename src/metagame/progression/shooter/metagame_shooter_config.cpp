#include "metagame/progression/shooter/metagame_shooter_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameShooterConfig>;
