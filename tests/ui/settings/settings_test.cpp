#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>

#include "app/game.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "engine/device/guid.h"
#include "foundation/storage/local_persistence_device.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "protocol/account-recovery/player_info_response.pb.h"
#include "server/accounts.h"
#include "server/route_context.h"
#include "services/accounts/login_controller.h"
#include "tour/playtest/playtest.h"
#include "ui/screens/settings/server/server_list.h"

namespace {

using foundation::LocalPersistenceDevice;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

const std::deque<std::string>& DeviceCalls() {
    return engine::Device::Current().Platform().Calls();
}

// The tree's content, to be changed.
class OwnContent {
public:
    OwnContent() { std::filesystem::copy("content", Path, std::filesystem::copy_options::recursive); }
    ~OwnContent() { std::filesystem::remove_all(Path); }

    void Patch(const std::string& name, const nlohmann::json& change) const {
        const std::filesystem::path file = Path + "/" + name;
        auto json = nlohmann::ordered_json::parse(engine::ReadFile(file).value_or("{}"));
        json.merge_patch(change);
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file) << json;
    }

    const std::string Path = std::filesystem::temp_directory_path() / ("content-" + engine::RandomGuid());
};

std::string SignIn(const std::string& name, const std::string& phrase) {
    return "press AccountProviderRow[1]/toggle nameField; type \"" + name + "\"; press phraseField; type \"" + phrase +
           "\"; press signInButton; ";
}

TEST(Settings, SwitchesActAndAreKept) {
    tour::Playtest test({.Account = "day"});
    test.Play("press buttonProfile");
    EXPECT_FALSE(LocalPersistenceDevice::Fps());
    test.Play("press sfxToggle musicToggle vibrationToggle \"60\" privacyButton");
    EXPECT_THAT(DeviceCalls(), Contains(HasSubstr("/policy-center/privacy-policy/?fl=en")));
    EXPECT_THAT(DeviceCalls(), Not(Contains("vibrate medium")));

    test.Play("start; press buttonProfile vibrationToggle");
    EXPECT_FALSE(LocalPersistenceDevice::Sound() || LocalPersistenceDevice::Music());
    EXPECT_EQ(LocalPersistenceDevice::Fps(), 60);
    EXPECT_THAT(DeviceCalls(), Contains("vibrate medium"));
}

TEST(Settings, ALanguageOfTheServerIsFetchedBeforeTheHubIsDrawn) {
    const OwnContent content;
    content.Patch("feature_flag.json", {{"AvailableLanguages", {"en", "de"}}});
    content.Patch("server/strings/de.json", {{"qel_i18n_version", "9.0.0"}, {"btn_begin", "Anpfiff"}});
    tour::Playtest test({.Account = "day", .ContentFolder = content.Path});
    test.Play(
        "without offers; press buttonProfile languageButton \"English\"; expect SettingsView; press languageButton "
        "\"Deutsch\"");
    test.Play(
        "expect \"Anpfiff\"; press buttonProfile languageButton \"English\"; expect btn_begin; expect-no \"Anpfiff\"");
    EXPECT_THAT(test.Problems(), IsEmpty());
}

TEST(Settings, AClubIsFoundedOnAnotherServerAndTheFirstIsStillThere) {
    const OwnContent content;
    content.Patch("server/settings.json", {{"CurrentServer", 12}});
    tour::Playtest test({.Account = "day", .ContentFolder = content.Path});
    const std::string first = test.Provider().PlayerCache().PublicId();
    test.Play("press buttonProfile serverButton \"S1 - S10\" \"S9\"; press-twice btn_confirm; expect btn_skip");
    EXPECT_EQ(test.Provider().PlayerCache().ServerNumber(), 9);

    test.Play("press btn_skip; advance 3; open ServerSettingsView; press \"S12\" btn_confirm; advance 5");
    EXPECT_EQ(test.Provider().PlayerCache().PublicId(), first);
}

TEST(Settings, ServersAreListedByRangeOrAsRecommended) {
    EXPECT_EQ(ui::CountServerRanges(20), 2);
    EXPECT_EQ(ui::CountServerRanges(23), 3);
    EXPECT_THAT(ui::ListServers(2, 23, {}), ElementsAre(23, 22, 21));
    EXPECT_THAT(ui::ListServers(ui::RecommendedServers, 12, {3, 7}), ElementsAre(3, 7, 12));
    EXPECT_THAT(ui::ListServers(ui::RecommendedServers, 7, {3, 7}), ElementsAre(3, 7));
}

TEST(Accounts, ASavedClubComesBackOnlyWithItsPhraseAndOnlyWhenThePlayerSaysSo) {
    tour::Playtest test({.Account = "day"});
    const std::string saved = test.Provider().PlayerCache().PublicId(), other = test.Others()[0];
    test.Play("press buttonProfile accountRecoveryButton; " + SignIn("ann", "blue horse hat") +
              "expect settings_account_safe; press AccountProviderRow[1]/toggle; expect settings_account_unsafe");

    // The device now knows neither the club nor the identity.
    test.OnServer([&](server::RouteContext& context) {
        test.Provider().PlayerCache().ReplaceAuthToken(other, server::IssueToken(context, other));
    });
    test.Game().Restart();
    test.Play("advance 3; open AccountSettingsView; " + SignIn("ann", "red horse hat") +
              "expect settings_account_wrong_phrase; press error_generic_button; " + SignIn("Ann", "blue horse hat") +
              "expect btn_recover; back; press btn_cancel; expect settings_account_unsafe");
    EXPECT_EQ(test.Provider().PlayerCache().PublicId(), other);

    test.Play(SignIn("ann", "blue horse hat") + "press btn_recover; advance 3");
    EXPECT_EQ(test.Provider().PlayerCache().PublicId(), saved);
}

