/*
 * Keeps the player's purchase gifts as plain structs, replaced as a whole at log-in or by
 * UpdateCache(), and marks one as claimed before the server has answered. A claim checks the
 * cached gift, then the configuration, and only then changes state, tells observers and returns
 * the configured rewards.
 */
#include "metagame/economy/premium/metagame_purchase_gift_cache.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "foundation/time/safe_clock.h"
#include "metagame/economy/premium/metagame_purchase_gifts_config.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "protocol/authenticate_payload.pb.h"

namespace metagame {

void MetagamePurchaseGiftCache::OnLogin(const LoginData& login) {
    UpdateCache(login.Payload.datapurchasegifts());
}

void MetagamePurchaseGiftCache::UpdateCache(const google::protobuf::RepeatedPtrField<protos::DataPurchaseGift>& gifts) {
    gifts_.clear();
    for (const protos::DataPurchaseGift& gift : gifts) {
        // The check looks at the gifts added so far, so of two equal keys the second one throws.
        if (HasPurchaseGift(gift.key())) throw std::invalid_argument("Two purchase gifts with key " + gift.key());
        gifts_.push_back({gift.key(), gift.canclaim(), gift.unixclaimedat(), gift.unixclaimunlockedat()});
    }
    NotifyObservers();
}

const PurchaseGift* MetagamePurchaseGiftCache::FindPurchaseGift(std::string_view key) const {
    const auto gift = std::ranges::find(gifts_, key, &PurchaseGift::Key);
    return gift == gifts_.end() ? nullptr : &*gift;
}

const PurchaseGift& MetagamePurchaseGiftCache::GetPurchaseGift(std::string_view key) const {
    if (const PurchaseGift* gift = FindPurchaseGift(key)) return *gift;
    throw std::out_of_range("There is no cached purchase gift with key $" + std::string(key));
}

std::vector<Reward> MetagamePurchaseGiftCache::OptClaimPurchaseGift(const std::string& key) {
    // The search is repeated here because FindPurchaseGift() returns a const pointer and the claim
    // has to write.
    const auto gift = std::ranges::find(gifts_, key, &PurchaseGift::Key);
    if (gift == gifts_.end())
        throw std::out_of_range("There is no player purchase gift with key $" + key + " to claim");
    // A second claim ends here, as the first one has cleared CanClaim.
    if (!gift->CanClaim) return {};
    // The config lookup precedes the writes, so a gift without config throws and stays claimable.
    const auto* config = Provider().ConfigCache().PurchaseGiftsConfig().PurchaseGifts.Find(key);
    if (!config) throw std::out_of_range("There is no purchase gift config with key $" + key + " to claim");
    gift->CanClaim = false;
    gift->UnixClaimedAt = Provider().SafeClock().Now();
    NotifyObservers();
    return config->Rewards;
}

}  // namespace metagame
