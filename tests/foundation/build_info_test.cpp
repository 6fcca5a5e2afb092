/*
 * Checks how build information is parsed from text, how a changed build number is noticed across
 * runs, and when the region's locale is read again. The last two need a device and a Singletons
 * object, whose scope stands for one run of the program.
 */
#include "foundation/app/build_info.h"

#include <gtest/gtest.h>

#include "engine/device/device.h"
#include "foundation/app/region.h"

namespace {

using foundation::BuildInfo;
using foundation::BuildInfoData;

TEST(BuildInfo, ReadsWhatItKnowsAndSkipsTheRest) {
    // The later BuildNumber wins, values lose outer blanks, and tRue counts as true. The line with
    // a blank before AppVersion is skipped, so that field stays empty.
    const auto data = BuildInfoData::Load(
        "[BuildInfo]\r\nBuildNumber: 1\nBuildNumber: 7\nBuildDate: 3 May 12:30 \nIsRetail:tRue\n AppVersion: "
        "9\n\nhello");
    EXPECT_EQ(data.BuildNumber, "7");
    EXPECT_EQ(data.BuildDate, "3 May 12:30");
    EXPECT_TRUE(data.IsRetail);
    EXPECT_EQ(data.AppVersion, "");
    EXPECT_EQ(BuildInfoData::Load(data.ToString()).ToString(), data.ToString());
    EXPECT_THROW(BuildInfoData::Load("BuildNumber: 1"), std::runtime_error);
    EXPECT_THROW(BuildInfoData::Load("[BuildInfo]\nIsRetail: yes"), std::runtime_error);
}

TEST(BuildInfo, IsNewForOneRun) {
    const engine::TemporaryDevice device;
    // Both rounds share one device but have their own Singletons: the first finds the number new,
    // the second finds it already known.
    for (const bool isNew : {true, false}) {
        const foundation::Singletons run;
        EXPECT_EQ(BuildInfo::HasBuildNumberChanged(), isNew);
        EXPECT_THROW(BuildInfo(), std::logic_error);
    }
    EXPECT_EQ(BuildInfo::Instance(), nullptr);
}

TEST(Region, IsReadAgainAfterAPause) {
    engine::TemporaryDevice device;
    const foundation::Singletons run;
    EXPECT_EQ(foundation::Region::Locale(), "en");
    device->Info().language = "pt";
    EXPECT_EQ(foundation::Region::Locale(), "en");
    // The changed language shows only after this event; until then the locale read first is kept.
    device->Platform().Paused.Raise(false);
    EXPECT_EQ(foundation::Region::Locale(), "pt");
}

}  // namespace
