#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(SeasonsCollectExpiredRewards, "metagame.seasonsHandler.collectExpiredRewards", CollectSeasonRewards, RewardsResponse)
HC_REQUEST(SeasonsCollectRewards, "metagame.seasonsHandler.collectRewards", CollectSeasonRewards, RewardsResponse)
HC_REQUEST(SeasonsHasExpiredRewards, "metagame.seasonsHandler.hasExpiredRewards", CollectSeasonRewards, BoolResponse)
HC_REQUEST(SeasonsRefresh, "metagame.seasonsHandler.refresh", DefaultArgs, RefreshSeasonsResponse)
HC_STATE(SeasonsRefresh)
HC_REQUEST(TryCreateSeasonStoreProduct, "metagame.seasonsHandler.tryCreateSeasonStoreProduct", TryCreateSeasonStoreProductArgs, TryCreateSeasonStoreProductResponse)
