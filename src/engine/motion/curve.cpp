/*
 * Builds curves from points or from text and evaluates them as cubic pieces between neighbouring
 * keys. Parse splits the text into points or full keys, and Through gives plain points their
 * slopes. At then relies on the keys being in order of time, which Parse checks and the
 * constructor doesn't.
 */
#include "engine/motion/curve.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <stdexcept>
#include <string>

namespace engine {

Curve Curve::Through(const std::vector<Point>& points) {
    std::vector<Key> keys;
    for (const Point& point : points) keys.push_back({point.time, point.value, 0, 0});
    const auto slope = [&](std::size_t i) {
        // Two points at one time would divide by zero; their slope counts as 0.
        const float run = keys[i + 1].time - keys[i].time;
        return run > 0 ? (keys[i + 1].value - keys[i].value) / run : 0.0f;
    };
    for (std::size_t i = 0; i < keys.size(); ++i) {
        const float before = i > 0 ? slope(i - 1) : 0;
        const float after = i + 1 < keys.size() ? slope(i) : 0;
        // The first point takes the slope after it and the last the slope before it; a single
        // point gets 0. Between slopes of 1 and 3 an inner point gets 2 * 3 / 4 = 1.5.
        float chosen = i == 0 ? after : before;
        if (i > 0 && i + 1 < keys.size()) {
            // Level at a peak; the harmonic mean elsewhere never lets the line leave the points' range.
            chosen = before * after > 0 ? 2 * before * after / (before + after) : 0;
        }
        keys[i].slopeIn = keys[i].slopeOut = chosen;
    }
    return Curve(std::move(keys));
}

float Curve::At(float time) const {
    if (keys_.empty()) return 0;
    // Written as a negation so that NaN ends here too, and doesn't reach the search.
    if (!(time > keys_.front().time)) return keys_.front().value;
    if (time >= keys_.back().time) return keys_.back().value;
    // The checks above leave a moment after the first key and before the last, so the key found
    // has one before it. Where keys share a time, the last of them becomes a, and run is above 0.
    const auto next = std::upper_bound(keys_.begin(), keys_.end(), time,
                                       [](float moment, const Key& key) { return moment < key.time; });
    const Key& a = *(next - 1);
    const Key& b = *next;
    const float run = b.time - a.time;
    if (std::isinf(a.slopeOut) || std::isinf(b.slopeIn)) return a.value;  // a step
    const float t = (time - a.time) / run;
    const float t2 = t * t;
    const float t3 = t2 * t;
    // Slopes are per unit of time, hence the factor run. Halfway, the values weigh 0.5 each and
    // the slopes 0.125 and -0.125.
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * run * a.slopeOut + (3 * t2 - 2 * t3) * b.value +
           (t3 - t2) * run * b.slopeIn;
}

void Parse(std::string_view text, Curve& curve) {
    const auto fail = [&] { throw std::invalid_argument(fmt::format("'{}' is no curve (\"0 0, 1 1\")", text)); };
    std::vector<Curve::Point> points;
    std::vector<Curve::Key> keys;
    std::string_view rest = text;
    while (!rest.empty()) {
        const std::size_t comma = std::min(rest.find(','), rest.size());
        std::string_view part = rest.substr(0, comma);
        rest.remove_prefix(std::min(comma + 1, rest.size()));
        float numbers[4];
        int count = 0;
        while (true) {
            part.remove_prefix(std::min(part.find_first_not_of(" \t\r\n"), part.size()));
            if (part.empty()) break;
            if (count == 4) fail();
            const auto [end, error] = std::from_chars(part.data(), part.data() + part.size(), numbers[count]);
            // from_chars also reads "inf" and "nan", which are refused here.
            if (error != std::errc() || !std::isfinite(numbers[count])) fail();
            part.remove_prefix(static_cast<std::size_t>(end - part.data()));
            ++count;
        }
        if (count == 2) {
            points.push_back({numbers[0], numbers[1]});
        } else if (count == 4) {
            keys.push_back({numbers[0], numbers[1], numbers[2], numbers[3]});
        } else {
            fail();
        }
    }
    // One curve is written either all in pairs or all in fours.
    if (!points.empty() && !keys.empty()) fail();
    curve = keys.empty() ? Curve::Through(points) : Curve(std::move(keys));
    for (std::size_t i = 1; i < curve.Keys().size(); ++i) {
        // Equal times pass: they make a jump, and at that moment the later key counts.
        if (curve.Keys()[i].time < curve.Keys()[i - 1].time) fail();
    }
}

}  // namespace engine
