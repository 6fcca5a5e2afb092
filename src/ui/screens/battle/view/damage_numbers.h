#pragma once

#include <cstdint>
#include <vector>

#include "battle/presentation/tags/unit_tags.h"
#include "engine/core/geometry.h"
#include "ui/screens/battle/view/tag_set.h"

namespace ui {

// What enemies lose, in numbers that can still be read when many are hit at once: an enemy's hits add up until there is
// room for their sum, and small ones are left out while the field is full of numbers.
class DamageNumbers {
public:
    void Add(std::int16_t enemy, int damage, float element, float critical);
    // Once a frame.
    void Show(const TagSet<battle::EnemyTag>& tags, double now);

private:
    // The stronger kind gives the sum its look.
    enum Kind { Weak, Hit, Strong, Critical };
    struct Sum {
        std::int16_t enemy;
        std::int64_t damage = 0;
        Kind kind = Weak;
        double since = -1, lastHit = -1;
    };
    // A number on the field.
    struct Shown {
        std::int16_t enemy;
        engine::Vec2 place, size;
        double until;
    };

    bool HasRoom(const Shown& number) const;

    // By their first hits.
    std::vector<Sum> sums_;
    std::vector<Shown> shown_;
};

}  // namespace ui