TEST(Accounts, TheServerSlowsGuessingDownAndTakesNoDummy) {
    tour::Playtest test({.Account = "day"});
    const auto refusalOf = [&](std::unique_ptr<services::ILoginProvider> provider, bool links = false) {
        services::LoginProviders::Map providers;
        providers[services::ProviderType::Test] = std::move(provider);
        services::LoginController logins(test.Provider().Queue(), std::move(providers));
        const auto type = services::ProviderType::Test;
        std::string code;
        [](auto& controller, auto of, bool link, std::string* result) -> engine::Task<> {
            const auto found = co_await controller.RecoverAccount(of);
            *result = found.Error.Code;
            if (link) co_await controller.AssociateAccountToPlayer(of);
        }(logins, type, links, &code)
                                                                             .Forget();
        test.Play("advance 0.2");
        return code;
    };
    const auto ann = [](const char* token) {
        return std::make_unique<services::TestProvider>(services::PlayerInfoFromProvider{"ann", token});
    };
    EXPECT_EQ(refusalOf(ann("right"), true), "");
    std::vector<std::string> codes;
    for (int i = 0; i < 22; ++i) codes.push_back(refusalOf(ann("wrong")));
    EXPECT_EQ(codes.front(), "401");
    EXPECT_THAT(codes, Contains("429"));
    test.Play("skip 2m");
    EXPECT_EQ(refusalOf(ann("right")), "");

    const foundation::FilePersistency stored(engine::Device::Current().Folders().persistent + "/dummy",
                                             foundation::FilePersistency::Form::Json);
    stored.Write(R"({"Id": "me", "Token": "any"})");
    EXPECT_EQ(refusalOf(std::make_unique<services::DummyProvider>(stored)), "400");
}

TEST(Support, ATicketHoldsTheMetadataAndTheFieldsOfItsLastFormAlone) {
    tour::Playtest test({.Account = "day"});
    test.Play(R"(press buttonProfile supportButton sendButton; expect support_incomplete)");
    test.Play(R"(press formSelector usdk_form_bug_report choice usdk_field_bug_report_subcategory_option_bug_char)");
    test.Play(R"(press SupportShortQuestion/answer; type "today"; press messageField; type "Help")");
    test.Play(
        R"(press nameField; type "Ann"; press emailField; type "ann@example.org"; press sendButton support_copy_path)");
    const auto ticket =
        nlohmann::json::parse(engine::ReadFile(engine::Device::Current().Platform().Clipboard()).value());
    EXPECT_EQ(ticket["form"], 13384396719633);
    EXPECT_EQ(ticket["message"], "Help");
    const nlohmann::json& fields = ticket["fields"];
    EXPECT_EQ(fields.at("12585062559377"), test.PlayerId());
    EXPECT_EQ(fields.at("13265149769745"), "bug_char");
    EXPECT_EQ(fields.at("13331346209041"), "today");
    EXPECT_EQ(fields.at("13279795529745"), "frequency_once");
    EXPECT_FALSE(fields.contains("13263883739921")) << "belongs to the form that was open at first";
}

TEST(Notifications, AreScheduledOnLeavingAndClearedOnReturn) {
    tour::Playtest test({.Account = "week"});
    test.Start();
    engine::Platform& platform = engine::Device::Current().Platform();
    platform.ForgetCalls();
    platform.Paused.Raise(true);
    const auto left = DeviceCalls();
    EXPECT_THAT(left, Contains(testing::AllOf(HasSubstr("will_finish_in_4_hours"), HasSubstr("4h left"))));
    for (const char* id : {"notification_oxi_rewards_nearly_full", "notification_weekly_quest",
                           "notification_player_idle_2_days", "notification_hours_oxi_rewards_0"})
        EXPECT_THAT(left, Contains(HasSubstr(id)));

    platform.ForgetCalls();
    platform.Paused.Raise(false);
    EXPECT_THAT(DeviceCalls(), Contains(HasSubstr("cancel")));
    EXPECT_THAT(DeviceCalls(), Not(Contains(HasSubstr("notification_"))));
}

TEST(Rating, IsAskedForOnceAtTheSecondChapter) {
    tour::Playtest test({.Account = "day"});
    test.Play("stage 11; start");
    foundation::LocalPersistencePlayer::SetHeroSummoned(true);
    test.Play("press TabBarButtonMainHub[3] TabBarButtonMainHub[2]; expect rating_popup_message; press btn_yes");
    EXPECT_THAT(DeviceCalls(), Contains(HasSubstr("market://")));
    test.Play("press TabBarButtonMainHub[3] TabBarButtonMainHub[2]; advance 2; expect-no rating_popup_message");
}

TEST(DailyLogin, ARefusedGiftClosesTheScreenAndIsNotKept) {
    tour::Playtest test({.Account = "day"});
    test.Play("press daily_login; fail collectQuestMissions; press collectButton; advance 3; well; back");
    test.Play("expect-no FirstDailyLoginView; expect-in-sync");
}

}  // namespace
