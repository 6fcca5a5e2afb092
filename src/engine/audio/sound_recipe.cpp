/*
 * Turns a JSON recipe of instruments and tracks into a clip. Perform checks the text and reads the
 * instruments, PlayNotes walks through the words of each track and passes every note to a medium,
 * and then room, loop and Finish follow in that order. The medium is a template parameter: Mix
 * computes samples, Stopwatch only follows how long the sound gets, so both go through the same
 * checks. A broken recipe ends in an exception. Notes are placed in beats and reach the medium in
 * seconds.
 */
#include "engine/audio/sound_recipe.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <map>
#include <nlohmann/json.hpp>
#include <numbers>
#include <sstream>
#include <stdexcept>
#include <vector>

#include "engine/audio/audio_clip.h"
#include "engine/core/random.h"

namespace engine {
namespace {

constexpr int Rate = 44100;
constexpr float Pi = std::numbers::pi_v<float>;
constexpr double LongestSound = 300;  // seconds
// Seconds of echo that a room of 1 adds. Mix and Stopwatch both use it, so that their lengths
// agree.
constexpr float LongestEcho = 1.5f;

template <class... Args>
[[noreturn]] void Fail(fmt::format_string<Args...> format, Args&&... args) {
    throw std::invalid_argument(fmt::format(format, std::forward<Args>(args)...));
}

// In the order of Names in ReadInstrument, which turns a position there into a Wave.
enum class Wave { Sine, Triangle, Square, Saw, Noise };

// Times are in seconds. `slide`, `bend`, `detune` and `vibratoDepth` are in semitones,
// `vibratoSpeed`, `filterFrom`, `filterTo` and `thin` in hertz. Zero switches an effect off; with
// `sustain` at 0 a note dies away even while it is held.
struct Instrument {
    Wave wave = Wave::Sine;
    float attack = 0.003f, decay = 0.2f, sustain = 0, release = 0.05f;
    float volume = 0.5f;
    float slide = 0, slideTime = 0.05f, bend = 0;
    float vibratoSpeed = 0, vibratoDepth = 0;
    float filterFrom = 0, filterTo = 0, ring = 0, thin = 0;
    float overtone = 0, detune = 0, breath = 0;
    float pan = 0;
};

Instrument ReadInstrument(const std::string& name, const nlohmann::json& data) {
    Instrument instrument;
    // Points into `instrument`, so the loop below fills the fields directly. Names that are
    // neither here nor handled there are refused, which catches misspelt ones.
    const std::map<std::string_view, float*> numbers = {
        {"attack", &instrument.attack},
        {"decay", &instrument.decay},
        {"sustain", &instrument.sustain},
        {"release", &instrument.release},
        {"volume", &instrument.volume},
        {"slide", &instrument.slide},
        {"slideTime", &instrument.slideTime},
        {"bend", &instrument.bend},
        {"ring", &instrument.ring},
        {"overtone", &instrument.overtone},
        {"detune", &instrument.detune},
        {"breath", &instrument.breath},
        {"pan", &instrument.pan},
        {"thin", &instrument.thin},
    };
    // Takes "800 200" as two values. A single one, as text or as a plain number, counts for both,
    // so a filter of 800 stays at 800.
    const auto pair = [&](const nlohmann::json& value, float& first, float& second) {
        std::istringstream words(value.is_string() ? value.get<std::string>() : value.dump());
        if (!(words >> first)) Fail("Instrument '{}': {} is no number", name, value.dump());
        if (!(words >> second)) second = first;
    };
    for (const auto& [key, value] : data.items()) {
        if (const auto number = numbers.find(key); number != numbers.end()) {
            *number->second = value.get<float>();
        } else if (key == "wave") {
            constexpr std::array<std::string_view, 5> Names = {"sine", "triangle", "square", "saw", "noise"};
            const auto found = std::find(Names.begin(), Names.end(), value.get<std::string>());
            if (found == Names.end()) Fail("Instrument '{}': there is no wave {}", name, value.dump());
            instrument.wave = static_cast<Wave>(found - Names.begin());
        } else if (key == "vibrato") {
            pair(value, instrument.vibratoSpeed, instrument.vibratoDepth);
        } else if (key == "filter") {
            pair(value, instrument.filterFrom, instrument.filterTo);
        } else {
            Fail("Instrument '{}' has an unknown member '{}'", name, key);
        }
    }
    return instrument;
}

// "C4", "F#3", "Bb5"; A4 is 69.
int ReadNote(std::string_view text) {
    constexpr std::array<int, 7> Steps = {9, 11, 0, 2, 4, 5, 7};  // from A to G
    const std::string_view whole = text;
    if (text.size() < 2 || text[0] < 'A' || text[0] > 'G') Fail("'{}' is no note", whole);
    // "F#3" goes: F is 5, the sharp makes it 6, and octave 3 adds 12 * 4, which gives 54. "C4" is
    // 60.
    int note = Steps[static_cast<std::size_t>(text[0] - 'A')];
    text.remove_prefix(1);
    if (text[0] == '#') ++note;
    if (text[0] == 'b') --note;
    if (text[0] == '#' || text[0] == 'b') text.remove_prefix(1);
    // Exactly one digit must be left, so octaves go from 0 to 9, and "C#" or "C10" is refused.
    if (text.size() != 1 || text[0] < '0' || text[0] > '9') Fail("'{}' is no note", whole);
    return note + 12 * (text[0] - '0' + 1);
}

// Evens out the steps of square and saw waves, which would whistle otherwise.
float Smooth(float phase, float step) {
    // Just after the jump this rises from -1 to 0, and just before it from 0 to 1. Taken from a
    // saw, which leaps from 1 to -1, it makes both sides meet at 0. `step` is the width of one
    // sample, so only the samples next to the jump change.
    if (phase < step) {
        const float x = phase / step;
        return x + x - x * x - 1;
    }
    if (phase > 1 - step) {
        const float x = (phase - 1) / step;
        return x * x + x + x + 1;
    }
    return 0;
}

float Shape(Wave wave, float phase, float step) {
    switch (wave) {
        case Wave::Sine:
            return std::sin(phase * 2 * Pi);
        case Wave::Triangle:
            return 4 * std::abs(phase - 0.5f) - 1;
        case Wave::Square: {
            // A square jumps twice per wave. This is the phase as seen from the second jump, in
            // the middle, where it goes down, hence the minus.
            const float half = phase < 0.5f ? phase + 0.5f : phase - 0.5f;
            return (phase < 0.5f ? 1.0f : -1.0f) + Smooth(phase, step) - Smooth(half, step);
        }
        case Wave::Saw:
            return 2 * phase - 1 - Smooth(phase, step);
        case Wave::Noise:
            // Play puts random values in its place.
            return 0;
    }
    return 0;
}

class Mix {
public:
    explicit Mix(bool stereo) : sides_(stereo ? 2 : 1) {}

