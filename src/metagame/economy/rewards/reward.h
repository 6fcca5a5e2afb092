#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/record.h"
#include "metagame/economy/items/categories.h"
#include "metagame/heroes/tier_type.h"

namespace protos {
class Reward;
}

namespace metagame {

// One grant: what the server gives, what a configuration promises as a prize, what a product of the store contains.
struct Reward {
    // As configurations fill it; an amount of 0 stays.
    Reward() = default;
    // Any other holds at least 1.
    Reward(std::string_view category, std::string_view type, std::int64_t amount, TierType tier = TierType::X,
           std::string id = {});
    explicit Reward(const protos::Reward& message);
    protos::Reward ToProto() const;

    Reward WithFaction(std::string faction) &&;
    std::string GetRewardKey() const { return Category + Type; }
    // Of the same kind, but no longer the same hero or piece of gear, nor of limited life.
    Reward Multiply(std::int64_t multiplier) const;
    Reward MultiplyFloat(float multiplier) const;
    bool IsSameReward(const Reward& other) const { return Category == other.Category && Type == other.Type; }

    std::string Category;  // one of Categories, or one of a newer server
    std::string Type;      // what within the category
    std::int64_t Amount = 0;
    TierType Tier = TierType::X;
    std::string Id;       // of the granted hero or piece of gear
    std::string Faction;  // of a piece of gear
    std::int64_t DurationSeconds = 0;
    std::int64_t UnixExpiresAt = 0;
    bool DoubleRewards = false;  // shown as doubled

    FIELDS(Category, Type, Amount, Tier, Id, Faction, DurationSeconds, UnixExpiresAt, DoubleRewards)
};

}  // namespace metagame
