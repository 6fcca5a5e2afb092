#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "metagame/progression/quests/quest.h"

namespace metagame {

// Remembers which missions a stretch of play has advanced, such as a battle ("match"). Several stretches can run at
// once, each under its own key.
class QuestTracker {
public:
    struct QuestTrackInfo {
        std::string QuestId;
        std::string MissionId;
        std::string StepId;
        std::string LocalizedMissionName;
        std::int64_t Progress = 0;
        std::int64_t Milestone = 0;
        bool IsComplete = false;
    };

    void StartTrack(const std::string& trackerKey) { tracks_[trackerKey] = {}; }
    void StopTrack(const std::string& trackerKey) { tracks_.erase(trackerKey); }
    // A frozen stretch goes on, but nothing is added to it.
    void SetIsTrackFreeze(const std::string& trackerKey, bool isFreeze);
    bool IsTrackFreeze(const std::string& trackerKey) const;
    // Notes how far the mission is now.
    void AddTrack(const Quest::Mission& mission);
    // Empty when there is no such stretch.
    const std::vector<QuestTrackInfo>& GetTrackInfos(const std::string& trackerKey) const;

private:
    struct Track {
        std::vector<QuestTrackInfo> Infos;
        bool IsFrozen = false;
    };
    std::map<std::string, Track> tracks_;
};

}  // namespace metagame
