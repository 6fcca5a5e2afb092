#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(SetHeroToNotResonated, "metagame.resonationHandler.setHeroToNotResonated", SetHeroToNotResonatedArgs, DefaultResponse)
HC_REQUEST(SetHeroToResonated, "metagame.resonationHandler.setHeroToResonated", SetHeroToResonatedArgs, DefaultResponse)
HC_REQUEST(UnlockResonationSlot, "metagame.resonationHandler.unlockResonationSlot", UnlockResonationSlotArgs, DefaultResponse)
