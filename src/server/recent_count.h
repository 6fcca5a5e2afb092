#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <utility>

namespace server {

// How often each of many has done something in the stretch of time that runs.
class RecentCount {
public:
    explicit RecentCount(std::int64_t minutes = 1) : length_(minutes * 60'000) {}

    int& Of(const std::string& who, std::int64_t utcMilliseconds) {
        const std::int64_t present = utcMilliseconds / length_;
        if (std::exchange(present_, present) != present) counts_.clear();
        return counts_[who];
    }

private:
    std::int64_t length_;
    std::int64_t present_ = 0;
    std::map<std::string, int> counts_;
};

}  // namespace server
