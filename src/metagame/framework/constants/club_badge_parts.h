#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace metagame {

// One kind of part of which club badges are made: its ids with their sprites, in the order in which the editor lists
// them.
class ClubBadgeParts {
public:
    struct Part {
        std::int32_t Id;
        std::string AssetKey;
    };
    explicit ClubBadgeParts(std::vector<Part> parts) : parts_(std::move(parts)) {}

    const std::vector<Part>& All() const { return parts_; }
    // That of the first part for an id that there isn't.
    const std::string& GetAssetKey(std::int32_t id) const;
    // The nearest part for an index beyond either end.
    std::int32_t GetIdFromIndex(std::int32_t index) const;
    // -1 for an id that there isn't.
    std::int32_t GetIndexFromId(std::int32_t id) const;
    // Throws std::invalid_argument for a sprite that isn't one of them.
    std::int32_t GetIdFromAssetKey(std::string_view assetKey) const;
    std::int32_t GetRandomId() const;

private:
    std::vector<Part> parts_;
};

const ClubBadgeParts& ClubBadgeShapes();
const ClubBadgeParts& ClubBadgePatterns();
const ClubBadgeParts& ClubBadgeSymbols();

// The hero whose face a symbol shows; nothing for the one that shows none.
std::optional<std::string_view> GetHeroKeyForSymbolKey(std::string_view symbolKey);

}  // namespace metagame
