/*
 * Turns items of a list into indices of sprites: item 0 draws at random and item n is index n - 1.
 * The constructor goes through Select as well, so the first choice follows the same rule as later
 * ones.
 */
#include "ui/screens/social/identity/badge_part_choice.h"

#include <algorithm>

namespace ui {

std::vector<std::string> AssetKeysOf(const metagame::ClubBadgeParts& parts) {
    std::vector<std::string> keys;
    for (const auto& part : parts.All()) keys.push_back(part.AssetKey);
    return keys;
}

BadgePartChoice::BadgePartChoice(std::vector<std::string> assetKeys, const std::string* current, int plainCount,
                                 engine::Random& chance)
    : assetKeys_(std::move(assetKeys)), plainCount_(plainCount) {
    const auto found = current ? std::ranges::find(assetKeys_, *current) : assetKeys_.end();
    Select(found == assetKeys_.end() ? 0 : static_cast<int>(found - assetKeys_.begin()) + 1, chance);
}

void BadgePartChoice::Select(int item, engine::Random& chance) {
    isRandom_ = item == 0;
    if (!isRandom_) {
        index_ = item - 1;
        return;
    }
    // With 5 keys and 1 plain one, first is 1 and count is 4. With a single key, first drops to 0,
    // so that the plain one can still be drawn.
    const int first = std::min(plainCount_, static_cast<int>(assetKeys_.size()) - 1);
    const int count = static_cast<int>(assetKeys_.size()) - first;
    // The modulo wraps a step inside the range: from index 3, with first 1 and count 4, a step of
    // 3 gives 1 + (2 + 3) % 4 = 2. A step of 1 to count - 1 can't come back to the old index.
    index_ = first + (index_ < first ? chance.Whole(0, count) : (index_ - first + chance.Whole(1, count)) % count);
}

}  // namespace ui
