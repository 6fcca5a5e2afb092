#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <utility>

namespace server {

// How often each of many has done something in the minute that runs.
class MinuteCount {
public:
    int& Of(const std::string& who, std::int64_t utcMilliseconds) {
        const std::int64_t minute = utcMilliseconds / 60'000;
        if (std::exchange(minute_, minute) != minute) counts_.clear();
        return counts_[who];
    }

private:
    std::int64_t minute_ = 0;
    std::map<std::string, int> counts_;
};

}  // namespace server
