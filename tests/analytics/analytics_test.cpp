/*
 * Tests the analytics code from the event catalogue down to the local log file. Most tests use a
 * fixture whose pipeline writes events and headers as text into one list, so that content and
 * order can be compared together. A hand-driven clock and frame loop trigger work that waits for a
 * frame, and a temporary device supplies the region, versions and folders.
 */
#include "analytics/pipeline/analytics.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "analytics/app_info.h"
#include "analytics/catalogue/analytics_wrapper.h"
#include "analytics/pipeline/local_gravo_binding.h"
#include "analytics/pipeline/player_profile.h"
#include "analytics/pipeline/protobuf_event.h"
#include "analytics/services/crashlytics_wrapper.h"
#include "analytics/services/gdpr_helper.h"
#include "analytics/services/service_calls.h"
#include "engine/core/faults.h"
#include "engine/core/frame_loop.h"
#include "engine/device/device.h"
#include "foundation/storage/local_persistence_device.h"
#include "protocol/reward.pb.h"

namespace analytics {
namespace {

using testing::ElementsAre;

// An event "X" with the parameter a=1 becomes "X a=1". Parameters keep their order, so the
// comparisons below also pin it.
std::string ToText(std::string_view event, const Parameters& parameters) {
    std::string text(event);
    for (const auto& [key, value] : parameters) text += " " + key + "=" + value;
    return text;
}

// A pipeline that uploads.
class Uploads final : public IGravoBinding {
public:
    // Analytics takes ownership of the binding, so the records go to a list that the test keeps.
    explicit Uploads(std::vector<std::string>* sent) : sent_(sent) {}
    void Initialize(const GravoSettings&, bool) override {}
    void LogEvent(std::string_view event, const Parameters& parameters, bool) override {
        sent_->push_back(ToText(event, parameters));
    }
    void SetHeaderModifier(std::string_view key, std::string_view value) override {
        // The colon tells headers from events, which share the list.
        sent_->push_back(std::string(key) + ": " + std::string(value));
    }
    void TriggerAllEventsUpload() override {}
    void GravoEventThreshold(std::int64_t) override {}
    void GravoPeriodicUploadInterval(std::int64_t) override {}
    bool StaysOnDevice() const override { return false; }
    std::string AdId() const override { return "ad"; }
    bool IsFirstSession() const override { return true; }
    std::string ActivationDate() const override { return {}; }
    bool IsReinstall() const override { return false; }
    std::int32_t SessionCount() const override { return 1; }
    std::string FirstInstallId() const override { return "install"; }
    std::string FirstInstallAppVersion() const override { return {}; }

private:
    std::vector<std::string>* sent_;
};

class AnalyticsTest : public testing::Test {
protected:
    AnalyticsTest() {
        // Consent and player id are static state that would otherwise carry over from an earlier
        // test. The id "me" comes back as PlayerId=me in the expected events.
        GDPRHelper::UsePlugin(nullptr);
        foundation::LocalPersistenceDevice::SetCachedPlayerId("me");
    }
    void Frame() {
        clock.Advance(0.1);
        loop.RunFrame();
    }
    engine::HandClock clock;
    engine::FrameLoop loop{&clock};
    engine::TemporaryDevice device;
    std::vector<std::string> sent;
    // Declared after the list, clock, loop and device, and so destroyed before them; the binding
    // inside it points into the list.
    Analytics analytics{std::make_unique<Uploads>(&sent)};
};

// Offers just what MatchEnd reads from a hero, which it writes as K-5-3.
struct Hero {
    std::string HeroKey() const { return "K"; }
    int Level() const { return 5; }
    int TierNum() const { return 3; }
};

TEST_F(AnalyticsTest, EventsCarryTheirValuesInOrderAndThePlayerLast) {
    AnalyticsWrapper::Init();
    const Hero hero;
    // The null stands for an empty place in the team and must come out as null-0 rather than
    // crash.
    const std::vector<const Hero*> heroes{&hero, nullptr};
    const std::vector<AnalyticsRewardInfo> rewards{{"currency", "soft", 0, 0, "", ""}, {"gear", "boots", 2, 6, "", ""}};
    const std::vector<std::int64_t> damages{1200, 0, 35};
    // The expected texts pin the formatting as well as the names: 15000 gains a separator while
    // -999 stays as it is, 1.5f becomes 1.50, 0.125 becomes 12 percent, and "currency_a_b" shrinks
    // to "ab". An empty KickOffTeam is still written. The daily quest's last value is derived, 120
    // - 100 = 20, and a search for blanks is reported as RecommendFriend.
    const struct {
        std::function<void()> report;
        const char* event;
    } cases[] = {
        {[] { AnalyticsWrapper::OpenFriendsView(); }, "OpenFriendsView PlayerId=me"},
        {[] { AnalyticsWrapper::MatchStart("Campaign", "7", "", 1, 15000, -999); },
         "MatchStart MatchType=Campaign MatchId=7 KickOffTeam= GauntletCounter=1 HomeBarrierHP=15,000 "
         "VisitorBarrierHP=-999 PlayerId=me"},
        {[&] {
             AnalyticsWrapper::MatchEnd("Campaign", "7", "1-2", true, 3, 9, 1.5f, 4, 60, 2, 8, 99, heroes, damages, 0);
         },
         "MatchEnd MatchType=Campaign Stage=1-2 MatchId=7 Won=True WaveIndex=3 FinalBaseHp=9 Duration=1.50 Timer=4 "
         "AverageFPS=60 NumberOfTries=2 TopMaxEnemyCount=8 HomePower=99 HomeHeroes=K-5-3,null-0 "
         "HomeHeroDamages=1200,0,35 GauntletCounter=0 PlayerId=me"},
        {[&] { AnalyticsWrapper::CollectRewards("Gift", 2, "1-1", rewards); },
         "CollectRewards Origin=Gift Rewards={c:currency;t:soft;a:1}, {c:gear;t:boots;tier:6;f:-} VipLevel=2 Stage=1-1 "
         "PlayerId=me"},
        {[] { AnalyticsWrapper::CurrencyVariation("sink", "currency_a_b", "r", -5, 0, "s", 1); },
         "CurrencyVariation type=sink currency=ab reason=r delta=-5 balanceAfter=0 stage=s league=1 PlayerId=me"},
        {[] { AnalyticsWrapper::OpenDailyQuestView(0, 120, 100); },
         "OpenDailyQuestView PrizeProgressNotCollectedFromMissions=0 PrizeProgressCollectedFromMissions=120 "
         "PrizeProgressConvertedToRewards=100 PrizeProgressNotConvertedToRewards=20 PlayerId=me"},
        {[] { AnalyticsWrapper::IntroMotionComplete(0.125); }, "Intro_MotionComplete completePercent=12 PlayerId=me"},
        {[] { AnalyticsWrapper::Onboarding("X", "HeroDetailsViewController", "LevelUp"); },
         "Onboarding_X_LevelUp Step=X SubStep=LevelUp Screen=HeroDetails PlayerId=me"},
        {[] { AnalyticsWrapper::SearchFriend("  ", 2, 3); },
         "RecommendFriend resultCount=2 totalFriends=3 PlayerId=me"},
        {[] { AnalyticsWrapper::FriendApproveAll(4, 9); },
         "FriendApproveAll totalFriends=9 approveCount=4 PlayerId=me"},
        {[] {
             // ChestAmount isn't passed in; it is the length of the list, here 3.
             AnalyticsWrapper::KingsRoadChestCollected(7, {0, 2, 3});
         },
         "KingsRoadChestCollected TotalRoyalEmblems=7 ChestIndexes=[0,2,3] ChestAmount=3 PlayerId=me"},
    };
    for (const auto& [report, event] : cases) {
        // Cleared for each case, so the match proves that a call sends exactly one event.
        sent.clear();
        report();
        EXPECT_THAT(sent, ElementsAre(event));
    }
}

TEST_F(AnalyticsTest, NothingLeavesTheDeviceBeforeThePlayerConsents) {
    // Germany falls under the GDPR, so consent is required here. The region is set before
    // Initialize, which may already read it.
    device->Info().region = "DE";
    analytics.Initialize();
    std::vector<bool> tracking;
    analytics.AddTrackingConsentListener([&](bool allowed) { tracking.push_back(allowed); });
    analytics.SendEvent("early");
    EXPECT_TRUE(sent.empty());
    EXPECT_TRUE(tracking.empty());
    // A resolved dialog alone releases nothing. The held event goes out, and the listener hears of
    // it, only after GrantConsent.
    GDPRHelper::OnConsentResolved("yes");
    EXPECT_TRUE(sent.empty());
    GDPRHelper::GrantConsent();
    EXPECT_THAT(sent, ElementsAre("early"));
    EXPECT_THAT(tracking, ElementsAre(true));
}

struct Failing final : IAnalyticsLogger {
    void LogEvent(std::string_view, const Parameters&, bool) override { throw std::runtime_error("full disk"); }
};

TEST_F(AnalyticsTest, AFailingLoggerStopsNobody) {
    std::vector<std::string> faults;
    engine::SetFaultHandler([&](const auto& fault, const char*) { faults.push_back(engine::FaultText(fault)); });
    ServiceCalls::Use(nullptr);
    CrashlyticsWrapper::Initialize();
    // The throwing logger comes first, so the log line below proves that those after it are still
    // served.
    analytics.AddLogger(std::make_unique<Failing>());
    analytics.AddLogger(std::make_unique<CrashlyticsAnalyticsLogger>());
    // A second logger of the same type must not double the output: a single Log call is expected.
    analytics.AddLogger(std::make_unique<CrashlyticsAnalyticsLogger>());
    analytics.SendEvent("X", {{"a", "1"}});
    // The handler refers to the local list, so it is removed before that list goes out of scope.
    engine::SetFaultHandler(nullptr);
    EXPECT_THAT(faults, ElementsAre("full disk"));
    EXPECT_THAT(ServiceCalls::Current().Made(),
                ElementsAre("Crashlytics.ReportUncaughtExceptionsAsFatal(True)",
                            "Crashlytics.Log(Event: X - Timed: False\nParams:\na: 1\n)"));
}

TEST_F(AnalyticsTest, AnUpdateIsReportedOnce) {
    device->Info().buildNumber = "7";
    analytics.Initialize();
    // Two frames, yet one AppUpdate is expected. Nothing was stored before, so its OldVersion is
    // empty.
    Frame();
    Frame();
    PlayerProfile::SetPlayerId("account");
    EXPECT_THAT(sent, ElementsAre("AppUpdate OldVersion=", "QelPlayerId: account"));
    sent.clear();
    device->Info().buildNumber = "8";
    // A second instance on the same device acts as the next launch. The player id is known by now,
    // so its header precedes the event, whereas in the first launch it was set after the frames.
    Analytics next(std::make_unique<Uploads>(&sent));
    next.Initialize();
    Frame();
    EXPECT_THAT(sent, ElementsAre("QelPlayerId: account", "AppUpdate OldVersion=7"));
}

TEST_F(AnalyticsTest, TheLocalPipelineWritesLinesAndKeepsOneFullFile) {
    const std::string file = device->Folders().persistent + "/out.log";
    LocalGravoBinding pipeline(file);
    pipeline.Initialize({}, false);
    const std::string install = pipeline.FirstInstallId();
    // The length of a UUID written with hyphens.
    EXPECT_EQ(install.size(), 36u);
    // A text as long as the limit fills the file by itself, so the next event starts a new one and
    // the full file is kept as ".1". That is why the first line read below is "odd".
    pipeline.LogEvent("big", {{"text", std::string(LocalGravoBinding::LargestFile, 'x')}}, false);
    // The quote must be escaped, and the byte 0xFF, which is never valid UTF-8, must become U+FFFD
    // to keep the line valid JSON.
    pipeline.LogEvent("odd", {{"name", "a\"b\xFF"}}, true);
    std::ifstream in(file);
    std::string line;
    std::getline(in, line);
    EXPECT_THAT(line, testing::EndsWith(R"("event":"odd","oneTime":true,"parameters":{"name":"a\"b)"
                                        "\uFFFD\"}}"));
    EXPECT_TRUE(std::ifstream(file + ".1"));
    // A second binding on the same path finds the stored id and counts a second session.
    LocalGravoBinding again(file);
    again.Initialize({}, false);
    EXPECT_EQ(again.FirstInstallId(), install);
    EXPECT_EQ(again.SessionCount(), 2);
}

TEST_F(AnalyticsTest, TheSystemsTextGivesTheWholeVersion) {
    // Left empty so that the version has to come from the operating system's text, without the API
    // number.
    device->Info().systemVersion = "";
    device->Info().operatingSystem = "Android OS 14.10.2 / API-34";
    // AppInfo keeps what it has read, so it is dropped before the check to see the new values, and
    // after it to spare later tests.
    AppInfo::Forget();
    EXPECT_EQ(AppInfo::Get().DeviceOSVersion, "14.10.2");
    AppInfo::Forget();
}

TEST(ProtobufEvent, SetFieldsBecomeTextsAndNestedOnesJson) {
    protos::Reward reward;
    reward.set_category("gear");
    reward.set_type("a \"b\"");
    reward.set_amount(3);
    EXPECT_EQ(GetProtoName(reward), reward.GetDescriptor()->full_name());
    // The empty event name leaves the leading space. Quotes in a plain text field stay unescaped.
    EXPECT_EQ(ToText("", ToStringMap(reward)), " category=gear type=a \"b\" amount=3");
    // Fields that were not set leave no entry, so a fresh message gives an empty map.
    EXPECT_TRUE(ToStringMap(protos::Reward()).Empty());
}

}  // namespace
}  // namespace analytics
