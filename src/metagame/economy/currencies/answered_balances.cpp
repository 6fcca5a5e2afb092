#include "metagame/economy/currencies/answered_balances.h"

#include <utility>

#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/currencies/metagame_currencies_config.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/social/mailbox/metagame_mailbox_cache.h"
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
        ShowExcess(earned);
        currencies.SyncPocketCurrencies(balances, origin);
        return;
    }
    if (price_.Amount() > 0) currencies.SpendCurrency(price_, origin);
    if (!earned.empty()) currencies.EarnCurrencies(earned, origin);
}

// The balances don't tell what had no room.
void AnsweredBalances::ShowExcess(const std::vector<Currency>& earned) const {
    for (const Currency& each : earned) {
        const std::int64_t held = provider_->CurrenciesCache().GetCurrencyAmount(each.Type());
        const std::int64_t limit = provider_->ConfigCache().CurrenciesConfig().GetCurrencyConfig(each.Type()).Limit;
        const std::int64_t excess = held + each.Amount() - limit;
        if (excess <= 0) continue;
        const Reward reward(Categories::Currency, each.Type(), excess);
        provider_->MailboxCache().OptCreateEntry(
            MailboxEntry::ExcessCurrency(reward, excess, provider_->SafeClock().Now()));
    }
}

}  // namespace metagame
