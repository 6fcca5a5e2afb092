/*
 * Turns the heroes, enemies, props and stage settings of the metagame into the plain data that a
 * battle runs on. The constructor draws a seed and fills in what doesn't depend on the stage;
 * FromMetagame then adds the stage and the home side, and callers may chain visitors, dynamic
 * heroes or another title after it. These steps write into the one inherited match_, so a later
 * call replaces what an earlier one set, except for barrier points, which add up. Factions, skills
 * and attack shapes are looked up in the configurations, which the builder refers to but doesn't
 * own.
 */
#include "metagame/progression/match/metagame_match_builder.h"

#include <algorithm>

#include "analytics/app_info.h"
#include "base/base64.h"
#include "engine/device/random_bits.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/heroes/hero/factions.h"
#include "metagame/progression/match/attack_chain_config.h"
#include "metagame/progression/match/attack_pattern_config.h"
#include "metagame/progression/match/gameplay_buffs_config.h"
#include "metagame/progression/match/gameplay_config.h"
#include "metagame/progression/match/skill_config.h"

namespace metagame {

using battle::MatchType;

namespace {

// Random seeds run from 0 to 999,999. The constructor draws within this bound and IsPossibleSeed
// checks against it, so both must keep using the same number.
constexpr std::uint64_t PossibleSeeds = 1'000'000;

// The first stages go the same way every time.
bool HasFixedSeed(MatchType matchType, const MetagameStagesConfig::StageConfig& stage) {
    // The comparison is strict: a campaign stage with Id 7 still has the fixed seed, and one with
    // Id 8 is the first with a random one.
    constexpr std::int32_t firstRandomStage = 8;
    return (matchType == MatchType::Campaign || matchType == MatchType::Shooter) && stage.Id < firstRandomStage;
}

// Each text becomes a filled optional, since the battle's lists allow for missing entries while
// these lists have none.
template <class List>
battle::TextList ToTexts(const List& list) {
    return std::vector<std::optional<std::string>>(list.begin(), list.end());
}

// The modes between players ignore the stage. A shooter battle shows the bare stage number, and
// the rest show the stage's code.
std::string GetTitle(const MetagameStagesConfig::StageConfig& stage, MatchType matchType) {
    const bool isDuel =
        matchType == MatchType::PvpLegends || matchType == MatchType::PvpArena || matchType == MatchType::Friendly;
    if (isDuel) return "PvP";
    return battle::HasAny(matchType, MatchType::Shooter) ? std::to_string(stage.Stage) : stage.StageCode();
}

// A map without the stat counts as 0, so that the callers can add the result without a check.
std::int32_t GetBarrierHp(const base::OrderedMap<std::string, std::int32_t>& stats) {
    const std::int32_t* hp = stats.Find("barrier-hp");
    return hp ? *hp : 0;
}

// The part of an engine hash before the game's version.
const std::string& GetRulesHash() {
    // A bare base builder is enough to learn the hash, as no configuration or stage goes into it.
    // The match is built once, on the first call, and the text is kept for the life of the
    // program. EngineHash is read without a check, so the base builder has to fill it in.
    static const std::string hash = *battle::MatchBuilder().Build()->EngineHash;
    return hash;
}

}  // namespace

BattleConfigs BattleConfigs::Of(const MetagameConfigCache& configs) {
    // The values go in by position and must stay in the order in which the struct declares its
    // references. Nothing is copied here: the configurations have to outlive the result and any
    // builder made from it.
    return {configs.GameplayConfig(), configs.GameplayBuffsConfig(), configs.HeroConfig(),
            configs.SkillConfig(),    configs.AttackPatternConfig(), configs.AttackChainConfig()};
}

const std::string& MetagameMatchBuilder::Hash() {
    // The rules come first, then a hyphen, then the encoded version. IsSameEngine cuts at the
    // first hyphen, so the rules' part must not contain one itself.
    static const std::string hash = GetRulesHash() + "-" + base::ToBase64(analytics::AppInfo::Get().AppVersion);
    return hash;
}

bool MetagameMatchBuilder::IsSameEngine(std::string_view hash) {
    // Compares just the part before the first hyphen, so two versions of the game with the same
    // rules match: "abc-xyz" is judged by "abc". Without a hyphen, find gives npos and the whole
    // text is compared.
    return hash.substr(0, hash.find('-')) == GetRulesHash();
}

bool MetagameMatchBuilder::IsPossibleSeed(MatchType matchType, const StageConfig& stage, std::uint64_t seed) {
    // Must agree with how FromMetagame picks the seed. On a fixed stage 0 is the sole answer;
    // elsewhere 0 and 999,999 pass and 1,000,000 doesn't.
    return HasFixedSeed(matchType, stage) ? seed == 0 : seed < PossibleSeeds;
}

// The seed drawn here stays in force unless a later step sets another, as FromMetagame does for
// the first stages. configs_ copies the references and not the configurations behind them, because
// the converters need them again in later calls.
MetagameMatchBuilder::MetagameMatchBuilder(const BattleConfigs& configs) : configs_(configs) {
    // Drawn anew from the engine, whose numbers a test or a tour can make the same each time.
    WithSeed(engine::RandomBits() % PossibleSeeds);
    match_->Configs = CloneAndSanitize(configs.Gameplay.Values);
    match_->BuffsConfig = configs.Buffs;
    match_->HeroFactions = ToTexts(Factions::CommonFactionList);
    match_->HeroClasses = ToTexts(Heroes::Classes);
    match_->HeroTypes = ToTexts(Heroes::Types);
}

// Sets up the stage and the home side but no visiting heroes; a battle of two teams needs
// WithVisitorHeroes as well. Call it once per builder, since the two barrier steps add to what is
// there and a second call would count the points twice.
MetagameMatchBuilder& MetagameMatchBuilder::FromMetagame(MatchType matchType, std::int32_t matchIndex,
                                                         const StageConfig& stage, const std::vector<Enemy>& enemies,
                                                         const std::vector<PropConfig>& props, const MatchTeam& home,
                                                         std::string homePlayerId) {
    WithStageConfig(stage, matchType, enemies, props);
    WithHomeHeroes(home.Heroes, home.Club, home.Power);
    WithHomePortraitProgressionStatMap(home.PortraitStatMap);
    WithVisitorPortraitProgressionStatMap(stage.VisitorPortraitStatMap);
    // Replaces the seed from the constructor, and also one that a caller has set before this call.
    // A seed that must hold on such a stage has to be set afterwards.
    if (HasFixedSeed(matchType, stage)) WithSeed(0);
    WithMatchType(matchType);
    WithMatchIndex(matchIndex);
    WithPlayerInputEnabled(true);
    // In the gauntlet the next wave waits until a buff is chosen.
    WithBuffsInputEnabled(matchType == MatchType::Gauntlet);
    WithContinuousWavesEnabled(matchType != MatchType::Gauntlet);
    WithPlayerIds(std::move(homePlayerId));
    return *this;
}

// Each list is made anew with emplace, so a second call replaces the first one's entries instead
// of adding to them. A stage without waves or props leaves a list that is present but empty, not a
// missing one.
MetagameMatchBuilder& MetagameMatchBuilder::WithStageConfig(const StageConfig& stage, MatchType matchType,
                                                            const std::vector<Enemy>& enemies,
                                                            const std::vector<PropConfig>& props) {
    match_->SceneId = stage.SceneId;
    match_->InitialEnergy = stage.InitialEnergy;
    match_->MatchDurationSeconds = stage.MatchDurationSeconds;
    // A default that WithTitle can replace, provided it is called after this.
    match_->MatchTitle = GetTitle(stage, matchType);
    auto& buffs = match_->BuffInputsData.emplace();
    for (const BuffInfo& buff : stage.BuffInfos) buffs.emplace_back(buff.Index, buff.TargetKey);
    auto& waves = match_->Waves.emplace();
    for (const WaveConfig& wave : stage.Waves) {
        // Filled by position, tier before level. Where neighbouring fields have like types, a swap
        // would compile without a word, so compare with the battle's struct when you change either
        // side.
        waves.push_back({wave.Slot, wave.Wave, wave.InitialDelay, wave.SpawnDelay, wave.HomeTier, wave.HomeLevel,
                         wave.VisitorTier, wave.VisitorLevel, wave.Quantity, wave.EnemyId});
    }
    auto& matchEnemies = match_->Enemies.emplace();
    for (const Enemy& enemy : enemies) matchEnemies.push_back(ToMatchEnemy(enemy));
    auto& dynamicEnemies = match_->DynamicEnemies.emplace();
    for (const WaveDynamicEnemyConfig& enemy : stage.DynamicEnemies) {
        // Here the level comes before the tier, the other way round than in the waves above.
        dynamicEnemies.push_back({enemy.OriginEnemyId, enemy.OriginLevel, enemy.OriginTier, enemy.DynamicEnemyId,
                                  enemy.DynamicLevel, enemy.DynamicTier, enemy.Quantity, enemy.Ability});
    }
    auto& matchProps = match_->Props.emplace();
    for (const PropConfig& prop : props) {
        matchProps.push_back({prop.PropId, prop.AssetKey, prop.Type, prop.Hp, prop.Speed, prop.DamagePercent,
                              prop.Radius, prop.IsInvincible, prop.PrizeType, prop.PrizeKey, prop.PrizeValue});
    }
    auto& spawns = match_->HeroTargetSpawns.emplace();
    for (const HeroTargetSpawnConfig& spawn : stage.HeroTargetSpawns) {
        // The position is split into its two coordinates, X first.
        spawns.push_back({spawn.TargetKey(), spawn.SpawnDelay(), spawn.SpawnPos().X, spawn.SpawnPos().Y});
    }
    return *this;
}

MetagameMatchBuilder& MetagameMatchBuilder::WithHomeHeroes(const HeroList& heroes, const Club& club,
                                                           std::int32_t power) {
    match_->HomeHeroes = ToMatchHeroes(heroes);
    match_->HomeClub = {club.Name, club.BadgeId};
    match_->HomePower = power;
    return *this;
}

// Also sets IsVisitorsEnabled, which the home side has no counterpart for. It is set even when the
// list of heroes is empty.
MetagameMatchBuilder& MetagameMatchBuilder::WithVisitorHeroes(const HeroList& heroes, const Club& club,
                                                              std::int32_t power) {
    match_->VisitorHeroes = ToMatchHeroes(heroes);
    match_->VisitorClub = {club.Name, club.BadgeId};
    match_->VisitorPower = power;
    match_->IsVisitorsEnabled = true;
    return *this;
}

MetagameMatchBuilder& MetagameMatchBuilder::WithDynamicHeroes(const HeroList& heroes) {
    match_->DynamicHeroes = ToMatchHeroes(heroes);
    return *this;
}

MetagameMatchBuilder& MetagameMatchBuilder::WithTitle(std::string title) {
    match_->MatchTitle = std::move(title);
    return *this;
}

MetagameMatchBuilder& MetagameMatchBuilder::WithHomePortraitProgressionStatMap(
    const base::OrderedMap<std::string, std::int32_t>& stats) {
    // Adds instead of replacing, so that several sources can contribute: maps with 100 and 50
    // raise the barrier by 150, and one without the stat changes nothing.
    match_->HomeUnionBarrierHP += GetBarrierHp(stats);
    return *this;
}

MetagameMatchBuilder& MetagameMatchBuilder::WithVisitorPortraitProgressionStatMap(
    const base::OrderedMap<std::string, std::int32_t>& stats) {
    match_->VisitorUnionBarrierHP += GetBarrierHp(stats);
    return *this;
}

// The faction goes in both as text and as the index that the hero configuration gives for it. The
// initializers must follow the order in which MatchEnemy declares its fields, or it won't compile.
battle::MatchEnemy MetagameMatchBuilder::ToMatchEnemy(const Enemy& enemy) const {
    battle::MatchEnemy matchEnemy{.EnemyKey = enemy.Id(),
                                  .AssetKey = enemy.AssetKey(),
                                  .Level = enemy.Level(),
                                  .TierNum = static_cast<int>(enemy.Tier()),
                                  .IsBoss = enemy.IsBoss(),
                                  .IsRanged = enemy.IsRanged(),
                                  .IsCollidable = enemy.IsCollidable(),
                                  .Faction = enemy.Faction(),
                                  .FactionIndex = configs_.Heroes.GetFactionFromString(enemy.Faction()),
                                  .Path = enemy.Path(),
                                  .Stats = enemy.Attributes().Stats,
                                  .Abilities = {},
                                  .EffectResist = {},
                                  .DiceRollFactor = enemy.Attributes().DiceRollFactor,
                                  .DiceRollAttemptFactor = enemy.Attributes().DiceRollAttemptFactor};
    // Both maps are created even for an enemy with no abilities or resistances, so they are
    // present but empty. The entries are copied one by one.
    auto& abilities = matchEnemy.Abilities.emplace();
    for (const auto& [ability, value] : enemy.Metadata().Abilities) abilities[ability] = value;
    auto& resistances = matchEnemy.EffectResist.emplace();
    for (const auto& [effect, value] : enemy.Metadata().EffectResist) resistances[effect] = value;
    return matchEnemy;
}

// Keeps the places of the deck: a hero, an empty place and another hero give three entries, with
// the middle one left as it was made. Dropping empty places would move the later heroes forward.
battle::MatchDeck MetagameMatchBuilder::ToMatchHeroes(const HeroList& heroes) const {
    battle::MatchDeck deck;
    for (const HeroPtr& hero : heroes) {
        auto& place = deck.emplace_back();
        // One that the configuration lacks has nothing to fight with.
        if (hero && configs_.Heroes.FindHero(hero->HeroKey())) place = ToMatchHero(*hero);
    }
    return deck;
}

// Copies the hero's values as they are now, so later upgrades don't reach a match that is already
// put together. ToMatchHeroes calls this just for heroes that the configuration knows.
battle::MatchHero MetagameMatchBuilder::ToMatchHero(const Hero& hero) const {
    const HeroAttributes& attributes = hero.Attributes();
    const HeroMetadata& metadata = hero.Metadata();
    battle::MatchHero matchHero{.Class = hero.Class(),
                                .HeroKey = hero.HeroKey(),
                                .AssetKey = hero.AssetKey(),
                                .Level = hero.Level(),
                                .TierNum = hero.TierNum(),
                                .IsResonated = hero.IsResonated(),
                                .HeroType = hero.HeroType(),
                                .Role1 = hero.Role1(),
                                .Role2 = hero.Role2(),
                                .Target = hero.Target(),
                                .PowerATK = attributes.PowerATK(),
                                .PowerDEF = attributes.PowerDEF(),
                                .Faction = hero.Faction(),
                                .FactionIndex = configs_.Heroes.GetFactionFromString(hero.Faction()),
                                .FactionAffinity = configs_.Heroes.GetFactionAffinity(hero.Faction()),
                                .AtkTeamBonus = attributes.AtkTeamBonus,
                                .DefTeamBonus = attributes.DefTeamBonus,
                                .InitialStamina = hero.InitialStamina(),
                                .InitialEnergy = hero.InitialEnergy(),
                                .Stats = std::vector<int>(attributes.Stats.begin(), attributes.Stats.end()),
                                .FlatStats = std::vector<int>(attributes.FlatStats.begin(), attributes.FlatStats.end()),
                                .DiceRollFactor = attributes.DiceRollFactor,
                                .DiceRollAttemptFactor = attributes.DiceRollAttemptFactor,
                                .Skills = GetSkills(hero),
                                .AttackPattern = {},
                                .AttackChain = configs_.AttackChains.GetAttackBlockData(metadata.AttackChainId),
                                .AutoAttackChain = metadata.AutoAttackChain,
                                .UltimateChain = metadata.UltimateChain};
    // Filled after the rest because the tiles have to be turned from the metagame's vectors into
    // the battle's own type.
    auto& pattern = matchHero.AttackPattern.emplace();
    for (const IntVec2& tile : configs_.AttackPatterns.GetAttackPattern(metadata.AttackPatternId)) {
        pattern.emplace_back(tile.X, tile.Y);
    }
    return matchHero;
}

std::vector<battle::SkillData> MetagameMatchBuilder::GetSkills(const Hero& hero) const {
    std::vector<MetagameSkill> unlocked;
    std::ranges::copy_if(hero.Attributes().Skills, std::back_inserter(unlocked), &MetagameSkill::IsUnlocked);
    // Orders the skills by the level at which they unlock, lowest first. Equal levels keep the
    // hero's own order, which is why the sort is stable: levels 20, 1, 20 become 1, 20, 20 with
    // the two twenties as they stood. The order thus comes out the same for the same hero.
    std::ranges::stable_sort(unlocked, {}, [&](const MetagameSkill& skill) {
        return configs_.Heroes.GetSkillUnlockLevel(static_cast<std::size_t>(skill.Slot), skill.Level, hero.Rarity());
    });
    std::vector<battle::SkillData> skills;
    for (const MetagameSkill& skill : unlocked) {
        // A skill that the configuration lacks at this level is left out, so the result can be
        // shorter than the list of unlocked ones.
        if (const battle::SkillData* data = configs_.Skills.GetSkill(skill.Id, skill.Level)) skills.push_back(*data);
    }
    return skills;
}

}  // namespace metagame
