/*
 * Builds rewards, converts them to and from the server's message and scales them. Multiplied
 * copies pass through the main constructor, so its minimum of 1 holds for them too.
 */
#include "metagame/economy/rewards/reward.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

#include "engine/core/numbers.h"
#include "protocol/reward.pb.h"

namespace metagame {

// Raises 0 and negative amounts to 1, so Multiply(0) on 5 gives 1 and not 0.
Reward::Reward(std::string_view category, std::string_view type, std::int64_t amount, TierType tier, std::string id)
    : Category(category), Type(type), Amount(std::max<std::int64_t>(1, amount)), Tier(tier), Id(std::move(id)) {}

Reward::Reward(const protos::Reward& message)
    : Reward(message.category(), message.type(), message.amount(), static_cast<TierType>(message.tier()),
             message.id()) {
    Faction = message.faction();
    DurationSeconds = message.durationseconds();
    UnixExpiresAt = message.unixexpiresat();
}

protos::Reward Reward::ToProto() const {
    protos::Reward message;
    message.set_category(Category);
    message.set_type(Type);
    // The message holds 32 bits without sign: 5,000,000,000 is sent as 4,294,967,295.
    message.set_amount(
        static_cast<std::uint32_t>(std::clamp<std::int64_t>(Amount, 0, std::numeric_limits<std::uint32_t>::max())));
    message.set_tier(static_cast<std::uint32_t>(Tier));
    message.set_id(Id);
    message.set_faction(Faction);
    message.set_durationseconds(DurationSeconds);
    message.set_unixexpiresat(UnixExpiresAt);
    return message;
}

Reward Reward::WithFaction(std::string faction) && {
    Faction = std::move(faction);
    return std::move(*this);
}

Reward Reward::Multiply(std::int64_t multiplier) const {
    std::int64_t amount = 0;
    // A product too large for 64 bits becomes the largest value instead of wrapping around.
    if (__builtin_mul_overflow(Amount, multiplier, &amount)) amount = std::numeric_limits<std::int64_t>::max();
    return Reward(Category, Type, amount, Tier).WithFaction(Faction);
}

Reward Reward::MultiplyFloat(float multiplier) const {
    const float product = std::floor(static_cast<float>(Amount) * multiplier);
    // 2^63 is the first float above what a signed 64-bit integer can hold, so the limit is tested
    // before converting. Below it, 5 times 1.5 is rounded down from 7.5 to 7.
    const bool tooLarge = product >= 0x1p63f;
    return Reward(Category, Type, tooLarge ? std::numeric_limits<std::int64_t>::max() : engine::ToInt64(product), Tier)
        .WithFaction(Faction);
}

}  // namespace metagame
