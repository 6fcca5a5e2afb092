/*
 * Reads a controller from JSON and links its parts by index. Parameters and clips come first,
 * because states look them up, and rules come last, because they need states and parameters. Each
 * rule is a line of text that RuleReader splits into source states, conditions and goal. Unknown
 * states, parameters and members throw std::invalid_argument, so the rules in a finished
 * controller hold valid indices. A clip name that isn't found is no error, since the figure may
 * have that clip.
 */
#include "engine/motion/animator_controller.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <nlohmann/json.hpp>
#include <sstream>
#include <stdexcept>

#include "engine/device/files.h"

namespace engine {
namespace {

using Kind = AnimatorController::Kind;
using Comparison = AnimatorController::Comparison;

// Being noreturn lets functions such as ReadParameter end with this call instead of a return
// value.
template <class... Args>
[[noreturn]] void Fail(fmt::format_string<Args...> format, Args&&... args) {
    throw std::invalid_argument(fmt::format(format, std::forward<Args>(args)...));
}

// The JSON type decides the kind. Integers are tested before numbers because is_number accepts
// them as well: 0 makes an Int, 1.0 a Float.
AnimatorController::Parameter ReadParameter(const std::string& name, const nlohmann::ordered_json& value) {
    if (value == "trigger") return {name, name, Kind::Trigger, 0};
    if (value == "moment") return {name, name, Kind::Moment, 0};
    if (value.is_boolean()) return {name, name, Kind::Bool, value.get<bool>() ? 1.0f : 0.0f};
    if (value.is_number_integer()) return {name, name, Kind::Int, value.get<float>()};
    if (value.is_number()) return {name, name, Kind::Float, value.get<float>()};
    Fail("Parameter '{}' is neither \"trigger\", \"moment\" nor a value", name);
}

// Keeps references to the controller and the text, so both must outlive it. The controller's
// states and parameters must be complete by then.
class RuleReader {
public:
    RuleReader(const AnimatorController& controller, const std::string& text) : controller_(controller), text_(text) {}

    AnimatorController::Rule Read() {
        // The first colon and the last arrow are the borders. In "Closed: Unlock -> Opening" they
        // are at 6 and 15, which leaves the 8 characters " Unlock " for the conditions.
        const std::size_t colon = text_.find(':');
        const std::size_t arrow = text_.rfind("->");
        if (colon == std::string::npos || arrow == std::string::npos || arrow < colon) {
            Fail("'{}' is no 'state: condition -> state'", text_);
        }
        AnimatorController::Rule rule;
        std::string states = text_.substr(0, colon);
        // With commas turned into spaces the stream splits the names, so "Open,Opening" and "Open,
        // Opening" read the same.
        std::replace(states.begin(), states.end(), ',', ' ');
        std::istringstream names(states);
        for (std::string name; names >> name;) {
            // "any" adds no index; an empty list is what Animator::Applies takes for any state.
            if (name != "any") rule.from.push_back(State(name));
        }
        std::istringstream goal(text_.substr(arrow + 2));
        std::string name;
        // The fade is optional: "Closed 0.2" gives 0.2, and "Closed" alone leaves it at 0.
        goal >> name >> rule.fade;
        rule.to = State(name);
        ReadConditions(text_.substr(colon + 1, arrow - colon - 1), rule.conditions);
        return rule;
    }

private:
    int State(const std::string& name) const {
        const int state = controller_.FindState(name);
        if (state < 0) Fail("'{}' names an unknown state '{}'", text_, name);
        return state;
    }

    // "level >= 2 and not open and Unlock and end"
    void ReadConditions(const std::string& text, std::vector<AnimatorController::Condition>& conditions) const {
        // Must keep the order of the Comparison enum, as the position found is cast to it: ">=" is
        // at 5, which is GreaterOrEqual.
        constexpr std::array<std::string_view, 6> Signs = {"==", "!=", "<", "<=", ">", ">="};
        std::istringstream words(text);
        std::string word;
        while (words >> word) {
            // All conditions of a rule must hold, so "and" carries no meaning of its own and is
            // passed over.
            if (word == "and") continue;
            if (word == "end") {
                // Index -1 stands for the end of the clip. Animator tests it before it looks at
                // values_, and the other two members aren't read.
                conditions.push_back({-1, Comparison::Is, 1});
                continue;
            }
            const bool negated = word == "not";
            if (negated) words >> word;
            const int parameter = controller_.FindParameter(word);
            if (parameter < 0) Fail("'{}' names an unknown parameter '{}'", text_, word);
            const Kind kind = controller_.parameters[static_cast<std::size_t>(parameter)].kind;
            if (kind != Kind::Int && kind != Kind::Float) {
                // Triggers, moments and bools are held as 0 or 1, so a bare name means "not 0" and
                // "not" means "is 0".
                conditions.push_back({parameter, negated ? Comparison::Is : Comparison::IsNot, 0});
                continue;
            }
            std::string sign;
            float value = 0;
            words >> sign >> value;
            const auto found = std::find(Signs.begin(), Signs.end(), sign);
            // The stream is checked after both reads, which catches a missing sign or number.
            // "not" before a comparison is refused too; the opposite sign says the same. Signs
            // need spaces around them, since "level>=2" would be read as one name.
            if (!words || negated || found == Signs.end()) Fail("'{}' compares '{}' with nothing", text_, word);
            conditions.push_back({parameter, static_cast<Comparison>(found - Signs.begin()), value});
        }
        // A rule without conditions would hold at every step.
        if (conditions.empty()) Fail("'{}' has no condition", text_);
    }

