#pragma once

#include <string>
#include <vector>

#include "engine/core/random.h"
#include "metagame/framework/constants/club_badge_parts.h"

namespace ui {

std::vector<std::string> AssetKeysOf(const metagame::ClubBadgeParts& parts);

// One part of a badge that is being made: its sprites, and which of them is chosen. Of the items that the player sees,
// the first leaves the choice to chance, and the others are the sprites.
class BadgePartChoice {
public:
    BadgePartChoice() = default;
    // Chance chooses where `current` isn't among the keys. It passes over the first `plainCount` of them, unless there
    // are no others.
    BadgePartChoice(std::vector<std::string> assetKeys, const std::string* current, int plainCount,
                    engine::Random& chance);

    // Chance never repeats the sprite that is chosen, if it can help it.
    void Select(int item, engine::Random& chance);

    const std::vector<std::string>& AssetKeys() const { return assetKeys_; }
    const std::string& AssetKey() const { return assetKeys_[static_cast<std::size_t>(index_)]; }
    int Index() const { return index_; }
    int Item() const { return isRandom_ ? 0 : index_ + 1; }
    bool IsRandom() const { return isRandom_; }

private:
    std::vector<std::string> assetKeys_;
    int plainCount_ = 0, index_ = -1;
    bool isRandom_ = false;
};

}  // namespace ui
