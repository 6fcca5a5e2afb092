#pragma once

#include <string_view>
#include <vector>

#include "metagame/economy/currencies/currency.h"

namespace metagame {

class MetagameProvider;

// The balances that come with an answer. They don't know of what the player did since the request: they count only if
// that was nothing. Otherwise the balances on show change by the price and by what was earned.
class AnsweredBalances {
public:
    // Made just before the request. The price is paid when the answer comes.
    explicit AnsweredBalances(MetagameProvider& provider, Currency price = {});

    // `earned` is what the answer brings and the player doesn't have yet.
    void Take(const std::vector<Currency>& balances, const std::vector<Currency>& earned,
              std::string_view origin) const;

private:
    int CountRequests() const;
    void ShowExcess(const std::vector<Currency>& earned) const;

    MetagameProvider* provider_;
    Currency price_;
    int requestsMade_;
};

}  // namespace metagame
