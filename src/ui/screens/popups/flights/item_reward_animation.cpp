/*
 * Flies an item tile in a straight line, with its place and scale worked out anew in each frame.
 * DoPlay hands RunFor a step that moves the tile and an end that hides it and reports the arrival.
 */
#include "ui/screens/popups/flights/item_reward_animation.h"

#include "engine/views/element.h"
#include "ui/components/items/item_view.h"

namespace ui {

ELEMENT(ItemRewardAnimation, RewardAnimation, itemView, scaleOverLifetime)

void ItemRewardAnimation::SetItem(std::shared_ptr<metagame::IItem> item) {
    itemView->Setup(std::move(item), {}, {}, ItemViewConfig::HideNewIcon);
}

void ItemRewardAnimation::DoPlay(Vec2 origin, Vec2 destiny) {
    const Vec2 way = destiny - origin;
    const float length = way.Length();
    itemView->SetVisible(true);
    RunFor(
        lifeTime,
        [=, this](float time) {
            // Uses the current speed for the whole time so far, not a sum over frames: 2000 a
            // second at a curve value of 1 gives 500 after 0.25 seconds.
            const float travelled = maxSpeed * speedOverLifetime.At(time / lifeTime) * time;
            // Also ends a flight of no length before the division below.
            if (travelled >= length - dieDistance) return false;
            const float scale = scaleOverLifetime.At(time / lifeTime);
            itemView->Owner().SetPosition(Vec3(origin + way * (travelled / length)));
            itemView->Owner().SetScale({scale, scale, 1});
            return true;
        },
        [this] {
            itemView->SetVisible(false);
            ElementReached();
        });
}

}  // namespace ui
