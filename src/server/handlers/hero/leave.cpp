/*
 * Gives back what was spent on heroes, either by setting one to level 1 or by removing several for
 * good. Both routes load a Roster, take the gear off, pay the player, bring the shared level up to
 * date and save. The answer is built last, so that its pockets show the payments.
 */
#include <algorithm>

#include "metagame/heroes/hero/hero_rules.h"
#include "protocol/reset.pb.h"
#include "protocol/retire.pb.h"
#include "protocol/routes/hero.h"
#include "server/handlers/economy/balances.h"
#include "server/handlers/economy/pockets.h"
#include "server/handlers/hero/roster.h"
#include "server/handlers/quests/quest_steps.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

const Serve<routes::HeroReset> reset([](RouteContext& context, const protos::ResetArgs& args) {
    const auto& config = Config<metagame::MetagameHeroConfig>(context);
    Roster roster(context);
    metagame::Hero& hero = roster.GetHero(args.heroid());
    Require(hero.CanReset(), "Cant Reset Hero");
    // The price follows the player's campaign stage, not the hero's level. The cash back does
    // follow the level, so it has to be read before the level becomes 1.
    Spend(context, config.Reset.GetCostForStageId(context.Player().campaignstageid()));
    for (const auto& currency : metagame::GetCashBackFromHeroSpentPerCurrency(config, hero.BaseLevel())) {
        Earn(context, currency);
    }
    roster.Wardrobe().RemoveAll(hero.Id());
    hero.SetBaseLevel(1);
    roster.UpdateResonatedLevel();
    roster.Save();

    protos::ResetResponse answer;
    *answer.mutable_hero() = hero.ToProto();
    *answer.mutable_pockets() = GetPockets(context);
    return answer;
});

const Serve<routes::HeroRetire> retire([](RouteContext& context, const protos::RetireArgs& args) {
    Roster roster(context);
    const std::vector<std::string> heroIds(args.heroids().begin(), args.heroids().end());
    metagame::HeroList heroes;
    for (const std::string& heroId : heroIds) {
        heroes.push_back(roster.GetHero(heroId).shared_from_this());
        // Ids are counted in the whole request: with a, b, a the first a is already refused, and
        // nobody is paid for twice.
        Require(std::ranges::count(heroIds, heroId) == 1, "A hero can't retire twice");
        roster.Wardrobe().RemoveAll(heroId);
    }
    for (const auto& currency : metagame::GetRetireCashBack(Config<metagame::MetagameHeroConfig>(context), heroes)) {
        Earn(context, currency);
    }
    // The cash back above needs the heroes' models, and the shared level below must be judged
    // without them, so they leave in between.
    roster.RemoveHeroes(heroIds);
    roster.UpdateResonatedLevel();
    roster.Save();
    NotifyQuestStep(context, "retire_hero", std::ssize(heroIds));

    protos::RetireResponse answer;
    *answer.mutable_pockets() = GetPockets(context);
    return answer;
});

}  // namespace server
