#pragma once

#include <cstdint>
#include <vector>

#include "battle/presentation/tags/unit_tags.h"
#include "ui/screens/battle/view/tag_set.h"

namespace ui {

// What enemies lose, in numbers that can still be read when many are hit at once: hits that come close together are
// shown as their sum, and small ones are left out while the field is full of numbers.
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
        double since = -1;
    };

    // By their first hits.
    std::vector<Sum> sums_;
    // Numbers on the field at the moment, fading over time.
    float crowd_ = 0;
    double lastTime_ = 0;
};

}  // namespace ui
