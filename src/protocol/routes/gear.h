#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(EnhanceGear, "metagame.gearHandler.enhanceGear", EnhanceGearArgs, DefaultResponse)
HC_REQUEST(EquipAllGears, "metagame.gearHandler.equipAllGears", EquipAllGearsArgs, DefaultResponse)
HC_REQUEST(EquipGear, "metagame.gearHandler.equipGear", EquipGearArgs, DefaultResponse)
HC_REQUEST(RemoveAllGears, "metagame.gearHandler.removeAllGears", EquipAllGearsArgs, DefaultResponse)
HC_REQUEST(RemoveGear, "metagame.gearHandler.removeGear", RemoveGearArgs, DefaultResponse)
