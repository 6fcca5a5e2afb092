/*
 * Drives the settings screen with scripts of presses and expectations, then checks what they left
 * behind: values in LocalPersistenceDevice, calls logged by the platform, the language of the
 * texts and the server of the player. Playtest runs the game, and OwnContent changes the content
 * it runs on where a test needs that. The functions that list servers are checked without a game.
 * The rating popup and the daily login are tested at the end.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "device_calls.h"
#include "engine/device/device.h"
#include "foundation/localization/localization_manager.h"
#include "foundation/storage/local_persistence_device.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/framework/constants/ui_assets.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "services/network/site.h"
#include "tour/playtest/playtest.h"
#include "ui/own_content.h"
#include "ui/screens/settings/server/server_list.h"

namespace {

using foundation::LocalPersistenceDevice;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

TEST(Settings, SwitchesActAndAreKept) {
    tour::Playtest test({.Account = "day"});
    test.Play("press buttonProfile");
    EXPECT_FALSE(LocalPersistenceDevice::Fps());
    test.Play("press sfxToggle musicToggle vibrationToggle \"60\" privacyButton");
    EXPECT_THAT(DeviceCalls(), Contains(HasSubstr("/policy-center/privacy-policy/?fl=en")));
    // The first press turns vibration off, so it must not be felt.
    EXPECT_THAT(DeviceCalls(), Not(Contains("vibrate medium")));

    // The restart makes the game read the switches back from storage. The vibration toggle is then
    // pressed a second time, which turns it on and is answered with a vibration.
    test.Play("start; press buttonProfile vibrationToggle");
    EXPECT_FALSE(LocalPersistenceDevice::Sound() || LocalPersistenceDevice::Music());
    EXPECT_EQ(LocalPersistenceDevice::Fps(), 60);
    EXPECT_THAT(DeviceCalls(), Contains("vibrate medium"));
}

TEST(Settings, TheServerHasThePagesThatTheGameLinksToInEachLanguage) {
    tour::Playtest test({.Account = "day"});
    test.Start();
    for (const char* page : {"/policy-center/terms-of-use/", "/policy-center/privacy-policy/", "/status"}) {
        // The language is a std::string so that the literals around it can be joined to it with +.
        for (const std::string language : {"en", "de"}) {
            const auto answer =
                engine::Device::Current().Http().Get(services::Site::PolicySiteBaseUrl + page + "?fl=" + language);
            // Until runs the game until the answer has come. The assertion ends the test
            // otherwise, before Result is read from a request that is not done.
            ASSERT_TRUE(test.Player().Until([&] { return answer.IsDone(); }));
            // The closing quote is left out, so a longer tag that begins with the language, such
            // as "en-US", passes too.
            EXPECT_THAT(answer.Result().body, HasSubstr("<html lang=\"" + language)) << page;
        }
    }
}

TEST(Settings, ALanguageOfTheServerIsFetchedBeforeTheHubIsDrawn) {
    const testing::OwnContent content;
    // The word is put into the server's German strings here, so finding it on the hub shows that
    // they were fetched.
    content.Patch("server/strings/de.json", {{"qel_i18n_version", "9.0.0"}, {"btn_begin", "Anpfiff"}});
    // The content is declared before the game that is given its path, and is therefore destroyed
    // after it.
    tour::Playtest test({.Account = "day", .ContentFolder = content.Path});
    // Choosing English while English is shown must leave the settings open. Choosing German then
    // leads to the hub.
    test.Play(
        "without offers; press buttonProfile languageButton \"English\"; expect SettingsView; press languageButton "
        "\"Deutsch\"");
    // The first expectation comes without any advance of its own, so the hub has to appear with
    // the fetched text already in place.
    test.Play(
        "expect \"Anpfiff\"; press buttonProfile languageButton \"English\"; expect btn_begin; expect-no \"Anpfiff\"");
    EXPECT_THAT(test.Problems(), IsEmpty());
}

TEST(Settings, TextsThatComeAfterTheLogInReachTheShardsOfHeroes) {
    tour::Playtest test({.Account = "week"});
    // From now on the device has the German ones.
    test.Play("without offers; press buttonProfile languageButton \"Deutsch\"; expect \"Kampagne\"");
    test.Play("press buttonProfile languageButton \"English\"; expect btn_begin; expect-no \"Kampagne\"");
    // Looks the item up again on each call, so it sees a name that was replaced in the meantime.
    const auto nameOfShards = [] {
        return metagame::UIAssets::FindDynamicItem("currency_shard_hero_nat_missile")->LocalizedName;
    };
    EXPECT_EQ(nameOfShards(), "Shards of Thornbeard");
    // Changes the language directly, without the settings screen or a restart, so the names must
    // be refreshed in the running game.
    const auto translated = foundation::LocalizationManager::SetPreferredLanguage("de");
    test.Player().Until([&] { return translated.IsDone(); });
    // Checks that the name changed and leaves the German wording open.
    EXPECT_NE(nameOfShards(), "Shards of Thornbeard");
}

TEST(Settings, AClubIsFoundedOnAnotherServerAndTheFirstIsStillThere) {
    const testing::OwnContent content;
    content.Patch("server/settings.json", {{"CurrentServer", 12}});
    tour::Playtest test({.Account = "day", .ContentFolder = content.Path});
    // Kept as a copy, because the cache describes another player once the server is changed.
    const std::string first = test.Provider().PlayerCache().PublicId();
    test.Play(
        R"(request me associateAccountToPlayer '{"provider_name":"googleplay","provider_user_id":"ann","provider_user_token":"any"}')");
    test.Play("press buttonProfile accountRecoveryButton; expect settings_account_safe; back");
    test.Play("press serverButton \"S1 - S10\" \"S9\"; press-twice btn_confirm; expect btn_skip");
    EXPECT_EQ(test.Provider().PlayerCache().ServerNumber(), 9);

    // While the answer about linked accounts is held back, the new club must not show the "safe"
    // state of the first one. Once it arrives, the club counts as unsafe, since the account was
    // linked on the other server.
    test.Play("press btn_skip; advance 3; stall getPlayerProviders; open AccountSettingsView; advance 1");
    test.Play(
        "expect-no settings_account_safe; well; expect settings_account_unsafe; back; open ServerSettingsView; press "
        "\"S12\" btn_confirm; advance 5");
    // Going back to S12 finds the same player again and founds no second one.
    EXPECT_EQ(test.Provider().PlayerCache().PublicId(), first);
}

TEST(Settings, ServersAreListedByRangeOrAsRecommended) {
    // A range holds ten servers and a part of one counts as a whole: 20 gives 2 ranges, 23 gives
    // 3.
    EXPECT_EQ(ui::CountServerRanges(20), 2);
    EXPECT_EQ(ui::CountServerRanges(23), 3);
    // Ranges count from 0, so range 2 begins at server 21. It is cut off at the newest, 23, and
    // listed from the newest down.
    EXPECT_THAT(ui::ListServers(2, 23, {}), ElementsAre(23, 22, 21));
    // The newest server, 12, is added to the given ones. In the next line it is 7, which is
    // already among them and must not appear twice.
    EXPECT_THAT(ui::ListServers(ui::RecommendedServers, 12, {3, 7}), ElementsAre(3, 7, 12));
    EXPECT_THAT(ui::ListServers(ui::RecommendedServers, 7, {3, 7}), ElementsAre(3, 7));
}

TEST(Rating, IsAskedForOnceAtTheSecondChapter) {
    tour::Playtest test({.Account = "day"});
    test.Play("stage 11; start");
    // Stage and flag are both set before the first visit, so the lack of a store is all that can
    // keep the popup away there.
    test.Provider().LocalPersistence().SetHeroSummoned(true);
    // Where there is nowhere to rate, nobody is asked.
    test.Play("press TabBarButtonMainHub[3] TabBarButtonMainHub[2]; advance 2; expect-no rating_popup_message");
    test.Play(
        "with-store; press TabBarButtonMainHub[3] TabBarButtonMainHub[2]; expect rating_popup_message; press btn_yes");
    EXPECT_THAT(DeviceCalls(), Contains(HasSubstr("market://")));
    // The same presses as before, still with a store: having asked once is what keeps the popup
    // away now.
    test.Play("press TabBarButtonMainHub[3] TabBarButtonMainHub[2]; advance 2; expect-no rating_popup_message");
}

TEST(DailyLogin, ARefusedGiftClosesTheScreenAndIsNotKept) {
    tour::Playtest test({.Account = "day"});
    // The refusal stays in force until "well", and the three seconds before it leave time for the
    // answer to be handled. The final sync check then compares the game with the server, so a gift
    // kept on one side would show.
    test.Play("press daily_login; fail collectQuestMissions; press collectButton; advance 3; well");
    test.Play("expect-no FirstDailyLoginView; expect-in-sync");
}

}  // namespace
