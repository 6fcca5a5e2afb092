#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(CollectQuestGroupMission, "metagame.questHandler.collectQuestGroupMission", CollectQuestGroupMissionArgs, RewardsResponse)
HC_REQUEST(CollectQuestMissions, "metagame.questHandler.collectQuestMissions", CollectQuestMissionsArgs, RewardsResponse)
HC_REQUEST(CollectQuestPrizes, "metagame.questHandler.collectQuestPrizes", CollectQuestPrizesArgs, RewardsResponse)
HC_REQUEST(NotifyQuestStepsFromClient, "metagame.questHandler.notifyQuestStepsFromClient", NotifyQuestStepsFromClientArgs, DefaultResponse)
HC_REQUEST(RefreshQuests, "metagame.questHandler.refreshQuests", DefaultArgs, RefreshQuestsResponse)
HC_STATE(RefreshQuests)
