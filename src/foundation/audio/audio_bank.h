#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/assets/assets.h"

namespace foundation {

enum class AudioType : std::uint8_t { Music, Sfx };

// One sound with the recordings it may be heard as; each play picks one of them.
struct AudioInfo {
    std::string Reference;           // its name among all banks
    std::vector<std::string> Clips;  // keys of assets/sounds
    AudioType Type = AudioType::Sfx;
    float Volume = 1;
    float Pitch = 1;
    bool Loop = false;
    std::int32_t MaxSimultaneous = 0;  // copies that play at once; 0: any number
    bool LowerMusicVolume = false;     // the music steps back while it plays
    float SpatialBlend = 0;            // 0: everywhere alike, 1: at its place
    float MinDistance = 1;
    float MaxDistance = 100;
};

// What happens when an event is posted.
struct AudioEvent {
    enum class Action : std::uint8_t {
        Play,
        Stop,
        MuteMusic,
        UnmuteMusic,
        MuteSfx,
        UnmuteSfx,
        MuteAll,
        UnmuteAll,
        StopAllMusic,
        LowerAllMusicVolume,
        RestoreAllMusicVolume,
        StopAllSfx,
    };
    std::uint32_t EventId = 0;
    Action Act = Action::Play;
    std::string Reference;  // the sound to play or stop
};

// Sounds and events that are loaded together: a file of assets/banks.
//
//     {
//       "sounds": {
//         "tap": {"clips": "tap", "volume": 0.5, "max": 3},
//         "menu": {"clips": "mx_menu", "type": "music", "loop": true}
//       },
//       "events": {
//         "PLAY_SFX_UI_MAIN_TAP": "play tap",
//         "SET_MUSIC_OFF": "mute-music"
//       }
//     }
//
// A sound may also have "pitch", "lowerMusic", "place" (how much its place counts) and "distance" [near, far].
struct AudioBank {
    std::vector<AudioInfo> AudioCollection;
    std::vector<AudioEvent> Events;

    // Throws std::runtime_error that names what is wrong: an unknown event, action, member or sound.
    static std::shared_ptr<const AudioBank> Parse(const std::string& json);
};

}  // namespace foundation

template <>
struct engine::AssetType<foundation::AudioBank> {
    static constexpr std::string_view folder = "banks";
    static std::shared_ptr<const foundation::AudioBank> Load(const AssetLocation& location);
};
