#pragma once

#include <string>
#include <unordered_set>

namespace metagame {

class MetagameProvider;
struct Reward;

// Whether rewards can be had at the moment: an event's currency only while the event drops it, a season's score only
// while the season runs. Good for one look, since time goes on.
class RewardAvailabilityChecker {
public:
    explicit RewardAvailabilityChecker(MetagameProvider& provider);
    bool IsAvailable(const Reward& reward) const;

private:
    MetagameProvider& provider_;
    std::unordered_set<std::string> unavailableCurrencies_;
};

}  // namespace metagame
