#include "foundation/util/gradient.h"

#include <algorithm>

#include "engine/core/numbers.h"

namespace foundation {
namespace {

engine::Color At(const std::vector<Gradient::Key>& keys, float time) {
    if (keys.empty()) return {};
    const auto next = std::ranges::find_if(keys, [&](const auto& key) { return key.Time >= time; });
    if (next == keys.begin()) return keys.front().Color;
    if (next == keys.end()) return keys.back().Color;
    const auto& previous = *(next - 1);
    return engine::Lerp(previous.Color, next->Color, (time - previous.Time) / (next->Time - previous.Time));
}

}  // namespace

engine::Color Gradient::Evaluate(float time) const {
    return At(ColorKeys, time).WithAlpha(At(AlphaKeys, time).a);
}

Gradient GradientUtils::Lerp(const Gradient& a, const Gradient& b, float t) {
    std::vector<float> times;
    for (const auto* keys : {&a.ColorKeys, &b.ColorKeys, &a.AlphaKeys, &b.AlphaKeys}) {
        for (const auto& key : *keys) times.push_back(key.Time);
    }
    std::ranges::sort(times);
    t = std::clamp(t, 0.0f, 1.0f);

    Gradient blended;
    for (std::size_t i = 0; i < times.size(); ++i) {
        if (i > 0 && (times[i] == times[i - 1] || engine::NearlyEqual(times[i], times[i - 1]))) continue;
        const engine::Color color = engine::Lerp(a.Evaluate(times[i]), b.Evaluate(times[i]), t);
        blended.ColorKeys.push_back({color, times[i]});
        blended.AlphaKeys.push_back({color, times[i]});
    }
    return blended;
}

}  // namespace foundation
