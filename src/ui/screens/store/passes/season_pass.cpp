/*
 * Describes the two passes and finds the season that belongs to one. Gauntlet and HeroExp each
 * return a constant description, and FindSeason matches its SeasonKind against the seasons in the
 * cache.
 */
#include "ui/screens/store/passes/season_pass.h"

#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/economy/seasons/season_kinds.h"
#include "metagame/framework/metagame_provider.h"

namespace ui {

const SeasonPass& SeasonPass::Gauntlet() {
    // Built on the first call and kept until the program ends, so callers may hold on to the
    // reference.
    static const SeasonPass pass{
        .SeasonKind = std::string(metagame::SeasonKinds::GauntletPass),
        .Section = "gauntlet_pass",
        .ScoreKey = "heroic_merit_label",
        .AnalyticsName = "GauntletPass",
        .InfoKeys = {"gauntlet_pass_explanation_1", "gauntlet_pass_explanation_2", "gauntlet_pass_explanation_3"},
        .RefreshesAtItsEnd = true};
    return pass;
}

const SeasonPass& SeasonPass::HeroExp() {
    static const SeasonPass pass{
        .SeasonKind = std::string(metagame::SeasonKinds::HeroExpPass),
        .Section = "season_heroexp_pass",
        .ScoreKey = "season_heroexp_points_label",
        .AnalyticsName = "HeroExpPass",
        .InfoKeys = {"season_heroexp_pass_info_1", "season_heroexp_pass_info_2", "season_heroexp_pass_info_3",
                     "season_heroexp_pass_info_4", "season_heroexp_pass_info_5"}};
    return pass;
}

metagame::SeasonRef SeasonPass::FindSeason(const metagame::MetagameProvider& provider) const {
    metagame::SeasonRef latest;
    for (const metagame::SeasonRef& season : provider.SeasonsCache().GetAllSeasons()) {
        // Of two matching seasons that end at 100 and 200 the second is kept; on a tie the one
        // found first stays. The clock is not asked, so a season that has ended can be returned
        // too.
        if (season->Kind.starts_with(SeasonKind) && (!latest || season->EndsAt > latest->EndsAt)) latest = season;
    }
    return latest;
}

}  // namespace ui
