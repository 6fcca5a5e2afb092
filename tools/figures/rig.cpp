/*
 * Loads a figure from JSON, then works out, for a clip and a moment, the matrix of each bone and
 * the opacity of a layer. Loading turns bone names into indexes into the bone list, and Pose
 * returns its matrices in that same order. Parents must come before their children, in the file as
 * in the list. Unknown clip targets fail on load, but an unknown channel fails only when Pose
 * meets it.
 */
#include "rig.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <fstream>
#include <nlohmann/json.hpp>
#include <numbers>
#include <sstream>
#include <stdexcept>

Affine Affine::operator*(const Affine& inner) const {
    // The inner matrix acts first, so its offset has to pass through the whole outer one.
    const auto [px, py] = (*this)(inner.x, inner.y);
    return {a * inner.a + c * inner.b,
            b * inner.a + d * inner.b,
            a * inner.c + c * inner.d,
            b * inner.c + d * inner.d,
            px,
            py};
}

Rig::Rig(const std::string& file) {
    std::ifstream in(file);
    if (!in) throw std::runtime_error(file + ": cannot be read");
    // The ordered type keeps bones in file order; sorted keys could put a child before its parent.
    // The last argument allows comments in the file.
    const auto data = nlohmann::ordered_json::parse(in, nullptr, true, true);
    boardWidth = data.at("board").at(0);
    boardHeight = data.at("board").at(1);
    groundX = data.at("ground").at(0);
    groundY = data.at("ground").at(1);
    unit = data.at("unit");
    for (const auto& [name, bone] : data.at("bones").items()) {
        // Find runs before this bone is added, so naming itself or a later bone as parent throws.
        // A root gets -1.
        bones.push_back({name, bone.at(0), bone.at(1), bone.size() > 2 ? Find(bone.at(2)) : -1});
    }
    for (const auto& [name, bone] : data.at("layers").items()) {
        std::istringstream words(bone.get<std::string>());
        std::string word;
        words >> word;
        Layer& layer = layers.emplace_back(name, Find(word));
        while (words >> word) {
            if (word != "hidden" && word != "fades") throw std::runtime_error(name + ": no layer is '" + word + "'");
            (word == "hidden" ? layer.hidden : layer.fades) = true;
        }
    }
    for (const auto& [name, point] : data.at("points").items()) {
        points.push_back({name, point.at(0), point.at(1), Find(point.at(2))});
    }
    if (data.contains("colors")) colors = data.at("colors").get<std::map<std::string, std::string>>();
    for (const auto& [name, clip] : data.at("clips").items()) {
        clips.push_back(engine::ReadClip(clip, name));
        for (const engine::ClipTrack& track : clips.back().tracks) {
            // Called only for its exception when the bone is unknown. An alpha track names a layer
            // instead, or nothing to mean the whole figure.
            if (track.channel != "alpha") Find(track.target);
            const bool known =
                track.channel != "alpha" || track.target.empty() ||
                std::any_of(layers.begin(), layers.end(), [&](const Layer& l) { return l.name == track.target; });
            if (!known) throw std::runtime_error("Clip " + name + ": there is no layer '" + track.target + "'");
        }
    }
}

int Rig::Find(const std::string& bone) const {
    for (std::size_t i = 0; i < bones.size(); ++i) {
        if (bones[i].name == bone) return static_cast<int>(i);
    }
    throw std::runtime_error("There is no bone '" + bone + "'");
}

std::vector<Affine> Rig::Pose(const engine::Clip* clip, float time, const std::map<std::string, double>& scales) const {
    std::vector<Affine> pose;
    for (const Bone& bone : bones) {
        double x = 0, y = 0, angle = 0, scaleX = 1, scaleY = 1;
        // A lasting scale is the starting value, and scale tracks multiply it: 2 here and 0.5 in
        // the clip give 1.
        if (const auto lasting = scales.find(bone.name); lasting != scales.end()) scaleX = scaleY = lasting->second;
        for (const engine::ClipTrack& track : clip ? clip->tracks : std::vector<engine::ClipTrack>()) {
            if (track.target != bone.name || track.channel == "alpha") continue;
            const double value = track.curve.At(time);
            if (track.channel == "x")
                x = value;
            else if (track.channel == "y")
                y = value;
            else if (track.channel == "angle")
                angle = value;
            else if (track.channel == "scale")
                scaleX *= value, scaleY *= value;
            else if (track.channel == "scaleX")
                scaleX *= value;
            else if (track.channel == "scaleY")
                scaleY *= value;
            else
                throw std::runtime_error(
                    fmt::format("Clip {}: no channel {}.{}", clip->name, track.target, track.channel));
        }
        const double radians = -angle * std::numbers::pi / 180;  // the board's y grows downwards
        const double cosine = std::cos(radians), sine = std::sin(radians);
        const Affine turned{cosine * scaleX, sine * scaleX, -sine * scaleY, cosine * scaleY, bone.x + x, bone.y - y};
        // Moves the joint to the origin, scales, turns and moves it back, so the joint itself
        // shifts only by x and y. With a joint at (10, 20) and scale 2, the point (12, 20) lands
        // on (14, 20).
        const Affine local = turned * Affine{1, 0, 0, 1, -bone.x, -bone.y};
        // The parent's matrix is already in the list, and children inherit its scale as well as
        // its turn.
        pose.push_back(bone.parent < 0 ? local : pose[static_cast<std::size_t>(bone.parent)] * local);
    }
    return pose;
}

float Rig::Alpha(const engine::Clip* clip, float time, const std::string& name) const {
    // The name must belong to an existing layer.
    const Layer& layer = *std::ranges::find(layers, name, &Layer::name);
    float own = layer.hidden ? 0 : 1;
    float whole = 1;
    if (!clip) return own;
    for (const engine::ClipTrack& track : clip->tracks) {
        if (track.channel != "alpha") continue;
        // The track replaces the starting value, so a clip can show a hidden layer.
        if (track.target == name) own = track.curve.At(time);
        if (track.target.empty()) whole = track.curve.At(time);
    }
    // Only the layer's own value snaps to 0 or 1; the whole figure can still fade. Own 0.6 and
    // whole 0.5 give 0.5 here, but 0.3 for a layer that fades.
    if (!layer.fades) own = own < 0.5f ? 0 : 1;
    return own * whole;
}
