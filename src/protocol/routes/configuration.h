#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(GetConfigs, "metagame.configurationHandler.getConfigs", GetConfigsArgs, GetConfigsResponse)
