#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(ChangeClubBadge, "metagame.playerHandler.changeClubBadge", ChangeClubBadgeArgs, DefaultResponse)
HC_REQUEST(PlayerChangeName, "metagame.playerHandler.changeName", ChangeNameArgs, ChangeNameResponse)
HC_REQUEST(GetPublicPlayerProfile, "metagame.playerHandler.getPublicPlayerProfile", GetPublicPlayerProfileArgs, GetPublicPlayerProfileResponse)
HC_REQUEST(UpdateOnboardingStep, "metagame.playerHandler.updateOnboardingStep", UpdateOnboardingStepArgs, DefaultResponse)
