/*
 * Turns a guild's symbol ids, positions in the offered list and asset names into one another. The
 * list of names is built on first use and then shared, and ids outside 1 to 32 fall back to the
 * first symbol.
 */
#include "metagame/social/guild/guild_badge_symbols.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/random.h"

namespace metagame::GuildBadgeSymbols {

namespace {

// Ids count from 1, without gaps.
constexpr std::int32_t Count = 32;

}  // namespace

const std::vector<std::string>& GetSymbolAssetKeys() {
    static const std::vector<std::string> keys = [] {
        std::vector<std::string> made;
        // The gap shifts the later numbers: id 1 gives badgeSymbol2, id 30 gives badgeSymbol31, id
        // 31 gives badgeSymbol33.
        for (std::int32_t id = 1; id <= Count; ++id) {
            // The first symbol and the 32nd are no guild's.
            made.push_back(fmt::format("badgeSymbol{}.sdf", id <= 30 ? id + 1 : id + 2));
        }
        return made;
    }();
    return keys;
}

const std::string& GetSymbolAssetKey(std::int32_t symbolId) {
    // An unknown id has index -1, which the max lifts to 0.
    return GetSymbolAssetKeys()[static_cast<std::size_t>(std::max(GetSymbolIndexFromId(symbolId), 0))];
}

std::int32_t GetSymbolIdFromIndex(std::int32_t index) {
    return std::clamp(index, 0, Count - 1) + 1;
}

std::int32_t GetSymbolIndexFromId(std::int32_t symbolId) {
    return symbolId >= 1 && symbolId <= Count ? symbolId - 1 : -1;
}

std::int32_t GetRandomSymbolId() {
    // The clamp in GetSymbolIdFromIndex keeps the drawn id within 1 to 32.
    return GetSymbolIdFromIndex(engine::Chance().Whole(0, Count));
}

}  // namespace metagame::GuildBadgeSymbols
