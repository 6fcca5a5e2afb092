/*
 * Chooses colours by tier number, rarity, faction or hero class. Apart from the tier number, every
 * choice goes through Pick, which compares names exactly, case included, and returns the caller's
 * fallback for a name it doesn't find. Unknown names therefore never fail.
 */
#include "metagame/framework/constants/colors.h"

#include <initializer_list>
#include <utility>

namespace metagame::Colors {

namespace {

Color32 Pick(std::string_view name, std::initializer_list<std::pair<std::string_view, Color32>> colors,
             Color32 otherwise) {
    for (const auto& [key, color] : colors) {
        if (key == name) return color;
    }
    return otherwise;
}

}  // namespace

Color32 Tier::GetColorByTierNumber(std::int32_t tierNumber) {
    if (tierNumber == 0) return Crude;
    // Negative numbers end up here too, so the division below only sees 2 to 9.
    if (tierNumber < 2) return Common;
    // Two tiers share a colour: 2 and 3 give Rare, 8 and 9 give Mythical.
    return tierNumber >= 10 ? Ascended : OrderedColors[tierNumber / 2];
}

Color32 Tier::GetColorByRarityName(std::string_view name) {
    return Pick(
        name,
        {{"rare", Rare}, {"elite", Elite}, {"legendary", Legendary}, {"mythical", Mythical}, {"ascended", Ascended}},
        Common);
}

Color32 Portrait::GetColorByFaction(std::string_view faction) {
    return Pick(
        faction,
        {{"nature", Nature}, {"fire", Fire}, {"ice", Ice}, {"electro", Electro}, {"light", Light}, {"dark", Dark}},
        Tier::Ascended);
}

Color32 Portrait::GetOutlineColorByFaction(std::string_view faction) {
    return Pick(
        faction,
        {{"electro", LegendaryOutline}, {"nature", CommonOutline}, {"fire", MythicalOutline}, {"ice", RareOutline}},
        {0, 0, 0});
}

Color32 Portrait::GetTagColorByClass(std::string_view heroClass) {
    return Pick(heroClass,
                {{"attacker", Tier::Mythical},
                 {"defender", Tier::Legendary},
                 {"goalkeeper", Tier::Common},
                 {"support", Tier::Rare}},
                {255, 255, 255});
}

Color32 Faction::GetColor(std::string_view faction) {
    return Pick(faction,
                {{"electro", {255, 211, 101}},
                 {"nature", {119, 255, 171}},
                 {"fire", {255, 120, 102}},
                 {"ice", {97, 218, 255}},
                 {"light", {210, 210, 210}},
                 {"dark", {167, 111, 252}}},
                {255, 255, 255});
}

}  // namespace metagame::Colors
