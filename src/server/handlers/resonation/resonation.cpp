/*
 * Sells resonation slots and puts heroes in or takes them out. A slot doesn't record its hero: a
 * hero's own flag says that one is used, and the capacity in the player's state limits how many
 * flags may be set. Unlocking raises that capacity after payment, and placing a hero compares it
 * with a fresh count of the roster.
 */
#include "protocol/routes/resonation.h"

#include <algorithm>

#include "metagame/heroes/resonation/metagame_resonation_config.h"
#include "protocol/set_hero_to_not_resonated.pb.h"
#include "protocol/set_hero_to_resonated.pb.h"
#include "protocol/unlock_resonation_slot.pb.h"
#include "server/handlers/economy/balances.h"
#include "server/handlers/hero/roster.h"
#include "server/handlers/quests/quest_steps.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

const Serve<routes::UnlockResonationSlot> unlockSlot([](RouteContext& context,
                                                        const protos::UnlockResonationSlotArgs& args) {
    const auto& config = Config<metagame::MetagameResonationConfig>(context);
    protos::DataResonation& resonation = *context.State().mutable_dataresonation();
    const std::int32_t slots = args.numberofslots();
    // With a MaxCapacity of 20 and 18 slots open, 2 more pass and 3 are refused. Zero and negative
    // numbers are refused too, as they would lower the capacity.
    Require(slots > 0 && slots <= config.MaxCapacity - resonation.capacity(), "There aren't so many slots");
    metagame::Currency price = config.UnlockCost.GetCost(resonation.capacity(), slots);
    // The fallback price exists for a single slot and applies when the balance is below the
    // regular price; a balance that just equals it pays the regular one.
    if (slots == 1 && GetBalance(context, price.Type()) < price.Amount()) {
        price = config.GetUnlockSlotFallbackCost(resonation.capacity());
    }
    Spend(context, price);
    resonation.set_capacity(resonation.capacity() + slots);
    NotifyQuestStep(context, "unlock_resonating_crystal_slot");
});

const Serve<routes::SetHeroToResonated> setHeroToResonated([](RouteContext& context,
                                                              const protos::SetHeroToResonatedArgs& args) {
    const Roster roster(context);
    // Trial heroes take up no slot, even when their flag is set.
    const auto used = std::ranges::count_if(roster.Heroes(),
                                            [](const auto& hero) { return hero->IsResonated() && !hero->IsTrial(); });
    Require(used < context.State().dataresonation().capacity(), "No slot is free");
    const metagame::HeroList leaders = metagame::MetagameResonationConfig::GetLeaders(roster.Heroes());
    Require(std::ranges::find(leaders, args.heroid(), &metagame::Hero::Id) == leaders.end(), "A leader stays outside");
    roster.GetHero(args.heroid()).SetIsResonated(true);
    roster.Save();
    NotifyQuestStep(context, "resonate_hero");
});

const Serve<routes::SetHeroToNotResonated> setHeroToNotResonated([](RouteContext& context,
                                                                    const protos::SetHeroToNotResonatedArgs& args) {
    const Roster roster(context);
    roster.GetHero(args.heroid()).SetIsResonated(false);
    roster.Save();
});

}  // namespace server
