/*
 * Does the fractional arithmetic on currencies and converts the protocol's messages to them. Both
 * kinds of message become the same plain list, in the order received and with repeated types left
 * as they are. Merging is a separate step for callers that need one total for each type.
 */
#include "metagame/economy/currencies/currency.h"

#include "base/ordered_map.h"
#include "engine/core/numbers.h"
#include "protocol/data_currency.pb.h"
#include "protocol/wallet/wallet_pocket.pb.h"

namespace metagame {

Currency Currency::Multiply(float factor) const {
    // Calculated in float before the cut: 5 times 1.5 is 7.5 and gives 7.
    return {type_, engine::ToInt64(static_cast<float>(amount_) * factor)};
}

Currency Currency::Subtract(float amount) const {
    return {type_, engine::ToInt64(static_cast<float>(amount_) - amount)};
}

std::vector<Currency> ToCurrencies(const google::protobuf::RepeatedPtrField<protos::DataCurrency>& messages) {
    std::vector<Currency> currencies;
    currencies.reserve(static_cast<std::size_t>(messages.size()));
    for (const auto& message : messages) currencies.emplace_back(message.type(), message.amount());
    return currencies;
}

std::vector<Currency> ToCurrencies(const google::protobuf::RepeatedPtrField<protos::WalletPocket>& pockets) {
    std::vector<Currency> currencies;
    currencies.reserve(static_cast<std::size_t>(pockets.size()));
    for (const auto& pocket : pockets) currencies.emplace_back(pocket.currency_type(), pocket.amount());
    return currencies;
}

std::vector<Currency> MergeCurrencies(const std::vector<Currency>& currencies) {
    base::OrderedMap<std::string, std::int64_t> totals;
    // A new type starts from zero: soft 5, hard 2, soft 3 become soft 8, hard 2. The VIP and
    // doubled marks are not carried over.
    for (const Currency& currency : currencies) totals[currency.Type()] += currency.Amount();
    std::vector<Currency> merged;
    merged.reserve(totals.Size());
    for (const auto& [type, amount] : totals) merged.emplace_back(type, amount);
    return merged;
}

}  // namespace metagame
