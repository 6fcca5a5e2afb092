/*
 * Turns sound assets into 16-bit samples in memory. Load sends recordings through libsndfile on
 * every call, while .json recipes are cooked and then kept in a cache that all calls share, keyed
 * by the recipe's whole text, so an edited recipe is simply another entry. While a Timer output
 * exists, recipes are timed instead, and the cache is neither asked nor filled.
 */
#include "engine/audio/audio_clip.h"

#include <fmt/format.h>
#include <sndfile.h>

#include <algorithm>
#include <list>
#include <mutex>
#include <stdexcept>

#include "engine/audio/audio_output.h"
#include "engine/audio/sound_recipe.h"
#include "engine/device/files.h"

namespace engine {

std::shared_ptr<const AudioClip> AudioClip::ReadFile(const std::string& file, std::string name) {
    const auto fail = [&](const char* why) { throw std::runtime_error(fmt::format("{}: {}", file, why)); };
    SF_INFO info{};
    const std::unique_ptr<SNDFILE, decltype(&sf_close)> sound(sf_open(file.c_str(), SFM_READ, &info), &sf_close);
    if (!sound) fail(sf_strerror(nullptr));
    if (info.channels < 1 || info.channels > 2) fail("neither mono nor stereo");
    if (info.samplerate < LowestRate || info.samplerate > 192'000) fail("its sample rate makes no sense");
    if (info.frames < 0 || info.frames > sf_count_t{600} * info.samplerate) fail("longer than ten minutes");
    const auto clip = std::make_shared<AudioClip>();
    clip->name = std::move(name);
    clip->rate = info.samplerate;
    clip->channels = info.channels;
    clip->samples.resize(static_cast<std::size_t>(info.frames * info.channels));
    const sf_count_t read = sf_readf_short(sound.get(), clip->samples.data(), info.frames);
    // The frame count in the header may promise more than can be decoded. The clip shrinks to what
    // came out, and an error count below 0 leaves it empty.
    clip->samples.resize(static_cast<std::size_t>(std::max<sf_count_t>(0, read) * info.channels));
    return clip;
}

namespace {

// Keeps what was made from recipes for the next time, the latest first, as long as there is room.
class Pantry {
public:
    std::shared_ptr<const AudioClip> Find(const std::string& recipe) {
        const std::lock_guard lock(mutex_);
        const auto found =
            std::find_if(jars_.begin(), jars_.end(), [&](const Jar& jar) { return jar.recipe == recipe; });
        if (found == jars_.end()) return nullptr;
        // Moves the jar to the front without copying it, so `found` stays valid and the list
        // remains in order of last use.
        jars_.splice(jars_.begin(), jars_, found);
        return found->clip;
    }

    void Keep(std::string recipe, std::shared_ptr<const AudioClip> clip) {
        constexpr std::size_t Room = std::size_t{24} << 20;  // samples
        const std::lock_guard lock(mutex_);
        used_ += clip->samples.size();
        jars_.push_front({std::move(recipe), std::move(clip)});
        // The least recently used go first. A clip that exceeds Room by itself pushes out
        // everything, itself included; the caller still holds it.
        while (used_ > Room) {
            used_ -= jars_.back().clip->samples.size();
            jars_.pop_back();
        }
    }

private:
    struct Jar {
        std::string recipe;
        std::shared_ptr<const AudioClip> clip;
    };
    std::mutex mutex_;
    std::list<Jar> jars_;
    std::size_t used_ = 0;
};

}  // namespace

std::shared_ptr<const AudioClip> AssetType<AudioClip>::Load(const AssetLocation& location) {
    const std::string file = location.file.string();
    if (location.file.extension() != ".json") return AudioClip::ReadFile(file, location.key);
    // Never destroyed: a worker may still be cooking the music when the program ends.
    static Pantry& pantry = *new Pantry;
    std::string recipe = ReadFile(file).value_or("");
    if (AudioOutput::OnlyKeepsTime()) return TimeSound(recipe, location.key);
    std::shared_ptr<const AudioClip> clip = pantry.Find(recipe);
    // The lock is not held while cooking, so other workers can go on using the pantry meanwhile.
    if (!clip) {
        clip = CookSound(recipe, location.key);
        pantry.Keep(std::move(recipe), clip);
    }
    return clip;
}

}  // namespace engine
