#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(GetPvPArenaLeaderboard, "metagame.pvpArenaHandler.getPvPArenaLeaderboard", DefaultArgs, GetPvPArenaLeaderboardResponse)
HC_REQUEST(GetPvPArenaMatchRecords, "metagame.pvpArenaHandler.getPvPArenaMatchRecords", DefaultArgs, GetPvPArenaMatchRecordsResponse)
HC_REQUEST(GetPvPArenaPossibleOpponents, "metagame.pvpArenaHandler.getPvPArenaPossibleOpponents", DefaultArgs, GetPvPArenaPossibleOpponentsResponse)
HC_REQUEST(GetPvPArenaPreMatchEnemy, "metagame.pvpArenaHandler.getPvPArenaPreMatchEnemy", SetPvPArenaMatchEnemyArgs, SetPvPArenaMatchEnemyResponse)
HC_REQUEST(HasPvPArenaNewMatchRecords, "metagame.pvpArenaHandler.hasPvPArenaNewMatchRecords", DefaultArgs, HasPvPArenaNewMatchRecordsResponse)
HC_PUSH(HasPvPArenaNewMatchRecordsPush, "metagame.pvpArenaHandler.hasPvPArenaNewMatchRecordsPush", HasPvPArenaNewMatchRecordsResponse)
HC_REQUEST(HasPvPArenaRewardToReceive, "metagame.pvpArenaHandler.hasPvPArenaRewardToReceive", DefaultArgs, HasPvPArenaRewardToReceiveResponse)
HC_REQUEST(MarkSeenPvPArenaMatchRecords, "metagame.pvpArenaHandler.markSeenPvPArenaMatchRecords", DefaultArgs, DefaultResponse)
HC_REQUEST(SetPvPArenaMatchEnemy, "metagame.pvpArenaHandler.setPvPArenaMatchEnemy", SetPvPArenaMatchEnemyArgs, SetPvPArenaMatchEnemyResponse)
