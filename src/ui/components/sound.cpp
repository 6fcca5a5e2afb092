/*
 * Passes the event on only if there is an audio manager.
 */
#include "ui/components/sound.h"

#include "foundation/audio/audio_manager.h"

namespace ui {

void PlaySound(std::uint32_t eventId) {
    if (auto* audio = foundation::AudioManager::Instance()) audio->TriggerSoundEvent(eventId);
}

}  // namespace ui
