#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(CreateAdditionalAccount, "metagame.serverHandler.createAdditionalAccount", CreateAccountArgs, CreateAccountResponse)
HC_REQUEST(SwitchAccount, "metagame.serverHandler.switchAccount", SwitchAccountArgs, CreateAccountResponse)
