/*
 * Moves the game's sound between its contexts, loading and releasing each one's banks, and keeps
 * track of the music. Startup runs from OnCreated, which provides the engine, through OnStart to
 * Begin, which loads the common banks, applies the stored switches and enters the metagame. The
 * context changes set currentContext_ before they wait for banks and look at it again afterwards,
 * so the latest choice wins. Music started through PlayMusic leaves its start and stop events
 * behind, which lets it return after a battle.
 */
#include "foundation/audio/audio_manager.h"

#include "engine/scene/node.h"
#include "foundation/audio/audio_engine.h"
#include "foundation/storage/local_persistence_device.h"

namespace foundation {
namespace {

AudioManager* instance = nullptr;

}  // namespace

AudioManager* AudioManager::Instance() {
    return instance;
}

void AudioManager::OnCreated() {
    instance = this;
    engine_ = Owner().Get<AudioEngine>();
    if (!engine_) engine_ = &Owner().Add<AudioEngine>();
}

void AudioManager::OnStart() {
    Begin().Forget();
}

void AudioManager::OnDestroyed() {
    // A manager created later has taken the pointer over; destroying the earlier one must not
    // clear it.
    if (instance == this) instance = nullptr;
}

engine::Task<> AudioManager::Begin() {
    engine::Task<> common = LoadBanks(CommonBanks);
    co_await common;
    // Writes back the value just read; what matters is the event, which brings the engine in line
    // with the stored switch.
    EnableMusic(IsMusicEnabled());
    EnableSfx(IsSoundEnabled());
    if (currentContext_ != Context::Init) co_return;  // somebody has chosen the place meanwhile
    engine::Task<> metagame = SetMetagameContext();
    co_await metagame;
}

void AudioManager::TriggerSoundEvent(std::uint32_t eventId, const engine::Node* target) {
    if (eventId != 0) engine_->PostEvent(eventId, target ? target : &Owner());
}

engine::Task<> AudioManager::SetMetagameContext() {
    if (currentContext_ == Context::Gameplay) {
        TriggerSoundEvent(EVENTS::STOP_MX_GAMEPLAY);
        UnloadBanks(GameplayBanks);
    }
    if (currentContext_ == Context::Metagame) co_return;
    // Has to be read before the next line overwrites Init.
    const bool firstLaunch = currentContext_ == Context::Init;
    currentContext_ = Context::Metagame;
    engine::Task<> loads = LoadBanks(MetagameBanks);
    co_await loads;
    // If gameplay was entered during the load, menu music would start over the battle.
    if (currentContext_ != Context::Metagame) co_return;  // the player has gone on meanwhile
    if (firstLaunch) {
        TriggerStingerMusic();
    } else {
        TriggerMenuMusic();
    }
}

engine::Task<> AudioManager::SetGameplayContext(engine::CancellationToken token) {
    if (currentContext_ == Context::Metagame) {
        TriggerSoundEvent(EVENTS::STOP_ALL_MUSIC);
        // STOP_ALL_MUSIC bypasses StopCurrentMusic, so the mark is cleared by hand; otherwise
        // Switch would take the piece for still playing. The remembered ids stay for
        // TriggerMenuMusic.
        currentMusicPlaying_ = 0;
        UnloadBanks(MetagameBanks);
    }
    if (currentContext_ == Context::Gameplay) co_return;
    currentContext_ = Context::Gameplay;
    engine::Task<> loads = LoadBanks(GameplayBanks);
    co_await loads;
    // Cancelling only holds back the music: the context stays Gameplay and its banks stay loaded.
    if (currentContext_ == Context::Gameplay && !token.IsCancelled()) TriggerGamePlayMusic();
}

void AudioManager::EnableMusic(bool enable) {
    TriggerSoundEvent(enable ? EVENTS::SET_MUSIC_ON : EVENTS::SET_MUSIC_OFF);
    LocalPersistenceDevice::SetMusic(enable);
}

void AudioManager::EnableSfx(bool enable) {
    TriggerSoundEvent(enable ? EVENTS::SET_SFX_ON : EVENTS::SET_SFX_OFF);
    LocalPersistenceDevice::SetSound(enable);
}

bool AudioManager::IsMusicEnabled() {
    return LocalPersistenceDevice::Music();
}
bool AudioManager::IsSoundEnabled() {
    return LocalPersistenceDevice::Sound();
}

void AudioManager::Switch(std::uint32_t start, std::uint32_t stop) {
    // With the club's piece playing, PlayClubMusic ends here, while PlayCampaignMusic posts
    // STOP_MX_CLUB and then PLAY_MX_UI_MENU.
    if (currentMusicPlaying_ == start) return;
    StopCurrentMusic();
    PlayMusic(start, stop);
}

void AudioManager::PlayMusic(std::uint32_t start, std::uint32_t stop) {
    currentMusicIdStart_ = start;
    currentMusicIdStop_ = stop;
    currentMusicPlaying_ = start;
    TriggerSoundEvent(start);
}

void AudioManager::StopCurrentMusic() {
    if (currentMusicIdStop_ == 0) return;
    // Only the playing mark goes; the start and stop ids remain for ResumeCurrentMusic.
    currentMusicPlaying_ = 0;
    TriggerSoundEvent(currentMusicIdStop_);
}

void AudioManager::ResumeCurrentMusic() {
    if (currentMusicIdStart_ != 0) PlayMusic(currentMusicIdStart_, currentMusicIdStop_);
}

void AudioManager::PlayGamePlayMusic() {
    StopCurrentMusic();
    TriggerSoundEvent(EVENTS::PLAY_MX_GAMEPLAY);
}

void AudioManager::TriggerGamePlayMusic() {
    if (IsMusicEnabled()) PlayGamePlayMusic();
}

void AudioManager::TriggerMenuMusic() {
    if (!IsMusicEnabled()) return;
    // If the club's piece was the last one before a battle, it returns here; the campaign's is for
    // when nothing is remembered yet.
    if (currentMusicIdStart_ != 0) {
        ResumeCurrentMusic();
    } else {
        PlayCampaignMusic();
    }
}

void AudioManager::TriggerStingerMusic() {
    if (IsMusicEnabled()) TriggerSoundEvent(EVENTS::PLAY_MX_INITIAL_STINGER);
}

engine::Task<> AudioManager::LoadBank(std::string name) {
    return engine_->LoadBank(std::move(name));
}
void AudioManager::UnloadBank(std::string_view name) {
    engine_->UnloadBank(name);
}

engine::Task<> AudioManager::LoadBanks(const std::vector<std::string>& names) {
    std::vector<engine::Task<>> loads;
    // All loads are started before the wait, so none has to finish before the next begins.
    for (const std::string& name : names) loads.push_back(LoadBank(name));
    return engine::WithToken(engine::WhenAll(std::move(loads)), LifeToken());
}

void AudioManager::UnloadBanks(const std::vector<std::string>& names) {
    for (const std::string& name : names) UnloadBank(name);
}

}  // namespace foundation
