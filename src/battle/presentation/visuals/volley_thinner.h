#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace battle {

/// Chooses which shots of a crowd of runners are drawn: of those that leave together in one lane, the first stands for
/// all. The others fly and hit unseen.
class VolleyThinner {
public:
    struct Shot {
        int16_t Owner;
        std::string_view Look;
        /// Where across the road it starts, and when, in seconds.
        float Across;
        double Time;
    };

    /// Whether to draw it. One runner's own shots never hide each other: they show how strong it has become.
    bool Admit(const Shot& shot);

private:
    struct Drawn {
        int16_t owner;
        std::string look;
        float across;
        double time;
    };
    std::vector<Drawn> recent_;
};

}  // namespace battle
