/*
 * Sets up an OpenAL device and context and moves the playing sources on once per frame. With a
 * sound card OpenAL runs by itself; otherwise a loopback device stands in, and time passes only as
 * Mix renders samples. Sources register with Join when they begin, and Update stops those that are
 * over, which makes them Leave. Outputs can be nested: a new one becomes current and gives the
 * place back to the outer one when it is destroyed.
 */
#include "engine/audio/audio_output.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <algorithm>
#include <atomic>
#include <stdexcept>
#include <utility>

#include "engine/audio/audio_clip.h"
#include "engine/audio/audio_source.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"

namespace engine {
namespace {

AudioOutput* current = nullptr;
// A count, since outputs can be nested, and atomic, since workers that load sounds read it.
std::atomic<int> timers = 0;

// OpenAL takes no lower rate than the timer's.
int RateOf(AudioOutput::Kind kind) {
    return kind == AudioOutput::Kind::Timer ? 8000 : 44100;
}

}  // namespace

AudioOutput::AudioOutput(Kind kind) : kind_(kind), outer_(std::exchange(current, this)) {
    if (kind_ == Kind::Speakers) {
        device_ = alcOpenDevice(nullptr);
        if (!device_) LogInfo("There is no sound card: the game stays silent.");
    }
    if (device_) {
        context_ = alcCreateContext(device_, nullptr);
    } else {
        // From here on a missing card is the same as a Silent output that was asked for: Update
        // renders, and Render is allowed.
        if (kind_ == Kind::Speakers) kind_ = Kind::Silent;
        const ALCint attributes[] = {ALC_FORMAT_CHANNELS_SOFT,
                                     ALC_STEREO_SOFT,
                                     ALC_FORMAT_TYPE_SOFT,
                                     ALC_FLOAT_SOFT,
                                     ALC_FREQUENCY,
                                     RateOf(kind_),
                                     0};
        device_ = alcLoopbackOpenDeviceSOFT(nullptr);
        if (device_) context_ = alcCreateContext(device_, attributes);
    }
    if (!context_ || !alcMakeContextCurrent(context_)) {
        // Otherwise `current` would go on pointing to an object that was never finished.
        current = outer_;
        throw std::runtime_error("Sound cannot be set up");
    }
    // Each source may have its own way of getting quieter with the distance.
    alEnable(AL_SOURCE_DISTANCE_MODEL);
    frame_ = FrameLoop::Current().On(Phase::LateUpdate).Subscribe([this] { Update(); });
    if (kind_ == Kind::Timer) ++timers;
}

AudioOutput::~AudioOutput() {
    if (kind_ == Kind::Timer) --timers;
    while (!playing_.empty()) playing_.back()->Stop();
    // The sources had to go first: OpenAL refuses to delete a buffer that a source still uses.
    for (const auto& [clip, buffer] : buffers_) alDeleteBuffers(1, &buffer.handle);
    alcMakeContextCurrent(outer_ ? outer_->context_ : nullptr);
    alcDestroyContext(context_);
    alcCloseDevice(device_);
    if (current == this) current = outer_;
}

AudioOutput& AudioOutput::Current() {
    if (!current) throw std::logic_error("There is no sound.");
    return *current;
}

bool AudioOutput::Exists() {
    return current != nullptr;
}

bool AudioOutput::OnlyKeepsTime() {
    return timers > 0;
}

void AudioOutput::SetPaused(bool paused) {
    // Without a card the flag alone is enough, because Update returns before it mixes.
    if (std::exchange(paused_, paused) == paused || kind_ != Kind::Speakers) return;
    paused ? alcDevicePauseSOFT(device_) : alcDeviceResumeSOFT(device_);
}

void AudioOutput::Update() {
    const float seconds = FrameLoop::Current().RealDeltaTime();
    if (playing_.empty() || paused_) return;
    if (kind_ != Kind::Speakers) {
        // No more than a few seconds: after a long pause nobody asks how a sound went on.
        Mix(std::min(static_cast<double>(seconds), 30.0));
    }
    alListener3f(AL_POSITION, listener_.x, listener_.y, listener_.z);
    // From the end: sources that are over leave.
    for (std::size_t i = playing_.size(); i-- > 0;) {
        // Stop takes the source out of `playing_`; going down, the places still to be visited
        // don't shift.
        if (i < playing_.size() && !playing_[i]->Update(seconds)) playing_[i]->Stop();
    }
}

std::vector<float> AudioOutput::Render(double seconds) {
    if (kind_ != Kind::Silent) throw std::logic_error("The sound card has what is heard.");
    Mix(seconds);
    return samples_;
}

void AudioOutput::Mix(double seconds) {
    // Counted in frames, with the fraction carried over so that no time is lost. A Timer at 8000
    // Hz owes 133.33 frames after 1/60 s: 133 are rendered and 0.33 waits for the next call.
    owed_ += std::max(0.0, seconds) * RateOf(kind_);
    const auto frames = static_cast<std::size_t>(owed_);
    owed_ -= static_cast<double>(frames);
    samples_.resize(frames * 2);
    alcRenderSamplesSOFT(device_, samples_.data(), static_cast<ALCsizei>(frames));
}

void AudioOutput::Join(AudioSource& source) {
    if (std::find(playing_.begin(), playing_.end(), &source) == playing_.end()) playing_.push_back(&source);
}

void AudioOutput::Leave(AudioSource& source) {
    std::erase(playing_, &source);
}

unsigned AudioOutput::BufferOf(const std::shared_ptr<const AudioClip>& clip) {
    const auto found = buffers_.find(clip.get());
    // The address is not enough: a new clip may lie where an old one was freed. The weak pointer
    // tells them apart.
    if (found != buffers_.end() && found->second.clip.lock() == clip) return found->second.handle;
    // Room for the new one is made by those whose clips are gone.
    std::erase_if(buffers_, [](const auto& entry) {
        if (!entry.second.clip.expired()) return false;
        // No playing source uses this buffer, because a source holds its clip until it has
        // stopped.
        alDeleteBuffers(1, &entry.second.handle);
        return true;
    });
    Buffer buffer{clip, 0};
    alGenBuffers(1, &buffer.handle);
    alBufferData(buffer.handle, clip->channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, clip->samples.data(),
                 static_cast<ALsizei>(clip->samples.size() * sizeof(std::int16_t)), clip->rate);
    buffers_[clip.get()] = buffer;
    return buffer.handle;
}

}  // namespace engine
