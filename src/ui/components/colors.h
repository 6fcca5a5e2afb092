#pragma once

#include <cstdint>
#include <string_view>

#include "ui/components/theme_color.h"

namespace ui {

// What colours mean. Their values stand in assets/theme/theme.xml, and only there.
namespace Colors {

struct Named {
    std::string_view Name;
    operator engine::Color() const { return ThemeColor(Name); }
};

inline constexpr Named NormalLevelColor{"cream"}, ResonatedLevelColor{"resonated"};

namespace Tier {
inline constexpr Named Crude{"crude"}, Common{"common"}, Rare{"rare"}, Elite{"elite"}, Legendary{"legendary"},
    Mythical{"mythical"}, Ascended{"ascended"};
inline constexpr Named OrderedColors[] = {Common, Rare, Elite, Legendary, Mythical, Ascended};

// One colour for each plain tier.
engine::Color GetColorByTierNumber(std::int32_t tierNumber);
// "rare", "elite" and so on.
engine::Color GetColorByRarityName(std::string_view name);
}  // namespace Tier

namespace UI {
inline constexpr Named PrimaryBlue{"blue"}, SecondaryBlue{"navy"}, HighlightGreen{"goodLight"}, SpecialYellow{"gold"},
    AttentionPink{"badLight"}, UnselectedColor{"sky"}, DeselectedGray{"inkSoft"}, DarkGray{"inkSoft"},
    LightGray{"disabled"}, NewGolden{"goldLight"}, NewDarkSolid{"inkSoft"}, NewUnselected{"sky"},
    NewUnselectedBlocked{"sky/0.43"};
}  // namespace UI

namespace Text {
// On cream; and for outlined text or dark grounds.
inline constexpr Named Red{"bad"}, Green{"good"}, LightRed{"badLight"}, LightGreen{"goodLight"};
}  // namespace Text

namespace Faction {
// White for a name that is no faction.
engine::Color GetColor(std::string_view faction);
}  // namespace Faction

namespace Portrait {
// A pale and a dark tone of the faction's colour.
engine::Color GetColorByFaction(std::string_view faction);
engine::Color GetOutlineColorByFaction(std::string_view faction);
engine::Color GetTagColorByClass(std::string_view heroClass);
}  // namespace Portrait

}  // namespace Colors

}  // namespace ui
