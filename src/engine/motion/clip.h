#pragma once

#include <algorithm>
#include <cmath>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "engine/motion/curve.h"

namespace engine {

// Something that happens at a moment of a clip: a name, and a number for those that need one.
struct ClipEvent {
    double time = 0;
    std::string name;
    int value = 0;
};

// Values that change over time, each for a channel of a target: "panel.scale", "hand.angle", ".alpha".
struct ClipTrack {
    std::string target;  // empty: the animated object itself
    std::string channel;
    Curve curve;
};

struct Clip {
    std::string name;
    float length = 0;
    bool loop = false;
    std::vector<ClipTrack> tracks;
    std::vector<ClipEvent> events;  // by time

    // Calls back with the events after one moment up to and including another. Time runs on through the rounds of a
    // looping clip; from below 0, the events at 0 belong to it.
    template <class F>
    void Between(double from, double to, F visit) const {
        const auto round = static_cast<double>(length);
        if (events.empty()) return;
        if (!loop || round <= 0) return Visit(from, to, visit);
        // After a long pause only the last rounds count.
        from = std::max(from, to - 2 * round);
        const double last = std::floor(to / round);
        for (double k = std::max(0.0, std::floor(from / round) - 1); k <= last; ++k) {
            Visit(from - k * round, to - k * round, visit);
        }
    }

    // The place within the clip at a moment that runs on through its rounds; the end of a clip that doesn't loop.
    float Within(double moment) const;

private:
    template <class F>
    void Visit(double from, double to, F& visit) const {
        for (const ClipEvent& event : events) {
            if (event.time > from && event.time <= to) visit(event);
        }
    }
};

// As data files write it, times in seconds:
//
//     {"length": 0.5, "loop": false,
//      "tracks": {"panel.scale": "0 0, 0.5 1"}, "events": ["0.5 OnShown", "0.1 AddStar 2"]}
//
// The length may be left out: it is the time of the last key or event. Throws with what is wrong.
Clip ReadClip(const nlohmann::ordered_json& data, std::string name);

}  // namespace engine
