/*
 * Builds screen items out of plain rewards, and later swaps chests for the gear found in them.
 * ToItems() filters first, has ToItem() build an item by category, then adds it to one of the same
 * type or appends it. OpenChests() works on such a list afterwards and also goes through ToItem(),
 * so gear from chests is built like other gear. Although const, it changes shared state: it
 * removes records from the gear cache's UntoldChests().
 */
#include "metagame/economy/rewards/reward_enricher.h"

#include <algorithm>
#include <optional>

#include "metagame/economy/chests/chest.h"
#include "metagame/economy/currencies/currency.h"
#include "metagame/economy/items/generic_item.h"
#include "metagame/economy/items/items.h"
#include "metagame/economy/rewards/reward_availability_checker.h"
#include "metagame/economy/seasons/season_kinds.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/gear/gear.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/hero/hero.h"
#include "metagame/heroes/hero/hero_enricher.h"

namespace metagame {

ListedItems RewardEnricher::ToItems(const std::vector<Reward>& rewards, Options options) const {
    // Built at most once for the whole list, so that its currencies are judged by the same moment.
    std::optional<RewardAvailabilityChecker> checker;
    if (options.ApplyAvailabilityChecker) checker.emplace(provider_);
    ListedItems items;
    items.reserve(rewards.size());
    for (const Reward& reward : rewards) {
        if (options.ApplyCategoryFilter && IsCategoryFilteredReward(reward)) continue;
        // The point that unlocks a pack's next step is nothing that the player gets.
        if (options.ApplyCategoryFilter && reward.Category == Categories::Season &&
            SeasonKinds::IsPackOfferKind(reward.Type))
            continue;
        if (checker && !checker->IsAvailable(reward)) continue;
        std::shared_ptr<IItem> item = ToItem(reward);
        const bool merges = options.Combine && item->Category() != Categories::Hero;
        // With Combine, 100 and then 50 of one currency become a single item of 150, at the place
        // of the first. A hero is appended even if its type is there already.
        if (const auto same = merges ? FindItem(items, item->Category(), item->Type()) : nullptr) {
            same->SetAmount(same->Amount() + item->Amount());
        } else {
            items.push_back(std::move(item));
        }
    }
    return items;
}

std::shared_ptr<IItem> RewardEnricher::ToItem(const Reward& reward) const {
    const auto& config = provider_.ConfigCache();
    if (reward.Category == Categories::Hero || reward.Category == Categories::TrialHero) {
        const bool isTrial = reward.Category == Categories::TrialHero;
        const auto& info = config.HeroConfig().GetHeroInfo(reward.Type, "RewardEnricher");
        auto hero = std::make_shared<Hero>();
        hero->SetId(reward.Id);
        hero->SetItemInfoId(reward.Type);
        hero->SetBaseLevel(1);
        // Nobody comes below the tier at which their rarity begins, whatever the reward says.
        hero->SetTier(std::max(reward.Tier, config.HeroConfig().GetInitialTierByRarity(info.Metadata.Rarity)));
        if (isTrial) hero->SetUnixExpiresAt(reward.UnixExpiresAt);
        PlayerHeroEnricher(provider_).Enrich(*hero, AscensionPool({}, config.HeroConfig()), !isTrial);
        return hero;
    }
    if (reward.Category == Categories::Gear) {
        auto gear = std::make_shared<Gear>(reward.Type, 0, reward.Faction);
        gear->SetId(reward.Id);
        // A piece of gear counts as at least one: an amount of 0 shows 1.
        gear->SetAmount(std::max<std::int64_t>(1, reward.Amount));
        gear->SetDoubled(reward.DoubleRewards);
        GearEnricher(config.GearConfig()).Enrich(*gear);
        return gear;
    }
    if (reward.Category == Categories::Currency) {
        return std::make_shared<Currency>(reward.Type, reward.Amount, false, reward.DoubleRewards);
    }
    if (reward.Category == Categories::Chest) {
        return std::make_shared<Chest>(config.ChestsConfig().GetChestConfig(reward.Type), reward.Amount);
    }
    return std::make_shared<GenericItem>(reward);
}

ListedItems RewardEnricher::OpenChests(ListedItems& items, bool all) const {
    ListedItems found;
    // The predicate also does the work. True drops the record from the cache, which is why its
    // gear comes out only once; false keeps it for a later call, when one of its chests is in the
    // list or `all` is set.
    std::erase_if(provider_.GearCache().UntoldChests(), [&](const MetagameGearCache::OpenedChests& opened) {
        const auto isOpen = [&](const std::shared_ptr<IItem>& item) {
            return item->Category() == Categories::Chest &&
                   std::ranges::find(opened.Chests, item->Type(), &Reward::Type) != opened.Chests.end();
        };
        if (std::erase_if(items, isOpen) == 0 && !all) return false;
        for (const Reward& gear : opened.Gears) found.push_back(ToItem(gear));
        return true;
    });
    // The gear goes to the end of the list, not to the position that its chest had.
    items.insert(items.end(), found.begin(), found.end());
    return found;
}

// Looks for premium lanes and monthly cards only; points of pack offers, which ToItems() drops
// under the same option, don't count here.
bool RewardEnricher::HasAnyFilteredReward(const std::vector<Reward>& rewards) {
    return std::ranges::any_of(rewards, IsCategoryFilteredReward);
}

}  // namespace metagame
