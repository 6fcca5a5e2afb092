/*
 * Plays a clip through an OpenAL source that exists only from Play to Stop. If the clip is still
 * loading, Play just sets `waiting_`, and the end of the load calls Play again. While it plays,
 * the output calls Update every frame, and a false from it leads to Stop. Most setters store their
 * value and let Apply hand over the whole set, which does nothing unless a sound plays.
 */
#include "engine/audio/audio_source.h"

#include <AL/al.h>

#include <algorithm>

#include "engine/audio/audio_output.h"
#include "engine/scene/node.h"

namespace engine {

AudioSource::~AudioSource() {
    Stop();
}

void AudioSource::SetClipKey(const std::string& key) {
    // Also drops the subscription to an earlier load, so that one can't put its clip here when it
    // finishes late.
    SetClip(nullptr);
    if (key.empty()) return;
    load_ = Assets::Current().Load<AudioClip>(key);
    loaded_ = load_.Completed().Subscribe([this] {
        clip_ = load_.Result();
        if (waiting_) Play();
    });
}

void AudioSource::SetClip(std::shared_ptr<const AudioClip> clip) {
    Stop();
    loaded_.Reset();
    load_ = {};
    clip_ = std::move(clip);
}

void AudioSource::OnEnabled() {
    if (playOnEnable_) Play();
}

void AudioSource::Play() {
    Stop();
    waiting_ = !clip_ && load_.IsValid() && !load_.IsDone() && ActiveAndEnabled();
    if (!clip_ || clip_->samples.empty() || !ActiveAndEnabled() || !AudioOutput::Exists()) return;
    AudioOutput& output = AudioOutput::Current();
    alGenSources(1, &handle_);
    if (alGetError() != AL_NO_ERROR || handle_ == 0) {
        handle_ = 0;  // all of the card's voices are taken
        return;
    }
    alSourcei(handle_, AL_BUFFER, static_cast<ALint>(output.BufferOf(clip_)));
    // Has to be set before Apply, which would return at once otherwise. Apply in turn comes before
    // the start, so that the first samples already have the right volume and place.
    playing_ = true;
    fadeSpeed_ = 0;
    Apply();
    alSourcePlay(handle_);
    output.Join(*this);
}

void AudioSource::Stop() {
    // Done even when nothing plays: a Stop during loading cancels the Play that waits.
    waiting_ = false;
    if (!playing_) return;
    playing_ = false;
    AudioOutput::Current().Leave(*this);
    alSourceStop(handle_);
    alDeleteSources(1, &handle_);
    handle_ = 0;
}

void AudioSource::Pause() {
    if (playing_) alSourcePause(handle_);
}

void AudioSource::Resume() {
    ALint state = 0;
    if (playing_) alGetSourcei(handle_, AL_SOURCE_STATE, &state);
    // Only from a pause, since OpenAL starts a sound that is already playing from its beginning
    // again.
    if (state == AL_PAUSED) alSourcePlay(handle_);
}

float AudioSource::Time() const {
    float seconds = 0;
    if (playing_) alGetSourcef(handle_, AL_SEC_OFFSET, &seconds);
    return seconds;
}

void AudioSource::SetVolume(float volume) {
    volume_ = std::max(0.0f, volume);
    fadeSpeed_ = 0;
    Apply();
}

void AudioSource::FadeTo(float volume, float seconds) {
    if (seconds <= 0 || !playing_) {
        SetVolume(volume);
        if (volume <= 0) Stop();
        return;
    }
    fadeGoal_ = std::max(0.0f, volume);
    // Volume per second, with a sign: from 1 to 0.25 in 3 seconds is -0.25.
    fadeSpeed_ = (fadeGoal_ - volume_) / seconds;
}

void AudioSource::SetLoop(bool loop) {
    loop_ = loop;
    Apply();
}

void AudioSource::SetMuted(bool muted) {
    muted_ = muted;
    Apply();
}

void AudioSource::SetPitch(float pitch) {
    pitch_ = std::max(0.01f, pitch);
    Apply();
}

void AudioSource::SetGroup(std::string group) {
    group_ = std::move(group);
    Apply();
}

void AudioSource::Apply() {
    if (!playing_) return;
    AudioOutput& output = AudioOutput::Current();
    const float blend = std::clamp(spatialBlend_, 0.0f, 1.0f);
    const Vec3 ears = output.Listener();
    // At blend 0 the sound sits right at the ears, so it has neither direction nor distance. At
    // 0.5 it is halfway to the node, and the rolloff below is halved too.
    const Vec3 place = Lerp(ears, Owner().WorldPosition(), blend);
    alSourcef(handle_, AL_GAIN, muted_ ? 0 : volume_ * output.Mixer().Gain(group_));
    alSourcef(handle_, AL_PITCH, pitch_);
    alSourcei(handle_, AL_LOOPING, loop_ ? AL_TRUE : AL_FALSE);
    alSource3f(handle_, AL_POSITION, place.x, place.y, place.z);
    alSourcei(handle_, AL_DISTANCE_MODEL,
              rolloff_ == Rolloff::Linear ? AL_LINEAR_DISTANCE_CLAMPED : AL_INVERSE_DISTANCE_CLAMPED);
    alSourcef(handle_, AL_ROLLOFF_FACTOR, blend);
    alSourcef(handle_, AL_REFERENCE_DISTANCE, std::max(0.001f, minDistance_));
    alSourcef(handle_, AL_MAX_DISTANCE, std::max(minDistance_, maxDistance_));
}

bool AudioSource::Update(float seconds) {
    ALint state = 0;
    alGetSourcei(handle_, AL_SOURCE_STATE, &state);
    if (state != AL_PLAYING && state != AL_PAUSED) return false;
    if (fadeSpeed_ != 0) {
        volume_ += fadeSpeed_ * seconds;
        const bool there = fadeSpeed_ < 0 ? volume_ <= fadeGoal_ : volume_ >= fadeGoal_;
        if (there) {
            volume_ = fadeGoal_;
            fadeSpeed_ = 0;
            // `volume_` stays at 0, also for the next Play, until it is set again.
            if (fadeGoal_ <= 0) return false;
        }
    }
    // Needed every frame: the node, the listener or the mixer may have changed since the last one.
    Apply();
    return true;
}

}  // namespace engine