    // Adds a note to what is already there, so chords and tracks simply overlap. `at` and `length`
    // are in seconds: 0.5 s at 1 s with a release of 0.05 s begins at frame 44100, is held for
    // 22050 and fades for 2205.
    void Play(const Instrument& instrument, int note, double at, double length, float volume) {
        const auto first = static_cast<std::size_t>(at * Rate);
        const auto held = static_cast<std::size_t>(length * Rate);
        const auto rest = static_cast<std::size_t>(std::max(0.001f, instrument.release) * Rate);
        for (auto& side : sides_) side.resize(std::max(side.size(), first + held + rest + 1));
        const float pan = std::clamp(instrument.pan, -1.0f, 1.0f);
        // Only the far side gets quieter: a pan of 0.5 gives 0.5 on the left and 1 on the right.
        // Mono ignores it.
        const std::array<float, 2> share = sides_.size() == 1
                                               ? std::array<float, 2>{1, 0}
                                               : std::array<float, 2>{std::min(1.0f, 1 - pan), std::min(1.0f, 1 + pan)};
        // Seeded by note and start, not by the clock, so that a recipe sounds the same each time
        // it is cooked.
        Random random(static_cast<std::uint64_t>(note) * 1009 + first);
        float phase = 0, second = 0, high = 0, low = 0, band = 0, rumble = 0;
        float step = 0, filter = 0;
        // How fast `rumble` follows the signal; what it follows is taken away below. A `thin` of
        // 100 gives about 0.014. At 0 it never moves and nothing is removed.
        const float thinning = std::min(1.0f, instrument.thin * 2 * Pi / Rate);
        for (std::size_t i = 0; i < held + rest; ++i) {
            const float time = static_cast<float>(i) / Rate;
            const float loud = Loudness(instrument, time, i, held, rest);
            // Pitch and filter move slowly enough to be looked after now and then.
            if (i % 16 == 0) {
                // The bend grows while the note is held and stays complete during the release.
                const float part = held > 0 ? std::min(1.0f, static_cast<float>(i) / static_cast<float>(held)) : 1;
                step = Step(instrument, static_cast<float>(note) + instrument.bend * part, time);
                filter = Filter(instrument, time);
            }
            float value = Shape(instrument.wave, phase, step);
            if (instrument.detune != 0) {
                second = Turn(second, step * std::exp2(instrument.detune / 12));
                // Two waves could add up to 2; the factor keeps them near the loudness of one.
                value = (value + Shape(instrument.wave, second, step)) * 0.6f;
            }
            if (instrument.overtone != 0) {
                // Three times the pitch, but below half the sample rate, above which it would fold
                // back as a false tone. `loud` counts here and once more at the end, so the
                // overtone fades sooner than the note: at 0.5 only 0.25 of it is left.
                high = Turn(high, std::min(0.45f, step * 3));
                value += instrument.overtone * std::sin(high * 2 * Pi) * loud;
            }
            // Replaces what was computed so far, so detune and overtone don't change noise.
            // Breath, which comes after, does.
            if (instrument.wave == Wave::Noise) value = random.Range(-1, 1);
            if (instrument.breath != 0) value += instrument.breath * random.Range(-1, 1);
            phase = Turn(phase, step);
            if (instrument.filterFrom > 0) {
                const float g = filter;
                // From 2 without ringing down to 0.1 at full ring. It never gets to 0, where the
                // filter would ring on without end.
                const float damping = 2 - 1.9f * std::clamp(instrument.ring, 0.0f, 1.0f);
                const float top = (value - (damping + g) * band - low) / (1 + g * (g + damping));
                const float middle = g * top + band;
                const float bottom = g * middle + low;
                // `band` and `low` are the filter's memory for the next sample. They may change
                // only after `top`, `middle` and `bottom` have been worked out from their old
                // values.
                band = g * top + middle;
                low = g * middle + bottom;
                value = bottom;
            }
            rumble += (value - rumble) * thinning;
            value = (value - rumble) * loud * instrument.volume * volume;
            for (std::size_t side = 0; side < sides_.size(); ++side) sides_[side][first + i] += value * share[side];
        }
    }

