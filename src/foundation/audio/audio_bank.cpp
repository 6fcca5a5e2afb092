/*
 * Turns the JSON text of a sound bank into an immutable AudioBank. Sounds are read first, so that
 * each event that plays or stops one can be checked against them. The first error throws, so no
 * half-read bank gets out.
 */
#include "foundation/audio/audio_bank.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/device/files.h"
#include "foundation/audio/events.h"

namespace foundation {
namespace {

using nlohmann::json;

// In the order of AudioEvent::Action.
constexpr std::string_view Actions[] = {"play",       "stop",        "mute-music",    "unmute-music",
                                        "mute-sfx",   "unmute-sfx",  "mute-all",      "unmute-all",
                                        "stop-music", "lower-music", "restore-music", "stop-sfx"};

[[noreturn]] void Fail(const std::string& what, const std::string& name) {
    throw std::runtime_error(what + name);
}

// Members that are absent keep the defaults of AudioInfo; only the clips are required.
AudioInfo ReadSound(const std::string& name, const json& data) {
    AudioInfo sound;
    sound.Reference = name;
    for (const auto& [key, value] : data.items()) {
        if (key == "clips") {
            // A single clip may be written as a plain string and becomes a list of one.
            sound.Clips = value.is_array() ? value.get<std::vector<std::string>>() : std::vector<std::string>{value};
        } else if (key == "type") {
            sound.Type = value == "music" ? AudioType::Music : AudioType::Sfx;
        } else if (key == "volume") {
            sound.Volume = value;
        } else if (key == "pitch") {
            sound.Pitch = value;
        } else if (key == "loop") {
            sound.Loop = value;
        } else if (key == "max") {
            sound.MaxSimultaneous = value;
        } else if (key == "lowerMusic") {
            sound.LowerMusicVolume = value;
        } else if (key == "place") {
            sound.SpatialBlend = value;
        } else if (key == "distance") {
            sound.MinDistance = value.at(0);
            sound.MaxDistance = value.at(1);
        } else {
            Fail("a sound has an unknown member: ", key);
        }
    }
    // The audio engine picks one of the clips at random and relies on there being at least one.
    if (sound.Clips.empty()) Fail("a sound has no clips: ", name);
    return sound;
}

AudioEvent ReadEvent(const std::string& name, const std::string& text) {
    AudioEvent event;
    event.EventId = EVENTS::FromName(name);
    // Id 0 stands for a name that is not known.
    if (event.EventId == 0) Fail("there is no event ", name);
    const auto space = text.find(' ');
    // "play tap" gives the action "play" and the reference "tap". Without a space, as in
    // "mute-music", the whole text is the action and the reference stays empty.
    const auto action = std::ranges::find(Actions, std::string_view(text).substr(0, space));
    if (action == std::end(Actions)) Fail("there is no action ", text);
    // The position in the table becomes the enum value, so a new action must go to the same place
    // in both.
    event.Act = static_cast<AudioEvent::Action>(action - std::begin(Actions));
    if (space != std::string::npos) event.Reference = text.substr(space + 1);
    return event;
}

}  // namespace

std::shared_ptr<const AudioBank> AudioBank::Parse(const std::string& text) {
    const json data = json::parse(text, nullptr, true, true);  // with comments
    const auto bank = std::make_shared<AudioBank>();
    // Both "sounds" and "events" must be there, as at() throws for an absent member.
    for (const auto& [name, sound] : data.at("sounds").items()) bank->AudioCollection.push_back(ReadSound(name, sound));
    for (const auto& [name, action] : data.at("events").items()) {
        AudioEvent event = ReadEvent(name, action);
        const bool needsSound = event.Act == AudioEvent::Action::Play || event.Act == AudioEvent::Action::Stop;
        // A play or stop without a sound's name fails here too, unless a sound has that empty
        // name.
        if (needsSound && !std::ranges::count(bank->AudioCollection, event.Reference, &AudioInfo::Reference)) {
            Fail(name + " names an unknown sound: ", event.Reference);
        }
        bank->Events.push_back(std::move(event));
    }
    return bank;
}

}  // namespace foundation

std::shared_ptr<const foundation::AudioBank> engine::AssetType<foundation::AudioBank>::Load(
    const AssetLocation& location) {
    return foundation::AudioBank::Parse(ReadFile(location.file).value_or(""));
}
