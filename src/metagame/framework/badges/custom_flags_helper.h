#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <string_view>

#include "engine/core/event.h"

namespace metagame {

class MetagameProvider;

// What the badges remember for as long as the app runs: what clients have learned from the server, and what the player
// has looked at since the start. A restart of the game keeps it.
class CustomFlagsHelper {
public:
    explicit CustomFlagsHelper(MetagameProvider& provider) : provider_(provider) {}

    // Told by the clients of the arena and the legends.
    void SetHasPvPArenaReward(bool has) { Set(hasPvPArenaReward_, has); }
    void SetHasPvPArenaNewMatchRecords(bool has) { Set(hasPvPArenaNewMatchRecords_, has); }
    void SetHasPvPLegendsReward(bool has) { Set(hasPvPLegendsReward_, has); }
    void SetHasPvPLegendsNewMatchRecords(bool has) { Set(hasPvPLegendsNewMatchRecords_, has); }
    bool HasPvPArenaReward() const { return hasPvPArenaReward_ || hasPvPArenaNewMatchRecords_; }
    bool HasPvPArenaNewMatchRecords() const { return hasPvPArenaNewMatchRecords_; }
    bool HasPvPLegendsReward() const { return hasPvPLegendsReward_ || hasPvPLegendsNewMatchRecords_; }
    bool HasPvPLegendsNewMatchRecords() const { return hasPvPLegendsNewMatchRecords_; }

    // Told by the leaderboards' client, for each leaderboard.
    using LeaderboardGoals = std::map<std::string, bool, std::less<>>;
    void SetCanCollectLeaderboardGoals(LeaderboardGoals goals);
    void SetCanCollectLeaderboardGoalByKey(const std::string& key, bool canCollect);
    bool HasLeaderboardGoalToCollect(std::string_view key) const;
    bool HasAnyLeaderboardGoalToCollect() const;

    // What was looked at since the start.
    void MarkOpenedView(const std::string& key);
    bool HasOpenedView(std::string_view key) const { return openedViews_.contains(key); }
    void MarkOpenedEventView(const std::string& eventKey);
    bool HasOpenedEventView(std::string_view eventKey) const { return openedEventViews_.contains(eventKey); }

    // Dots that are lit go out until the next start.
    void MarkViewSummonStargazingOnSession();
    bool HasSeenSummonStargazing() const { return hasSeenSummonStargazing_; }
    void ClearBagNotification();
    bool HasSeenBagNotification() const { return hasSeenBagNotification_; }
    void SetHasViewedContextualDeal(bool hasViewed) { hasViewedContextualDeal_ = hasViewed; }
    bool HasViewedContextualDeal() const { return hasViewedContextualDeal_; }

    // Whether there was enough for a summon when the player logged in; looking at the summons puts the dot out.
    void RefreshAll();
    bool HasTransferOfficeButtonNotification() const { return hasTransferOfficeButtonNotification_; }
    void ClearTransferOfficeButtonNotification() { hasTransferOfficeButtonNotification_ = false; }

    void NotifyChanged() { Changed.RaiseGuarded("CustomFlagsHelper::Changed"); }
    engine::Event<> Changed;

private:
    void Set(bool& flag, bool value);

    MetagameProvider& provider_;
    bool hasPvPArenaReward_ = false;
    bool hasPvPArenaNewMatchRecords_ = false;
    bool hasPvPLegendsReward_ = false;
    bool hasPvPLegendsNewMatchRecords_ = false;
    bool hasSeenSummonStargazing_ = false;
    bool hasSeenBagNotification_ = false;
    bool hasViewedContextualDeal_ = false;
    bool hasTransferOfficeButtonNotification_ = false;
    std::set<std::string, std::less<>> openedViews_;
    std::set<std::string, std::less<>> openedEventViews_;
    LeaderboardGoals canCollectLeaderboardGoal_;
};

}  // namespace metagame
