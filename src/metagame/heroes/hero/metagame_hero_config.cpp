/*
 * Answers questions about heroes from the loaded configuration: tiers and level caps, upgrade
 * costs, team bonuses, skill levels, who is collectable yet, and prices. Results are worked out
 * from the tables on each call, so nothing here has to be invalidated. Small lookups carry the
 * larger ones: the skill methods all go through GetSkillUnlockLevels, and both team bonuses
 * through GetTeamBonusType. What happens on a missing entry differs by method: some substitute a
 * value, some return null or -1, and those that index with at throw std::out_of_range.
 */
#include "metagame/heroes/hero/metagame_hero_config.h"

#include <algorithm>
#include <charconv>
#include <map>
#include <stdexcept>

#include "analytics/services/crashlytics_wrapper.h"
#include "foundation/time/safe_clock.h"
#include "metagame/framework/config/configuration.h"
#include "metagame/framework/constants/dates.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/hero/factions.h"

namespace metagame {

namespace {

std::int64_t ParseNumber(std::string_view text) {
    std::int64_t number = 0;
    // The whole text has to be the number: "7" passes, while "7d", " 7" and an empty text throw,
    // as does a number too large for 64 bits.
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) {
        throw std::invalid_argument("Not a whole number: " + std::string(text));
    }
    return number;
}

const MetagameHeroConfig::TierConfig* FindTier(const std::vector<MetagameHeroConfig::TierConfig>& ladder,
                                               TierType tier) {
    const auto found = std::ranges::find(ladder, tier, &MetagameHeroConfig::TierConfig::Id);
    return found == ladder.end() ? nullptr : &*found;
}

}  // namespace

CollectableContext CollectableContext::Of(const MetagameProvider& provider) {
    const MetagamePlayerCache& player = provider.PlayerCache();
    return {provider.SafeClock().Now(), player.CampaignStageId(), player.CreatedAt()};
}

const MetagameHeroConfig::HeroItemInfo& MetagameHeroConfig::HeroItemInfo::Fallback() {
    // Built on the first call and kept until the program ends, so GetHeroInfo can hand out a
    // reference to it.
    static const HeroItemInfo fallback = [] {
        HeroItemInfo hero;
        hero.Id = "hero_neu_fallback";
        hero.Metadata.AssetKey = "hero_fallback";
        hero.Metadata.Faction = "none";
        hero.Metadata.Rarity = 1;
        hero.Metadata.Class = "none";
        hero.Metadata.Collectable = "false";
        // In the order of the indexes in Stats: attack cooldown and instances are 1, the rest 0.
        hero.Metadata.Stats = {0, 0, 1, 0, 0, 0, 0, 0, 1};
        hero.Metadata.AutoAttackChain = {0};
        return hero;
    }();
    return fallback;
}

const MetagameHeroConfig::HeroItemInfo& MetagameHeroConfig::GetHeroInfo(std::string_view heroKey,
                                                                        std::string_view origin,
                                                                        std::string_view fallbackKey) const {
    if (const HeroItemInfo* hero = FindHero(heroKey)) return *hero;
    // The second call gets no fallback key of its own, so the search ends after two lookups at
    // most.
    if (!fallbackKey.empty()) return GetHeroInfo(fallbackKey, {});
    analytics::CrashlyticsWrapper::Log("There is no Hero with ID: '" + std::string(heroKey) +
                                       "', returning fallback on '" + std::string(origin) + "'.");
    return HeroItemInfo::Fallback();
}

const MetagameHeroConfig::EnemyItemInfo& MetagameHeroConfig::GetEnemyInfo(std::string_view enemyId) const {
    if (const EnemyItemInfo* enemy = Enemies.Find(enemyId)) return *enemy;
    throw std::out_of_range("There is no Enemy with ID: " + std::string(enemyId));
}

const MetagameHeroConfig::TierConfig* MetagameHeroConfig::GetTierConfig(TierType tier, std::string_view faction) const {
    const std::vector<TierConfig>& common = Tiers.At("commonFactions");
    // Before "::" the name Factions can't mean the field of this class, only the scope that holds
    // the faction tests. A faction that isn't light or dark, even an unknown one, climbs the
    // common ladder.
    return FindTier(Factions::IsLightDarkFaction(faction) ? Tiers.At("lightDarkFactions") : common, tier);
}

