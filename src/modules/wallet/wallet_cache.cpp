/*
 * Earning and spending check type and amount before they write, so that a call that throws leaves
 * the balances as they were and raises nothing. SetCurrencies replaces all balances, then has
 * AddCurrencyTypes put back the known types that the new ones lack.
 */
#include "modules/wallet/wallet_cache.h"

#include <algorithm>
#include <utility>

namespace modules::wallet {

namespace {

void RefuseNegative(std::int64_t amount, const char* verb) {
    if (amount < 0) throw std::invalid_argument(std::string("Cannot ") + verb + " negative amount of currency");
}

}  // namespace

void WalletCache::SetCurrencies(Balances balances) {
    balances_ = std::move(balances);
    // Must come before Changed, or observers could ask for a known type and get an exception.
    AddCurrencyTypes({});
    Changed.Raise();
}

void WalletCache::SetConversions(std::vector<Conversion> conversions) {
    conversions_ = std::move(conversions);
    Changed.Raise();
}

void WalletCache::AddCurrencyTypes(const std::vector<std::string>& types) {
    for (const std::string& type : types) {
        if (std::ranges::find(types_, type) == types_.end()) types_.push_back(type);
    }
    // Runs over all known types, not just the new ones, which is why even an empty list has an
    // effect. A balance that exists is left alone.
    for (const std::string& type : types_) balances_[type];
}

std::int64_t WalletCache::GetBalance(const std::string& type) const {
    if (const std::int64_t* balance = balances_.Find(type)) return *balance;
    throw NonExistingCurrencyException(type);
}

bool WalletCache::CanSpendCurrency(const std::string& type, std::int64_t amount) const {
    RefuseNegative(amount, "spend");
    return GetBalance(type) >= amount;
}

void WalletCache::SpendCurrency(const std::string& type, std::int64_t amount) {
    const std::int64_t balance = GetBalance(type);
    RefuseNegative(amount, "spend");
    balances_[type] = balance - amount;
    Changed.Raise();
}

void WalletCache::EarnCurrency(const std::string& type, std::int64_t amount) {
    const std::int64_t balance = GetBalance(type);
    RefuseNegative(amount, "earn");
    balances_[type] = balance + amount;
    Changed.Raise();
}

}  // namespace modules::wallet
