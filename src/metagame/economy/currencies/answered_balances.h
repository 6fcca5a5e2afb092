#pragma once

#include <string_view>
#include <vector>

#include "metagame/economy/currencies/currency.h"
#include "metagame/framework/answered_state.h"

namespace metagame {

class MetagameProvider;
struct Reward;

// The balances that come with an answer. They don't know of what the player did since the request: they count only if
// that was nothing. Otherwise the balances on show change by what was earned.
class AnsweredBalances {
public:
    // Made just before the request.
    explicit AnsweredBalances(MetagameProvider& provider) : provider_(&provider), state_(provider) {}

    // To be paid first when the answer comes: that makes room for what it brings.
    void Pay(const Currency& price, std::string_view origin) const;
    // `earned` is what the answer brings and the player doesn't have yet. Returns what of it had no room.
    std::vector<Reward> Take(const std::vector<Currency>& balances, const std::vector<Currency>& earned,
                             std::string_view origin) const;

private:
    std::vector<Reward> MailExcess(const std::vector<Currency>& earned) const;

    MetagameProvider* provider_;
    AnsweredState state_;
};

}  // namespace metagame
