#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(CheatCreateProfile, "metagame.playerProfileCheatsHandler.createProfile", CreateProfileArgs, CreateProfileResponse)
HC_REQUEST(CheatGetProfiles, "metagame.playerProfileCheatsHandler.getProfiles", GetProfilesArgs, GetProfilesResponse)
HC_REQUEST(CheatUpdateProfile, "metagame.playerProfileCheatsHandler.updateProfile", UpdateProfileArgs, UpdateProfileResponse)