    // Reflections from the walls: a few echoes that never fall together, smeared.
    void AddRoom(float amount) {
        if (amount <= 0) return;
        for (std::size_t side = 0; side < sides_.size(); ++side) {
            std::vector<float>& dry = sides_[side];
            // Room for the echoes to die away: an amount of 0.5 adds 0.75 s, or 33075 frames.
            dry.resize(dry.size() + static_cast<std::size_t>(amount * LongestEcho * Rate));
            std::vector<float> wet(dry.size());
            for (const int length : {1557, 1617, 1491, 1422}) {
                // The second side's delays are 23 samples longer, so the echoes differ between
                // left and right.
                const auto delay = static_cast<std::size_t>(length + 23 * static_cast<int>(side));
                std::vector<float> line(delay);
                float dull = 0;
                for (std::size_t i = 0; i < dry.size(); ++i) {
                    // The line is a ring: this slot holds what was written `delay` samples ago,
                    // and has to be read before it is overwritten.
                    float& slot = line[i % delay];
                    wet[i] += slot;
                    dull = slot * 0.7f + dull * 0.3f;
                    // What returns is at most 0.9 of what came out, since the amount is at most 1,
                    // so the echoes fade. `dull` takes away some of the highs on every round.
                    slot = dry[i] * 0.25f + dull * (0.6f + 0.3f * amount);
                }
            }
            for (const std::size_t delay : {std::size_t{225}, std::size_t{556}}) {
                std::vector<float> line(delay);
                for (std::size_t i = 0; i < wet.size(); ++i) {
                    float& slot = line[i % delay];
                    // Spreads each echo into a train: a single 1 comes out as -0.5 at once, then
                    // as 1, 0.5, 0.25 and so on, `delay` samples apart.
                    const float echo = slot - wet[i] * 0.5f;
                    slot = wet[i] + slot * 0.5f;
                    wet[i] = echo;
                }
            }
            // Only now, because each of the four lines above has to read the sound without echoes.
            for (std::size_t i = 0; i < dry.size(); ++i) dry[i] += wet[i] * amount;
        }
    }

