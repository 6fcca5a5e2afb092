/*
 * Keeps, under each tracker key, the latest standing of the missions that were advanced. AddTrack
 * writes the same snapshot into every track that isn't frozen, so its caller names no key. A track
 * has to be started first: freezing an unknown key does nothing, and reading it gives an empty
 * list.
 */
#include "metagame/progression/quests/quest_tracker.h"

#include <algorithm>

namespace metagame {

void QuestTracker::SetIsTrackFreeze(const std::string& trackerKey, bool isFreeze) {
    const auto track = tracks_.find(trackerKey);
    if (track != tracks_.end()) track->second.IsFrozen = isFreeze;
}

bool QuestTracker::IsTrackFreeze(const std::string& trackerKey) const {
    const auto track = tracks_.find(trackerKey);
    return track != tracks_.end() && track->second.IsFrozen;
}

void QuestTracker::AddTrack(const Quest::Mission& mission) {
    // Also true of an empty map, so no snapshot is built when no track would take it.
    if (std::ranges::all_of(tracks_, [](const auto& track) { return track.second.IsFrozen; })) return;
    const QuestTrackInfo info{mission.Quest.QuestId,
                              mission.MissionId,
                              mission.StepId,
                              mission.GetLocalizedName(),
                              mission.Progress,
                              mission.GetCurrentStepMilestone(),
                              mission.State == Quest::MissionState::Complete};
    for (auto& [key, track] : tracks_) {
        if (track.IsFrozen) continue;
        // The step isn't compared, so a mission that moves on to another step keeps its one entry
        // and its place.
        const auto known = std::ranges::find_if(track.Infos, [&info](const QuestTrackInfo& other) {
            return other.QuestId == info.QuestId && other.MissionId == info.MissionId;
        });
        if (known == track.Infos.end()) {
            track.Infos.push_back(info);
        } else {
            *known = info;
        }
    }
}

const std::vector<QuestTracker::QuestTrackInfo>& QuestTracker::GetTrackInfos(const std::string& trackerKey) const {
    // Static, because the returned reference has to outlive the call.
    static const std::vector<QuestTrackInfo> nothing;
    const auto track = tracks_.find(trackerKey);
    return track == tracks_.end() ? nothing : track->second.Infos;
}

}  // namespace metagame
