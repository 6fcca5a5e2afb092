/*
 * Holds the player's balances and applies what changes them. Earning and spending first alter the
 * pocket, then notify the observers, then report to analytics if there is an origin. Taking over
 * the server's balances is expressed as earning and spending the differences, so limits and the
 * mailbox apply there as well. A log-in instead replaces the whole pocket without a report.
 */
#include "metagame/economy/currencies/metagame_currencies_cache.h"

#include <algorithm>

#include "analytics/catalogue/analytics_wrapper.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_config.h"
#include "metagame/economy/vip/metagame_vip_config.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/hero/metagame_hero_config.h"
#include "metagame/progression/stages/campaign_place.h"
#include "metagame/social/mailbox/metagame_mailbox_cache.h"
#include "protocol/authenticate_payload.pb.h"

namespace metagame {

using analytics::AnalyticsWrapper;

void MetagameCurrenciesCache::OnLogin(const LoginData& login) {
    UpdateCache(login.Payload.datacurrencies());
}

void MetagameCurrenciesCache::UpdateCache(const google::protobuf::RepeatedPtrField<protos::DataCurrency>& currencies) {
    // Replaces everything: types that the message leaves out are dropped, and references handed
    // out earlier end here.
    pocket_.Setup(ToCurrencies(currencies));
    NotifyObservers();
}

std::int64_t MetagameCurrenciesCache::TotalExtraSlotsUpgrades() const {
    const std::int32_t increment = Provider().ConfigCache().HeroConfig().HeroSlots.SlotsIncrement;
    // 15 extra slots at 5 for each purchase make 3 purchases; an increment of 0 would divide by
    // zero.
    return increment == 0 ? 0 : ExtraHeroSlots() / increment;
}

std::int64_t MetagameCurrenciesCache::TotalHeroSlots() const {
    const MetagameConfigCache& configs = Provider().ConfigCache();
    const std::int64_t vipExp = Provider().PlayerCache().VIPExp();
    return configs.HeroConfig().HeroSlots.SlotsBase + configs.VIPConfig().GetVIPValue("vip_hero_slots_total", vipExp) +
           ExtraHeroSlots();
}

std::vector<Reward> MetagameCurrenciesCache::EarnCurrencies(const std::vector<Currency>& currencies,
                                                            std::string_view origin) {
    const auto& config = Provider().ConfigCache().CurrenciesConfig();
    std::vector<std::int64_t> limits;
    limits.reserve(currencies.size());
    // All limits are looked up before any balance changes, because the lookup throws for an
    // unknown type and must leave nothing half earned.
    for (const Currency& earned : currencies) limits.push_back(config.GetCurrencyConfig(earned.Type()).Limit);

    const std::int64_t now = Provider().SafeClock().Now();
    std::vector<Reward> mailed;
    for (std::size_t i = 0; i < currencies.size(); ++i) {
        Currency& held = pocket_.GetCurrency(currencies[i].Type());
        const std::int64_t amount = held.Amount() + currencies[i].Amount();
        // With 90 held, 20 earned and a limit of 100, the balance becomes 100 and 10 go to the
        // mailbox. A second entry of the same type starts from the balance that the first one
        // left.
        held.SetAmount(std::min(amount, limits[i]));
        if (amount <= limits[i]) continue;
        mailed.emplace_back(Categories::Currency, held.Type(), amount - limits[i]);
        Provider().MailboxCache().OptCreateEntry(
            MailboxEntry::ExcessCurrency(mailed.back(), mailed.back().Amount, now));
    }
    NotifyObservers();
    // Reports the full amounts earned, the part that was mailed included.
    ReportVariation("source", currencies, origin);
    return mailed;
}

void MetagameCurrenciesCache::SpendCurrencies(const std::vector<Currency>& currencies, std::string_view origin) {
    for (const Currency& spent : currencies) {
        Currency& held = pocket_.GetCurrency(spent.Type());
        held.SetAmount(held.Amount() - spent.Amount());
    }
    NotifyObservers();
    ReportVariation("sink", currencies, origin);
}

bool MetagameCurrenciesCache::HasEnoughCurrencies(const std::vector<Currency>& price) const {
    // Compares one entry at a time with the whole balance, so entries of the same type should be
    // merged first. An empty price can always be paid.
    return std::ranges::all_of(price, [this](const Currency& currency) { return HasEnoughCurrency(currency); });
}

void MetagameCurrenciesCache::SyncPocketCurrencies(const std::vector<Currency>& balances, std::string_view origin) {
    // Told twice, a balance is still only one.
    CurrencyPocket told;
    // The last balance told for a type wins.
    for (const Currency& balance : balances) told.GetCurrency(balance.Type()).SetAmount(balance.Amount());
    std::vector<Currency> earned, spent;
    for (const Currency& balance : told.GetCurrencies()) {
        // If 80 is told and 100 held, 20 count as spent; if 7 is told and 5 held, 2 count as
        // earned. Types that were not told keep their balance.
        const std::int64_t difference = balance.Amount() - GetCurrencyAmount(balance.Type());
        if (difference > 0) earned.emplace_back(balance.Type(), difference);
        if (difference < 0) spent.emplace_back(balance.Type(), -difference);
    }
    if (earned.empty() && spent.empty()) return;
    // The empty origin keeps these two calls from reporting single variations; the synchronisation
    // is reported once, below, with both lists.
    if (!earned.empty()) EarnCurrencies(earned, {});
    if (!spent.empty()) SpendCurrencies(spent, {});
    if (origin.empty()) return;

    const auto toInfos = [](const std::vector<Currency>& currencies) {
        std::vector<analytics::AnalyticsCurrencyInfo> infos;
        for (const Currency& currency : currencies) infos.push_back({currency.Type(), currency.Amount()});
        return infos;
    };
    AnalyticsWrapper::SyncCurrencies(std::string(origin), Provider().PlayerCache().VipLevel(),
                                     GetCampaignPlace(Provider()).StageCode, toInfos(earned), toInfos(spent));
}

void MetagameCurrenciesCache::ReportVariation(const char* kind, const std::vector<Currency>& moved,
                                              std::string_view origin) const {
    if (origin.empty()) return;
    const CampaignPlace place = GetCampaignPlace(Provider());
    for (const Currency& currency : moved) {
        // The balance is read here, so callers must change the pocket before they report.
        AnalyticsWrapper::CurrencyVariation(kind, currency.Type(), std::string(origin), currency.Amount(),
                                            GetCurrencyAmount(currency.Type()), place.StageCode, place.Chapter);
    }
}

}  // namespace metagame