std::int32_t MetagameHeroConfig::GetMaxLevel(TierType tier, std::string_view faction) const {
    const TierConfig* config = GetTierConfig(tier, faction);
    // A tier that the ladder lacks is capped at 1000 levels, so callers get no sign that it was
    // missing.
    return config ? config->MaxLevel : 1000;
}

const MetagameHeroConfig::RarityConfig* MetagameHeroConfig::GetRarityConfig(std::int32_t rarity) const {
    const auto found = std::ranges::find(Rarities, rarity, &RarityConfig::Id);
    return found == Rarities.end() ? nullptr : &*found;
}

TierType MetagameHeroConfig::GetInitialTierByRarity(std::int32_t rarity) const {
    const RarityConfig* config = GetRarityConfig(rarity);
    // Without an entry, the rarity's number is taken as the tier's number: rarity 2 becomes the
    // tier whose value is 2.
    return config ? config->InitialTier : static_cast<TierType>(rarity);
}

std::vector<Currency> MetagameHeroConfig::GetLevelUpCost(std::int32_t currentLevel, std::int32_t targetLevel) const {
    std::vector<Currency> cost;
    for (const auto& [type, amounts] : LevelUpCosts) {
        std::int64_t sum = 0;
        for (std::int32_t level = currentLevel; level < targetLevel; ++level) {
            // The index is the level being left, so the target's own entry isn't paid: from 3 to 5
            // adds entries 3 and 4. If the target isn't above the current level, each currency is
            // still listed, with 0. A level past the end of the table throws.
            sum += amounts.at(static_cast<std::size_t>(level));
        }
        cost.emplace_back(type, sum);
    }
    return cost;
}

TeamBonusType MetagameHeroConfig::GetTeamBonusType(const std::vector<std::string>& factions) const {
    std::int32_t wildcards = 0;
    // The keys are views into the given strings, which outlive the map.
    std::map<std::string_view, std::int32_t> countByFaction;
    for (const std::string& faction : factions) {
        if (Factions::IsLightDarkFaction(faction)) ++wildcards;
        if (Factions::IsCommonFaction(faction)) ++countByFaction[faction];
    }
    std::vector<std::int32_t> groups;
    for (const auto& [faction, count] : countByFaction) groups.push_back(count);
    std::ranges::sort(groups, std::greater());
    // Light and dark heroes only complete a group of a common faction, so a team of nothing else
    // has no bonus. This also guards groups[0] below.
    if (groups.empty()) return TeamBonusType::Disabled;
    // All wildcards join the largest group. Two of one faction, two of another and one light hero
    // make 2 + 1 = 3 with a second group of 2, hence Team_3_2.
    switch (groups[0] + wildcards) {
        case 5:
            return TeamBonusType::Team_5;
        case 4:
            return TeamBonusType::Team_4;
        case 3:
            return groups.size() > 1 && groups[1] == 2 ? TeamBonusType::Team_3_2 : TeamBonusType::Team_3;
        default:
            return TeamBonusType::Disabled;
    }
}

namespace {

std::int32_t GetTeamBonus(const std::vector<std::int32_t>& bonuses, TeamBonusType type) {
    const auto index = static_cast<std::size_t>(type);
    // The enumerators from 0 up are positions in the list. Disabled is -1 and has no position, and
    // a list too short for the type gives 0.
    return type != TeamBonusType::Disabled && index < bonuses.size() ? bonuses[index] : 0;
}

}  // namespace

std::int32_t MetagameHeroConfig::GetTeamBonusAtk(const std::vector<std::string>& factions) const {
    return GetTeamBonus(Factions.TeamBonusAtk, GetTeamBonusType(factions));
}

std::int32_t MetagameHeroConfig::GetTeamBonusDef(const std::vector<std::string>& factions) const {
    return GetTeamBonus(Factions.TeamBonusDef, GetTeamBonusType(factions));
}

const std::string& MetagameHeroConfig::GetFactionFromInt(std::int32_t index) const {
    // A negative index turns into a huge one in the cast, so at throws for it as well.
    return Factions.Factions.at(static_cast<std::size_t>(index));
}

std::int32_t MetagameHeroConfig::GetFactionFromString(std::string_view faction) const {
    const auto found = std::ranges::find(Factions.Factions, faction);
    return found == Factions.Factions.end() ? -1 : static_cast<std::int32_t>(found - Factions.Factions.begin());
}

