/*
 * Serves the requests that put gear on heroes, take it off and enhance it. Each handler loads a
 * Roster, changes its Wardrobe and calls Save at the end; without that call the change would be
 * lost. Enhancing also moves currencies: it takes the tokens and the cost of the levels, and gives
 * back what the plan refunds.
 */
#include "protocol/routes/gear.h"

#include "protocol/enhance_gear.pb.h"
#include "protocol/equip_all_gears.pb.h"
#include "protocol/equip_gear.pb.h"
#include "protocol/remove_gear.pb.h"
#include "server/handlers/economy/balances.h"
#include "server/handlers/hero/roster.h"
#include "server/handlers/quests/quest_steps.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

const Serve<routes::EquipGear> equipGear([](RouteContext& context, const protos::EquipGearArgs& args) {
    Roster roster(context);
    const std::string heroId = roster.GetHero(args.heroid()).Id();
    // A null result means that nothing was put on, and the request fails before Save.
    Require(roster.Wardrobe().Equip(heroId, args.gearid()) != nullptr, "The hero can't wear that");
    roster.Save();
});

const Serve<routes::RemoveGear> removeGear([](RouteContext& context, const protos::RemoveGearArgs& args) {
    Roster roster(context);
    Require(roster.Wardrobe().Remove(args.gearid()), "Nobody wears that");
    roster.Save();
});

const Serve<routes::EquipAllGears> equipAllGears([](RouteContext& context, const protos::EquipAllGearsArgs& args) {
    Roster roster(context);
    const std::string heroId = roster.GetHero(args.heroid()).Id();
    // Results of Equip are ignored here, so a piece that the hero can't wear doesn't stop the
    // others. Without a list, the choice is left to EquipAll.
    for (const std::string& gearId : args.gearids()) roster.Wardrobe().Equip(heroId, gearId);
    if (args.gearids().empty()) roster.Wardrobe().EquipAll(heroId);
    roster.Save();
});

const Serve<routes::RemoveAllGears> removeAllGears([](RouteContext& context, const protos::EquipAllGearsArgs& args) {
    Roster roster(context);
    roster.Wardrobe().RemoveAll(roster.GetHero(args.heroid()).Id());
    roster.Save();
});

const Serve<routes::EnhanceGear> enhanceGear([](RouteContext& context, const protos::EnhanceGearArgs& args) {
    const auto& config = Config<metagame::MetagameGearConfig>(context);
    metagame::EnhanceGearInfo info;
    info.GearId = args.enhancegearinfo().gearid();
    for (const protos::DataCurrency& token : args.enhancegearinfo().tokencurrencies()) {
        // A currency that gives no enhancement points is refused, and so is an amount of zero or
        // less.
        Require(config.GetTokenEnhancementPoints(token.type()) > 0 && token.amount() > 0, "Not an enhancement token");
        // Checked one by one, since huge numbers have a small sum.
        Require(token.amount() <= GetBalance(context, token.type()), "Not enough " + token.type());
        info.TokenCurrencies.emplace_back(token.type(), token.amount());
    }
    for (const auto& [key, amount] : args.enhancegearinfo().mapgeargroupkeytoamount()) {
        // Zero is allowed and uses up nothing.
        Require(amount >= 0, "Less than nothing can't be used up");
        info.MapGearGroupKeyToAmount[key] = amount;
    }
    info.GearIds.insert(args.enhancegearinfo().gearids().begin(), args.enhancegearinfo().gearids().end());
    Spend(context, info.TokenCurrencies);

    Roster roster(context);
    // The plan comes before any change to the gear. It is empty if a piece to be used up is
    // missing, and its Exp sets the price of the next step.
    const auto enhancement = roster.Wardrobe().PlanEnhancement(info);
    Require(enhancement.has_value(), "What is to be used up isn't there");
    Spend(context, config.GetLevelUpCost(enhancement->Exp));
    roster.Wardrobe().Enhance(*enhancement);
    // Enriched only after Enhance, so that it works from the target's new state, and before Save,
    // so that the result is kept.
    metagame::GearEnricher(config).Enrich(*enhancement->Target);
    roster.Save();
    for (const metagame::Currency& token : enhancement->Refund) Earn(context, token);
    // The first step counts one enhancement, the second passes on the level that the target has
    // reached.
    NotifyQuestSteps(context, {{"enhance_gear", 1}, {"enhance_gear_to_grade", enhancement->Target->Level()}});
});

}  // namespace server
