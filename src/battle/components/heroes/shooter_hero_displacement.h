#pragma once

#include <vector>

#include "battle/simulation/math/vec2.h"

namespace battle {

/// The places around the main hero of a shooter run, in four rings.
class ShooterHeroDisplacement {
public:
    ShooterHeroDisplacement();

    int AvailableCount() const { return static_cast<int>(slots_.size()) - takenCount_; }
    /// Takes the first free place. With none left it is the middle, which stays free.
    Vec2 GetNext();
    /// Frees a place again.
    void Retrieve(Vec2 offset);

private:
    struct Slot {
        Vec2 Offset;
        bool IsTaken;
    };

    std::vector<Slot> slots_;
    int takenCount_ = 0;
};

}  // namespace battle
