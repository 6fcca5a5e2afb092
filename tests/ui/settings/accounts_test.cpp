#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/device/device.h"
#include "engine/device/guid.h"
#include "foundation/storage/account_store.h"
#include "foundation/storage/local_persistence_device.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "protocol/account-recovery/multiple_game_center_accounts.pb.h"
#include "protocol/account-recovery/player_info_response.pb.h"
#include "protocol/account-recovery/simple_response.pb.h"
#include "protocol/account_recovery.pb.h"
#include "server/records/account.pb.h"
#include "server/route_context.h"
#include "services/accounts/account_recovery_builder.h"
#include "services/accounts/facebook_provider.h"
#include "tour/playtest/playtest.h"

namespace {

using services::AccountRecoveryBuilder;
using services::ProviderType;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

std::string SignIn(const std::string& name, const std::string& phrase) {
    return "press AccountProviderRow[1]/toggle nameField; type \"" + name + "\"; press phraseField; type \"" + phrase +
           "\"; press signInButton; ";
}

template <class Result>
Result OutcomeOf(tour::Playtest& test, const engine::Task<Result>& task) {
    test.Player().Until([&] { return task.IsDone(); });
    return task.Result();
}

// A server's data that outlasts the devices.
struct ServerFolder {
    ~ServerFolder() { std::filesystem::remove_all(Path); }
    const std::string Path = std::filesystem::temp_directory_path() / ("server-" + engine::RandomGuid());
};

TEST(Accounts, AClubSavedOnOneDeviceIsFoundOnAnEmptyOneWithItsPhraseWhenThePlayerSaysSo) {
    const ServerFolder server;
    // One run of chance for both, or the second device would draw the first one's ids.
    const engine::RepeatableBits chance;
    std::string saved;
    std::int32_t stage = 0;
    {
        tour::Playtest first({.Account = "day", .ServerFolder = server.Path});
        first.Play("press buttonProfile accountRecoveryButton; " + SignIn("ann", "blue horse hat") +
                   "press settings_account_save; expect settings_account_safe");
        saved = first.PlayerId();
        stage = first.Provider().PlayerCache().CampaignStageId();
    }

    tour::Playtest test({.Account = "new", .ServerFolder = server.Path});
    // The Account button comes with the third stage.
    test.Play("setting localhost_onboarding_enabled 0; press btn_skip; expect btn_begin; stage 3; start; advance 3");
    const std::string fresh = test.Provider().PlayerCache().PublicId();
    ASSERT_NE(fresh, saved);
    test.Play("press buttonProfile accountRecoveryButton; " + SignIn("ann", "red horse hat") +
              "expect settings_account_wrong_phrase; press error_generic_button; " + SignIn("Ann", "blue horse hat") +
              "expect btn_recover; back; press btn_cancel; expect settings_account_unsafe");
    EXPECT_EQ(test.Provider().PlayerCache().PublicId(), fresh);

    test.Play(SignIn("ann", "blue horse hat") + "press btn_recover settings_account_dont_save; advance 5");
    EXPECT_EQ(test.Provider().PlayerCache().PublicId(), saved);
    // The other one was never saved, so its key stays on the device.
    const foundation::AccountStore left(foundation::LocalPersistenceDevice::GetAuthenticationFile() + ".old",
                                        foundation::LocalPersistenceDevice::GetKeyFile());
    EXPECT_EQ(left.Read().value().Id, fresh);
    test.Play("start; advance 3; open AccountSettingsView; expect settings_account_safe");
    EXPECT_EQ(test.Provider().PlayerCache().CampaignStageId(), stage);
}

TEST(Accounts, ASwitchedOffLinkSignsOutAndTheClubStaysSaved) {
    tour::Playtest test({.Account = "day"});
    test.Play("press buttonProfile accountRecoveryButton AccountProviderRow[0]/toggle; expect nameField; back; back");
    test.Play("expect-no error_generic_button; " + SignIn("ann", "blue horse hat") +
              "press settings_account_save; expect settings_account_safe");
    test.Play("press AccountProviderRow[1]/toggle; expect settings_account_signed_out; expect settings_account_safe");
    test.Play("back; press accountRecoveryButton; expect settings_account_linked; expect settings_account_safe");
    // Also while the list of links is on its way.
    test.Play("back; stall getPlayerProviders; press accountRecoveryButton AccountProviderRow[1]/toggle; well");
    test.Play("advance 1; expect settings_account_signed_out");
    EXPECT_THAT(test.Problems(), IsEmpty());
}

TEST(Accounts, TheServerSlowsGuessingDown) {
    tour::Playtest test({.Account = "day"});
    const auto ann = [&](const char* token) {
        return AccountRecoveryBuilder(test.Provider().Queue(), {}).EnableTests({"ann", token}).Build();
    };
    const auto refusalOf = [&](const char* token) {
        return OutcomeOf(test, ann(token)->RecoverAccount(ProviderType::Test)).Error.Code;
    };
    EXPECT_TRUE(OutcomeOf(test, ann("right")->AssociateAccountToPlayer(ProviderType::Test)));
    std::vector<std::string> codes;
    for (int i = 0; i < 22; ++i) codes.push_back(refusalOf("wrong"));
    EXPECT_EQ(codes.front(), "401");
    EXPECT_THAT(codes, Contains("429"));
    test.Play("skip 2m");
    EXPECT_EQ(refusalOf("right"), "");
}

TEST(Accounts, HooksHearThePayloadAndTheServerUnlinks) {
    tour::Playtest test({.Account = "day"});
    services::AccountRecoveryHooksBuilder hooks(std::make_shared<session::HookProtobufSerializer>());
    const auto logins = AccountRecoveryBuilder(test.Provider().Queue())
                            .UseAccountRecoveryHooksBuilder(hooks)
                            .EnableTests({"ann", "token"})
                            .Build();
    std::vector<std::string> heard;
    hooks.AddRecoverAccountHook([&](const protos::RecoveredAccountAdditionalPayload* club) -> session::MessagePointer {
        heard.push_back(club->username());
        return nullptr;
    });
    const auto owner = [&] { return OutcomeOf(test, logins->RecoverAccount(ProviderType::Test)).Data.player_id(); };

    EXPECT_EQ(owner(), "");
    EXPECT_TRUE(OutcomeOf(test, logins->AssociateAccountToPlayer(ProviderType::Test)));
    EXPECT_EQ(owner(), test.PlayerId());
    EXPECT_THAT(heard, ElementsAre(test.Provider().PlayerCache().Name()));
    EXPECT_TRUE(OutcomeOf(test, logins->DissociateAccountFromPlayer(ProviderType::Test, test.PlayerId())));
    EXPECT_FALSE(logins->IsAssociated(ProviderType::Test));
    EXPECT_EQ(owner(), "");
}

TEST(Accounts, WhatCannotBeAskedFailsAtOnceAndUnknownProvidersSpoilNoOthers) {
    tour::Playtest test({.Account = "day"});
    const auto logins = AccountRecoveryBuilder(test.Provider().Queue()).Build();
    EXPECT_FALSE(logins->IsEnabled(ProviderType::Dummy));
    EXPECT_EQ(logins->RecoverAccount(ProviderType::SignInWithApple).Result().Error.Message,
              "SignInWithApple not available for current platform. ");
    EXPECT_EQ(logins->AssociateAccountToPlayer(ProviderType::DeviceId).Result().Error.Message,
              "DeviceId: User not logged in. ");
    EXPECT_EQ(logins->GetGameCenterAccounts().Result().Error.Message,
              "GameCenter not available for current platform. ");
    EXPECT_EQ(logins->DissociateAccountFromPlayer(ProviderType::Facebook, "me").Result().Error.Message,
              "Facebook not available for current platform. ");

    test.OnServer([](server::RouteContext& context) {
        for (const char* name : {"facebook", "pigeon", "appleid"})
            context.Own<server::records::Credentials>().add_identities()->set_provider(name);
    });
    EXPECT_EQ(OutcomeOf(test, logins->GetPlayerProviders()).Error.Message,
              "Unable to retrieve provider. Requested value 'pigeon' was not found.");
    EXPECT_TRUE(logins->IsAssociated(ProviderType::Facebook) && logins->IsAssociated(ProviderType::SignInWithApple));
}

TEST(Accounts, TheDummyRemembersWhatIsTypedAndAnOrdinaryServerRefusesIt) {
    tour::Playtest test({.Account = "day"});
    const foundation::FilePersistency file(engine::Device::Current().Folders().persistent + "/dummy",
                                           foundation::FilePersistency::Form::Json);
    const auto make = [&] {
        return AccountRecoveryBuilder(test.Provider().Queue(), {}).UseDummyProvider(file).Build();
    };
    const auto logins = make();
    const auto declined = logins->Login(ProviderType::Dummy);
    test.Play(R"(expect "Login into dummy"; press idField; type "other"; press "Cancel")");
    EXPECT_EQ(OutcomeOf(test, declined).Error.Message, "Dummy: Failed to log in. Canceled");

    const auto typed = logins->Login(ProviderType::Dummy);
    EXPECT_TRUE(logins->IsWaitingLoginResponse(ProviderType::Dummy));
    test.Play(R"(press idField; type "me"; press tokenField; type "any"; press "Log in"; expect-no idField)");
    EXPECT_EQ(OutcomeOf(test, typed).Data.Token, "any");
    EXPECT_EQ(make()->GetUserId(ProviderType::Dummy), "me");
    EXPECT_THAT(OutcomeOf(test, logins->RecoverAccount(ProviderType::Dummy)).Error.Message,
                HasSubstr("no test accounts"));
    logins->Logout(ProviderType::Dummy);
    EXPECT_FALSE(make()->IsLogged(ProviderType::Dummy));
}

class ScriptedFacebook final : public services::IFacebookSdk {
public:
    bool IsInitialized() const override { return true; }
    void Init(std::function<void()>) override {}
    void ActivateApp() override {}
    void SetAdvertiserTrackingEnabled(bool) override {}
    bool IsLoggedIn() const override { return HasUser; }
    std::optional<services::PlayerInfoFromProvider> CurrentAccessToken() const override { return {}; }
    void LogInWithReadPermissions(const std::vector<std::string>&, LoginCallback callback) override {
        callback(Result);
    }
    void LogOut() override {}

