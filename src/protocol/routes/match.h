#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(MatchAdvanceChapter, "metagame.matchHandler.advanceChapter", DefaultArgs, ReportMatchResponse)
HC_REQUEST(DeleteAllMatchesScores, "metagame.matchHandler.deleteAllMatchesScores", StartMatchArgs, DefaultResponse)
HC_PUSH(MatchResult, "metagame.matchHandler.matchResult", ReportMatchResponse)
HC_REQUEST(ReportMatch, "metagame.matchHandler.reportMatch", ReportMatchArgs, DefaultResponse)
HC_REQUEST(StartMatch, "metagame.matchHandler.startMatch", StartMatchArgs, DefaultResponse)
