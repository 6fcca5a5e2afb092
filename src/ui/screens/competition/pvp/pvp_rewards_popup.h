#pragma once

#include "foundation/ui/smart_text.h"
#include "metagame/social/pvp/pvp_arena_leaderboard.h"
#include "ui/components/items/item_list.h"
#include "ui/components/time/countdown.h"
#include "ui/framework/view_controller.h"

namespace ui {

class PvPArenaRewardsPopupView final : public CanvasView {
public:
    Ref<Countdown> receiveDailyRewardsInText;
    Ref<foundation::SmartText> rankText;
    Ref<ItemList> dailyRewardsItemList, seasonRewardsItemList;
};

// What the player's place on a ladder brings, in the arena or the legends.
class PvPArenaRewardsPopupViewController final : public ViewControllerOf<PvPArenaRewardsPopupView> {
public:
    using ViewControllerOf::ViewControllerOf;

    void Setup(const metagame::PvPArenaLeaderboard& ladder);

private:
    // And on to the next day's.
    void CountDownTo(std::int64_t reward);
};

}  // namespace ui
