/*
 * Keeps one portrait per kind of hero in the player's state, with the highest tier reached and
 * what the player has seen and collected. GetPortrait finds or adds the entry, and everything else
 * here goes through it. The routes call RequireOwned first, then change the portrait, and two of
 * them pay rewards through GrantRewards. RaisePortrait has no such check, as it is told of a hero
 * that the player has now.
 */
#include "server/handlers/portrait/portraits.h"

#include <algorithm>

#include "metagame/heroes/hero/factions.h"
#include "metagame/heroes/portrait/metagame_portrait_config.h"
#include "metagame/heroes/portrait/portrait.h"
#include "protocol/portrait_collect_progression.pb.h"
#include "protocol/portrait_seen.pb.h"
#include "protocol/portrait_story_seen.pb.h"
#include "protocol/routes/portrait.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/handlers/player/progress.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

namespace {

std::int32_t GetRarity(RouteContext& context, const std::string& heroKey) {
    const auto* hero = Config<metagame::MetagameHeroConfig>(context).FindHero(heroKey);
    Require(hero != nullptr, "There is no hero " + heroKey);
    return hero->Metadata.Rarity;
}

// There are no portraits of heroes whom the player never had. Guests don't count.
void RequireOwned(RouteContext& context, const std::string& heroKey) {
    // Reads the state without adding to it, so a refused request leaves no portrait behind.
    const auto& portraits = context.State().dataportrait();
    const bool isOwned = std::ranges::any_of(context.State().heroes(), [&](const protos::DataInventoryHero& hero) {
        return hero.iteminfoid() == heroKey && hero.expiresat() == 0;
    });
    // A portrait alone is enough: a hero who has since left the inventory still counts as owned.
    Require(isOwned || std::ranges::find(portraits, heroKey, &protos::DataPortrait::iteminfoid) != portraits.end(),
            "The player never had the hero " + heroKey);
}

}  // namespace

// Adds an entry for any hero that the config knows, owned or not, so routes that take a key from
// the client must call RequireOwned before it.
protos::DataPortrait& GetPortrait(RouteContext& context, const std::string& heroKey) {
    auto& portraits = *context.State().mutable_dataportrait();
    const auto known = std::ranges::find(portraits, heroKey, &protos::DataPortrait::iteminfoid);
    if (known != portraits.end()) return *known;
    // Worked out before Add, so that an unknown hero fails in GetRarity and no half-filled
    // portrait stays in the state.
    const auto tier = Config<metagame::MetagameHeroConfig>(context).GetInitialTierByRarity(GetRarity(context, heroKey));
    protos::DataPortrait& added = *portraits.Add();
    added.set_iteminfoid(heroKey);
    added.set_maxtier(static_cast<protos::TierType>(tier));
    return added;
}

bool RaisePortrait(RouteContext& context, const metagame::Hero& hero) {
    // The size has to be taken before GetPortrait, which may add the entry: growth is how a new
    // portrait is told from a known one.
    const int known = context.State().dataportrait_size();
    protos::DataPortrait& portrait = GetPortrait(context, hero.HeroKey());
    const bool isNew = context.State().dataportrait_size() > known;
    const auto tier = static_cast<protos::TierType>(hero.Tier());
    // A new portrait takes the hero's own tier even if that is below the initial tier that
    // GetPortrait gave it. A known one only rises, so a weaker second hero of the kind leaves it
    // as it is.
    if (isNew || portrait.maxtier() < tier) portrait.set_maxtier(tier);
    return isNew;
}

const Serve<routes::MarkPortraitSeen> markPortraitSeen([](RouteContext& context, const protos::PortraitSeenArgs& args) {
    RequireOwned(context, args.iteminfoid());
    GetPortrait(context, args.iteminfoid()).set_seenhero(true);
    // The player can have several heroes of one kind; all of them lose the mark, guests included.
    for (protos::DataInventoryHero& hero : *context.State().mutable_heroes()) {
        if (hero.iteminfoid() == args.iteminfoid()) hero.set_isnew(false);
    }
});

const Serve<routes::PortraitMarkStorySeen> markStorySeen([](RouteContext& context,
                                                            const protos::PortraitStorySeenArgs& args) {
    RequireOwned(context, args.iteminfoid());
    const auto& config = Config<metagame::MetagamePortraitConfig>(context);
    const std::int32_t rarity = GetRarity(context, args.iteminfoid());
    protos::DataPortrait& portrait = GetPortrait(context, args.iteminfoid());
    protos::RewardsResponse answer;
    // Must be tested before seenstory is set below, which is what keeps a second request from
    // being paid again. For heroes of other rarities the story is marked as seen too, but the
    // answer has no rewards.
    if (!portrait.seenstory() && metagame::Rarities::IsRare(rarity)) {
        *answer.mutable_rewards() = GrantRewards(context, config.RareSeenRewards);
    }
    // Looks the portrait up anew, so that nothing depends on the reference taken before
    // GrantRewards, which gets the whole context to work on.
    GetPortrait(context, args.iteminfoid()).set_seenstory(true);
    return answer;
});

const Serve<routes::PortraitCollectProgression> collectProgression(
    [](RouteContext& context, const protos::PortraitCollectProgressionArgs& args) {
        Require(IsFeatureOpen(context, metagame::FeatureFlag::PortraitUnions), "Portraits don't progress yet");
        RequireOwned(context, args.heroinfoid());
        protos::DataPortrait& message = GetPortrait(context, args.heroinfoid());
        metagame::Portrait portrait(message);
        const std::vector<metagame::Reward> rewards = portrait.CollectProgression(
            GetRarity(context, args.heroinfoid()), Config<metagame::MetagamePortraitConfig>(context));
        // The collected tier has to be carried back into the saved message, or the next request
        // would start from the old one. This comes before the grant, so message isn't used after
        // it.
        message.set_collectedtier(static_cast<protos::TierType>(portrait.CollectedTier));
        protos::RewardsResponse answer;
        *answer.mutable_rewards() = GrantRewards(context, rewards);
        return answer;
    });

}  // namespace server
