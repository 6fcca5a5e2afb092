/*
 * Raises one hero to a wanted level for a single payment. The climb goes level by level, because
 * the level that heroes share limits each step and may itself move with it. The roster is saved
 * once the target is reached.
 */
#include "metagame/heroes/resonation/metagame_resonation_config.h"
#include "protocol/level_up.pb.h"
#include "protocol/routes/hero.h"
#include "server/handlers/economy/balances.h"
#include "server/handlers/hero/roster.h"
#include "server/handlers/quests/quest_steps.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

const Serve<routes::HeroLevelUp> levelUp([](RouteContext& context, const protos::LevelUpArgs& args) {
    const auto& config = Config<metagame::MetagameHeroConfig>(context);
    Roster roster(context);
    metagame::Hero& hero = roster.GetHero(args.heroid());
    const std::int32_t from = hero.BaseLevel();
    // The target must be above the present level, so the price covers at least one level and the
    // quests get a positive number.
    Require(args.targetlevel() > from && args.targetlevel() <= config.GetMaxLevel(hero.Tier(), hero.Faction()),
            "A level that the hero can't reach");
    const auto target = static_cast<std::int32_t>(args.targetlevel());
    Spend(context, config.GetLevelUpCost(from, target));
    // Each level may raise the one that heroes share, and with it how far they may go.
    while (hero.BaseLevel() < target) {
        // Read anew each round, since UpdateResonatedLevel writes it to the state.
        const std::int32_t shared = context.State().dataresonation().level();
        Require(hero.BaseLevel() < metagame::MetagameResonationConfig::GetLevelCap(shared), "Other heroes are behind");
        hero.SetBaseLevel(hero.BaseLevel() + 1);
        roster.UpdateResonatedLevel();
    }
    roster.Save();
    // From level 10 to 13 the first step gets 3, the levels gained, and the second gets 13, the
    // level reached.
    NotifyQuestSteps(context, {{"level_up_hero", target - from}, {"reach_hero_level", target}});
});

}  // namespace server
