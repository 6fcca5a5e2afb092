/*
 * Turns the JSON form of a clip into a Clip and finds the place inside it for a running time.
 * ReadClip goes through the members in one pass and hands the text of each track to the curve
 * parser. Sorting the events and working out a missing length come last, as they need everything
 * read.
 */
#include "engine/motion/clip.h"

#include <fmt/format.h>

#include <nlohmann/json.hpp>
#include <sstream>
#include <stdexcept>

namespace engine {

float Clip::Within(double moment) const {
    const auto end = static_cast<double>(length);
    // Rounding down, unlike a remainder, keeps moments before 0 inside the clip: with a length of
    // 2, 5 gives 1 and -0.5 gives 1.5.
    if (loop && end > 0) return static_cast<float>(moment - std::floor(moment / end) * end);
    return static_cast<float>(std::clamp(moment, 0.0, end));
}

Clip ReadClip(const nlohmann::ordered_json& data, std::string name) {
    Clip clip;
    clip.name = std::move(name);
    for (const auto& [key, value] : data.items()) {
        if (key == "length") {
            clip.length = value.get<float>();
        } else if (key == "loop") {
            clip.loop = value.get<bool>();
        } else if (key == "tracks") {
            for (const auto& [place, curve] : value.items()) {
                // The last dot divides, so a target may have dots of its own: "a.b.scale" is the
                // channel "scale" of "a.b".
                const std::size_t dot = place.rfind('.');
                if (dot == std::string::npos) {
                    throw std::invalid_argument(
                        fmt::format("'{}' in clip '{}' is no 'target.channel'", place, clip.name));
                }
                ClipTrack track{place.substr(0, dot), place.substr(dot + 1), {}};
                Parse(curve.get<std::string>(), track.curve);
                clip.tracks.push_back(std::move(track));
            }
        } else if (key == "events") {
            for (const auto& text : value) {
                std::istringstream words(text.get<std::string>());
                ClipEvent event;
                if (!(words >> event.time >> event.name)) {
                    throw std::invalid_argument(
                        fmt::format("{} in clip '{}' is no 'time name'", text.dump(), clip.name));
                }
                // The number is optional: without one the value stays 0.
                words >> event.value;
                clip.events.push_back(std::move(event));
            }
        } else {
            throw std::invalid_argument(fmt::format("Clip '{}' has an unknown member '{}'", clip.name, key));
        }
    }
    // Stable, so that events of the same moment are visited in the order of the file.
    std::stable_sort(clip.events.begin(), clip.events.end(),
                     [](const ClipEvent& a, const ClipEvent& b) { return a.time < b.time; });
    if (!data.contains("length")) {
        for (const ClipTrack& track : clip.tracks) clip.length = std::max(clip.length, track.curve.Length());
        for (const ClipEvent& event : clip.events) clip.length = std::max(clip.length, static_cast<float>(event.time));
    }
    return clip;
}

}  // namespace engine