    const AnimatorController& controller_;
    const std::string& text_;
};

// Gives the first match, or -1. The index stays good because items are only appended while the
// controller is read, and it is const afterwards.
template <class T>
int IndexOf(const std::vector<T>& items, NameId id) {
    const auto found = std::find_if(items.begin(), items.end(), [&](const T& item) { return item.id == id; });
    return found == items.end() ? -1 : static_cast<int>(found - items.begin());
}

void ReadState(AnimatorController& controller, const std::string& name, const nlohmann::ordered_json& data) {
    AnimatorController::State state;
    state.name = name;
    state.id = name;
    for (const auto& [key, value] : data.items()) {
        if (key == "clip") {
            state.clipName = value.get<std::string>();
            const auto found = std::find_if(controller.clips.begin(), controller.clips.end(),
                                            [&](const auto& clip) { return clip->name == state.clipName; });
            // The clip is owned by a unique_ptr in controller.clips, so this pointer holds even
            // when the vector grows. If nothing is found it stays null, and clipName is left for
            // the figure.
            if (found != controller.clips.end()) state.clip = found->get();
        } else if (key == "speed") {
            state.speed = value.get<float>();
        } else if (key == "paced") {
            state.paced = value.get<bool>();
        } else if (key == "last") {
            state.last = value.get<bool>();
        } else if (key == "time") {
            state.timeParameter = controller.FindParameter(value.get<std::string>());
            if (state.timeParameter < 0) Fail("State '{}' names an unknown parameter {}", name, value.dump());
        } else {
            // Refusing unknown members brings a misspelt one to light instead of leaving its
            // default in force.
            Fail("State '{}' has an unknown member '{}'", name, key);
        }
    }
    controller.states.push_back(std::move(state));
}

}  // namespace

int AnimatorController::FindParameter(NameId id) const {
    return IndexOf(parameters, id);
}
int AnimatorController::FindState(NameId id) const {
    return IndexOf(states, id);
}

std::shared_ptr<const AnimatorController> AnimatorController::Read(std::string_view json, std::string name) {
    // ordered_json keeps the order of the file, which counts twice: the first state is the one to
    // begin with, and the first rule that applies wins. The last argument allows comments in the
    // file.
    const auto data = nlohmann::ordered_json::parse(json, nullptr, true, true);
    const auto controller = std::make_shared<AnimatorController>();
    controller->name = std::move(name);
    for (const auto& [key, value] : data.items()) {
        if (key != "parameters" && key != "states" && key != "rules" && key != "clips")
            Fail("Unknown member '{}'", key);
    }
    const auto empty = nlohmann::ordered_json::object();
    // Returns a reference because items() refers to the json it is called on; a temporary copy
    // could be gone before the loop runs. A member that is left out gives the empty object, so its
    // loop does nothing.
    const auto member = [&](const char* key) -> const nlohmann::ordered_json& {
        return data.contains(key) ? data.at(key) : empty;
    };
    for (const auto& [key, value] : member("parameters").items()) {
        controller->parameters.push_back(ReadParameter(key, value));
    }
    for (const auto& [key, value] : member("clips").items()) {
        controller->clips.push_back(std::make_unique<Clip>(ReadClip(value, key)));
    }
    for (const auto& [key, value] : member("states").items()) ReadState(*controller, key, value);
    // Animator reads states[0] without a check as soon as it has a controller, so there must be at
    // least one.
    if (controller->states.empty()) Fail("There are no states");
    for (const auto& [key, value] : member("rules").items()) {
        const auto text = value.get<std::string>();
        controller->rules.push_back(RuleReader(*controller, text).Read());
    }
    return controller;
}

std::shared_ptr<const AnimatorController> AssetType<AnimatorController>::Load(const AssetLocation& location) {
    return AnimatorController::Read(ReadFile(location.file.string()).value_or(""), location.key);
}

}  // namespace engine
