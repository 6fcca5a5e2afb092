/*
 * Merges the tests of each changed remote document into a list kept in the device's settings, and
 * sends their versions back as query parameters. The constructor already publishes the stored
 * tests, so a download started after it names them.
 */
#include "services/remote/ab_test.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "analytics/pipeline/analytics.h"
#include "base/base64.h"
#include "engine/device/device.h"
#include "services/remote/remote_config.h"

namespace services {
namespace {

constexpr char KnownTestsSetting[] = "ABTest.KnowTests";
constexpr char DisabledSetting[] = "Qel.ABTests.DisableTestsForUser";
constexpr char AttributionEvent[] = "ABTestAttribution";

struct TestList {
    std::vector<ABTest::Test> tests;
    FIELDS(tests)
};

engine::Settings& TestSettings() {
    return engine::Device::Current().Settings();
}

void SaveTests(const std::vector<ABTest::Test>& tests) {
    nlohmann::json list = nlohmann::json::array();
    for (const ABTest::Test& test : tests)
        list.push_back({{"name", test.name}, {"group", test.group}, {"version", test.version}, {"state", test.state}});
    TestSettings().SetText(KnownTestsSetting, base::ToBase64(list.dump()));
}

void ReportOnce(const ABTest::Test& test) {
    const analytics::Parameters parameters{
        {"name", test.name}, {"version", std::to_string(test.version)}, {"group", test.FormatedGroup()}};
    std::string mark = std::string("ABTestLogEvent") + AttributionEvent;
    // Group and version are part of the mark, so a test that moves to another group or version is
    // reported once more.
    for (const auto& [key, value] : parameters) mark += value;
    if (TestSettings().Has(mark)) return;
    TestSettings().SetInt(mark, 1);
    analytics::Analytics::Current().SendEvent(AttributionEvent, parameters);
}

}  // namespace

ABTest::ABTest(RemoteConfig& config)
    : config_(config),
      updateAllowed_(!TestSettings().Has(DisabledSetting)),
      changed_(config.Changed.Subscribe([this] { ConfigUpdated(); })) {
    UpdateRemoteConfig(KnownTests());
}

std::vector<ABTest::Test> ABTest::KnownTests() {
    const std::string stored = TestSettings().Text(KnownTestsSetting);
    if (stored.empty()) return {};
    try {
        std::vector<Test> tests;
        base::FillFromJson(tests, base::FromBase64(stored).value_or(""));
        return tests;
    } catch (const base::JsonError&) {
        // Text that can't be read is dropped, and the list starts afresh.
        TestSettings().Delete(KnownTestsSetting);
        return {};
    }
}

void ABTest::ConfigUpdated() {
    const auto offered = RemoteConfig::Get<TestList>("QelABTests").tests;
    // A document without tests leaves the remembered ones untouched.
    if (offered.empty()) return;
    std::vector<Test> tests = KnownTests();
    bool declined = false;
    for (const Test& test : offered) {
        // A known test takes over whatever the document says, even where new tests are declined.
        if (const auto known = std::ranges::find(tests, test.name, &Test::name); known != tests.end()) {
            *known = test;
            continue;
        }
        tests.push_back(test);
        if (updateAllowed_ || test.version < 1) continue;
        // Version 3 becomes -3: not trackable, so never reported, yet still sent, which tells the
        // server of the refusal.
        tests.back().version = -test.version;
        declined = true;
    }
    SaveTests(tests);
    for (const Test& test : tests)
        if (test.IsTrackable()) ReportOnce(test);
    // The document is saved already and won't count as changed again.
    TestSettings().Save();
    UpdateRemoteConfig(tests);
    // Comes after the parameters are set, so that the new download carries the negative versions.
    if (declined) config_.ForceUpdate();
}

void ABTest::UpdateRemoteConfig(const std::vector<Test>& tests) {
    RemoteConfig::Query versions;
    // A test "shop" at version 2 is sent as abt[shop] with the value 2; finished tests are left
    // out.
    for (const Test& test : tests)
        if (!test.IsFinished()) versions.emplace_back("abt[" + test.name + "]", std::to_string(test.version));
    config_.SetCustomParameters("ABTest", std::move(versions));
}

}  // namespace services
