#pragma once

#include <cstdint>
#include <string>
#include <vector>

// The symbols that a guild's badge may carry, in the order in which they are offered.
namespace metagame::GuildBadgeSymbols {

const std::vector<std::string>& GetSymbolAssetKeys();
// The first one's for an id that doesn't exist.
const std::string& GetSymbolAssetKey(std::int32_t symbolId);
// Positions beyond an end mean the last one there.
std::int32_t GetSymbolIdFromIndex(std::int32_t index);
// -1 for an id that doesn't exist.
std::int32_t GetSymbolIndexFromId(std::int32_t symbolId);
std::int32_t GetRandomSymbolId();

}  // namespace metagame::GuildBadgeSymbols
