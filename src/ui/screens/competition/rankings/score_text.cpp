/*
 * Formats a player's score by the key of the ranking, and marks up a text so that its last word
 * stands out.
 */
#include "ui/screens/competition/rankings/score_text.h"

#include <algorithm>
#include <limits>

#include "foundation/localization/localization_extensions.h"
#include "metagame/social/leaderboard/leaderboards.h"

namespace ui {

std::string GetScoreText(std::string_view leaderboardKey, const metagame::LeaderboardPlayer& player,
                         const metagame::MetagameStagesConfig& stages) {
    namespace Boards = metagame::Leaderboards;
    if (leaderboardKey == Boards::Campaign) {
        // Keeps the narrowing cast below in range and the stage at 1 or more: a score of 0 is
        // shown as stage 1.
        const auto id = std::clamp<std::int64_t>(player.Score, 1, std::numeric_limits<std::int32_t>::max());
        return foundation::Localize("campaign_stage_n",
                                    stages.GetCampaignStage(static_cast<std::int32_t>(id)).StageCode());
    }
    if (leaderboardKey == Boards::WorldTower) return foundation::Localize("header_world_tower", "", player.Score);
    if (leaderboardKey == Boards::PvPArena) return foundation::ToLongNumber(player.Power);
    // Who has finished a tower stands above its last floor.
    const bool isTower = !Boards::GetFaction(leaderboardKey).empty() && !stages.FactionTowerStages.empty();
    // With 200 as the last floor's id, a score of 201 is printed as 200. isTower also ensures that
    // back() has an element to return.
    return std::to_string(isTower ? std::min<std::int64_t>(player.Score, stages.FactionTowerStages.back().Id)
                                  : player.Score);
}

std::string StressLastWord(std::string_view text) {
    // In "Stage 3-7" the space is at 5, so "Stage" is dimmed and "3-7" is not. Without a space the
    // dimmed part is empty and the whole text is stressed.
    const std::size_t space = text.rfind(' ');
    const bool isOneWord = space == std::string_view::npos;
    return "<size=34><alpha=#80>" + std::string(text.substr(0, isOneWord ? 0 : space)) + "<alpha=#FF></size> " +
           std::string(text.substr(isOneWord ? 0 : space + 1));
}

}  // namespace ui
