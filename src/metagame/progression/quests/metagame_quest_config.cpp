#include "metagame/progression/quests/metagame_quest_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameQuestConfig>;
