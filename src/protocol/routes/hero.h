#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(HeroAscend, "metagame.heroHandler.ascend", AscendArgs, AscendResponse)
HC_REQUEST(HeroAscendMultiple, "metagame.heroHandler.ascendMultiple", AscendMultipleArgs, AscendMultipleResponse)
HC_REQUEST(HeroLevelUp, "metagame.heroHandler.levelUp", LevelUpArgs, DefaultResponse)
HC_REQUEST(PurchaseHeroSlots, "metagame.heroHandler.purchaseHeroSlots", DefaultArgs, DefaultResponse)
HC_REQUEST(HeroReset, "metagame.heroHandler.reset", ResetArgs, ResetResponse)
HC_REQUEST(HeroRetire, "metagame.heroHandler.retire", RetireArgs, RetireResponse)
HC_REQUEST(HeroSetAutoRetire, "metagame.heroHandler.setAutoRetire", SetAutoRetireArgs, ResetResponse)
HC_REQUEST(HeroSimpleSummon, "metagame.heroHandler.simpleSummon", SimpleSummonArgs, SimpleSummonResponse)
