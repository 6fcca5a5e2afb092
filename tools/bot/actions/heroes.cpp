/*
 * Plays with everything around the heroes: levels, tiers, summons, teams and portraits in heroes,
 * shared levels in resonation, gear in wardrobe. The actions look for a candidate in the caches,
 * note it and send a request to the client concerned, with player.Failure() for most errors. Their
 * checks rest on the caches at that moment. Some actions prepare others: a wish makes stargazing
 * possible, and retiring leaves at least one hero who isn't on trial, whom the gear actions count
 * on.
 */
#include "heroes.h"

#include <algorithm>

#include "../action.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/deck/metagame_deck_client.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/gear/metagame_gear_client.h"
#include "metagame/heroes/hero/hero_rules.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/hero/metagame_hero_client.h"
#include "metagame/heroes/portrait/metagame_portrait_cache.h"
#include "metagame/heroes/portrait/metagame_portrait_client.h"
#include "metagame/heroes/portrait/metagame_portrait_config.h"
#include "metagame/heroes/resonation/metagame_resonation_cache.h"
#include "metagame/heroes/resonation/metagame_resonation_client.h"
#include "metagame/heroes/summon/metagame_faction_summon_cache.h"
#include "metagame/heroes/summon/metagame_faction_summon_client.h"
#include "metagame/heroes/summon/metagame_faction_summon_config.h"
#include "metagame/heroes/summon/metagame_player_summon_cache.h"
#include "metagame/heroes/summon/metagame_player_summon_client.h"
#include "metagame/heroes/summon/summon_result.h"
#include "metagame/social/pvp/pvp_modes.h"

