#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(BountyCollectRewards, "metagame.bountyHandler.collectRewards", CollectBountiesArgs, CollectBountyRewardsResponse)
HC_REQUEST(BountyDispatchHeroes, "metagame.bountyHandler.dispatchHeroes", DispatchHeroesBountyArgs, DefaultResponse)
HC_REQUEST(BountyForceRefresh, "metagame.bountyHandler.forceRefresh", DefaultArgs, DataBounty)
HC_REQUEST(GetBounties, "metagame.bountyHandler.getBounties", DefaultArgs, DataBounty)
HC_STATE(GetBounties)
