#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/record.h"
#include "engine/core/event.h"

namespace services {

class RemoteConfig;

// The tests that this device takes part in. The remote document tells its groups; they are remembered, reported to
// analytics once each, and named again in every later download.
class ABTest {
public:
    struct Test {
        std::string name, group;
        std::int32_t version = 0;  // negative: this user takes no part
        std::string state;
        FIELDS(name, group, version, state)

        bool IsFinished() const { return state == "finished"; }
        bool IsTrackable() const { return state != "noanalytics" && !IsFinished() && version > 0; }
        std::string FormatedGroup() const { return group.empty() ? "(undef)" : group; }
    };

    // The configuration has to outlive this.
    explicit ABTest(RemoteConfig& config);

    // All that were ever seen on this device.
    static std::vector<Test> KnownTests();

private:
    void ConfigUpdated();
    void UpdateRemoteConfig(const std::vector<Test>& tests);

    RemoteConfig& config_;
    bool updateAllowed_;
    engine::Subscription changed_;
};

}  // namespace services
