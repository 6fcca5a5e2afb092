/*
 * Turns tiers, rarity names, factions and hero classes into theme colours. Input that isn't known
 * gets a fallback, Common or white, rather than an error.
 */
#include "ui/components/colors.h"

#include <algorithm>

#include "metagame/heroes/hero/factions.h"

namespace ui::Colors {

using engine::Color;

Color Tier::GetColorByTierNumber(std::int32_t tierNumber) {
    // Two tiers share a colour: 2 and 3 give Rare, 4 and 5 Elite. Tier 1 gives Common, and from 10
    // on it stays Ascended.
    return tierNumber == 0 ? Crude : OrderedColors[std::clamp(tierNumber / 2, 0, 5)];
}

Color Tier::GetColorByRarityName(std::string_view name) {
    const auto* found = std::ranges::find(OrderedColors, name, &Named::Name);
    // Crude isn't in the ordered list, so "crude" gives Common too.
    return found == std::end(OrderedColors) ? Common : *found;
}

Color Faction::GetColor(std::string_view faction) {
    using namespace metagame::Factions;
    return IsCommonFaction(faction) || IsLightDarkFaction(faction) ? ThemeColor(faction) : Color{1, 1, 1, 1};
}

Color Portrait::GetColorByFaction(std::string_view faction) {
    // 0.65 of the way to white: a channel of 0.2 becomes 0.72.
    return Lerp(Faction::GetColor(faction), Color{1, 1, 1, 1}, 0.65f);
}

Color Portrait::GetOutlineColorByFaction(std::string_view faction) {
    return Lerp(Faction::GetColor(faction), Color{0, 0, 0, 1}, 0.87f);
}

Color Portrait::GetTagColorByClass(std::string_view heroClass) {
    if (heroClass == "attacker") return Tier::Mythical;
    if (heroClass == "defender") return Tier::Legendary;
    if (heroClass == "goalkeeper") return Tier::Common;
    if (heroClass == "support") return Tier::Rare;
    return {1, 1, 1, 1};
}

}  // namespace ui::Colors
