/*
 * Reads and changes what the player holds, with one entry per currency in the player's state. A
 * currency without an entry counts as zero: reading it adds nothing, while a change goes through
 * Balance, which creates the entry. Paying, taking back and earning differ in what they do at the
 * edges, which are zero and the currency's limit.
 */
#include "server/handlers/economy/balances.h"

#include <algorithm>

#include "metagame/economy/currencies/currencies.h"
#include "metagame/economy/currencies/metagame_currencies_config.h"
#include "metagame/economy/rewards/reward.h"
#include "metagame/economy/vip/metagame_vip_config.h"
#include "metagame/heroes/hero/metagame_hero_config.h"
#include "server/handlers/economy/excess_mail.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

namespace {

// The reference leads into the player's state, so setting an amount on it is all that saving
// takes. A new entry starts at amount zero.
protos::DataCurrency& Balance(RouteContext& context, std::string_view type) {
    auto& balances = *context.State().mutable_datacurrencies();
    const auto held = std::ranges::find(balances, type, &protos::DataCurrency::type);
    if (held != balances.end()) return *held;
    protos::DataCurrency& added = *balances.Add();
    added.set_type(std::string(type));
    return added;
}

}  // namespace

std::int64_t GetBalance(RouteContext& context, std::string_view type) {
    const auto& balances = context.State().datacurrencies();
    const auto held = std::ranges::find(balances, type, &protos::DataCurrency::type);
    return held == balances.end() ? 0 : held->amount();
}

void Spend(RouteContext& context, const std::vector<metagame::Currency>& price) {
    // Parts in the same currency are joined before the check, so two parts of 60 are held against
    // a balance of 100 as 120.
    for (const metagame::Currency& currency : metagame::MergeCurrencies(price)) {
        // A negative amount would raise the balance when subtracted, so it is refused too.
        Require(currency.Amount() >= 0 && GetBalance(context, currency.Type()) >= currency.Amount(),
                "Not enough " + currency.Type());
        if (currency.Amount() == 0) continue;
        protos::DataCurrency& balance = Balance(context, currency.Type());
        balance.set_amount(balance.amount() - currency.Amount());
    }
}

// There is no check against the balance. Taking 50 from 30 leaves -20, and 25 earned later bring
// it to 5.
void TakeBack(RouteContext& context, const metagame::Currency& currency) {
    protos::DataCurrency& balance = Balance(context, currency.Type());
    balance.set_amount(balance.amount() - currency.Amount());
}

void Earn(RouteContext& context, const metagame::Currency& earned) {
    const std::int64_t limit =
        Config<metagame::MetagameCurrenciesConfig>(context).GetCurrencyConfig(earned.Type()).Limit;
    protos::DataCurrency& balance = Balance(context, earned.Type());
    const std::int64_t amount = balance.amount() + earned.Amount();
    // With a limit of 100, a balance of 90 and 25 earned, the balance becomes 100 and 15 go by
    // mail.
    balance.set_amount(std::min(amount, limit));
    if (amount > limit) MailExcess(context, {metagame::Categories::Currency, earned.Type(), amount - limit});
}

std::int64_t GetHeroSlots(RouteContext& context) {
    const std::int32_t vip =
        Config<metagame::MetagameVIPConfig>(context).GetVIPValue("vip_hero_slots_total", context.Player().vipexp());
    return Config<metagame::MetagameHeroConfig>(context).HeroSlots.SlotsBase + vip +
           GetBalance(context, metagame::Currencies::ExtraHeroSlots);
}

}  // namespace server
