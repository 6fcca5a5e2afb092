#pragma once

#include <algorithm>
#include <array>
#include <string_view>

namespace ui {

// How a kind of summon or a faction advertises itself.
struct TransferTheme {
    std::string_view Key, Poster;
    std::array<std::string_view, 3> Figures;  // left, right, and the star in front
};

inline constexpr TransferTheme TransferThemes[] = {
    {"default", "posterDefault", {"hero_vampire", "hero_dragoness", "hero_paladin"}},
    {"friend", "posterFriend", {"hero_bard", "hero_archer", "hero_cleric"}},
    {"nature", "posterNature", {"hero_furion", "hero_dryad", "hero_fairy"}},
    {"fire", "posterFire", {"hero_smith", "hero_pyromancer", "hero_dragoness"}},
    {"ice", "posterIce", {"hero_cryomancer", "hero_valkyrie", "hero_yeti"}},
    {"electro", "posterElectro", {"hero_bolt", "hero_stormcaller", "hero_bard"}},
};

// Null when there is none.
constexpr const TransferTheme* FindTransferTheme(std::string_view key) {
    const auto* theme = std::ranges::find(TransferThemes, key, &TransferTheme::Key);
    return theme == std::end(TransferThemes) ? nullptr : theme;
}

}  // namespace ui
