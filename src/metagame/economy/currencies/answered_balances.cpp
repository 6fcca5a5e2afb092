#include "metagame/economy/currencies/answered_balances.h"

#include <utility>

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "session/requests/imetagame_request_handler.h"

namespace metagame {

AnsweredBalances::AnsweredBalances(MetagameProvider& provider, Currency price)
    : provider_(&provider), price_(std::move(price)), requestsMade_(CountRequests() + 1) {}

// Changes that are held back count too: they go out now.
int AnsweredBalances::CountRequests() const {
    provider_->BeforeRequest.Raise();
    return provider_->Queue().RequestsMade();
}

void AnsweredBalances::Take(const std::vector<Currency>& balances, const std::vector<Currency>& earned,
                            std::string_view origin) const {
    MetagameCurrenciesCache& currencies = provider_->CurrenciesCache();
    if (CountRequests() == requestsMade_) {
        currencies.SyncPocketCurrencies(balances, origin);
        return;
    }
    if (price_.Amount() > 0) currencies.SpendCurrency(price_, origin);
    if (!earned.empty()) currencies.EarnCurrencies(earned, origin);
}

}  // namespace metagame
