/*
 * Plays the side bars of the hub: sharing an invitation, and a shortcut that disappears when its
 * time is up. The sharing tests set what the platform's share sheet answers, or leave it without
 * one, then press the button and look at the stored flag or the clipboard.
 */
#include <gmock/gmock.h>

#include "engine/device/device.h"
#include "engine/device/platform.h"
#include "engine/driver/host.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/framework/metagame_provider.h"
#include "tour/playtest/playtest.h"

namespace ui {
namespace {

TEST(SideBars, OnlyAnInvitationThatWasSentCounts) {
    tour::Playtest test;
    // Unfolds the bar, which holds the share button.
    test.Play("press rightSideBar/fold");
    auto& sheet = test.Host().Device().Platform();
    sheet.SetShareResult(engine::ShareResult::NotShared);
    test.Play("press btn_share_game");
    // A sheet that was closed without sharing must leave the flag alone, so the player can still
    // try again.
    EXPECT_FALSE(test.Provider().LocalPersistence().GetSharedGameWithFriend());

    sheet.SetShareResult(engine::ShareResult::Shared);
    test.Play("press btn_share_game; expect-in-sync");
    EXPECT_TRUE(test.Provider().LocalPersistence().GetSharedGameWithFriend());
}

TEST(SideBars, WithoutAShareSheetTheInvitationIsCopied) {
    tour::Playtest test;
    test.Play("press rightSideBar/fold btn_share_game; expect share_copied");
    EXPECT_THAT(test.Host().Device().Platform().Clipboard(), testing::HasSubstr("Summon heroes"));
    // Copying counts as sharing, since no sheet can report anything here.
    EXPECT_TRUE(test.Provider().LocalPersistence().GetSharedGameWithFriend());
}

TEST(SideBars, AnInvitationSaysWhereAndWhomToLookFor) {
    tour::Playtest test({.Host = "0x7f.1"});  // this machine, but it doesn't look like it
    test.Play("press rightSideBar/fold btn_share_game; expect share_copied");
    // The text names the server and only the first eight characters of the player's id.
    EXPECT_THAT(test.Host().Device().Platform().Clipboard(),
                testing::AllOf(testing::HasSubstr("On the server 0x7f.1:"),
                               testing::HasSubstr("(#" + test.PlayerId().substr(0, 8) + ")")));
}

TEST(SideBars, AShortcutGoesWhenItsCountdownEndsAndTheFoldStays) {
    tour::Playtest test;
    test.Play("expect deal_header; press rightSideBar/fold; ignore *; skip 4d; expect-no deal_header");
    // The bag is in the unfolded part, so seeing it shows that the bar didn't fold when the
    // shortcut went.
    test.Play("expect bag_label");
    EXPECT_THAT(test.Problems(), testing::IsEmpty());
}

}  // namespace
}  // namespace ui
