#pragma once

#include <cstdint>
#include <vector>

#include "engine/motion/particles.h"
#include "engine/motion/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout_group.h"
#include "ui/components/amounts/progress_bar_view.h"
#include "ui/components/items/item_box_view.h"
#include "ui/components/items/item_view.h"
#include "ui/screens/guild/boss/guild_boss.h"

namespace ui {

// The damage that leads from one chest to the next, and how far into it a fight has come.
struct ChestSegment {
    std::int64_t From = 0, Reached = 0, To = 0;
    bool operator==(const ChestSegment&) const = default;
};
// A chest beyond the last counts as the last. The boss has to have one.
ChestSegment GetChestSegment(const GuildBoss& boss, std::size_t chest, std::int64_t damage);

// How many of the chests before this one hold gear. The first ones of a boss may have only coins.
std::size_t CountChestsWithGear(const GuildBoss& boss, std::size_t before);

// Among the results of a boss fight: a bar that fills chest by chest, and the rewards into which their gear flies.
class GuildChestArea final : public Widget {
public:
    Ref<CanvasGroup> barGroup;
    Ref<Label> chestCountText, rewardMessageText;
    Ref<ProgressBarView> chestProgressBarView;
    Ref<Node> chest, itemViewParent;
    Ref<Particles> sparks;
    Ref<ItemBoxView> itemBoxView;
    Ref<LayoutElement> rewardsPanel;

    // Where no quests stand below it, the list may show more rows.
    void MakeRoomFor(std::size_t rewards);
    void CreateItemViews(std::size_t amount);
    void AnimateIn();
    Task<> PlayFill(ChestSegment segment, float seconds, CancellationToken token);
    void OpenChest(std::size_t count);
    // One after the other; there is a view for each.
    Task<> Fly(std::vector<ItemView::Item> items, float seconds, CancellationToken token);
    // Stops whatever moves.
    void ShowEnd(const ChestSegment& segment, std::size_t count);

private:
    void ShowBar(const ChestSegment& segment, std::int64_t damage);

    std::vector<Ref<ItemView>> itemViews_;
    OwnedTween fadeIn_, motion_;
};

}  // namespace ui