    std::optional<LoginResult> Result;
    bool HasUser = true;
};

TEST(Accounts, FacebooksResultsAreTakenOnlyWhenWhole) {
    using Result = services::IFacebookSdk::LoginResult;
    const struct {
        std::optional<Result> Given;
        bool HasUser;
        const char* Heard;
    } cases[] = {
        {{}, true, "ILoginResult was null"},
        {Result{.Error = "down", .Cancelled = true}, true, "down"},
        {Result{.AccessToken = {"ann", "t"}}, true, "Cancelled"},
        {Result{.AccessToken = {"", " "}, .RawResult = "r"}, true, "AccessToken was null"},
        {Result{.AccessToken = {" ", "t"}, .RawResult = "r"}, true, "UserId was null"},
        {Result{.AccessToken = {"ann", "t"}, .RawResult = "r"}, false, ""},
        {Result{.AccessToken = {"ann", "t"}, .RawResult = "r"}, true, "ann"},
    };
    for (const auto& each : cases) {
        const auto sdk = std::make_shared<ScriptedFacebook>();
        sdk->Result = each.Given;
        sdk->HasUser = each.HasUser;
        services::FacebookProvider provider(sdk, std::make_shared<foundation::NullLogger>());
        std::string heard;
        provider.Login([&](const auto& user) { heard = user.Id; }, [&](const std::string& why) { heard = why; });
        EXPECT_EQ(heard, each.Heard);
        EXPECT_FALSE(provider.IsWaitingLoginResponse());
    }
}

TEST(Accounts, AServiceThatIsStillSignedInFromAnEarlierRunSendsNoEmptyIdentity) {
    tour::Playtest test({.Account = "day"});
    const auto provider = std::make_shared<services::FacebookProvider>(std::make_shared<ScriptedFacebook>(),
                                                                       foundation::Logger::Default());
    const auto logins = AccountRecoveryBuilder(test.Provider().Queue(), {{ProviderType::Facebook, provider}}).Build();
    EXPECT_EQ(logins->RecoverAccount(ProviderType::Facebook).Result().Error.Message, "Facebook: User not logged in. ");
}

}  // namespace
