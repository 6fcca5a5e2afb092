#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

namespace engine {

// Loudness of groups of sounds, in decibels (0: as it is; -80 and less: silent). A group "Music" is set by the
// parameter "MusicVolume"; "MasterVolume" counts for all of them.
class AudioMixer {
public:
    AudioMixer();

    bool HasParameter(std::string_view name) const { return values_.find(name) != values_.end(); }
    // 0 for unknown names.
    float Parameter(std::string_view name) const;
    // Unknown names are refused.
    bool SetParameter(std::string_view name, float decibels);
    void AddGroup(std::string_view group);

    // The factor for the samples of a group; without a name, for those that belong to none.
    float Gain(std::string_view group) const;
    // Grows with every change.
    std::uint32_t Revision() const { return revision_; }

private:
    std::map<std::string, float, std::less<>> values_;
    std::uint32_t revision_ = 0;
};

}  // namespace engine
