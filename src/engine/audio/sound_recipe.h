#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace engine {

struct AudioClip;

// Makes a sound from its recipe: instruments, and what they play.
//
//     {
//       "tempo": 120,                          // beats a minute; a note lasts "step" beats
//       "instruments": {
//         "bell": {"wave": "sine", "attack": 0.002, "decay": 0.4, "volume": 0.5, "overtone": 0.3}
//       },
//       "tracks": [
//         {"play": "bell", "step": 0.5, "notes": "C5 E5 G5*2 - C5+G5 | A4"},  // *: times as long, -: rest, +: together
//         {"play": "bell", "at": 4, "notes": "C6", "repeat": 4, "volume": 0.5}  // at: the beat where it begins
//       ],
//       "room": 0.3,                           // echo of a room, 0 to 1
//       "stereo": true, "loop": true,          // loop: what rings on at the end is heard at the beginning
//       "volume": 0.8
//     }
//
// Instruments (times in seconds):
//     wave      sine, triangle, square, saw, noise
//     attack, decay, sustain, release   how loudness rises, falls to the share "sustain", and ends
//     slide     semitones from which the pitch comes (+: from above), within "slideTime"
//     bend      semitones by which it leaves its pitch until the end
//     vibrato   "speed depth", in hertz and semitones
//     filter    "from to" in hertz: only what lies below is heard, moving with the decay; ring: how it resounds, 0 to 1
//     thin      hertz below which little is heard
//     overtone  share of a sine an octave and a fifth above
//     detune    semitones to a second voice
//     breath    share of noise
//     pan       -1 left to 1 right, for stereo
//
// Throws with what is wrong.
std::shared_ptr<const AudioClip> CookSound(std::string_view recipe, std::string name);
// Silence that lasts as long as the sound would, and throws as CookSound does.
std::shared_ptr<const AudioClip> TimeSound(std::string_view recipe, std::string name);

}  // namespace engine
