/*
 * Each public method here changes the local caches first through an Opt call, so that the game
 * shows the result at once, and sends the request to the server last. When the cache refuses a
 * change, the call ends before any request. The equip and remove methods take a HeroNote before
 * the change and another after it, and hand both to analytics; EnhanceGear moves currencies and
 * quest steps instead. The order matters, since the old state can't be read once the cache has
 * changed.
 */
#include "metagame/heroes/gear/metagame_gear_client.h"

#include <utility>
#include <vector>

#include "analytics/catalogue/analytics_wrapper.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "protocol/base.pb.h"
#include "protocol/enhance_gear.pb.h"
#include "protocol/equip_all_gears.pb.h"
#include "protocol/equip_gear.pb.h"
#include "protocol/remove_gear.pb.h"
#include "protocol/routes/gear.h"

namespace metagame {

using analytics::AnalyticsWrapper;

namespace {

// A hero as analytics is told of it, before a change and after.
struct HeroNote {
    // The values are copied, so a note taken before a change keeps the old ones after it. For a
    // hero that isn't found, the key stays empty and level and power stay 0.
    HeroNote(const MetagameProvider& provider, const std::string& heroId) {
        if (const HeroPtr hero = provider.HeroCache().GetHero(heroId)) {
            Key = hero->HeroKey();
            Level = hero->BaseLevel();
            Power = hero->Power();
        }
        for (const GearPtr& gear : provider.GearCache().GetHeroGears(heroId)) Gears.push_back(gear->GearKey());
    }