namespace bot {

using metagame::Hero;
using metagame::HeroPtr;

// Allows one more level for a hero of the player's own who isn't resonated. The level must be
// below both the cap from resonation and the maximum for tier and faction: with a cap of 60, a
// hero of 59 may go on and one of 60 may not. The cost is for the single step from the current
// level and is looked up last, when the level is known to be below the maximum.
bool CanLevelUp(Player& player, const Hero& hero) {
    const auto& config = player->ConfigCache().HeroConfig();
    const bool isAhead = hero.BaseLevel() >= player->ResonationCache().LevelCap();
    return !hero.IsTrial() && !hero.IsResonated() && !isAhead &&
           hero.BaseLevel() < config.GetMaxLevel(hero.Tier(), hero.Faction()) &&
           player->CurrenciesCache().HasEnoughCurrencies(config.GetLevelUpCost(hero.BaseLevel()));
}

namespace {

// The hero and those that it consumes.
std::vector<std::string> FindAscension(Player& player, const Hero& hero) {
    // The hero must come first, and the heroes to consume follow in the order of the cache. If too
    // few are suitable, the group stays short, so the caller picks only heroes for whom CanAscend
    // holds.
    std::vector<std::string> group = {hero.Id()};
    for (const HeroPtr& other : player->HeroCache().GetAllNotTrialHeroes()) {
        // The group already contains the hero, so it is full at NextAmount + 1. With a NextAmount
        // of 2 it ends with three ids.
        const bool isEnough = std::ssize(group) > hero.TierConfig()->NextAmount;
        // The hero is in this list too and must be kept from being consumed for its own ascension.
        if (!isEnough && other->Id() != hero.Id() && metagame::CanConsume(hero, *other)) group.push_back(other->Id());
    }
    return group;
}

}  // namespace

const Actions heroes({
    {"level a hero up",
     [](Player& player) {
         const auto hero = player.Pick(player->HeroCache().GetAllHeroes(),
                                       [&](const HeroPtr& each) { return CanLevelUp(player, *each); });
         if (!hero) return false;
         // The id is kept because the loop looks the hero up again for each level.
         const std::string id = (*hero)->Id();
         player.Note("{} from {}", (*hero)->HeroKey(), (*hero)->BaseLevel());
         // Tries 1 to 15 levels, one request each. The first always goes out, because the pick has
         // just passed the same test, so returning true is right even if the loop stops early.
         for (int times = player.Between(1, 15); times > 0; --times) {
             // Fetches the hero anew so that the test and the levels sent follow the cache. Once
             // the cache has moved from 10 to 11, the next request is for 11 to 12, and a cap, a
             // maximum or a lack of currency met on the way ends the loop.
             const HeroPtr now = player->HeroCache().GetHero(id);
             if (!CanLevelUp(player, *now)) break;
             player->HeroClient().LevelUp(id, now->BaseLevel(), now->BaseLevel() + 1);
         }
         return true;
     }},
    {"ascend a hero",
     [](Player& player) {
         const auto hero = player.Pick(player->HeroCache().GetAllNotTrialHeroes(),
                                       [](const HeroPtr& each) { return each->CanAscend(); });
         if (!hero) return false;
         player.Note("{} from tier {}", (*hero)->HeroKey(), (*hero)->TierNum());
         player->HeroClient().Ascend(FindAscension(player, **hero), {}, player.Failure());
         return true;
     }},
    {"reset a hero",
     [](Player& player) {
         const auto hero =
             player.Pick(player->HeroCache().GetAllHeroes(), [](const HeroPtr& each) { return each->CanReset(); });
         // The price of a reset goes by the campaign stage and not by the hero, so it can be
         // looked up before the pick is tested.
         const auto cost =
             player->ConfigCache().HeroConfig().Reset.GetCostForStageId(player->PlayerCache().CampaignStageId());
         if (!hero || !player->FeatureFlagCache().IsResetHeroEnabled() ||
             !player->CurrenciesCache().HasEnoughCurrency(cost)) {
             return false;
         }
         player.Note("{} of level {}", (*hero)->HeroKey(), (*hero)->BaseLevel());
         player->HeroClient().Reset((*hero)->Id(), {}, player.Failure());
         return true;
     }},
    {"retire heroes",
     [](Player& player) {
         std::vector<std::string> ids;
         for (const HeroPtr& hero : player->HeroCache().GetAllNotTrialHeroes()) {
             // Only rarities below 2 are at risk, and each such hero goes with a chance of 30 in
             // 100. Heroes on trial aren't in the list.
             if (hero->Rarity() < 2 && player.Chance(30)) ids.push_back(hero->Id());
         }
         // Somebody has to stay.
         if (ids.empty() || ids.size() == player->HeroCache().GetAllNotTrialHeroes().size()) return false;
         player.Note("{} of them", ids.size());
         player->HeroClient().Retire(ids, {}, player.Failure());
         return true;
     }},
    {"summon heroes",
     [](Player& player) {
         if (!player->FeatureFlagCache().IsSummonUnlocked()) return false;
         const std::string type = *player.Pick(std::vector<std::string>{"basic", "faction", "friend", "stargazing"});
         const std::int32_t amount = player.Chance(50) ? 1 : 10;
         const auto& summon = player->ConfigCache().HeroConfig().Summons.At(type);
         // The cost depends on the amount and also on how much of the summon's currency the player
         // holds, so it has to be worked out from the current balance.
         const auto cost = summon.GetCost(amount, player->CurrenciesCache().GetCurrencyAmount(summon.Cost.Currency));
         if (!player->CurrenciesCache().HasEnoughCurrency(cost)) return false;
         // Stargazing needs a hero selected beforehand, which the action that wishes for a hero
         // does. The other types skip this test.
         if (type == "stargazing" && (!player->PlayerSummonCache().IsStargazingUnlocked() ||
                                      player->PlayerSummonCache().GetSelectedHeroType(type).empty())) {
             return false;
         }
         player.Note("{} {}", amount, type);
         player->HeroClient().SimpleSummon(type, amount, {}, player.Failure());
         return true;
     }},
    {"wish for a hero",
     [](Player& player) {
         if (!player->PlayerSummonCache().IsStargazingUnlocked()) return false;
         // The choice is stored under stargazing, the same type for which the summon asks for a
         // selected hero.
         const auto wish = player.Pick(player->PlayerSummonCache().StargazingOrderedHeroItemConfigs());
         if (!wish) return false;
         player.Note("{}", (*wish)->Id);
         player.Follow(player->PlayerSummonClient().SetPlayerSummonSelectedHeroType("stargazing", (*wish)->Id));
         return true;
     }},
    {"choose a faction",
     [](Player& player) {
         auto& summon = player->FactionSummonCache();
         const auto cost = player->ConfigCache().FactionSummonConfig().Cost;
         const auto faction = player.Pick(std::vector<std::string>{"nature", "fire", "ice", "electro"});
         player.Note("{}", *faction);
         // A faction already unlocked is selected without a look at the cost. One that is locked
         // is unlocked if the player can pay, and selecting it is left to a later turn.
         if (summon.IsFactionUnlocked(*faction)) {
             player->FactionSummonClient().SelectFaction(*faction, {}, player.Failure());
         } else if (player->CurrenciesCache().HasEnoughCurrency(cost)) {
             player->FactionSummonClient().UnlockFaction(*faction, {}, player.Failure());
         } else {
             return false;
         }
         return true;
     }},
    {"let common heroes retire at once, or not",
     [](Player& player) {
         // Sends the opposite of the current setting, so repeated turns switch it on and off.
         player->HeroClient().SetAutoRetire(!player->PlayerCache().AutoRetire(), {}, player.Failure());
         return true;
     }},
    {"buy places for heroes",
     [](Player& player) {
         auto& currencies = player->CurrenciesCache();
         const auto& slots = player->ConfigCache().HeroConfig().HeroSlots;
         // Two different counts are used here: the extra places decide whether more are for sale,
         // the number of upgrades decides the price of the next.
         if (!slots.IsMoreForSale(currencies.ExtraHeroSlots())) return false;
         if (!currencies.HasEnoughCurrency(slots.GetCost(currencies.TotalExtraSlotsUpgrades()))) return false;
         player->HeroClient().PurchaseHeroSlots({}, player.Failure());
         return true;
     }},
    {"set a team up",
     [](Player& player) {
         constexpr battle::MatchType modes[] = {battle::MatchType::Campaign,        battle::MatchType::WorldTower,
                                                battle::MatchType::Gauntlet,        battle::MatchType::PvpArena,
                                                battle::MatchType::PvpLegends,      battle::MatchType::FactionTowerFire,
                                                battle::MatchType::FactionTowerIce, battle::MatchType::Guild};
         const auto mode = *player.Pick(modes);
         // The count is asked for all modes, also those not against players. It must be at least
         // 1, because the heroes are dealt out by a remainder of the number of decks.
         const std::int32_t teams = metagame::GetPvPTeamCount(mode);
         std::vector<metagame::SetDeckInfo> decks;
         // Each team gets its deck before any hero is dealt, so the index of a deck is also the
         // number of its team.
         for (std::int32_t team = 0; team < teams; ++team) decks.push_back({team, {}});
         std::vector<std::string> keys;
         for (const HeroPtr& hero : player->HeroCache().GetAllHeroes()) {
             // The strongest, each hero once, with some chance; in the towers those of their factions, and against
             // other players no borrowed ones.
             const bool isPvP = mode == battle::MatchType::PvpArena || mode == battle::MatchType::PvpLegends;
             // In a faction's tower only the faction counts, and heroes on trial are let in.
             // Elsewhere they are kept out only in the two PvP modes.
             const bool isAllowed =
                 battle::IsFactionTower(mode)
                     ? hero->Faction() == (mode == battle::MatchType::FactionTowerFire ? "fire" : "ice")
                     : !isPvP || !hero->IsTrial();
             // Stops taking heroes at 5 for each team. The chance comes last, so it is only rolled
             // for a hero who could join. One who is passed over leaves no key behind, so another
             // copy of the same hero may still get in.
             if (!isAllowed || std::ranges::count(keys, hero->HeroKey()) || std::ssize(keys) == 5 * teams ||
                 player.Chance(20))
                 continue;
             // Deals the heroes out in turn: with 3 teams the first goes to team 0, the second to
             // 1, the third to 2 and the fourth to 0 again. This spreads the strong ones and keeps
             // each team at 5 or fewer. The index has to be taken before the key is added below.
             decks[keys.size() % decks.size()].HeroIds.push_back(hero->Id());
             keys.push_back(hero->HeroKey());
         }
         // Dealing in turn fills each team with at least one hero once there are as many heroes as
         // teams. With 2 heroes for 3 teams the last would be empty, so nothing is sent.
         if (std::ssize(keys) < teams) return false;
         // A deck is sent with 5 places, so free ones are filled with EmptyId: 2 heroes are
         // followed by 3 of them. Nobody is cut off, as no deck holds more than 5.
         for (metagame::SetDeckInfo& deck : decks) deck.HeroIds.resize(5, std::string(metagame::EmptyId));
         player.Note("{} {}", base::ToText(mode), fmt::join(keys, " "));
         player->DeckClient().SetMultipleDecks(mode, decks, {}, player.Failure());
         return true;
     }},
    {"look at a new hero",
     [](Player& player) {
         const auto hero =
             player.Pick(player->HeroCache().GetAllNotTrialHeroes(), [](const HeroPtr& each) { return each->IsNew(); });
         if (!hero) return false;
         player.Note("{}", (*hero)->HeroKey());
         player->PortraitClient().MarkHeroSeen(**hero, {}, player.Failure());
         return true;
     }},
    {"read a hero's story",
     [](Player& player) {
         const auto& seen = player->PortraitCache();
         // The entries are pairs of a hero's key and the portrait. Only unseen stories are picked,
         // but whether the hero has a story is tested afterwards, so the action can return false
         // while another portrait would have done.
         const auto portrait =
             player.Pick(seen.GetAllPortraits(), [&](const auto& each) { return !each.second.SeenStory; });
         const auto& stories = player->ConfigCache().PortraitConfig().HeroesWithStory;
         if (!player->FeatureFlagCache().IsPortraitsUnlocked() || !portrait ||
             !std::ranges::count(stories, portrait->first)) {
             return false;
         }
         player.Note("{}", portrait->first);
         player->PortraitClient().MarkStorySeen(portrait->first, {}, player.Failure());
         return true;
     }},
    {"collect a portrait's prizes",
     [](Player& player) {
         const auto& portraits = player->PortraitCache();
         // The prize is looked up by the key of the entry, so the filter asks the cache and not
         // the portrait itself.
         const auto portrait = player.Pick(portraits.GetAllPortraits(), [&](const auto& each) {
             return portraits.HasPortraitProgressionPrizeToCollect(each.first);
         });
         if (!player->FeatureFlagCache().IsPortraitUnionsEnabled() || !portrait) return false;
         player.Note("{}", portrait->first);
         player->PortraitClient().CollectProgression(portrait->first, {}, player.Failure());
         return true;
     }},
});

const Actions resonation({
    {"resonate a hero, or end that",
     [](Player& player) {
         // The call takes this string as an argument, but only its returned bool matters here.
         std::string locked;
         if (!player->FeatureFlagCache().IsResonatingCrystalEnabled(locked, "")) return false;
         // The heroes with the five highest levels are left out, both for resonating and for
         // ending it.
         const auto hero = player.Pick(player->HeroCache().GetAllNotTrialHeroes(), [&](const HeroPtr& each) {
             return !player->HeroCache().IsOnTop5LevelHeroes(each->Id());
         });
         if (!hero) return false;
         player.Note("{}", (*hero)->HeroKey());
         // One action serves both directions: the hero's present state decides which request is
         // sent.
         if ((*hero)->IsResonated()) {
             player->ResonationClient().SetHeroToNotResonated((*hero)->Id(), {}, player.Failure());
         } else {
             player->ResonationClient().SetHeroToResonated((*hero)->Id(), {}, player.Failure());
         }
         return true;
     }},
    {"unlock places for resonated heroes",
     [](Player& player) {
         std::string locked;
         if (!player->FeatureFlagCache().IsResonatingCrystalEnabled(locked, "")) return false;
         const std::int32_t amount = player.Chance(70) ? 1 : 5;
         // All the places asked for must fit. With 98 of 100, one more is requested, but five are
         // not. The price isn't checked here, so a refusal for that comes through
         // player.Failure().
         if (player->ResonationCache().Capacity() + amount > player->ConfigCache().ResonationConfig().MaxCapacity) {
             return false;
         }
         player->ResonationClient().UnlockSlot(amount, {}, player.Failure());
         return true;
     }},
});

const Actions wardrobe({
    {"put gear on",
     [](Player& player) {
         const auto hero = player.Pick(player->HeroCache().GetAllNotTrialHeroes());
         // Dereferences the hero without a test, which needs at least one who isn't on trial. The
         // action that retires heroes never sends all of them away. The gear, on the other hand,
         // may well be missing and is tested.
         const auto gear = player.Pick(player->GearCache().GetUnequippedGearsForHero(**hero));
         if (!gear) return false;
         player.Note("{} for {}", (*gear)->GearKey(), (*hero)->HeroKey());
         player->GearClient().EquipGear((*hero)->Id(), (*gear)->Id(), {}, player.Failure());
         return true;
     }},
    {"put the best gear on",
     [](Player& player) {
         const auto hero = player.Pick(player->HeroCache().GetAllNotTrialHeroes());
         // Relies on the same rule, that a hero who isn't on trial is always there.
         player.Note("{}", (*hero)->HeroKey());
         player->GearClient().EquipAllGears((*hero)->Id(), {}, player.Failure());
         return true;
     }},
    {"take gear off",
     [](Player& player) {
         // Only worn gear can come off, and its HeroId names the wearer for both requests below.
         // Gear on trial is left alone.
         const auto gear = player.Pick(player->GearCache().GetGears(),
                                       [](const auto& each) { return each->IsEquipped() && !each->IsTrial(); });
         if (!gear) return false;
         const std::string heroId = (*gear)->HeroId();
         // Half of the time only this piece comes off, otherwise everything that its wearer has
         // on.
         if (player.Chance(50)) {
             player.Note("{}", (*gear)->GearKey());
             player->GearClient().RemoveGear(heroId, (*gear)->Id(), {}, player.Failure());
         } else {
             player.Note("all");
             player->GearClient().RemoveAllGears(heroId, {}, player.Failure());
         }
         return true;
     }},
    {"enhance gear",
     [](Player& player) {
         // Gear at its highest level is left out, since it has no level to gain.
         const auto gear = player.Pick(player->GearCache().GetGears(), [](const metagame::GearPtr& each) {
             return !each->IsTrial() && each->Level() < each->MaxLevel();
         });
         if (!gear) return false;
         metagame::EnhanceGearInfo info;
         info.GearId = (*gear)->Id();
         const std::string token = "currency_common_enhancement_token";
         const std::int64_t tokens = std::min<std::int64_t>(player->CurrenciesCache().GetCurrencyAmount(token), 20);
         // Offers 1 to 20 tokens, or at most as many as are held: with 7 the range is 1 to 7. With
         // none the field stays empty, as there would be no range to draw from.
         if (tokens > 0) info.TokenCurrencies = {{token, player.Between<std::int64_t>(1, tokens)}};
         // Spare gear is handed in by group and amount, not by id. Gear from the group of the
         // piece being enhanced is therefore left out, as the request couldn't tell the two apart.
         const auto spare = player.Pick(player->GearCache().GetUnequippedGears(), [&](const metagame::GearPtr& each) {
             return !each->IsTrial() && each->Id() != info.GearId && each->GroupKey() != (*gear)->GroupKey();
         });
         if (spare) info.MapGearGroupKeyToAmount[(*spare)->GroupKey()] = 1;
         // Must come after tokens and spare gear are filled in, because the plan is made from
         // them. Without either there is no experience to gain, and the action ends here.
         const auto plan = player->GearCache().PlanEnhancement(info);
         if (!plan || plan->Exp < 1) return false;
         // The cost follows from the planned experience, so it can only be set now, and it has to
         // be in the request before that is sent.
         info.CostCurrency = player->ConfigCache().GearConfig().GetLevelUpCost(plan->Exp);
         if (!player->CurrenciesCache().HasEnoughCurrency(info.CostCurrency)) return false;
         player.Note("{} by {}", (*gear)->GearKey(), plan->Exp);
         player->GearClient().EnhanceGear(info, {}, player.Failure());
         return true;
     }},
});

}  // namespace bot
