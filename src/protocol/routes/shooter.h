#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(ShooterCollectStarRewards, "metagame.shooterHandler.collectStarRewards", DefaultArgs, RewardsResponse)
HC_REQUEST(SetPlayingShooterStage, "metagame.shooterHandler.setPlayingShooterStage", SetPlayingShooterStageArgs, DefaultResponse)
