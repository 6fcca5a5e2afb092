#include "engine/audio/audio_clip.h"

#include <fmt/format.h>
#include <sndfile.h>

#include <stdexcept>

#include "engine/audio/sound_recipe.h"
#include "engine/device/files.h"

namespace engine {

std::shared_ptr<const AudioClip> AudioClip::ReadFile(const std::string& file, std::string name) {
    const auto fail = [&](const char* why) { throw std::runtime_error(fmt::format("{}: {}", file, why)); };
    SF_INFO info{};
    const std::unique_ptr<SNDFILE, decltype(&sf_close)> sound(sf_open(file.c_str(), SFM_READ, &info), &sf_close);
    if (!sound) fail(sf_strerror(nullptr));
    if (info.channels < 1 || info.channels > 2) fail("neither mono nor stereo");
    if (info.samplerate < 4000 || info.samplerate > 192'000) fail("its sample rate makes no sense");
    if (info.frames < 0 || info.frames > sf_count_t{600} * info.samplerate) fail("longer than ten minutes");
    const auto clip = std::make_shared<AudioClip>();
    clip->name = std::move(name);
    clip->rate = info.samplerate;
    clip->channels = info.channels;
    clip->samples.resize(static_cast<std::size_t>(info.frames * info.channels));
    const sf_count_t read = sf_readf_short(sound.get(), clip->samples.data(), info.frames);
    clip->samples.resize(static_cast<std::size_t>(std::max<sf_count_t>(0, read) * info.channels));
    return clip;
}

std::shared_ptr<const AudioClip> AssetType<AudioClip>::Load(const AssetLocation& location) {
    const std::string file = location.file.string();
    if (location.file.extension() != ".json") return AudioClip::ReadFile(file, location.key);
    return CookSound(ReadFile(file).value_or(""), location.key);
}

}  // namespace engine
