#pragma once

#include <cstdint>
#include <string_view>

namespace foundation {

// The ids of the game's audio events: EVENTS::PLAY_SFX_UI_MAIN_TAP. 0 stands for no event.
namespace EVENTS {
#define HC_AUDIO_EVENT(name, id) inline constexpr std::uint32_t name = id;
#include "foundation/audio/events.inc"
#undef HC_AUDIO_EVENT

// 0 for a name that is none.
std::uint32_t FromName(std::string_view name);
// Empty for an id that is none.
std::string_view NameOf(std::uint32_t id);
}  // namespace EVENTS

}  // namespace foundation
