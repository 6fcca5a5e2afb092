/*
 * Turns posted event ids into sound on a fixed set of channels. LoadBank fills the tables of
 * sounds and events, PostEvent looks an id up and acts on the channels, and Play reserves a free
 * one. A channel begins at once if its clip is ready and it has its turn; otherwise OnUpdate
 * begins it later, or gives it up. OnUpdate also frees channels that have ended and moves the
 * music bus, so it has to run every frame.
 */
#include "foundation/audio/audio_engine.h"

#include <algorithm>

#include "engine/audio/audio_clip.h"
#include "engine/audio/audio_output.h"
#include "engine/audio/audio_source.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/scene/node.h"

namespace foundation {
namespace {

// A crowded duel at four times the speed needs more than forty.
constexpr int Channels = 48;
constexpr char MusicParameter[] = "MusicVolume";
// Seconds for a fade from full volume; Stop scales it by the source's volume.
constexpr float MusicFade = 0.2f;
constexpr float LoweredMusic = -8;  // decibels
// A sound effect that is ready later than this would no longer fit what it belongs to.
constexpr float LongestDelay = 0.25f;

}  // namespace

// A bank's entry exists from the first LoadBank on, with the count at 1 for that call. Its content
// stays null until the file has been read, and for good if that fails.
struct AudioEngine::Bank {
    int count = 1;
    engine::CompletionSource<> loaded;
    std::shared_ptr<const AudioBank> content;
    // Kept for as long as the bank is loaded.
    std::map<std::string, engine::AssetHandle<engine::AudioClip>> clips;
};

// A channel is free without a sound, waits while it has one that has not begun, then plays, and
// may fade out at the end. A fading channel is still taken until its source has stopped.
struct AudioEngine::Channel {
    engine::AudioSource* source = nullptr;
    std::shared_ptr<const AudioInfo> sound;  // null: free
    engine::AssetHandle<engine::AudioClip> clip;
    std::uint64_t frame = 0;  // in which it was asked for
    float waited = 0;
    bool begun = false;
    bool fading = false;  // on its way out
};

AudioEngine::AudioEngine() = default;
AudioEngine::~AudioEngine() = default;

void AudioEngine::OnCreated() {
    for (int i = 0; i < Channels; ++i) {
        auto& channel = channels_.emplace_back(std::make_unique<Channel>());
        channel->source = &Owner().AddChild("AudioSource").Add<engine::AudioSource>();
    }
    // The loudness found at the start is the one that RestoreMusic returns to.
    if (engine::AudioOutput::Exists()) busNormal_ = engine::AudioOutput::Current().Mixer().Parameter(MusicParameter);
    busGoal_ = busNormal_;
}

void AudioEngine::SetVolume(float volume, float& stored, bool& muted) {
    // Written as a negation so that NaN mutes as well. 0.0005 is stored as 0 and mutes; 1.5 is
    // stored as 1.
    muted = !(volume >= 0.001f);
    stored = muted ? 0 : std::min(volume, 1.0f);
}

engine::Task<> AudioEngine::LoadBank(std::string bankName) {
    if (const auto found = banks_.find(bankName); found != banks_.end()) {
        ++found->second->count;
        // A second caller shares the first one's task, whether the file is still being read or
        // not.
        return found->second->loaded.Task();
    }
    Bank& bank = *banks_.emplace(bankName, std::make_unique<Bank>()).first->second;
    const auto handle = engine::Assets::Current().Load<AudioBank>(bankName);
    // The bank may be unloaded, and loaded again, before its file has been read.
    handle.Wait().Then([this, handle, bankName, loaded = bank.loaded, alive = LifeToken()] {
        // UnloadBank completes this source, so a bank that is gone ends here, even if a new one of
        // the same name has taken its place. Past this line the entry in banks_ is therefore the
        // one this load was started for.
        if (alive.IsCancelled() || loaded.IsDone()) return;
        if (handle.Succeeded()) {
            Add(*banks_.find(bankName)->second, handle.Result());
        } else {
            engine::LogError("The sound bank {} could not be loaded", bankName);
        }
        // Set after a failure too, or those who wait for the bank would never go on.
        loaded.SetValue();
    });
    return bank.loaded.Task();
}

void AudioEngine::Add(Bank& bank, std::shared_ptr<const AudioBank> content) {
    for (const AudioInfo& sound : content->AudioCollection) {
        // The stored pointer points at the one sound but shares ownership of the whole content. A
        // channel that holds it can thus play on after the bank is unloaded.
        if (!sounds_.try_emplace(sound.Reference, content, &sound).second) {
            engine::LogError("Two loaded sound banks define the sound {}; the first keeps it", sound.Reference);
            continue;
        }
        for (const std::string& key : sound.Clips) {
            // This makes an entry for music as well, with no valid handle yet; FindClip fills it
            // in at the first play.
            engine::AssetHandle<engine::AudioClip>& clip = bank.clips[key];
            // Music takes a while to be made: only what is really played.
            if (sound.Type == AudioType::Sfx && !clip.IsValid()) {
                clip = engine::Assets::Current().Load<engine::AudioClip>(key);
            }
        }
    }
    for (const AudioEvent& event : content->Events) {
        if (!events_.try_emplace(event.EventId, content, &event).second) {
            engine::LogError("Two loaded sound banks define the event {}; the first keeps it", event.EventId);
        }
    }
    bank.content = std::move(content);
}

void AudioEngine::UnloadBank(std::string_view bankName) {
    const auto found = banks_.find(bankName);
    // After two loads the first unload takes the count from 2 to 1 and returns; the second reaches
    // 0 and goes on.
    if (found == banks_.end() || --found->second->count > 0) return;
    // Taken out of the map first, so that the bank outlives its entry until this function ends.
    const std::unique_ptr<Bank> bank = std::move(found->second);
    banks_.erase(found);
    bank->loaded.SetValue();  // whoever still waits goes on without it
    if (!bank->content) return;
    for (const AudioEvent& event : bank->content->Events) {
        // The bank's stop events have to be posted while events_ still has them, as the next step
        // removes them.
        if (event.Act == AudioEvent::Action::Stop) PostEvent(event.EventId);
    }
    // What another bank had defined before stays.
    std::erase_if(events_, [&](const auto& entry) {
        // Entries are compared by address, not by id, which tells this bank's own from one of the
        // same id that another bank defined.
        return std::ranges::any_of(bank->content->Events,
                                   [&](const auto& event) { return &event == entry.second.get(); });
    });
    std::erase_if(sounds_, [&](const auto& entry) {
        return std::ranges::any_of(bank->content->AudioCollection,
                                   [&](const auto& sound) { return &sound == entry.second.get(); });
    });
}

// Free channels are skipped, so choice can rely on a sound. act may free the channel it is given,
// since the list itself stays as it is.
template <class Choice, class Act>
void AudioEngine::ForChannels(Choice choice, Act act) {
    for (const auto& channel : channels_) {
        if (channel->sound && choice(*channel->sound)) act(*channel);
    }
}

void AudioEngine::PostEvent(std::uint32_t eventId, const engine::Node* target) {
    using Action = AudioEvent::Action;
    const auto found = events_.find(eventId);
    if (found == events_.end()) return;
    // The copy keeps the event alive until it has been carried out, whatever happens to the table.
    const std::shared_ptr<const AudioEvent> event = found->second;
    const auto isType = [](AudioType type) { return [type](const AudioInfo& sound) { return sound.Type == type; }; };
    const auto stop = [this](Channel& channel) { Stop(channel); };
    switch (event->Act) {
        case Action::Play:
            Play(event->Reference, target);
            break;
        case Action::Stop:
            ForChannels([&](const AudioInfo& sound) { return sound.Reference == event->Reference; }, stop);
            break;
        case Action::MuteMusic:
        case Action::UnmuteMusic:
            isMutedMusic_ = event->Act == Action::MuteMusic;
            Mute(AudioType::Music, isMutedMusic_);
            break;
        case Action::MuteSfx:
        case Action::UnmuteSfx:
            isMutedSfx_ = event->Act == Action::MuteSfx;
            Mute(AudioType::Sfx, isMutedSfx_);
            break;
        case Action::MuteAll:
        case Action::UnmuteAll:
            isMuted_ = event->Act == Action::MuteAll;
            // Lifting the general mute lifts those of both groups too: after mute-music, mute-all
            // and unmute-all, music is heard again.
            if (!isMuted_) isMutedMusic_ = isMutedSfx_ = false;
            Mute(AudioType::Music, isMuted_);
            Mute(AudioType::Sfx, isMuted_);
            break;
        case Action::StopAllMusic:
            ForChannels(isType(AudioType::Music), stop);
            break;
        case Action::StopAllSfx:
            ForChannels(isType(AudioType::Sfx), stop);
            break;
        case Action::LowerAllMusicVolume:
            LowerMusic();
            break;
        case Action::RestoreAllMusicVolume:
            RestoreMusic();
            break;
    }
}

// Reaches the channels taken now; what begins later gets its mute from the flags in Begin.
void AudioEngine::Mute(AudioType type, bool muted) {
    ForChannels([&](const AudioInfo& sound) { return sound.Type == type; },
                [&](Channel& channel) { channel.source->SetMuted(muted); });
}

void AudioEngine::Play(const std::string& reference, const engine::Node* target) {
    const auto found = sounds_.find(reference);
    if (found == sounds_.end()) return;
    const std::shared_ptr<const AudioInfo>& sound = found->second;
    // While muted, a sound is not started at all, so unmuting does not bring it in halfway.
    if (isMuted_ || (sound->Type == AudioType::Music ? isMutedMusic_ : isMutedSfx_)) return;
    // Copies that still wait for their clip count towards the limit, those that fade out don't.
    const auto copies = std::ranges::count_if(
        channels_, [&](const auto& channel) { return channel->sound == sound && !channel->fading; });
    if (sound->MaxSimultaneous > 0 && copies >= sound->MaxSimultaneous) return;
    // A blow that strikes three is heard once: more copies in one moment would only be louder, and silence the next.
    const std::uint64_t frame = engine::FrameLoop::Current().Frame();
    const bool isHeard = std::ranges::any_of(
        channels_, [&](const auto& channel) { return channel->sound == sound && channel->frame == frame; });
    // Loops are let through, since each may belong to something that stops it later.
    if (isHeard && !sound->Loop) return;
    if (sound->Type == AudioType::Music) {
        // This comes before the search for a free channel, because music that has not begun yet is
        // freed at once and leaves its place.
        ForChannels([](const AudioInfo& other) { return other.Type == AudioType::Music && other.Loop; },
                    [this](Channel& other) { Stop(other); });
    }
    const auto free = std::ranges::find_if(channels_, [](const auto& channel) { return !channel->sound; });
    // With all channels taken the new sound is dropped; none that plays is cut off for it.
    if (free == channels_.end()) return;

    Channel& channel = **free;
    const auto pick = static_cast<std::size_t>(engine::Chance().Whole(0, static_cast<int>(sound->Clips.size())));
    // From here on the channel counts as taken.
    channel.sound = sound;
    channel.clip = FindClip(sound->Clips[pick]);
    channel.frame = frame;
    channel.waited = 0;
    channel.begun = channel.fading = false;
    channel.source->Owner().SetWorldPosition((target ? *target : Owner()).WorldPosition());
    // Counted from the request, not from the first tone. Free takes it back, even if the sound
    // never begins.
    if (sound->LowerMusicVolume) LowerMusic();
    if (channel.clip.IsDone() && HasItsTurn(channel)) Begin(channel);
}

// Fading music still counts as begun, so a new piece starts after the fade. The asking channel has
// not begun itself and so does not block itself.
bool AudioEngine::HasItsTurn(const Channel& channel) const {
    return channel.sound->Type == AudioType::Sfx || std::ranges::none_of(channels_, [](const auto& other) {
               return other->sound && other->sound->Type == AudioType::Music && other->begun;
           });
}

engine::AssetHandle<engine::AudioClip> AudioEngine::FindClip(const std::string& key) {
    for (const auto& [name, bank] : banks_) {
        const auto clip = bank->clips.find(key);
        if (clip == bank->clips.end()) continue;
        // Music is loaded here on first use, and the handle stays with the bank for the next play.
        if (!clip->second.IsValid()) clip->second = engine::Assets::Current().Load<engine::AudioClip>(key);
        return clip->second;
    }
    return engine::Assets::Current().Load<engine::AudioClip>(key);
}

// Needs a clip that has loaded. Volume and mute are read now, not at the request, so changes made
// during the wait count: a sound of 0.5 in a group at 0.8 plays at 0.4.
void AudioEngine::Begin(Channel& channel) {
    const AudioInfo& sound = *channel.sound;
    const bool music = sound.Type == AudioType::Music;
    channel.begun = true;
    channel.source->SetClip(channel.clip.Result());
    channel.source->SetGroup(music ? "Music" : "Sfx");
    channel.source->SetLoop(sound.Loop);
    channel.source->SetPitch(sound.Pitch);
    channel.source->SetSpatialBlend(sound.SpatialBlend);
    channel.source->SetDistances(sound.MinDistance, sound.MaxDistance);
    channel.source->SetVolume(sound.Volume * (music ? musicVolume_ : sfxVolume_));
    channel.source->SetMuted(isMuted_ || (music ? isMutedMusic_ : isMutedSfx_));
    channel.source->Play();
}

// Only music that is already heard fades; OnUpdate frees its channel once the source no longer
// plays. Everything else ends at once.
void AudioEngine::Stop(Channel& channel) {
    if (channel.begun && channel.sound->Type == AudioType::Music) {
        // The louder it is, the longer it takes.
        channel.fading = true;
        // A source at volume 0.5 fades in 0.1 seconds.
        channel.source->FadeTo(0, MusicFade * channel.source->Volume());
    } else {
        Free(channel);
    }
}

void AudioEngine::Free(Channel& channel) {
    channel.source->Stop();
    channel.source->SetClip(nullptr);
    channel.clip = {};
    // Moved out first, so that the channel is free while the sound can still be asked whether it
    // had lowered the music.
    const std::shared_ptr<const AudioInfo> sound = std::move(channel.sound);
    channel.sound = nullptr;
    if (sound->LowerMusicVolume) RestoreMusic();
}

void AudioEngine::OnUpdate() {
    // Real time lets waits and fades go on while the game's time stands still.
    const float seconds = engine::FrameLoop::Current().RealDeltaTime();
    const bool timeStands = engine::FrameLoop::Current().TimeScale() == 0;
    for (const auto& channel : channels_) {
        if (!channel->sound) continue;
        if (channel->begun) {
            // This is checked before the pause below, so a paused source has to go on reporting
            // that it plays, or its loop would be freed.
            if (!channel->source->IsPlaying()) {
                Free(*channel);
            } else if (channel->sound->Loop && channel->sound->Type == AudioType::Sfx) {
                // What lasts as long as something in the game stands still with it.
                if (timeStands)
                    channel->source->Pause();
                else
                    channel->source->Resume();
            }
            continue;
        }
        channel->waited += seconds;
        // Music may come as late as it likes, as it often has to wait for the last piece.
        const bool late = channel->sound->Type == AudioType::Sfx && channel->waited > LongestDelay;
        if (late || (channel->clip.IsDone() && !channel->clip.Succeeded())) {
            Free(*channel);
        } else if (channel->clip.IsDone() && HasItsTurn(*channel)) {
            Begin(*channel);
        }
    }
    // Both times start at 0, so nothing is divided before a fade has set a length. From 0 to -8 in
    // 0.05 seconds, the bus is at -4 after 0.025.
    if (busTime_ < busLength_) {
        busTime_ = std::min(busTime_ + seconds, busLength_);
        const float decibels = busFrom_ + (busGoal_ - busFrom_) * busTime_ / busLength_;
        if (engine::AudioOutput::Exists())
            engine::AudioOutput::Current().Mixer().SetParameter(MusicParameter, decibels);
    }
}

void AudioEngine::LowerMusic() {
    // Only the first request lowers the bus; further ones are just counted, so that the music
    // comes back when the last has ended.
    if (lowerMusicRequests_++ == 0) FadeMusicBus(busNormal_ + LoweredMusic, 0.05f);
}

void AudioEngine::RestoreMusic() {
    // The lower bound absorbs a restore that no lowering came before; otherwise the count would go
    // negative and the next request would not lower the music.
    lowerMusicRequests_ = std::max(lowerMusicRequests_ - 1, 0);
    if (lowerMusicRequests_ == 0) FadeMusicBus(busNormal_, 0.2f);
}

void AudioEngine::FadeMusicBus(float decibels, float seconds) {
    if (!engine::AudioOutput::Exists()) return;
    // Starting from the present value avoids a jump when one fade interrupts another.
    busFrom_ = engine::AudioOutput::Current().Mixer().Parameter(MusicParameter);
    busGoal_ = decibels;
    busTime_ = 0;
    busLength_ = seconds;
}

}  // namespace foundation
