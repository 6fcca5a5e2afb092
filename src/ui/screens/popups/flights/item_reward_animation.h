#pragma once

#include <memory>

#include "ui/screens/popups/flights/reward_animation.h"

namespace metagame {
class IItem;
}

namespace ui {

class ItemView;

// One tile that pops up, and then flies in a straight line.
class ItemRewardAnimation final : public RewardAnimation {
public:
    Ref<ItemView> itemView;
    Curve scaleOverLifetime = Curve::Constant(1);

    void SetItem(std::shared_ptr<metagame::IItem> item);

private:
    void DoPlay(Vec2 origin, Vec2 destiny) override;
};

}  // namespace ui
