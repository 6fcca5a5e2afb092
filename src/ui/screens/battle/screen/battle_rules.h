#pragma once

#include <string>
#include <string_view>

#include "battle/simulation/data/match_type.h"
#include "ui/framework/forward.h"

namespace ui {

// What the battle screen offers this player in this mode.
struct BattleRules {
    struct Feature {
        bool IsOpen = true;
        std::string LockText;  // what opens it
    };

    static BattleRules Of(const metagame::MetagameProvider& provider, battle::MatchType matchType);
    // All that the mode has a use for: no stage is too early, and every battle can be left.
    static BattleRules WithoutClub(battle::MatchType matchType);

    bool AutoPlayButton = true, QuitButton = true, SkipButton = false, SpeedButtons = true;
    bool BackKeyQuits = true;
    Feature Skip, Speed2x, Speed4x;
    bool ShooterProgressBar = false;
    bool AutoSelectBuffs = false;
    float AutoSelectBuffSeconds = 0;
    int WavesPerStage = 0;
};

// Where a press on "2x" or "4x" leads from the present speed, and what the player is told.
struct SpeedChange {
    std::string_view Label, Tip;
};
SpeedChange ChangeSpeed(std::string_view pressed, bool twoActive, bool fourActive);

}  // namespace ui