const std::vector<std::int32_t>& MetagameHeroConfig::GetFactionAffinity(std::int32_t factionIndex) const {
    return Factions.FactionsAffinity.at(static_cast<std::size_t>(factionIndex));
}

const std::vector<std::int32_t>& MetagameHeroConfig::GetFactionAffinity(std::string_view faction) const {
    // An unknown faction comes back as -1, which makes the other overload throw std::out_of_range.
    return GetFactionAffinity(GetFactionFromString(faction));
}

const std::vector<std::int32_t>& MetagameHeroConfig::GetSkillUnlockLevels(std::size_t slot, std::int32_t rarity) const {
    // The table is nested by rarity first and slot second, the reverse of the parameters.
    return SkillUnlockLevel.at(static_cast<std::size_t>(rarity)).at(slot);
}

std::int32_t MetagameHeroConfig::GetSkillUnlockLevel(std::size_t slot, std::int32_t rarity) const {
    return GetSkillUnlockLevels(slot, rarity).at(0);
}

std::int32_t MetagameHeroConfig::GetSkillUnlockLevel(std::size_t slot, std::int32_t skillLevel,
                                                     std::int32_t rarity) const {
    // Skill levels count from 1, so level 1 is entry 0, and level 0 throws.
    return GetSkillUnlockLevels(slot, rarity).at(static_cast<std::size_t>(skillLevel - 1));
}

std::int32_t MetagameHeroConfig::GetSkillLastUnlockLevel(std::size_t slot, std::int32_t rarity) const {
    return GetSkillUnlockLevel(slot, GetSkillMaxLevel(slot, rarity), rarity);
}

std::int32_t MetagameHeroConfig::GetSkillMaxLevel(std::size_t slot, std::int32_t rarity) const {
    return static_cast<std::int32_t>(GetSkillUnlockLevels(slot, rarity).size());
}

std::int32_t MetagameHeroConfig::GetSkillLevel(std::size_t slot, std::int32_t heroLevel, std::int32_t rarity) const {
    const std::vector<std::int32_t>& levels = GetSkillUnlockLevels(slot, rarity);
    // The levels have to be in ascending order, since the count stops at the first one above the
    // hero's. With levels 1, 61 and 121, a hero at 60 has skill level 1 and at 61 skill level 2.
    // Below the first level the result is 0: the skill is still locked.
    const auto above = std::ranges::find_if(levels, [&](std::int32_t level) { return level > heroLevel; });
    return static_cast<std::int32_t>(above - levels.begin());
}

std::int32_t MetagameHeroConfig::GetSkillNextUpgradeHeroLevel(std::size_t slot, std::int32_t heroLevel,
                                                              std::int32_t rarity) const {
    const std::vector<std::int32_t>& levels = GetSkillUnlockLevels(slot, rarity);
    const auto level = static_cast<std::size_t>(GetSkillLevel(slot, heroLevel, rarity));
    // The skill level is also the index of the next entry, because entries count from 0. With
    // levels 1, 61 and 121, a hero at 61 has skill level 2, and entry 2 is 121.
    return level < levels.size() ? levels[level] : -1;
}

bool MetagameHeroConfig::IsCollectable(const HeroItemInfo& hero, const CollectableContext& context) {
    const std::string_view rule = hero.Metadata.Collectable;
    if (rule == "true") return true;
    if (rule == "false") return false;
    // Empty when the rule has another prefix; a known prefix with a malformed number throws. The
    // callers below test whether there is a number, not its value, so "stage:0" is a valid rule.
    const auto argument = [&](std::string_view name) {
        return rule.starts_with(name) ? std::optional(ParseNumber(rule.substr(name.size()))) : std::nullopt;
    };
    if (const auto stage = argument("stage:")) return context.CampaignStageId >= *stage;
    // Days since the account began: counted from its first midnight, or to the second.
    if (const auto days = argument("dsi:")) {
        // With zero days the moment of creation itself counts, not a midnight.
        if (*days == 0) return context.Now >= context.AccountCreatedAt;
        return context.Now >=
               foundation::SafeClock::Midnight(context.AccountCreatedAt) + *days * foundation::SecondsPerDay;
    }
    // Full days from the second of creation: with "mindsi:1" an account made at 18:00 waits until
    // 18:00 the next day.
    if (const auto days = argument("mindsi:"))
        return context.Now - context.AccountCreatedAt >= *days * foundation::SecondsPerDay;
    if (argument("dsss:")) return true;
    const std::optional<std::int64_t> date = ParseIso8601(rule);
    if (!date) throw std::invalid_argument("No such rule for collectable heroes: " + std::string(rule));
    return context.Now >= *date;
}

