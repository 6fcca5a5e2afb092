#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/assets/assets.h"

namespace engine {

// A sound in memory. Files of assets/sounds are recordings (.ogg, .flac, .wav) or recipes (.json, see sound_recipe.h);
// either way it is made when it is first asked for, on a worker if it is loaded there.
struct AudioClip {
    static constexpr int LowestRate = 4000;

    std::string name;
    int rate = 44100;
    int channels = 1;  // 1, or 2 for stereo, which has no place in the world
    std::vector<std::int16_t> samples;

    double Length() const { return static_cast<double>(samples.size()) / channels / rate; }

    // Throws when the file can't be read or is longer than ten minutes.
    static std::shared_ptr<const AudioClip> ReadFile(const std::string& file, std::string name);
};

template <>
struct AssetType<AudioClip> {
    static constexpr std::string_view folder = "sounds";
    static std::shared_ptr<const AudioClip> Load(const AssetLocation& location);
};

}  // namespace engine
