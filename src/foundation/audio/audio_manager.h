#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/cancellation.h"
#include "engine/core/task.h"
#include "engine/scene/component.h"
#include "foundation/audio/events.h"

namespace foundation {

class AudioEngine;

// The game's side of sound: which banks are loaded where the player is, which music plays, and the switches of the
// settings screen. Everybody else posts events: AudioManager::Instance()->TriggerSoundEvent(EVENTS::PLAY_SFX_TAB_TAP).
class AudioManager final : public engine::Component {
public:
    enum class Context { Init, Metagame, Gameplay };

    // Null while there is none.
    static AudioManager* Instance();

    std::vector<std::string> CommonBanks{"common"};
    std::vector<std::string> MetagameBanks{"metagame"};
    std::vector<std::string> GameplayBanks{"gameplay"};

    // The sound comes from the target's place, or from everywhere. 0 stands for no event.
    void TriggerSoundEvent(std::uint32_t eventId, const engine::Node* target = nullptr);
    void PostEvent(std::uint32_t eventId, const engine::Node* target) { TriggerSoundEvent(eventId, target); }

    // Loads the banks of the place and lets the others go; done when they are there.
    engine::Task<> SetMetagameContext();
    // Once the token is cancelled the battle's music no longer starts.
    engine::Task<> SetGameplayContext(engine::CancellationToken token = {});

    void EnableMusic(bool enable);
    void EnableSfx(bool enable);
    static bool IsMusicEnabled();
    static bool IsSoundEnabled();

    // A piece that is played is remembered with the event that stops it. These do nothing while theirs plays already.
    void PlayCampaignMusic() { Switch(EVENTS::PLAY_MX_UI_MENU, EVENTS::STOP_MX_UI_MENU); }
    void PlayClubMusic() { Switch(EVENTS::PLAY_MX_CLUB, EVENTS::STOP_MX_CLUB); }
    void PlayStadiumMusic() { Switch(EVENTS::PLAY_MX_STADIUM, EVENTS::STOP_MX_STADIUM); }
    void PlayMusic(std::uint32_t start, std::uint32_t stop);
    void StopCurrentMusic();
    void ResumeCurrentMusic();
    // The battle's music is not remembered: after it the menu's comes back.
    void PlayGamePlayMusic();
    void TriggerGamePlayMusic();
    void TriggerMenuMusic();
    void TriggerStingerMusic();

    engine::Task<> LoadBank(std::string name);
    void UnloadBank(std::string_view name);
    AudioEngine& Engine() { return *engine_; }

    void OnCreated() override;
    void OnStart() override;
    void OnDestroyed() override;

private:
    engine::Task<> Begin();
    engine::Task<> LoadBanks(const std::vector<std::string>& names);
    void UnloadBanks(const std::vector<std::string>& names);
    void Switch(std::uint32_t start, std::uint32_t stop);

    AudioEngine* engine_ = nullptr;
    Context currentContext_ = Context::Init;
    std::uint32_t currentMusicIdStart_ = 0;
    std::uint32_t currentMusicIdStop_ = 0;
    std::uint32_t currentMusicPlaying_ = 0;
};

}  // namespace foundation
