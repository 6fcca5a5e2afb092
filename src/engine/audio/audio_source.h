#pragma once

#include <memory>
#include <string>

#include "engine/audio/audio_clip.h"
#include "engine/scene/component.h"

namespace engine {

class AudioOutput;

enum class Rolloff : std::uint8_t { Logarithmic, Linear };

// Plays one sound at a time, at its node's place. Settings take effect at once, also while it plays.
class AudioSource : public Component {
public:
    ~AudioSource() override;

    const std::shared_ptr<const AudioClip>& Clip() const { return clip_; }
    // Ends what is playing.
    void SetClip(std::shared_ptr<const AudioClip> clip);
    // Loads it beside the game; a Play that comes meanwhile begins when it is there. A missing or broken sound is
    // logged and stays silent.
    void SetClipKey(const std::string& key);

    void Play();
    void Stop();
    void Pause();
    void Resume();
    // Neither over nor stopped; a paused sound still plays, and so does one that is about to begin.
    bool IsPlaying() const { return playing_ || waiting_; }
    float Time() const;

    float Volume() const { return volume_; }
    void SetVolume(float volume);
    // Goes to a volume bit by bit; a sound that reaches 0 stops.
    void FadeTo(float volume, float seconds);
    void SetLoop(bool loop);
    bool IsMuted() const { return muted_; }
    void SetMuted(bool muted);
    float Pitch() const { return pitch_; }
    void SetPitch(float pitch);
    // The mixer's group that it belongs to: "Music", "Sfx", or none.
    const std::string& Group() const { return group_; }
    void SetGroup(std::string group);
    void SetPlayOnEnable(bool play) { playOnEnable_ = play; }

    // How much its place counts: 0 is everywhere alike, 1 wholly at its place. Only for mono sounds.
    void SetSpatialBlend(float blend) { spatialBlend_ = blend; }
    void SetRolloff(Rolloff rolloff) { rolloff_ = rolloff; }
    // As loud as it gets up to the first distance; at the second it gets no quieter (logarithmic) or is silent
    // (linear).
    void SetDistances(float min, float max) { minDistance_ = min, maxDistance_ = max; }

    void OnEnabled() override;
    void OnDisabled() override { Stop(); }

private:
    friend class AudioOutput;

    // Hands the settings on; false when the sound is over.
    bool Update(float seconds);
    void Apply();

    AssetHandle<AudioClip> load_;
    Subscription loaded_;
    bool waiting_ = false;  // for its sound, to begin then
    std::shared_ptr<const AudioClip> clip_;
    std::string group_;
    unsigned handle_ = 0;
    float volume_ = 1, pitch_ = 1;
    float fadeGoal_ = 0, fadeSpeed_ = 0;
    float spatialBlend_ = 0, minDistance_ = 1, maxDistance_ = 100;
    Rolloff rolloff_ = Rolloff::Logarithmic;
    bool loop_ = false, muted_ = false, playing_ = false, playOnEnable_ = false;
};

}  // namespace engine
