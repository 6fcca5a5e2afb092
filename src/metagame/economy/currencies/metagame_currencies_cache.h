#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "metagame/economy/currencies/currencies.h"
#include "metagame/economy/currencies/currency_pocket.h"
#include "metagame/economy/rewards/reward.h"
#include "metagame/framework/metagame_cache.h"

namespace metagame {

// What the player holds of every currency.
class MetagameCurrenciesCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;

    void OnLogin(const LoginData& login) override;
    std::size_t Count() const override { return pocket_.GetCurrencies().size(); }
    void UpdateCache(const google::protobuf::RepeatedPtrField<protos::DataCurrency>& currencies);

    std::int64_t GetCurrencyAmount(std::string_view type) const { return pocket_.GetCurrency(type).Amount(); }
    // Lives until the next log-in, and shows every change.
    const Currency& GetCurrencyByType(std::string_view type) const { return pocket_.GetCurrency(type); }
    // Null for a type that was never held or asked for.
    const Currency* FindCurrencyByType(std::string_view type) const { return pocket_.FindCurrency(type); }
    const std::deque<Currency>& GetAllCurrencies() const { return pocket_.GetCurrencies(); }

    std::int64_t Soft() const { return GetCurrencyAmount(Currencies::Soft); }
    std::int64_t Hard() const { return GetCurrencyAmount(Currencies::Hard); }
    std::int64_t HeroExp() const { return GetCurrencyAmount(Currencies::HeroExp); }
    std::int64_t ExtraHeroSlots() const { return GetCurrencyAmount(Currencies::ExtraHeroSlots); }
    std::int64_t Dust() const { return GetCurrencyAmount(Currencies::Dust); }

    // How often hero slots were bought, and how many heroes there is room for.
    std::int64_t TotalExtraSlotsUpgrades() const;
    std::int64_t TotalHeroSlots() const;

    // Goes with requests that change balances, taken before the change: shows the server where the client began.
    std::int64_t GetHash() const { return GetHash(Soft(), Hard(), HeroExp()); }
    static std::int64_t GetHash(std::int64_t soft, std::int64_t hard, std::int64_t heroExp) {
        return soft ^ hard ^ heroExp;
    }

    // What is earned beyond a currency's limit goes to the mailbox and is returned. `origin` is the cause that
    // analytics is told; without one it is told nothing. Throws, with nothing earned, for a type that the configuration
    // lacks.
    std::vector<Reward> EarnCurrencies(const std::vector<Currency>& currencies, std::string_view origin);
    std::vector<Reward> EarnCurrency(const Currency& currency, std::string_view origin) {
        return EarnCurrencies({currency}, origin);
    }

    // Spending doesn't look at the balance: ask HasEnoughCurrencies() first.
    void SpendCurrencies(const std::vector<Currency>& currencies, std::string_view origin);
    void SpendCurrency(const Currency& currency, std::string_view origin) { SpendCurrencies({currency}, origin); }
    bool HasEnoughCurrencies(const std::vector<Currency>& price) const;
    bool HasEnoughCurrency(const Currency& price) const { return GetCurrencyAmount(price.Type()) >= price.Amount(); }

    // Takes over the balances that an answer of the server tells.
    void SyncPocketCurrencies(const std::vector<Currency>& balances, std::string_view origin);

private:
    void ReportVariation(const char* kind, const std::vector<Currency>& moved, std::string_view origin) const;

    mutable CurrencyPocket pocket_;  // grows by what is asked for
};

}  // namespace metagame
