/*
 * Checks lookups and conversions that need no running game: how items look, badge parts and their
 * bit mask, week days and dates. The tests build what they ask on the spot and share no state, so
 * their order doesn't matter. Bad indices, ids and dates are asked for too, since callers get a
 * fallback value for them.
 */
#include <gtest/gtest.h>

#include "foundation/localization/localization_language.h"
#include "metagame/framework/constants/club_badge_parts.h"
#include "metagame/framework/constants/dates.h"
#include "metagame/framework/constants/ui_assets.h"
#include "metagame/framework/player/club_badge_info.h"

namespace {

using namespace metagame;

TEST(Constants, LooksOfItems) {
    struct Case {
        UIAssets::ItemLook Item;
        const char *Icon, *Border, *Background;
    };
    for (const Case& expected : std::initializer_list<Case>{
             {{"currency", "soft"}, "iconSoft", "frameNeutral", "bgFrameItemNeutral"},
             {{"currency", "hard"}, "iconHard", "frameItemHard", "bgFrameItemHard"},
             {{"currency", "currency_shard_elite"}, "iconShardElite", "frameE", "bgFrameItemE"},
             {{"timeconsumable", "timeconsumable_soft_24h"}, "iconSoftBagPlus", "frameL", "bgFrameItemL"},
             {{"gear", "gear_order_foot_9", TierType::Lx}, "iconOrderGearFootM", "frameLx", "bgFrameGearLx"},
             {{"gear", "gear_balance_hand_1"}, "iconBalanceGearHandX", "frameX", "bgFrameGearX"},
             {{"hero", "hero_x", TierType::Lx}, "hero_x", "frameLx", "bgFrameItemL"},
             {{"chest", "chest_gearset_m_order", TierType::M, true},
              "iconChestOrderGearSetMythic",
              "frameM",
              "bgFrameGearM"},
             {{"chest", "chest_guildboss_a1", TierType::M}, "chest_guildboss_a1", "frameM", "bgFrameItemM"}}) {
        // The icon is chosen by Type alone, border and background by the whole look:
        // gear_order_foot_9 has an icon ending in M inside frameLx.
        EXPECT_EQ(UIAssets::GetIcon(expected.Item.Type), expected.Icon);
        EXPECT_EQ(UIAssets::GetTierBorder(expected.Item), expected.Border);
        EXPECT_EQ(UIAssets::GetTierBackground(expected.Item), expected.Background);
    }
    EXPECT_EQ(UIAssets::GetBountyRequirementIcon("R"), "tierR");
    EXPECT_EQ(UIAssets::GetBountyRequirementIcon("2"), "tier2");
    EXPECT_EQ(UIAssets::GetBountyRequirementIcon("ice"), "faction_ice");
}

TEST(Constants, Badges) {
    EXPECT_EQ(ClubBadgeInfo().ToMask(), 16513u);
    EXPECT_EQ(ClubBadgeInfo::FromMask(0x4081), ClubBadgeInfo());
    // 0x4001 is the default 0x4081 (16384 + 128 + 1) without bit 7, and with that bit gone no
    // symbol is left.
    EXPECT_EQ(ClubBadgeInfo::FromMask(0x4001).SymbolId, -1);
    EXPECT_EQ(ClubBadgePatterns().GetAssetKey(0), "");
    EXPECT_EQ(ClubBadgePatterns().GetAssetKey(42), "");
    // Index and id are different numbers: shape index 4 holds id 3. A bad index gives id 0 here, a
    // bad symbol id gives index -1 below.
    EXPECT_EQ(ClubBadgeShapes().GetIdFromIndex(4), 3);
    EXPECT_EQ(ClubBadgeShapes().GetIdFromIndex(-1), 0);
    EXPECT_EQ(ClubBadgeSymbols().GetIndexFromId(33), 32);
    EXPECT_EQ(ClubBadgeSymbols().GetIndexFromId(0), -1);
    EXPECT_EQ(GetHeroKeyForSymbolKey("badgeSymbol32"), "hero_fir_draco");
    EXPECT_FALSE(GetHeroKeyForSymbolKey("badgeSymbol0"));
}

TEST(Constants, Dates) {
    EXPECT_EQ(WeekDays::GetShortDayName(0), "week_day_short_sat");
    // Counting starts at Saturday and goes round in sevens: 8 - 7 = 1, Sunday. ClampWeekDay wraps
    // as well, so -1 is 6 and not 0.
    EXPECT_EQ(WeekDays::GetShortDayName(8), "week_day_short_sun");
    EXPECT_EQ(WeekDays::ClampWeekDay(-1), 6);

    EXPECT_EQ(ParseIso8601("1970-01-02T00:00:01Z"), 86401);
    EXPECT_EQ(ParseIso8601("1970-01-02T00:00:01.1234567Z"), 86401);
    // The offset is taken off to reach UTC: 01:00:01 less one hour, and 22:30:01 plus an hour and
    // a half, are both 00:00:01 on the second day, 86400 + 1 seconds.
    EXPECT_EQ(ParseIso8601("1970-01-02T01:00:01+01:00"), 86401);
    EXPECT_EQ(ParseIso8601("1970-01-01T22:30:01-01:30"), 86401);
    for (const char* wrong :
         {"", "1970-01-02", "1970-13-02T00:00:01Z", "1970-01-02T00:00:01.Zx", "1970-01-02T00:00:01+1"}) {
        EXPECT_EQ(ParseIso8601(wrong), std::nullopt) << wrong;
    }
}

TEST(Constants, DatesAreWrittenAsInTheLanguage) {
    using foundation::Language;
    const std::int64_t night = *ParseIso8601("2026-02-03T00:05:09Z");
    EXPECT_EQ(ToLocalizedDateTime(night, Language::English), "2/3/2026 12:05:09 AM");
    EXPECT_EQ(ToLocalizedDateTime(night + 13 * 3600, Language::English), "2/3/2026 1:05:09 PM");
    EXPECT_EQ(ToLocalizedDateTime(night, Language::German), "03.02.2026 00:05:09");
    EXPECT_EQ(ToLocalizedDateTime(night, Language::ChineseTraditional), "2026/2/3 上午12:05:09");
    // Without a known language the fields are padded, month first, on a 24-hour clock.
    EXPECT_EQ(ToLocalizedDateTime(night, Language::Unknown), "02/03/2026 00:05:09");
}

}  // namespace
