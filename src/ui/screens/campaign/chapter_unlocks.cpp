/*
 * Matches a chapter's first stage against a fixed table of features to find one worth announcing.
 */
#include "ui/screens/campaign/chapter_unlocks.h"

#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/progression/stages/metagame_stages_config.h"
#include "ui/framework/screen.h"

namespace ui {
namespace {

// The weightiest first.
constexpr ChapterUnlock ChapterUnlocks[] = {
    {metagame::FeatureFlag::ClubScreen, "iconNavClub", "tab_club"},
    {metagame::FeatureFlag::CompeteScreen, "iconNavStadium", "tab_compete"},
    {metagame::FeatureFlag::Gauntlet, "iconNavStadium", "gauntlet"},
    {metagame::FeatureFlag::Bounties, "iconNavStadium", "game_mode_bounty"},
    {metagame::FeatureFlag::PvPLegends, "iconNavStadium", "leaderboard_pvplegends_title"},
};

}  // namespace

const ChapterUnlock* FindChapterUnlock(const metagame::MetagameProvider& provider, int chapter) {
    const metagame::MetagameConfigCache& configs = provider.ConfigCache();
    const auto* first = configs.StagesConfig().GetFirstStageConfigsForChapter(battle::MatchType::Campaign, chapter);
    if (!first) return nullptr;
    // Table order decides when several features open at the same stage: the first match is
    // returned.
    for (const ChapterUnlock& unlock : ChapterUnlocks) {
        // Looks for a feature tied to the stage numbered just before the chapter's first: if that
        // is 41, an enabling stage of 40 matches.
        if (configs.FeatureFlagConfig().GetEnabledStageId(unlock.Feature) == first->Id - 1) return &unlock;
    }
    return nullptr;
}

}  // namespace ui