    // Cuts to a length; what comes after it is heard at the beginning.
    void Loop(double seconds) {
        const auto length = static_cast<std::size_t>(seconds * Rate);
        for (auto& side : sides_) {
            // A track may end with a rest, which leaves no samples; the loop still needs its full
            // length.
            if (side.size() < length) side.resize(length);
            // With a loop of 2 s, what sounds from 2 to 2.5 s is added to the first half second,
            // so releases and echoes run on across the seam. The remainder also covers tails
            // longer than the loop.
            for (std::size_t i = length; i < side.size(); ++i) side[i % length] += side[i];
            side.resize(length);
        }
    }

    std::shared_ptr<const AudioClip> Finish(float volume, std::string name) const {
        const auto clip = std::make_shared<AudioClip>();
        clip->name = std::move(name);
        clip->rate = Rate;
        clip->channels = static_cast<int>(sides_.size());
        clip->samples.reserve(sides_[0].size() * sides_.size());
        // Play, AddRoom and Loop treat the sides alike, so they are equally long. Stereo samples
        // alternate, left first.
        for (std::size_t i = 0; i < sides_[0].size(); ++i) {
            // Loud places are bent, not cut.
            for (const auto& side : sides_) {
                // tanh stays within -1 and 1, so the result always fits 16 bits. A value of 1
                // becomes about 24371, and small ones hardly change.
                clip->samples.push_back(static_cast<std::int16_t>(std::tanh(side[i] * volume) * 32000));
            }
        }
        return clip;
    }

private:
    static float Turn(float phase, float step) {
        phase += step;
        return phase >= 1 ? phase - 1 : phase;
    }

    // The part of a wave that passes with each sample.
    static float Step(const Instrument& instrument, float pitch, float time) {
        if (instrument.slide != 0) {
            // Begins `slide` semitones off and reaches the note in a straight line: with 12 over
            // 0.05 s it is still 6 off after 0.025 s.
            pitch += instrument.slide * std::max(0.0f, 1 - time / std::max(0.001f, instrument.slideTime));
        }
        pitch += instrument.vibratoDepth * std::sin(time * instrument.vibratoSpeed * 2 * Pi);
        // Pitch 69 is 440 Hz, about 0.01 of a wave per sample; 12 more doubles it. The limit keeps
        // very high notes below half the sample rate.
        return std::min(0.45f, 440 * std::exp2((pitch - 69) / 12) / Rate);
    }

    static float Filter(const Instrument& instrument, float time) {
        if (instrument.filterFrom <= 0) return 0;
        const float fall = std::min(1.0f, time / std::max(0.001f, instrument.attack + instrument.decay));
        // Moves by ratio, as the ear hears it: from 4000 to 1000 it is at 2000 halfway. The early
        // return above also keeps 0 out of the division.
        const float edge = instrument.filterFrom * std::pow(instrument.filterTo / instrument.filterFrom, fall);
        // The limit matters, as the tangent grows without bound towards half the sample rate.
        return std::tan(Pi * std::clamp(edge / Rate, 0.0001f, 0.45f));
    }

    static float Loudness(const Instrument& instrument, float time, std::size_t i, std::size_t held, std::size_t rest) {
        const float rise = instrument.attack > 0 ? std::min(1.0f, time / instrument.attack) : 1;
        const float fallen = std::max(0.0f, time - instrument.attack) / std::max(0.001f, instrument.decay);
        // Falls towards `sustain`; after `decay` seconds about 2% of the way is left. The release
        // then goes to 0 in a straight line, from whatever level was reached.
        const float level = instrument.sustain + (1 - instrument.sustain) * std::exp(-4 * fallen);
        const float end = i < held ? 1 : 1 - static_cast<float>(i - held) / static_cast<float>(rest);
        return rise * level * end;
    }

    std::vector<std::vector<float>> sides_;
};

// Takes a mix's place where only the length of a sound matters.
class Stopwatch {
public:
    explicit Stopwatch(bool /*stereo*/) {}

    void Play(const Instrument& instrument, int /*note*/, double at, double length, float /*volume*/) {
        // Notes overlap, so the latest end counts, not the sum.
        seconds_ = std::max(seconds_, at + length + instrument.release);
    }
    void AddRoom(float amount) { seconds_ += amount * LongestEcho; }
    void Loop(double seconds) { seconds_ = seconds; }

