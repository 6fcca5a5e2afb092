/*
 * Settles the balances on show when an answer arrives. If the state taken before the request is
 * still the latest, the answer's balances replace those held; otherwise only what was earned is
 * added to them. Either way, the caller gets back what went to the mailbox for lack of room.
 */
#include "metagame/economy/currencies/answered_balances.h"

#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/currencies/metagame_currencies_config.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/social/mailbox/metagame_mailbox_cache.h"

namespace metagame {

void AnsweredBalances::Pay(const Currency& price, std::string_view origin) const {
    // A free purchase changes nothing, so it neither notifies observers nor reaches analytics.
    if (price.Amount() > 0) provider_->CurrenciesCache().SpendCurrency(price, origin);
}

std::vector<Reward> AnsweredBalances::Take(const std::vector<Currency>& balances, const std::vector<Currency>& earned,
                                           std::string_view origin) const {
    MetagameCurrenciesCache& currencies = provider_->CurrenciesCache();
    if (state_.IsLatest()) {
        // Must come before the balances are taken over, since the excess is measured against what
        // was held until now.
        std::vector<Reward> mailed = MailExcess(earned);
        currencies.SyncPocketCurrencies(balances, origin);
        return mailed;
    }
    return earned.empty() ? std::vector<Reward>() : currencies.EarnCurrencies(earned, origin);
}

// The balances don't tell what had no room.
std::vector<Reward> AnsweredBalances::MailExcess(const std::vector<Currency>& earned) const {
    std::vector<Reward> mailed;
    for (const Currency& each : earned) {
        const std::int64_t held = provider_->CurrenciesCache().GetCurrencyAmount(each.Type());
        const std::int64_t limit = provider_->ConfigCache().CurrenciesConfig().GetCurrencyConfig(each.Type()).Limit;
        // With 90 held, 20 earned and a limit of 100, the excess is 10; at 0 or less everything
        // fits.
        const std::int64_t excess = held + each.Amount() - limit;
        if (excess <= 0) continue;
        mailed.emplace_back(Categories::Currency, each.Type(), excess);
        provider_->MailboxCache().OptCreateEntry(
            MailboxEntry::ExcessCurrency(mailed.back(), excess, provider_->SafeClock().Now()));
    }
    return mailed;
}

}  // namespace metagame
