#pragma once

#include <map>
#include <string>

#include "base/record.h"

namespace foundation {

// What the game keeps in mind of a player while the app runs, and never writes down. A restart of the game within the
// app keeps it.
struct PlayerRun {
    bool WonLastMatch = false;
    bool LostLastMatch = false;
    bool MatchDrawOneTime = false;
    bool MatchDefeatOnboardingShowed = false;
    bool MatchDefeatCollectRewards = false;
    bool MatchDefeatLevelUp = false;
    bool GotoNextMatch = false;
    bool ShowTrialHero = true;
    bool HasToggledAutoRetire = true;
    bool HasCompletedGearEnhance = true;
    bool HasShownFirstSummonFinished = false;
    std::map<std::string, std::string> DealSelections;  // by the product
    FIELDS(WonLastMatch, LostLastMatch, MatchDrawOneTime, MatchDefeatOnboardingShowed, MatchDefeatCollectRewards,
           MatchDefeatLevelUp, GotoNextMatch, ShowTrialHero, HasToggledAutoRetire, HasCompletedGearEnhance,
           HasShownFirstSummonFinished, DealSelections)
};

}  // namespace foundation
