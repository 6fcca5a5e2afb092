#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST_OF_NOTHING(GetProfile, "metagame.playerProfileHandler.getProfile", GetProfileResponse)
HC_REQUEST(GetPublicProfile, "metagame.playerProfileHandler.getPublicProfile", GetProfileArgs, GetProfileResponse)
HC_REQUEST(GetPublicProfiles, "metagame.playerProfileHandler.getPublicProfiles", GetProfilesArgs, GetProfilesResponse)
HC_REQUEST(UpdateProfile, "metagame.playerProfileHandler.updateProfile", UpdateProfileArgs, UpdateProfileResponse)
