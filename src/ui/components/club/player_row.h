#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "foundation/ui/smart_text.h"
#include "ui/components/buttons/basic_button.h"
#include "ui/components/club/club_badge.h"
#include "ui/components/lists/list_row.h"

namespace ui {

// What a row tells about a player. Whatever is left out is not shown.
struct PlayerLine {
    std::string Id = {};  // names aren't unique
    std::string Name = {};
    std::uint64_t BadgeMask = 0;
    std::string Detail = {};  // below the name; shown letter for letter, as it may hold a guild's name
    std::int64_t Rank = 0;
    std::string Value = {};      // at the right: a score, a power
    std::string ValueIcon = {};  // its sprite
    std::optional<bool> IsOnline = {};
    bool IsSelf = false;
};

// A player in a list: friends, members, rankings, opponents. Pressing it is the row's click. A screen's own buttons go
// inside the element and stand at its right end.
class PlayerRow final : public BasicButton, public ListRow {
public:
    Ref<ClubBadge> badge;
    Ref<Label> nameLabel, detailLabel, rankLabel, valueLabel;
    Ref<AssetSpriteHandler> valueIcon;
    Ref<Picture> card, medal, onlineMark;
    Ref<Node> rank, value, presence;

    void Show(const PlayerLine& player);
};

}  // namespace ui