bool MetagameHeroConfig::IsCollectable(const std::vector<std::string>& heroKeys,
                                       const CollectableContext& context) const {
    // One unknown key or one hero not yet out makes the answer false; an empty list counts as
    // collectable.
    return std::ranges::all_of(heroKeys, [&](const std::string& key) {
        const HeroItemInfo* hero = FindHero(key);
        return hero && IsCollectable(*hero, context);
    });
}

std::vector<const MetagameHeroConfig::HeroItemInfo*> MetagameHeroConfig::GetCollectableHeroes(
    const CollectableContext& context) const {
    std::vector<const HeroItemInfo*> heroes;
    for (const HeroItemInfo& hero : Heroes) {
        // The pointers lead into Heroes, so they hold only as long as this configuration does.
        if (IsCollectable(hero, context)) heroes.push_back(&hero);
    }
    return heroes;
}

Currency MetagameHeroConfig::ResetConfig::GetCostForStageId(std::int32_t campaignStageId) const {
    // The stage itself is still free, only later ones cost. The currency is named even when the
    // amount is 0.
    return {Cost.Currency, campaignStageId > UnlockCostStageId ? Cost.Amount : 0};
}

Currency MetagameHeroConfig::SummonConfig::GetCost(std::int32_t amount, std::int64_t mainBalance) const {
    // Whole groups only, and a group size of 0 means no discount rather than a division by zero.
    // At 300 each, with 500 off per 10, 25 summons make 2 groups and cost 7500 - 1000 = 6500.
    const std::int64_t groups = ApplyDiscountSummonAmount > 0 ? amount / ApplyDiscountSummonAmount : 0;
    const std::int64_t mainPrice = Cost.Amount * amount - DiscountMainCost * groups;
    // Without a second currency the main price is returned even if the player can't pay it.
    // Whether the second currency suffices isn't checked here, so callers must do that.
    if (FallbackCost.Currency.empty() || mainBalance >= mainPrice) return {Cost.Currency, mainPrice};
    return {FallbackCost.Currency, FallbackCost.Amount * amount - DiscountFallbackCost * groups};
}

MetagameHeroConfig::SummonConfig MetagameHeroConfig::GetFactionSummon(const std::string& faction) const {
    // A copy, so the changes below leave the configured summon as it is.
    SummonConfig summon = Summons.At("faction");
    summon.FallbackCost = summon.Cost;
    summon.Pool.ValidFactions = {faction};
    // Runs parallel to ValidFactions, so one faction needs exactly one weight.
    summon.Pool.OddsPerFaction = {1};
    // These would be drawn instead of the pool and so bypass the chosen faction.
    summon.RewardOdds.clear();
    summon.SummonsToUnlock = 0;
    return summon;
}

bool MetagameHeroConfig::TavernTokenConfig::IsValidSummonType(std::string_view summonType) const {
    return std::ranges::find(ValidSummonTypes, summonType) != ValidSummonTypes.end();
}

MetagameHeroConfig::TavernTokenPrize MetagameHeroConfig::TavernTokenConfig::GetTavernTokenPrize(
    std::int32_t tavernTokens) const {
    const auto next = std::ranges::find_if(
        TavernTokenPrizes, [&](const TavernTokenPrize& prize) { return prize.TokenAmount > tavernTokens; });
    return next == TavernTokenPrizes.end() ? TavernTokenPrize() : *next;
}

Currency MetagameHeroConfig::HeroSlotsConfig::GetCost(std::int64_t purchases) const {
    return {SlotsPriceProgression.Currency,
            std::min<std::int64_t>(SlotsPriceCap, SlotsPriceProgression.Amount * (purchases + 1))};
}

bool MetagameHeroConfig::HeroSlotsConfig::IsMoreForSale(std::int64_t boughtSlots) const {
    // The whole increment has to fit: with 5 slots a purchase and a cap of 100, a player with 95
    // may buy and one with 96 may not.
    return SlotsIncrement > 0 && (SlotsIncrementCap <= 0 || boughtSlots + SlotsIncrement <= SlotsIncrementCap);
}

}  // namespace metagame

// Instantiates the members of Configuration for this type here, where the type is complete.
template struct metagame::Configuration<metagame::MetagameHeroConfig>;
