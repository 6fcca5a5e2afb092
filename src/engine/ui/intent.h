#pragma once

#include <cstdint>
#include <string_view>

#include "engine/scene/node.h"

namespace engine {

// The rules that the driver holds a screen to.
enum class Flaw : std::uint8_t {
    Cut,      // a text leaves its box or loses a part
    Overlap,  // texts or controls lie on each other
    Key,      // a text looks like a key, or has a placeholder left
    Small,    // a text can't be read or a control can't be hit
    Outside,  // a text or a control is not within the safe area
    Missing,  // a picture isn't there, or the log has an error
};

// Says that an element, and all that is in it, breaks rules on purpose: meant="overlap small".
class Intent final : public Component {
public:
    void SetMeant(std::string_view flaws);
    static bool IsMeant(const Node& node, Flaw flaw);

private:
    unsigned meant_ = 0;
};

}  // namespace engine
