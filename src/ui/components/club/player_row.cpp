/*
 * Fills one row of a player list from a PlayerLine. Optional parts are switched on or off on each
 * call, so a row can be reused for another player without leftovers.
 */
#include "ui/components/club/player_row.h"

#include <iterator>

#include "engine/views/element.h"
#include "ui/components/theme_color.h"

namespace ui {

void PlayerRow::Show(const PlayerLine& player) {
    static constexpr const char* Medals[] = {"medalGold", "medalSilver", "medalBronze"};
    const bool hasMedal = player.Rank >= 1 && player.Rank <= std::ssize(Medals);

    IsAbout(player.Id);
    card->SetSpriteKey(player.IsSelf ? "rowOwn" : "card");
    badge->Setup(player.BadgeMask);
    nameLabel->SetPlayerText(player.Name);
    detailLabel->SetPlayerText(player.Detail);
    detailLabel->SetVisible(!player.Detail.empty());

    rank->SetActive(player.Rank > 0);
    rankLabel->SetText(std::to_string(player.Rank));
    medal->SetVisible(hasMedal);
    // Rank 1 reads Medals[0], the gold one. hasMedal keeps the index within the array, as rank 0
    // or 4 would fall outside.
    if (hasMedal) medal->SetSpriteKey(Medals[player.Rank - 1]);

    value->SetActive(!player.Value.empty());
    valueLabel->SetText(player.Value);
    valueIcon->SetVisible(!player.ValueIcon.empty());
    valueIcon->SetSprite(player.ValueIcon);

    // There are three cases: without a value the mark is hidden, and otherwise its colour tells
    // online from offline.
    presence->SetActive(player.IsOnline.has_value());
    onlineMark->SetColor(ThemeColor(player.IsOnline.value_or(false) ? "nature" : "disabled"));
}

ELEMENT(PlayerRow, BasicButton, badge, nameLabel, detailLabel, rankLabel, valueLabel, valueIcon, card, medal,
        onlineMark, rank, value, presence)

}  // namespace ui
