#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "metagame/economy/monthly_cards/monthly_card.h"
#include "metagame/framework/metagame_cache.h"

namespace google::protobuf {
template <typename Element>
class RepeatedPtrField;
}
namespace protos {
class CollectMonthlyCardDailyRewardsArgs;
}

namespace metagame {

// The player's monthly cards. Each is there, with no days left unless it was bought.
class MetagameMonthlyCardCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;

    void OnLogin(const LoginData& login) override;
    std::size_t Count() const override { return cards_.size(); }
    // Throws std::invalid_argument for a card that comes twice.
    void UpdateCache(const google::protobuf::RepeatedPtrField<protos::DataMonthlyCard>& cards);

    // Throws std::out_of_range for a card that isn't there.
    const MonthlyCard& GetMonthlyCard(std::string_view cardKey) const;
    const MonthlyCard& Standard() const { return GetMonthlyCard(MonthlyCard::Standard); }
    const MonthlyCard& Deluxe() const { return GetMonthlyCard(MonthlyCard::Deluxe); }
    // False for a card that isn't there.
    bool HasDailyRewardToCollect(std::string_view cardKey) const;
    // A card was bought. Nothing for one that isn't there.
    void OptExtend(std::string_view cardKey);
    std::vector<Reward> OptCollectDailyRewards(const protos::CollectMonthlyCardDailyRewardsArgs& args);

private:
    std::vector<MonthlyCard> cards_;
};

}  // namespace metagame
