/*
 * Declares the row of the king's road list and the plain data it is filled from. The controller
 * builds one Info for each chest and passes it to Setup whenever the list fills a row.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/ui/picture.h"
#include "foundation/ui/smart_text.h"
#include "metagame/economy/rewards/reward.h"
#include "ui/components/amounts/currency_info.h"
#include "ui/components/club/club_badge.h"
#include "ui/components/items/item_list.h"
#include "ui/components/lists/list_row.h"

namespace ui {

// A stretch of the king's road with one chest.
class EventKingsRoadViewCell final : public Widget, public ListRow {
public:
    Ref<Picture> card, chestImage, milestone, barFill;
    Ref<Button> selfButton;
    Ref<Node> roadStart, bar, pinContainer, chestShine, collectHint, doneMark;
    std::vector<Ref<Node>> waysides;  // in turns
    Ref<foundation::SmartText> barScoreText, playerScoreText;
    Ref<CurrencyInfo> currencyInfo;
    Ref<ItemList> rewards;
    Ref<ClubBadge> clubBadge;

    // PinCell and SeasonScore are the same for the whole road; CellScore is this chest's
    // threshold. BarFillAmount runs from 0 to 1, with the chest at 0.5.
    struct Info {
        std::size_t Index, PinCell;
        std::string ChestKey;
        std::uint64_t BadgeMask;
        bool IsLastCell, HasCollected;
        std::int64_t SeasonScore, CellScore;
        float BarFillAmount;
        metagame::ListedItems Rewards;
    };
    void Setup(const Info& info, TipRegister& tips);

private:
    void ShowChest(const Info& info, TipRegister& tips);
};

}  // namespace ui
