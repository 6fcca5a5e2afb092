#include "metagame/progression/match/skill_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::SkillConfig>;
