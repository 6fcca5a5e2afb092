#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "metagame/economy/rewards/reward.h"
#include "metagame/framework/metagame_cache.h"

namespace google::protobuf {
template <typename Element>
class RepeatedPtrField;
}
namespace protos {
class DataPurchaseGift;
}

namespace metagame {

struct PurchaseGift {
    bool HasClaimed() const { return UnixClaimedAt > 0; }

    std::string Key;
    bool CanClaim = false;  // unlocked and not claimed yet
    std::int64_t UnixClaimedAt = 0;
    std::int64_t UnixClaimUnlockedAt = 0;
};

// The gifts that the player's purchases have unlocked.
class MetagamePurchaseGiftCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;

    void OnLogin(const LoginData& login) override;
    std::size_t Count() const override { return gifts_.size(); }
    // Throws std::invalid_argument for a key that comes twice.
    void UpdateCache(const google::protobuf::RepeatedPtrField<protos::DataPurchaseGift>& gifts);

    const std::vector<PurchaseGift>& PurchaseGifts() const { return gifts_; }
    bool HasPurchaseGift(std::string_view key) const { return FindPurchaseGift(key) != nullptr; }
    // Null when there is none; the other throws std::out_of_range.
    const PurchaseGift* FindPurchaseGift(std::string_view key) const;
    const PurchaseGift& GetPurchaseGift(std::string_view key) const;
    // What the gift holds; nothing when it can't be claimed. Throws std::out_of_range for one that isn't there.
    std::vector<Reward> OptClaimPurchaseGift(const std::string& key);

private:
    std::vector<PurchaseGift> gifts_;
};

}  // namespace metagame
