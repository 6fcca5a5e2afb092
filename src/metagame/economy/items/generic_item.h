/*
 * Holds one Reward by value and answers the questions of IItem straight from its fields, so that
 * lists and screens can treat it like any other item.
 */
#pragma once

#include <utility>

#include "metagame/economy/items/iitem.h"
#include "metagame/economy/rewards/reward.h"

namespace metagame {

// Shows a reward that has no class of its own, such as a season pass.
class GenericItem final : public IItem {
public:
    explicit GenericItem(Reward reward) : reward_(std::move(reward)) {}

    std::string_view Category() const override { return reward_.Category; }
    const std::string& Type() const override { return reward_.Type; }
    std::int64_t Amount() const override { return reward_.Amount; }
    void SetAmount(std::int64_t amount) override { reward_.Amount = amount; }
    TierType Tier() const override { return reward_.Tier; }
    const std::string& Id() const override { return reward_.Id; }
    bool Doubled() const override { return reward_.DoubleRewards; }
    // The reward is copied along, so a later SetAmount on the clone leaves this item alone.
    // GroupItems relies on that when it adds up amounts.
    std::shared_ptr<IItem> Clone() const override { return std::make_shared<GenericItem>(*this); }

private:
    Reward reward_;
};

}  // namespace metagame
