/*
 * Turns a paint such as "hair-" into the hex colour that SVG needs. The part before the first sign
 * is looked up as a role or read as hex, then the signs shift the tone one after another. Tones
 * stay floats from 0 to 1 and become bytes only on the way out, so chained signs add no byte
 * rounding in between.
 */
#include "palette.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace {

using Tone = Palette::Tone;

// Shadows lean towards violet, lights towards warm white: that keeps flat colours lively.
constexpr Tone Shadow{0.24f, 0.12f, 0.42f};
constexpr Tone Light{1.0f, 0.97f, 0.86f};
constexpr Tone Ink{0.13f, 0.08f, 0.20f};

Tone Mix(Tone a, Tone b, float share) {
    return {a.r + (b.r - a.r) * share, a.g + (b.g - a.g) * share, a.b + (b.b - a.b) * share};
}

Tone FromHex(const std::string& hex) {
    unsigned value = 0;
    std::size_t used = 0;
    // With a wrong length or no '#', used stays 0; in "#12345g" parsing stops at 5. The one check
    // below catches both.
    if (hex.size() == 7 && hex[0] == '#') value = static_cast<unsigned>(std::stoul(hex.substr(1), &used, 16));
    if (used != 6) throw std::runtime_error("'" + hex + "' is no colour (#RRGGBB)");
    return {static_cast<float>(value >> 16 & 255) / 255, static_cast<float>(value >> 8 & 255) / 255,
            static_cast<float>(value & 255) / 255};
}

std::string ToHex(Tone tone) {
    const auto byte = [](float value) { return std::clamp(static_cast<int>(std::lround(value * 255)), 0, 255); };
    return fmt::format("#{:02X}{:02X}{:02X}", byte(tone.r), byte(tone.g), byte(tone.b));
}

}  // namespace

void Palette::Set(const std::string& role, const std::string& hex) {
    tones_[role] = FromHex(hex);
}

Tone Palette::Find(const std::string& paint) const {
    const std::string role = paint.substr(0, paint.find_first_of("+-"));
    Tone tone{};
    if (role.starts_with('#')) {
        tone = FromHex(role);
    } else if (const auto found = tones_.find(role); found != tones_.end()) {
        tone = found->second;
    } else {
        throw std::runtime_error("There is no colour for '" + role + "'");
    }
    for (const char sign : paint.substr(role.size())) {
        // Green is cut most and blue least before the mix, so "#FFFFFF-" gives #B5A6C8. Signs
        // apply left to right, and "+-" differs from "-+".
        if (sign == '-') tone = Mix({tone.r * 0.86f, tone.g * 0.82f, tone.b * 0.90f}, Shadow, 0.24f);
        if (sign == '+') tone = Mix(tone, Light, 0.38f);
    }
    return tone;
}

std::string Palette::Color(const std::string& paint) const {
    return ToHex(Find(paint));
}
std::string Palette::Outline(const std::string& paint) const {
    return ToHex(Mix(Ink, Find(paint), 0.10f));
}
