/*
 * Turns the index of a stat into its short name, and finds localized texts by that same name.
 */
#include "metagame/heroes/hero/stats.h"

#include <array>

#include "foundation/localization/game_localization_extensions.h"

namespace metagame::Stats {

std::string_view GetName(std::size_t stat) {
    static constexpr std::array<std::string_view, 7> names = {"hps", "dmg", "atc", "psp", "crc", "crm", "erc"};
    // Radius and Instances have no entry, so at throws std::out_of_range for them.
    return names.at(stat);
}

std::string_view GetNameOnGear(std::size_t stat) {
    return stat == Damage ? "dps" : GetName(stat);
}

std::string GetLocalizedName(std::size_t stat) {
    return foundation::ToLocalizedStatName(GetName(stat));
}
std::string GetLocalizedDescription(std::size_t stat) {
    return foundation::ToLocalizedStatDescription(GetName(stat));
}

}  // namespace metagame::Stats
