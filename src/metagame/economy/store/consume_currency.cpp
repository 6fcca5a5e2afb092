/*
 * Prices a player's choice of options against a balance and gathers the rewards, all or nothing.
 * It changes no balance itself: the caller gets the sum to spend and the rewards to give.
 */
#include "metagame/economy/store/consume_currency.h"

#include "metagame/economy/store/metagame_store_config.h"
#include "protocol/consume_currency.pb.h"

namespace metagame {

std::optional<ConsumedCurrency> ConsumedCurrency::Get(const protos::ConsumeCurrencyArgs& args,
                                                      const MetagameStoreConfig& config, std::int64_t balance) {
    const auto* item = config.GetConsumeItemConfig(args.currencytype());
    if (!item) return std::nullopt;
    std::int64_t total = 0;
    std::vector<Reward> rewards;
    // With a balance of 10, choices of 6 and 5 fail at the second, since 5 exceeds the 4 left. No
    // choices at all give a cost of 0 without rewards.
    for (const auto& chosen : args.datastoreconsumeitemoptions()) {
        const auto* option = item->GetOption(chosen.optionkey());
        // The order of the tests keeps the sum from growing beyond the balance.
        if (!option || chosen.amount() < 1 || chosen.amount() > balance - total) return std::nullopt;
        total += chosen.amount();
        for (const Reward& reward : option->Rewards) rewards.push_back(reward.Multiply(chosen.amount()));
    }
    return ConsumedCurrency{{args.currencytype(), total}, std::move(rewards)};
}

}  // namespace metagame
