/*
 * Turns the JSON text of an effect into an EffectDesign. Read goes through the members of each
 * emitter, VisitField finds the field of the same name, and the Reader overload for that field's
 * type converts the value. Fields that the text leaves out keep the defaults of EmitterDesign.
 * Unknown names and values of the wrong form throw, here or in the JSON library, so a half-read
 * effect is not returned.
 */
#include "engine/motion/particle_design.h"

#include <fmt/format.h>

#include <nlohmann/json.hpp>
#include <sstream>
#include <stdexcept>

#include "engine/device/files.h"

namespace engine {
namespace {

using Json = nlohmann::ordered_json;

[[noreturn]] void Fail(std::string_view key, const Json& value) {
    throw std::invalid_argument(fmt::format("'{}' can't be {}", key, value.dump()));
}

// "1", "1 2" or a plain number.
std::vector<float> Numbers(std::string_view key, const Json& value) {
    if (value.is_number()) return {value.get<float>()};
    std::vector<float> numbers;
    std::istringstream words(value.get<std::string>());
    for (float number; words >> number;) numbers.push_back(number);
    // Reading stops at the first word that is no number: "1 x" stops before the end and fails, as
    // "1 2 3" does for having too many.
    if (!words.eof() || numbers.empty() || numbers.size() > 2) Fail(key, value);
    return numbers;
}

Color ReadColor(std::string_view key, const Json& value) {
    const auto text = value.get<std::string>();
    std::size_t used = 0;
    // used counts the digits that were read and stays 0 if the length or the # is wrong. "#FFE27A"
    // gives 6, while "#12G456" stops at the G with 2 and fails.
    const unsigned long rgb = text.size() == 7 && text[0] == '#' ? std::stoul(text.substr(1), &used, 16) : 0;
    if (used != 6) Fail(key, value);
    return Color::FromHex(static_cast<std::uint32_t>(rgb));
}

// Reads a member into the field that it belongs to, whatever its type is.
struct Reader {
    // Both members refer to the caller's data, so a Reader is good only for the one visit it is
    // made for.
    std::string_view key;
    const Json& value;

    void operator()(bool& field) const { field = value.get<bool>(); }
    void operator()(int& field) const { field = value.get<int>(); }
    void operator()(float& field) const { field = value.get<float>(); }
    void operator()(std::string& field) const { field = value.get<std::string>(); }
    void operator()(Spread& field) const {
        const std::vector<float> numbers = Numbers(key, value);
        // A single number is front and back at once: "1" gives 1 to 1, "0.4 0.8" gives 0.4 to 0.8.
        field = {numbers.front(), numbers.back()};
    }
    void operator()(Vec2& field) const {
        const std::vector<float> numbers = Numbers(key, value);
        field = {numbers.front(), numbers.back()};
    }
    void operator()(Curve& field) const { Parse(value.get<std::string>(), field); }
    void operator()(std::vector<Color>& field) const {
        // The field begins with a default colour, which would otherwise stay among the choices.
        field.clear();
        for (const Json& color : value) field.push_back(ReadColor(key, color));
        // Each particle takes one of the colours, so there has to be one.
        if (field.empty()) Fail(key, value);
    }
    void operator()(std::vector<EmitterDesign::Burst>& field) const {
        // The library walks over a single value like a list of one, so "0 12" also works without
        // brackets: 12 particles at 0 seconds.
        for (const Json& burst : value) {
            const std::vector<float> numbers = Numbers(key, burst);
            field.push_back({numbers.front(), static_cast<int>(numbers.back())});
        }
    }
};

// Every member of an emitter and its field.
template <class Visit>
bool VisitField(EmitterDesign& emitter, std::string_view key, const Visit& visit) {
// Compares with the field's own spelling, so renaming a field changes the file format, and a new
// field can't be read until it is listed here. The comma lets a visit without a result be followed
// by true.
#define HC_FIELD(name) \
    if (key == #name) return visit(emitter.name), true
    HC_FIELD(sprite);
    HC_FIELD(glows);
    HC_FIELD(delay);
    HC_FIELD(duration);
    HC_FIELD(loop);
    HC_FIELD(rate);
    HC_FIELD(bursts);
    HC_FIELD(limit);
    HC_FIELD(life);
    HC_FIELD(speed);
    HC_FIELD(direction);
    HC_FIELD(size);
    HC_FIELD(turn);
    HC_FIELD(spin);
    HC_FIELD(area);
    HC_FIELD(ring);
    HC_FIELD(gravity);
    HC_FIELD(drag);
    HC_FIELD(follows);
    HC_FIELD(aims);
    HC_FIELD(colors);
    HC_FIELD(alpha);
    HC_FIELD(scale);
#undef HC_FIELD
    return false;
}

}  // namespace

std::shared_ptr<const EffectDesign> EffectDesign::Read(std::string_view json, std::string name) {
    const auto effect = std::make_shared<EffectDesign>();
    effect->name = std::move(name);
    // No callback, errors are thrown, and comments in the text are skipped.
    const auto data = Json::parse(json, nullptr, true, true);
    for (const Json& source : data.at("emitters")) {
        EmitterDesign emitter;
        for (const auto& [key, value] : source.items()) {
            // A misspelt name ends the reading instead of quietly leaving a default in place.
            if (!VisitField(emitter, key, Reader{key, value})) {
                throw std::invalid_argument(fmt::format("An emitter has no '{}'", key));
            }
        }
        effect->emitters.push_back(std::move(emitter));
    }
    return effect;
}

std::shared_ptr<const EffectDesign> AssetType<EffectDesign>::Load(const AssetLocation& location) {
    return EffectDesign::Read(ReadFile(location.file.string()).value_or(""), location.key);
}

}  // namespace engine
