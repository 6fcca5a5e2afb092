#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/assets.h"
#include "engine/motion/clip.h"
#include "engine/motion/name_id.h"

namespace engine {

// States with their clips and the rules by which one follows another. A file of assets/animations:
//
//     {
//       "parameters": {"Unlock": "trigger", "Knock": "moment", "level": 0, "open": false, "cooldown": 1.0},
//       "states": {
//         "Closed": {},                                     // the first state is the one to begin with
//         "Shaking": {"clip": "shake"},
//         "Opening": {"clip": "open", "speed": 1.5},        // "clip" may name a clip of the figure on the same node
//         "Open": {"clip": "glow", "time": "cooldown"},     // the parameter is the place in the clip, 0 to 1
//         "Broken": {"last": true}                          // rules for any state don't lead out of it
//       },
//       "rules": [
//         "Closed: Unlock -> Opening",                      // a trigger is used up by the rule that it fulfils
//         "Closed: Knock -> Shaking",                       // a moment, too; it passes if no rule uses it at once
//         "Opening: end -> Open",                           // when the clip has ended
//         "Open, Opening: level >= 2 and not open -> Closed",
//         "any: Reset -> Closed 0.2"                        // from every state; the picture changes over 0.2 s
//       ],
//       "clips": {"open": {…}, "glow": {…}}
//     }
class AnimatorController {
public:
    enum class Kind { Trigger, Moment, Bool, Int, Float };
    struct Parameter {
        std::string name;
        NameId id;
        Kind kind;
        float initial;
    };
    struct State {
        std::string name;
        NameId id;
        std::string clipName;
        const Clip* clip = nullptr;  // null: the state has none, or it is the figure's
        float speed = 1;
        bool paced = false;      // multiplied by the float parameter 0
        bool last = false;       // left only by rules that name it
        int timeParameter = -1;  // index of the parameter that gives the place in the clip
    };
    enum class Comparison { Is, IsNot, Less, LessOrEqual, Greater, GreaterOrEqual };
    struct Condition {
        int parameter;  // index; -1: the clip has ended
        Comparison comparison;
        float value;
    };
    struct Rule {
        std::vector<int> from;  // indices of states; empty: any
        int to;
        std::vector<Condition> conditions;  // all of them
        float fade = 0;
    };

    std::string name;
    std::vector<Parameter> parameters;
    std::vector<State> states;
    std::vector<Rule> rules;
    std::vector<std::unique_ptr<Clip>> clips;

    int FindParameter(NameId id) const;  // -1: none
    int FindState(NameId id) const;

    // Throws with what is wrong.
    static std::shared_ptr<const AnimatorController> Read(std::string_view json, std::string name);
};

template <>
struct AssetType<AnimatorController> {
    static constexpr std::string_view folder = "animations";
    static std::shared_ptr<const AnimatorController> Load(const AssetLocation& location);
};

}  // namespace engine
