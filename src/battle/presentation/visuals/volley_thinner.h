#pragma once

#include <cstdint>

namespace battle {

/// Chooses which shots of a forest run are drawn. The steered hero shoots for all its minions at once: a small volley
/// is shown whole, a large one grows ever more slowly. The other shots fly and hit unseen.
class VolleyThinner {
public:
    /// Whether to draw the next shot; those of one owner at one time are a volley.
    bool Admit(int16_t owner, double time) {
        if (owner != owner_ || time != time_) *this = VolleyThinner(owner, time);
        if (shots_++ < next_) return false;
        next_ = shots_ + (shots_ < AlwaysDrawn ? 0 : shots_ / 2 + 1);
        return true;
    }

    VolleyThinner() = default;

private:
    static constexpr int AlwaysDrawn = 3;

    VolleyThinner(int16_t owner, double time) : owner_(owner), time_(time) {}

    int16_t owner_ = -1;
    double time_ = 0;
    int shots_ = 0, next_ = 0;
};

}  // namespace battle