    std::shared_ptr<const AudioClip> Finish(float /*volume*/, std::string name) const {
        // Silence at the lowest rate, just to make AudioClip::Length right: 2.5 s take 10000
        // samples. Rounded up, so a sound never comes out too short.
        const auto samples = static_cast<std::size_t>(std::ceil(seconds_ * AudioClip::LowestRate));
        return std::make_shared<AudioClip>(std::move(name), AudioClip::LowestRate, 1,
                                           std::vector<std::int16_t>(samples));
    }

private:
    double seconds_ = 0;
};

// Plays a line of notes; returns the beat where it ends.
double PlayNotes(const nlohmann::json& track, const std::map<std::string, Instrument>& instruments, double beat,
                 auto& mix) {
    const std::string name = track.at("play").get<std::string>();
    const auto instrument = instruments.find(name);
    if (instrument == instruments.end()) Fail("There is no instrument '{}'", name);
    for (const auto& [key, value] : track.items()) {
        if (key != "play" && key != "notes" && key != "at" && key != "step" && key != "repeat" && key != "volume") {
            Fail("A track has an unknown member '{}'", key);
        }
    }
    const double step = track.value("step", 1.0);
    const float volume = track.value("volume", 1.0f);
    double at = track.value("at", 0.0);
    // `at` runs on from round to round, so repeats follow one another.
    for (int round = track.value("repeat", 1); round > 0; --round) {
        std::istringstream words(track.at("notes").get<std::string>());
        for (std::string word; words >> word;) {
            if (word == "|") continue;
            double length = step;
            // "C4*2" lasts two steps. If no number follows the star, `times` stays 0 and the check
            // below refuses the word.
            if (const std::size_t star = word.find('*'); star != std::string::npos) {
                double times = 0;
                std::from_chars(word.data() + star + 1, word.data() + word.size(), times);
                length *= times;
                word.resize(star);
            }
            // In seconds: at tempo 120 a beat takes 0.5 s, so a track may reach beat 600. This
            // also ends a huge repeat count before it fills the memory.
            if (length <= 0 || (at + length) * beat > LongestSound) Fail("'{}' does not end in time", word);
            std::istringstream chord(word);
            // "C4+E4" plays both notes at once. A rest, "-", plays nothing, but its time passes
            // all the same.
            for (std::string note; word != "-" && std::getline(chord, note, '+');) {
                // ReadNote is called even for a Stopwatch, which ignores the result, so wrong
                // notes are found there too.
                mix.Play(instrument->second, ReadNote(note), at * beat, length * beat, volume);
            }
            at += length;
        }
    }
    return at;
}

template <class Medium>
std::shared_ptr<const AudioClip> Perform(std::string_view recipe, std::string name) {
    const auto data = nlohmann::json::parse(recipe, nullptr, true, true);
    for (const auto& [key, value] : data.items()) {
        constexpr std::array<std::string_view, 7> Known = {"tempo",  "instruments", "tracks", "room",
                                                           "stereo", "loop",        "volume"};
        if (std::find(Known.begin(), Known.end(), key) == Known.end()) Fail("Unknown member '{}'", key);
    }
    std::map<std::string, Instrument> instruments;
    for (const auto& [key, value] : data.at("instruments").items()) instruments[key] = ReadInstrument(key, value);
    const double tempo = data.value("tempo", 60.0);
    if (!(tempo >= 1)) Fail("A tempo of {} makes no sense", tempo);
    const double beat = 60 / tempo;
    Medium mix(data.value("stereo", false));
    double end = 0;
    // Every track counts from beat 0, so they play together, and the longest one sets the end.
    for (const auto& track : data.at("tracks")) end = std::max(end, PlayNotes(track, instruments, beat, mix));
    if (end <= 0) Fail("Nothing is played");
    // Above 1 the echoes could feed themselves and grow; below 0 a Stopwatch would lose time.
    mix.AddRoom(std::clamp(data.value("room", 0.0f), 0.0f, 1.0f));
    // After the room, so that its echoes are carried to the beginning as well. The loop is as long
    // as the notes, without their release.
    if (data.value("loop", false)) mix.Loop(end * beat);
    return mix.Finish(data.value("volume", 1.0f), std::move(name));
}

}  // namespace

std::shared_ptr<const AudioClip> CookSound(std::string_view recipe, std::string name) {
    return Perform<Mix>(recipe, std::move(name));
}

// Costs little even for long music, as no wave is computed, yet it refuses what CookSound refuses
// in the recipe's text.
std::shared_ptr<const AudioClip> TimeSound(std::string_view recipe, std::string name) {
    return Perform<Stopwatch>(recipe, std::move(name));
}

}  // namespace engine