    std::string Key;
    std::int32_t Level = 0;
    std::int32_t Power = 0;
    std::vector<std::string> Gears;
};

}  // namespace

bool MetagameGearClient::EquipGear(const std::string& heroId, const std::string& gearId, SuccessCallback success,
                                   FailureCallback failure) {
    MetagameGearCache& cache = Provider().GearCache();
    const GearPtr gear = cache.GetGear(gearId);
    // This has to be looked up before OptEquipGear, as the slot holds the new piece afterwards. It
    // stays null when the slot was empty or the piece is unknown.
    const GearPtr previous = gear ? cache.GetHeroGearForSlot(heroId, gear->Slot()) : nullptr;
    const HeroNote before(Provider(), heroId);
    // Past this check gear has to be non-null, as its key is read for analytics.
    if (!cache.OptEquipGear(heroId, gearId)) {
        Fail(failure);
        return false;
    }
    AnalyticsWrapper::EquipGear(before.Key, before.Level, before.Power, HeroNote(Provider(), heroId).Power,
                                gear->GearKey(), previous ? previous->GearKey() : std::string());
    protos::EquipGearArgs args;
    args.set_heroid(heroId);
    args.set_gearid(gearId);
    Request<routes::EquipGear>(args, std::move(success), std::move(failure));
    return true;
}

// The hero id only serves the notes for analytics; the change and the request go by the gear id
// alone.
void MetagameGearClient::RemoveGear(const std::string& heroId, const std::string& gearId, SuccessCallback success,
                                    FailureCallback failure) {
    const HeroNote before(Provider(), heroId);
    if (!Provider().GearCache().OptRemoveGear(gearId)) return Fail(failure);
    // Taking a piece off leaves it in the wardrobe, so its key can still be looked up after the
    // change.
    AnalyticsWrapper::RemoveGear(before.Key, before.Level, before.Power, HeroNote(Provider(), heroId).Power,
                                 Provider().GearCache().GetGear(gearId)->GearKey());
    protos::RemoveGearArgs args;
    args.set_gearid(gearId);
    Request<routes::RemoveGear>(args, std::move(success), std::move(failure));
}

GearList MetagameGearClient::EquipAllGears(const std::string& heroId, SuccessCallback success,
                                           FailureCallback failure) {
    const HeroNote before(Provider(), heroId);
    const HeroPtr hero = Provider().HeroCache().GetHero(heroId);
    GearList putOn = hero ? Provider().GearCache().OptEquipAllGears(*hero) : GearList();
    // Nothing was put on, either because the hero isn't there or because it wears the best
    // already. Both end as a success, without a request or analytics.
    if (putOn.empty()) {
        if (success) success();
        return putOn;
    }
    const HeroNote after(Provider(), heroId);
    AnalyticsWrapper::EquipAllGears(before.Key, before.Level, before.Power, after.Power, before.Gears, after.Gears);
    protos::EquipAllGearsArgs args;
    args.set_heroid(heroId);
    // The server may have others that are as good, or better ones that the player hasn't heard of yet.
    for (const GearPtr& gear : putOn) args.add_gearids(gear->Id());
    Request<routes::EquipAllGears>(args, std::move(success), std::move(failure));
    return putOn;
}

bool MetagameGearClient::RemoveAllGears(const std::string& heroId, SuccessCallback success, FailureCallback failure) {
    const HeroNote before(Provider(), heroId);
    // False comes together with the success callback here, so a caller must not take it for a
    // failure.
    if (!Provider().GearCache().OptRemoveAllGears(heroId)) {
        if (success) success();
        return false;
    }
    AnalyticsWrapper::RemoveAllGears(before.Key, before.Level, before.Power, HeroNote(Provider(), heroId).Power,
                                     before.Gears);
    // The arguments are those of equipping all, with only the hero filled in; the route tells the
    // server that gear comes off.
    protos::EquipAllGearsArgs args;
    args.set_heroid(heroId);
    Request<routes::RemoveAllGears>(args, std::move(success), std::move(failure));
    return true;
}

RewardsOutput MetagameGearClient::EnhanceGear(const EnhanceGearInfo& info, SuccessCallback success,
                                              FailureCallback failure) {
    // The cost and the tokens go into one list, so that they are checked together and spent
    // together.
    std::vector<Currency> price = {info.CostCurrency};
    price.insert(price.end(), info.TokenCurrencies.begin(), info.TokenCurrencies.end());
    // Planning changes nothing, so when the plan or the price fails, pieces and currencies are
    // still as they were.
    const auto enhancement = Provider().GearCache().PlanEnhancement(info);
    if (!enhancement || !Provider().CurrenciesCache().HasEnoughCurrencies(price)) {
        Fail(failure);
        return {};
    }
    Provider().CurrenciesCache().SpendCurrencies(price, "EnhanceGear");
    // The plan was made against the present wardrobe and is applied before anything else can
    // change it.
    Provider().GearCache().OptEnhanceGear(*enhancement);
    std::vector<Reward> refund;
    for (const Currency& token : enhancement->Refund)
        refund.emplace_back(Categories::Currency, token.Type(), token.Amount());
    RewardsOutput output = rewards_.ApplyRewards(refund, "EnhanceGearOver", false);
    // This follows OptEnhanceGear because the grade step takes the target's level as it is after
    // the new experience.
    Provider().QuestCache().OptNotifySteps(
        {{"enhance_gear", 1}, {"enhance_gear_to_grade", enhancement->Target->Level()}});

    protos::EnhanceGearArgs args;
    protos::EnhanceGearInfo& message = *args.mutable_enhancegearinfo();
    message.set_gearid(info.GearId);
    for (const Currency& token : info.TokenCurrencies) {
        protos::DataCurrency& currency = *message.add_tokencurrencies();
        currency.set_type(token.Type());
        currency.set_amount(token.Amount());
    }
    for (const auto& [key, amount] : info.MapGearGroupKeyToAmount) {
        (*message.mutable_mapgeargroupkeytoamount())[key] = amount;
    }
    // The amounts by group don't say which of several like pieces went, so the ids of those in the
    // plan are sent too.
    for (const GearPtr& gear : enhancement->Consumed) message.add_gearids(gear->Id());
    Request<routes::EnhanceGear>(args, std::move(success), std::move(failure));
    return output;
}

}  // namespace metagame
