#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "metagame/progression/match/match_result.h"
#include "metagame/progression/stages/metagame_stages_config.h"
#include "ui/framework/root/main_hub_tab.h"

namespace battle {
struct Match;
}

namespace ui {

// How a battle has ended, and where the player wants to go from its results.
struct MatchEnd {
    bool GaveUp = false;
    bool ChoseNextStage = false;
    bool ChoseTryAgain = false;
    bool ChoseGoToMainHub = false;
    bool HasWon = false;
    metagame::MatchResult MatchResult;
    ui::MainHubTab MainHubTab = ui::MainHubTab::None;
};
using OnMatchEnded = std::function<void(MatchEnd end)>;

// What the battle screen is made for.
struct GameplaySetup {
    std::shared_ptr<battle::Match> Match;
    metagame::MetagameStagesConfig::StageConfig StageConfig;
    // Of a match of several battles; empty: only the one above.
    std::vector<metagame::MetagameStagesConfig::StageConfig> AllStageConfigs;
    ui::OnMatchEnded OnMatchEnded;
};

}  // namespace ui
