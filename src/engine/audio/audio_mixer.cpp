/*
 * Keeps one decibel value per group under the group's name plus "Volume", and adds master and
 * group before turning the sum into a factor.
 */
#include "engine/audio/audio_mixer.h"

#include <cmath>

namespace engine {

AudioMixer::AudioMixer() {
    for (const char* group : {"Master", "Music", "Sfx"}) AddGroup(group);
}

void AudioMixer::AddGroup(std::string_view group) {
    // A group that is already there keeps its value.
    values_.emplace(std::string(group) + "Volume", 0.0f);
}

float AudioMixer::Parameter(std::string_view name) const {
    const auto found = values_.find(name);
    return found == values_.end() ? 0 : found->second;
}

bool AudioMixer::SetParameter(std::string_view name, float decibels) {
    const auto found = values_.find(name);
    if (found == values_.end() || std::isnan(decibels)) return false;
    found->second = decibels;
    ++revision_;
    return true;
}

float AudioMixer::Gain(std::string_view group) const {
    float decibels = Parameter("MasterVolume");
    for (const auto& [name, value] : values_) {
        // 6 is the length of "Volume": "Music" fits "MusicVolume" with its 11 letters, but no
        // longer name.
        if (!group.empty() && name.size() == group.size() + 6 && name.starts_with(group)) decibels += value;
    }
    return decibels <= -80 ? 0 : std::pow(10.0f, decibels / 20);
}

}  // namespace engine
