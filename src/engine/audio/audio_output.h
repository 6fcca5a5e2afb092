#pragma once

#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/audio/audio_mixer.h"
#include "engine/core/event.h"
#include "engine/core/geometry.h"

struct ALCdevice_struct;
struct ALCcontext_struct;

namespace engine {

struct AudioClip;
class AudioSource;

// Where all sound goes. One exists at a time: Current().
class AudioOutput {
public:
    enum class Kind {
        Speakers,  // turns into Silent when there is no sound card
        Silent,    // sounds take their time, which the frame loop gives, but nobody hears them
        Timer,     // as Silent, and nobody asks what would be heard: recipes are checked and timed, but not cooked
    };
    explicit AudioOutput(Kind kind = Kind::Speakers);
    ~AudioOutput();
    AudioOutput(const AudioOutput&) = delete;
    AudioOutput& operator=(const AudioOutput&) = delete;

    static AudioOutput& Current();
    static bool Exists();
    // Whether a Timer exists. For any thread.
    static bool OnlyKeepsTime();

    Kind GetKind() const { return kind_; }
    AudioMixer& Mixer() { return mixer_; }

    // Where the player's ears are, for sounds that have a place in the world.
    void SetListener(Vec3 position) { listener_ = position; }
    Vec3 Listener() const { return listener_; }
    // All sounds stop and go on where they were: for an app in the background.
    void SetPaused(bool paused);

    // What is heard next: stereo samples, -1 to 1. Only for a silent output, whose time then goes on by that much.
    std::vector<float> Render(double seconds);

private:
    friend class AudioSource;

    void Update();
    // Into `samples_`.
    void Mix(double seconds);
    void Join(AudioSource& source);
    void Leave(AudioSource& source);
    unsigned BufferOf(const std::shared_ptr<const AudioClip>& clip);

    struct Buffer {
        std::weak_ptr<const AudioClip> clip;
        unsigned handle;
    };

    Kind kind_;
    ALCdevice_struct* device_ = nullptr;
    ALCcontext_struct* context_ = nullptr;
    AudioMixer mixer_;
    Vec3 listener_;
    bool paused_ = false;
    std::vector<AudioSource*> playing_;
    std::unordered_map<const AudioClip*, Buffer> buffers_;
    Subscription frame_;
    std::vector<float> samples_;
    double owed_ = 0;  // seconds that a silent output still has to pass
    AudioOutput* outer_;
};

}  // namespace engine
