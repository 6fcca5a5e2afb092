#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "foundation/ui/smart_text.h"
#include "ui/components/lists/list_row.h"
#include "ui/framework/forward.h"

namespace metagame {
struct PlayerSeason;
struct Reward;
}  // namespace metagame

namespace ui {

class ItemList;

// One step of a pass's track, with its free and its premium rewards.
class GauntletPassCellView final : public Widget, public ListRow {
public:
    Ref<ItemList> freeLaneHolder, premiumLaneHolder;
    Ref<foundation::SmartText> scoreLabel;
    std::vector<Ref<Node>> rayImage, disabledOverlay;

    // A reward that can be collected calls back; any other tells what it is.
    void Setup(const metagame::PlayerSeason& season, int cellIndex, UIContext& context,
               const std::function<void()>& collect);

private:
    struct GauntletCellState {
        bool Collected = false;
        bool Locked = false;      // not reached
        bool SemiLocked = false;  // reached, but the pass isn't bought
        bool Highlight = false;
    };

    static void ShowLane(ItemList& lane, const std::vector<metagame::Reward>& rewards, GauntletCellState state,
                         UIContext& context, const std::function<void()>& collect);
};

}  // namespace ui
