/*
 * Holds the palettes as compile-time constants, grouped by where they are used, and declares the
 * lookups that choose among them by tier, rarity, faction or class. The constants are inline, so
 * many sources can include them without clashing definitions. The lookups return colours by value
 * and have a fallback for names they don't know.
 */
#pragma once

#include <cstdint>
#include <string_view>

#include "engine/core/geometry.h"

// The game's colours that depend on what is shown; those of the interface itself are in its theme.
namespace metagame::Colors {

using engine::Color32;

inline constexpr Color32 NormalLevelColor{234, 234, 225};
inline constexpr Color32 ResonatedLevelColor{47, 218, 209};

namespace Tier {

inline constexpr Color32 Crude{147, 151, 159};
inline constexpr Color32 Common{150, 191, 161};
inline constexpr Color32 Rare{82, 190, 246};
inline constexpr Color32 Elite{166, 96, 237};
inline constexpr Color32 Legendary{244, 205, 106};
inline constexpr Color32 Mythical{223, 48, 83};
inline constexpr Color32 Ascended{198, 201, 247};
// The order matters: GetColorByTierNumber uses half the tier number as the index, so tier 4 gives
// entry 2, Elite. Crude stays out, being chosen for tier 0 alone.
inline constexpr Color32 OrderedColors[] = {Common, Rare, Elite, Legendary, Mythical, Ascended};

// One colour for each plain tier.
Color32 GetColorByTierNumber(std::int32_t tierNumber);
// "rare", "elite" and so on.
Color32 GetColorByRarityName(std::string_view name);

}  // namespace Tier

namespace UI {

inline constexpr Color32 PrimaryBlue{12, 115, 243};
inline constexpr Color32 SecondaryBlue{37, 65, 137};
inline constexpr Color32 DeselectedGray{57, 61, 72};
inline constexpr Color32 HighlightGreen{104, 223, 86};
inline constexpr Color32 SpecialYellow{247, 255, 43};
inline constexpr Color32 AttentionPink{255, 80, 197};
inline constexpr Color32 UnselectedColor{168, 193, 255};
inline constexpr Color32 DarkGray{89, 89, 89};
inline constexpr Color32 LightGray{153, 153, 153};
inline constexpr Color32 NewGolden{255, 233, 136};
inline constexpr Color32 NewDarkSolid{85, 103, 106};
inline constexpr Color32 NewUnselected{196, 213, 255};
// Shares its first three numbers with NewUnselected, so a change to one likely belongs in both.
inline constexpr Color32 NewUnselectedBlocked{196, 213, 255, 110};

}  // namespace UI

namespace Portrait {

inline constexpr Color32 Electro{255, 243, 201};
inline constexpr Color32 Nature{221, 255, 201};
inline constexpr Color32 Fire{255, 201, 214};
inline constexpr Color32 Ice{201, 222, 255};
inline constexpr Color32 Light{200, 200, 200};
inline constexpr Color32 Dark{209, 179, 255};
// The outlines are named by rarity but chosen by faction: nature takes the common one, ice the
// rare, electro the legendary and fire the mythical.
inline constexpr Color32 CommonOutline{3, 35, 15};
inline constexpr Color32 RareOutline{3, 12, 35};
inline constexpr Color32 LegendaryOutline{25, 24, 3};
inline constexpr Color32 MythicalOutline{25, 3, 11};

Color32 GetColorByFaction(std::string_view faction);
Color32 GetOutlineColorByFaction(std::string_view faction);
// Borrows from the tier colours, so changing one of those also changes a class tag.
Color32 GetTagColorByClass(std::string_view heroClass);

}  // namespace Portrait

namespace Text {

inline constexpr Color32 Red{255, 0, 65};
inline constexpr Color32 Green{76, 191, 102};

}  // namespace Text

namespace Faction {

// A stronger palette than the portraits': fire is 255, 120, 102 here but 255, 201, 214 there. An
// unknown faction gives white.
Color32 GetColor(std::string_view faction);

}  // namespace Faction

}  // namespace metagame::Colors
