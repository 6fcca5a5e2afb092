#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/assets.h"
#include "engine/core/task.h"
#include "engine/scene/component.h"
#include "foundation/audio/audio_bank.h"

namespace engine {
struct AudioClip;
class AudioSource;
class Node;
}  // namespace engine

namespace foundation {

// Carries out the events of sound banks. The game only posts event ids; what an event does is the banks' business.
// Banks are counted: one that was loaded twice stays until it has been unloaded twice.
//
// One piece of music plays at a time. A new one makes a looping one fade out, but lets a jingle play to its end.
class AudioEngine final : public engine::Component {
public:
    AudioEngine();
    ~AudioEngine() override;

    bool IsMuted() const { return isMuted_; }
    // 0 to 1, for sounds that begin from now on. 0 also mutes the group.
    float MusicVolume() const { return musicVolume_; }
    void SetMusicVolume(float volume) { SetVolume(volume, musicVolume_, isMutedMusic_); }
    float SfxVolume() const { return sfxVolume_; }
    void SetSfxVolume(float volume) { SetVolume(volume, sfxVolume_, isMutedSfx_); }

    // Done when the bank's events can be posted. A bank that is missing or broken is logged and stays empty; where two
    // banks define the same sound or event, the first keeps it.
    engine::Task<> LoadBank(std::string bankName);
    void UnloadBank(std::string_view bankName);

    // Ignores events of banks that are not loaded. The sound is heard at the target's place.
    void PostEvent(std::uint32_t eventId, const engine::Node* target = nullptr);

    void OnCreated() override;
    void OnUpdate() override;

private:
    struct Bank;
    struct Channel;

    void SetVolume(float volume, float& stored, bool& muted);
    void Add(Bank& bank, std::shared_ptr<const AudioBank> content);
    void Play(const std::string& reference, const engine::Node* target);
    engine::AssetHandle<engine::AudioClip> FindClip(const std::string& key);
    // Music waits until the last piece has ended.
    bool HasItsTurn(const Channel& channel) const;
    void Begin(Channel& channel);
    void Stop(Channel& channel);
    void Free(Channel& channel);
    template <class Choice, class Act>
    void ForChannels(Choice choice, Act act);
    void Mute(AudioType type, bool muted);
    void LowerMusic();
    void RestoreMusic();
    void FadeMusicBus(float decibels, float seconds);

    std::map<std::string, std::unique_ptr<Bank>, std::less<>> banks_;
    std::map<std::string, std::shared_ptr<const AudioInfo>, std::less<>> sounds_;
    std::map<std::uint32_t, std::shared_ptr<const AudioEvent>> events_;
    std::vector<std::unique_ptr<Channel>> channels_;
    bool isMuted_ = false, isMutedMusic_ = false, isMutedSfx_ = false;
    float musicVolume_ = 1, sfxVolume_ = 1;
    int lowerMusicRequests_ = 0;
    // The music bus on its way from one loudness to another, in decibels.
    float busNormal_ = 0, busFrom_ = 0, busGoal_ = 0, busTime_ = 0, busLength_ = 0;
};

}  // namespace foundation
