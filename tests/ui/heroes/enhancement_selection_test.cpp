/*
 * Adds up picks of tokens and spare gear in a ui::EnhancementSelection and checks the level,
 * progress and cost that result, without a running game. The fixture builds a small config and
 * enriched pieces; each test hands them to a selection, presses AutoSelect, Add or Remove and
 * reads the totals. Add and Remove go by the selection's own index, which can differ from the
 * order in which the pieces were passed in.
 */
#include "ui/screens/gear/enhance/enhancement_selection.h"

#include <gtest/gtest.h>

namespace {

using Step = ui::EnhancementSelection::Step;

// Three grades, at 100, 300 and 600 points; a point costs 2. A mythic piece is worth 1,000 points, any other 50.
class Enhancing : public testing::Test {
protected:
    Enhancing() {
        auto& rules = config_.Enhancement;
        rules.CostPerExp = {"soft", 2};
        rules.MaxLevelPerTier = {3};
        rules.PointsPerTier = {50, 50, 50, 50, 50, 50, 50, 50, 1000};
        // Points for each single step; the totals below have to be their running sum: 100, then
        // 100 + 200 = 300, then 300 + 300 = 600.
        rules.LevelUpExpPerTier = {{100, 200, 300}};
        rules.TotalLevelUpExpPerTier = {{100, 300, 600}};
        rules.PointsPerToken = {{"small", 10}, {"large", 100}};
        config_.Gears = std::vector<metagame::MetagameGearConfig::GearItemInfo>{
            {"rare", {metagame::TierType::R, "order", "hand", false, {10}}},
            {"mythic", {metagame::TierType::M, "order", "hand", false, {10}}}};
    }

    metagame::GearPtr Piece(const std::string& key, int exp = 0) const {
        auto piece = std::make_shared<metagame::Gear>(key, exp, "");
        piece->SetAmount(1);
        metagame::GearEnricher(config_).Enrich(*piece);
        return piece;
    }

    metagame::MetagameGearConfig config_;
};

// Points past the last threshold are shown but not charged: 590 + 100 = 690 stands 390 into a step
// of 300, while only the 10 points up to 600 cost anything, 10 * 2 = 20.
TEST_F(Enhancing, AutoSelectAimsAtTheNextGrade) {
    const struct {
        const char* What;
        int Exp;
        std::vector<metagame::Currency> Tokens;
        int Presses, Level;
        Step Progress;
        int Cost;
    } cases[] = {
        {"a step that is just completed shows full", 0, {{"small", 99}}, 1, 1, {100, 100}, 200},
        {"a second press goes on", 0, {{"small", 99}}, 2, 2, {200, 200}, 600},
        {"small tokens first, and the last overshoots", 0, {{"small", 3}, {"large", 5}}, 1, 1, {30, 200}, 260},
        {"too little", 0, {{"small", 4}}, 1, 0, {40, 100}, 80},
        {"what is worth nothing is left", 0, {{"odd", 4}, {"large", 1}}, 1, 1, {100, 100}, 200},
        {"points beyond the top are free", 590, {{"large", 2}}, 1, 3, {390, 300}, 20},
        {"nothing picked at a threshold", 100, {}, 1, 1, {0, 200}, 0},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.What);
        ui::EnhancementSelection selection(config_, *Piece("rare", row.Exp), row.Tokens, {});
        for (int i = 0; i < row.Presses; ++i) selection.AutoSelect(true);
        EXPECT_EQ(selection.Level(), row.Level);
        EXPECT_EQ(selection.Progress(), row.Progress);
        EXPECT_EQ(selection.Cost().Amount(), row.Cost);
    }
}

TEST_F(Enhancing, MythicGearComesLastAndOnlyWhenItIsNotSpared) {
    ui::EnhancementSelection selection(config_, *Piece("rare"), {}, {Piece("mythic"), Piece("rare", 5)});
    EXPECT_EQ(selection.AutoSelect(true), "");
    // The rare piece gives 50 plus the 5 it already holds. It was passed in second but answers to
    // index 0, because the mythic piece is put behind it.
    EXPECT_EQ(selection.Progress(), (Step{55, 100}));
    EXPECT_EQ(selection.Add(0, true), "already_selected");
    EXPECT_EQ(selection.Add(1, true), "mythic_gear_cannot_used_as_enhancement_resource");
    EXPECT_FALSE(selection.ToInfo().IsConsumingMythicGear);

    EXPECT_EQ(selection.Add(1, false), "");
    EXPECT_TRUE(selection.ToInfo().IsConsumingMythicGear);
    // The mythic piece alone is worth 1,000 points, more than the 600 of the top grade, so the
    // rare piece cannot come back once it is out.
    selection.Remove(0);
    EXPECT_EQ(selection.Add(0, false), "enhancement_points_maxed_out");
}

TEST_F(Enhancing, AutoSelectLeavesBetterPiecesToThePlayer) {
    ui::EnhancementSelection selection(config_, *Piece("rare"), {},
                                       {Piece("rare"), Piece("rare", 100), Piece("mythic")});
    EXPECT_EQ(selection.AutoSelect(false), "");
    EXPECT_EQ(selection.Progress(), (Step{50, 100}));
    EXPECT_EQ(selection.AutoSelect(false), "only_better_gear_left");
    // The total is now 50 + (50 + 100) = 200 points, past the threshold at 100 and short of the
    // one at 300.
    EXPECT_EQ(selection.Add(1, false), "");
    EXPECT_EQ(selection.Level(), 1);
}

}  // namespace
