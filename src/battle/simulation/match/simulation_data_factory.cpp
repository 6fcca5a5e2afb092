/*
 * Converts a Match into the SimulationData that a battle runs on, checking it along the way. The
 * Converter first copies the match into a Source, which the result keeps, because texts and
 * faction bonuses are handed on as views into it. Its Read methods then fill one SimulationData
 * section by section, and later ones use what earlier ones left there or in factionsCount_. An
 * EntryPath goes down with the checks to the value at hand, so that a failure names the entry. The
 * first failure ends the conversion, and no partial result comes back.
 */
#include "battle/simulation/match/simulation_data_factory.h"

#include <algorithm>
#include <array>
#include <deque>
#include <set>
#include <span>

#include "base/parse_number.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/game_input.h"
#include "battle/simulation/data/attack_chain.h"
#include "battle/simulation/data/attack_size.h"
#include "battle/simulation/data/enemy_data.h"
#include "battle/simulation/data/hero_data.h"
#include "battle/simulation/data/simulation_data.h"
#include "battle/simulation/match/entry_path.h"
#include "battle/simulation/match/match.h"

namespace battle {

namespace {

/// Far above every real battle; a match beyond these would only keep the machine busy.
constexpr int MaxDurationSeconds = 36000;
constexpr int MaxHeroes = 100;
// Limits Multicast and Recast one by one; what a whole chain makes of them is bounded in
// ReadChain.
constexpr int MaxProjectilesPerStep = 100;
constexpr int MaxEnemiesPerSpawnAbility = 512;
/// Leaves room for its heroes' hit points and for healing beyond the maximum.
constexpr int MaxBarrierHp = 500000000;
// Compared with the sum of the quantities over all waves; a line's visitors aren't counted on top.
constexpr int64_t MaxEnemies = 1000000;
constexpr int64_t MaxBuffs = 10000;
/// Hundredths of a field unit; the field is 5 units wide.
constexpr int64_t MaxRadius = 10000;

// The view points into the given text and is valid no longer than it. Absent and empty texts look
// the same afterwards.
std::string_view View(const std::optional<std::string>& text) {
    return text ? *text : std::string_view();
}

/// The elements of a list that may be absent.
template <class T>
std::span<const T> Elements(const std::optional<std::vector<T>>& list) {
    return list ? std::span<const T>(*list) : std::span<const T>();
}

// For lists that have to be there, where Elements would take an absent one as empty. The count is
// a minimum: a longer list passes, and 0 asks only that the list exists.
template <class T>
const std::vector<T>& Required(const std::optional<std::vector<T>>& list, std::size_t count, const EntryPath& path) {
    if (!list) path.Fail("is missing");
    if (list->size() < count) path.Fail("needs " + std::to_string(count) + " values");
    return *list;
}

/// Runs a conversion and names the entry when it fails.
template <class Conversion>
auto At(const EntryPath& path, Conversion&& convert) {
    // Only std::invalid_argument gets the path added. An InvalidMatchError is a std::runtime_error
    // and goes through unchanged, with the message it already has.
    try {
        return convert();
    } catch (const std::invalid_argument& error) {
        path.Fail(error.what());
    }
}

template <base::NamedEnum T>
T ReadEnum(const std::optional<std::string>& text, const EntryPath& path) {
    return At(path, [&] { return ToEnum<T>(View(text)); });
}

Fix64 ReadDecimal(const std::optional<std::string>& text, const EntryPath& path) {
    return At(path, [&] { return Fix64::Parse(View(text)); });
}

/// A whole number that a Fix64 can hold.
Fix64 ReadWhole(int64_t value, const EntryPath& path) {
    // Checked on the 64-bit value, before the conversion: 2147483647 passes, 2147483648 fails.
    if (!std::in_range<int32_t>(value)) path.Fail(std::to_string(value) + " is too large");
    return value;
}

int CheckMost(int value, int highest, const EntryPath& path) {
    if (value > highest) path.Fail(std::to_string(value) + " is more than " + std::to_string(highest));
    return value;
}

std::vector<std::string> ReadNames(const TextList& names) {
    std::vector<std::string> result;
    // An absent name stays in the list as an empty text, so the positions of the others don't
    // shift.
    for (const auto& name : Elements(names)) result.emplace_back(View(name));
    return result;
}

/// What the records of a battle refer to, and so has to live as long as they do.
struct Source {
    battle::Match Match;
    // Growing a deque at its end leaves the elements where they are, so references to earlier
    // bonuses stay valid while more heroes are read.
    std::deque<std::vector<Fix64>> FactionBonuses;
};

// Good for one conversion: the lists in data_ and the bonuses in source_ only grow, so a second
// Convert would add everything again.
class Converter {
public:
    Converter(const Match& match, SimulationDataFactory::UnknownEnemies unknownEnemies)
        : source_(std::make_shared<Source>(Source{match, {}})),
          match_(source_->Match),
          unknownEnemies_(unknownEnemies),
          data_(std::make_shared<SimulationData>()) {}

    // The order matters. The simulation type comes before heroes and barriers, which ask
    // IsShooter. Heroes come before enemies, because ReadEnemy needs factionsCount_; enemies
    // before portals, because FindEnemy searches EnemiesData; buffs before inputs, because
    // ReadInputs corrects the list of initial buffs that ReadBuffs fills.
    std::shared_ptr<SimulationData> Convert() {
        // Makes the result a co-owner of the copied match, which outlives the Converter this way.
        data_->Source = source_;
        data_->Seed = match_.Seed;
        data_->SimulationType = ReadSimulationType();
        data_->MatchDuration =
            CheckMost(match_.MatchDurationSeconds, MaxDurationSeconds, root_ / "MatchDurationSeconds");
        data_->IsBuffsInputEnabled = match_.IsBuffsInputEnabled;
        data_->IsContinuousWavesEnabled = match_.IsContinuousWavesEnabled;
        data_->IsVisitorsEnabled = match_.IsVisitorsEnabled;
        ReadConfigs();
        ReadBuffs();
        ReadHeroes();
        ReadEnemies();
        ReadPortals();
        ReadProps();
        ReadTargetSpawns();
        ReadBarriers();
        ReadInputs();
        return data_;
    }

private:
    /// A replay follows the rules of the battle it replays.
    SimulationType ReadSimulationType() const {
        switch (match_.MatchType & ~MatchType::Replay) {
            case MatchType::PvpArena:
            case MatchType::PvpLegends:
                return SimulationType::Pvp;
            case MatchType::Shooter:
                return SimulationType::Shooter;
            default:
                return SimulationType::Standard;
        }
    }
    bool IsShooter() const { return data_->SimulationType == SimulationType::Shooter; }

    void ReadConfigs() {
        std::array<Fix64, GameConfigCollection::Count> values;
        const EntryPath configs = root_ / "Configs";
        // Begins at 1, so nothing is looked up for the value 0. All the others have to be in the
        // match.
        for (int i = 1; i < GameConfigCollection::Count; ++i) {
            const std::string name = ToText(static_cast<GameConfig>(i));
            const EntryPath path = configs / name;
            const auto* value = match_.Configs ? match_.Configs->Find(name) : nullptr;
            if (!value) path.Fail("is missing");
            values[static_cast<std::size_t>(i)] = ReadDecimal(*value, path);
        }
        data_->Configs = GameConfigCollection(values);
    }

    void ReadBuffs() {
        BuffCollectionData& collection = data_->BuffCollectionData;
        collection.HeroFactions = ReadNames(match_.HeroFactions);
        collection.HeroClasses = ReadNames(match_.HeroClasses);
        collection.HeroTypes = ReadNames(match_.HeroTypes);
        for (const auto& [index, targetKey] : Elements(match_.BuffInputsData)) {
            collection.InitialBuffInputs.emplace_back(index, View(targetKey));
        }
        // Comes after the names and the initial buffs, which are taken over even when there is no
        // config to make buffs from.
        if (!match_.BuffsConfig) return;

        const MatchBuffsConfig& config = *match_.BuffsConfig;
        const EntryPath root = root_ / "BuffsConfig";
        const EntryPath effects = root / "Effects";
        const EntryPath targets = root / "Targets";
        const EntryPath rarities = root / "Rarities";
        // The last parameter carries no value; it only lets the call pick T. Each entry adds
        // exactly one type, so types.size() is the index of the entry being read, and the results
        // line up with the config lists.
        const auto readTypes = []<class T, class Entry>(std::span<const Entry> entries, const EntryPath& path, T) {
            std::vector<T> types;
            for (const Entry& entry : entries) {
                const EntryPath element = path[types.size()];
                types.push_back(ReadEnum<T>(entry.Type, element / "Type"));
            }
            return types;
        };
        const auto effectTypes = readTypes(Elements(config.Effects), effects, BuffEffectType());
        const auto targetTypes = readTypes(Elements(config.Targets), targets, BuffTargetType());
        const auto rarityTypes = readTypes(Elements(config.Rarities), rarities, BuffRarityType());

        // The nesting decides the numbering: rarities vary fastest, then targets, then effects.
        // With two effects, one target that suits both, and rarities with a Distribution of 3 and
        // 1, the first effect gets the indexes 0 to 3 and the second 4 to 7. Another order of the
        // loops would give the same buffs other indexes.
        for (std::size_t e = 0; e < effectTypes.size(); ++e) {
            for (std::size_t t = 0; t < targetTypes.size(); ++t) {
                if (!IsValidTarget(effectTypes[e], targetTypes[t])) continue;
                for (std::size_t r = 0; r < rarityTypes.size(); ++r) {
                    const MatchBuffsConfig::Rarity& rarity = (*config.Rarities)[r];
                    // Checked in 64 bits and before the copies are made: with 9999 buffs there, a
                    // Distribution of 1 passes and 2 fails. Zero or less adds none.
                    if (static_cast<int64_t>(collection.Buffs.size()) + rarity.Distribution > MaxBuffs) {
                        rarities[r].Fail("makes too many buffs");
                    }
                    BuffData buff;
                    buff.EffectType = effectTypes[e];
                    buff.TargetType = targetTypes[t];
                    buff.RarityType = rarityTypes[r];
                    // Starting with Fix64(1) makes each step Fix64 arithmetic from the left, and
                    // the division comes last. BaseValue 50 with multipliers of 20 and 150 gives
                    // 150000 / 1000 = 150.
                    buff.BaseValue = Fix64(1) * (*config.Effects)[e].BaseValue * (*config.Targets)[t].Multiplier *
                                     rarity.Multiplier / 1000;
                    for (int i = 0; i < rarity.Distribution; ++i) {
                        buff.Index = static_cast<int>(collection.Buffs.size());
                        collection.Buffs.push_back(buff);
                    }
                }
            }
        }
    }

    void ReadHeroes() {
        const auto home = Elements(match_.HomeHeroes);
        // Left empty when visitors don't take part, so they are neither counted nor read below.
        const auto visitors =
            match_.IsVisitorsEnabled ? Elements(match_.VisitorHeroes) : std::span<const std::optional<MatchHero>>();
        const auto dynamic = Elements(match_.DynamicHeroes);
        const EntryPath homePath = root_ / "HomeHeroes";
        const EntryPath visitorPath = root_ / "VisitorHeroes";
        const EntryPath dynamicPath = root_ / "DynamicHeroes";
        // Visitor positions continue after the home list, and ReadHero tells the teams apart by
        // position. With five home slots visitor slot 2 gets position 7; with four, visitor slot 0
        // would get position 4 and play for the home team.
        if (match_.IsVisitorsEnabled && home.size() != Constants::GetHeroSlots().size()) {
            homePath.Fail("needs five slots when visitors take part");
        }
        if (home.size() + visitors.size() > MaxHeroes) homePath.Fail("has too many heroes");
        if (dynamic.size() > MaxHeroes) dynamicPath.Fail("has too many heroes");

        // A pass of its own over all decks, since ReadFactionBonus pads each hero's list to the
        // longest one and has to know it from the first hero on.
        for (const auto deck : {home, visitors, dynamic}) {
            for (const auto& hero : deck) {
                if (hero) factionsCount_ = std::max(factionsCount_, Elements(hero->FactionAffinity).size());
            }
        }
        for (std::size_t i = 0; i < home.size() + visitors.size(); ++i) {
            const bool isHome = i < home.size();
            const std::size_t slot = isHome ? i : i - home.size();
            const auto& hero = isHome ? home[slot] : visitors[slot];
            // An empty slot still uses up its position, so the heroes after it keep their places.
            if (!hero) continue;
            const EntryPath path = isHome ? homePath[slot] : visitorPath[slot];
            data_->HeroesData.push_back(ReadHero(*hero, path, i, true));
        }
        for (std::size_t i = 0; i < dynamic.size(); ++i) {
            if (dynamic[i]) data_->DynamicHeroesData.push_back(ReadHero(*dynamic[i], dynamicPath[i], 0, false));
        }
    }

    /// Heroes that join later have no place in the formation and no bonus from it.
    std::shared_ptr<HeroData> ReadHero(const MatchHero& hero, const EntryPath& path, std::size_t position,
                                       bool isInFormation) {
        constexpr auto Slots = Constants::GetHeroSlots();
        auto data = std::make_shared<HeroData>();
        data->HeroKey = View(hero.HeroKey);
        data->AssetKey = View(hero.AssetKey);
        // Position 7 gives 7 % 5 = 2, the third slot, and as it isn't below 5, the visitor team.
        data->SlotIndex = static_cast<int>(position % Slots.size());
        data->Role = View(hero.Role1);
        data->Class = View(hero.Class);
        data->Type = View(hero.HeroType);
        data->Faction = View(hero.Faction);
        data->FactionIndex = hero.FactionIndex;
        data->FactionBonus = ReadFactionBonus(hero, path / "FactionAffinity");
        data->Team = position < Slots.size() ? Team::Home : Team::Visitor;
        data->HeroSkills = Elements(hero.Skills);
        data->Stats = ReadHeroStats(hero, path, isInFormation);
        data->InitialEnergy = match_.InitialEnergy;
        // Has to come before ReadPattern, which places the ranges at InitialPosition. Shooter
        // heroes and those that join later keep the default.
        if (isInFormation && !IsShooter()) data->InitialPosition = Slots[position % Slots.size()];
        ReadPattern(hero, path / "AttackPattern", *data);

        const EntryPath blocksPath = path / "AttackChain";
        auto blocks = std::make_shared<std::vector<AttackBlockData>>();
        for (const HeroAttackBlockModel& block : Required(hero.AttackChain, 0, blocksPath)) {
            blocks->push_back(ReadBlock(block, blocksPath[blocks->size()]));
        }
        data->AutoAttackChain = ReadChain(hero.AutoAttackChain, blocks, path / "AutoAttackChain");
        data->UltimateChain = ReadChain(hero.UltimateChain, blocks, path / "UltimateChain");
        return data;
    }

    /// One entry more than there are factions: the neutral one of enemies that belong to none of them.
    std::span<const Fix64> ReadFactionBonus(const MatchHero& hero, const EntryPath& path) {
        std::vector<Fix64> bonus;
        for (const int percent : Required(hero.FactionAffinity, 0, path)) bonus.push_back(Fix64(percent) / 100);
        // Only lengthens, because factionsCount_ is the longest list of all heroes read. With
        // three factions, a hero that lists two gets two factors and then 1 twice, the last one at
        // the neutral index that ReadEnemy gives out.
        bonus.resize(factionsCount_ + 1, Fix64::One);
        return source_->FactionBonuses.emplace_back(std::move(bonus));
    }

    static std::shared_ptr<HeroStats> ReadHeroStats(const MatchHero& hero, const EntryPath& path, bool isInFormation) {
        // The order is fixed three times over: it indexes Stats and FlatStats, and the values
        // below are listed in it.
        enum Attribute { Hp, Damage, AttackCooldown, AttackSpeed, CritChance, CritMultiplier, EnergyRecover, Radius };
        const EntryPath statsPath = path / "Stats";
        const std::vector<int>& stats = Required(hero.Stats, HeroStats::ValuesCount, statsPath);
        const std::vector<int>& flat = Required(hero.FlatStats, HeroStats::ValuesCount, path / "FlatStats");
        // These two are divided by below, Radius in the flat part of the damage.
        for (const Attribute divisor : {AttackCooldown, Radius}) {
            if (stats[divisor] == 0) statsPath[divisor].Fail("must not be 0");
        }
        const auto base = [&stats](Attribute attribute) { return Fix64(stats[attribute]); };
        const auto extra = [&flat](Attribute attribute) { return Fix64(flat[attribute]); };
        // Used as a percentage: with DiceRollFactor 110 and an attempt factor of 1, Hp 2000 and a
        // flat 50 give 2000 * 110 / 100 + 50 = 2250.
        const Fix64 dice = Fix64(hero.DiceRollFactor) * Fix64::FromFloat(hero.DiceRollAttemptFactor);
        // A 32-bit product, also when it doesn't fit.
        const auto flatDamage =
            static_cast<int32_t>(static_cast<uint32_t>(flat[Damage]) * static_cast<uint32_t>(stats[AttackCooldown]));

        // The cooldown is inverted: 500 gives 1000 / 500 = 2, plus the flat value. Flat damage is
        // scaled by cooldown and radius: 50 with AttackCooldown 2000 and Radius 100 adds 100000 /
        // 100 / 1000 = 1.
        std::array<Fix64, HeroStats::ValuesCount> values = {
            base(Hp) * dice / 100 + extra(Hp),
            base(Damage) * dice / 100 + Fix64(flatDamage) / base(Radius) / 1000,
            Fix64(1000) / base(AttackCooldown) + extra(AttackCooldown),
            base(AttackSpeed) / 1000 + extra(AttackSpeed),
            base(CritChance) / 100 + extra(CritChance),
            base(CritMultiplier) / 100 + extra(CritMultiplier),
            base(EnergyRecover) / 1000 + extra(EnergyRecover),
            base(Radius) / 100 + extra(Radius),
        };
        if (isInFormation) {
            // Works on the sum, flat part included: 2250 with a DefTeamBonus of 10 becomes about
            // 2475.
            values[Hp] *= Fix64(1) + Fix64(hero.DefTeamBonus) / 100;
            values[Damage] *= Fix64(1) + Fix64(hero.AtkTeamBonus) / 100;
        }
        return std::make_shared<HeroStats>(values);
    }

    static void ReadPattern(const MatchHero& hero, const EntryPath& path, HeroData& data) {
        BitmaskBig full(TileUtils::TileMaxValue);
        BitmaskBig half(TileUtils::TileMaxValue);
        // Tiles outside the grid can't be reached anyway.
        const auto add = [](BitmaskBig& tiles, int x, int y) {
            const int tile = TileUtils::CoordToTile(x, y);
            if (tile >= 0 && tile < TileUtils::TileMaxValue) tiles.AddBit(tile);
        };
        for (const auto& [x, y] : Required(hero.AttackPattern, 0, path)) {
            add(full, x, y);
            // Halves y and rounds up: 5 becomes 3, 4 becomes 2, 1 stays 1. In 64 bits the sum
            // can't overflow, even at the largest int.
            add(half, x, static_cast<int>((int64_t{y} + 1) / 2));
        }
        data.Range = std::make_shared<TileRange>(data.InitialPosition, std::move(full));
        data.HalfRange = std::make_shared<TileRange>(data.InitialPosition, std::move(half));
    }

    static std::shared_ptr<AttackChain> ReadChain(const std::optional<std::vector<int>>& steps,
                                                  const std::shared_ptr<const std::vector<AttackBlockData>>& blocks,
                                                  const EntryPath& path) {
        const std::vector<int>& ids = Required(steps, 0, path);
        if (ids.size() > AttackChain::MaxSteps) path.Fail("has too many steps");
        // Has to come before CountBearableSteps and the chain, which both get the ids together
        // with the blocks they index. The sign is tested first, as a negative id would turn into a
        // huge std::size_t.
        for (std::size_t i = 0; i < ids.size(); ++i) {
            if (ids[i] < 0 || static_cast<std::size_t>(ids[i]) >= blocks->size()) {
                path[i].Fail("names no block of the attack chain");
            }
        }
        if (CountBearableSteps(ids, *blocks) < ids.size()) path.Fail("makes too many projectiles");
        return std::make_shared<AttackChain>(ids, blocks);
    }

    static AttackBlockData ReadBlock(const HeroAttackBlockModel& model, const EntryPath& path) {
        // An absent number is 0 unless the call says otherwise: the multipliers become 0,
        // ProjectileSpeed becomes 1.
        const auto number = [](const std::optional<float>& value, Fix64 absent = 0) {
            return value ? Fix64::FromFloat(*value) : absent;
        };
        AttackBlockData block;
        block.Duration = number(model.Duration);
        block.Delay = number(model.Delay);
        block.ProjectileSpeed = number(model.ProjectileSpeed, 1);
        block.MultiCast = CheckMost(model.Multicast.value_or(1), MaxProjectilesPerStep, path / "Multicast");
        block.ReCast = CheckMost(model.Recast.value_or(1), MaxProjectilesPerStep, path / "Recast");
        block.DisplacementType = ReadEnum<AttackDisplacementType>(model.DisplacementType, path / "DisplacementType");
        block.Penetration = model.Penetration.value_or(1);
        block.PenetrationDecayMult = number(model.PenetrationDecayMult);
        block.HpMult = number(model.HpMult);
        block.DamageMult = number(model.DamageMult);
        block.CritChanceMult = number(model.CritChanceMult);
        block.CritMultiplierMult = number(model.CritMultiplierMult);
        block.Shape = ReadEnum<AttackShapeType>(model.Shape, path / "Shape");
        block.ShapeValue = number(model.ShapeValue);
        block.OriginType = ReadEnum<AttackOriginType>(model.OriginType, path / "OriginType");
        // A name that ToEnum knows can still lie outside this stretch. The test relies on the
        // order of the enumerators, from Hero to PreviousHit.
        if (block.OriginType < AttackOriginType::Hero || block.OriginType > AttackOriginType::PreviousHit) {
            (path / "OriginType").Fail("must name where the attack starts");
        }
        block.TargetType = ReadEnum<AttackTargetType>(model.TargetType, path / "TargetType");
        block.RangeType = ReadEnum<AttackRangeType>(model.RangeType, path / "RangeType");
        block.MovementType = ReadEnum<AttackMovementType>(model.MovementType, path / "MovementType");
        block.CollisionType = ReadEnum<AttackCollisionType>(model.CollisionType, path / "CollisionType");
        block.CustomBehaviourType =
            ReadEnum<AttackCustomBehaviourType>(model.CustomBehaviourType, path / "CustomBehaviourType");
        block.FeedbackKey = View(model.FeedbackKey);
        block.EndTrigger = ReadEndTrigger(View(model.EndTrigger), path / "EndTrigger");
        block.NextTrigger = ReadEnum<AttackNextTriggerType>(model.NextTrigger, path / "NextTrigger");

        const auto& effects = Required(model.Effects, 0, path / "Effects");
        const EntryPath effectsPath = path / "Effects";
        // The four lists are columns of one table: index i in each belongs to effect i. The number
        // of effects decides how long the others must be; without effects they aren't looked at
        // and may be absent.
        const auto column = [&](const TextList& texts, const EntryPath& listPath, std::size_t index) {
            return ReadDecimal(Required(texts, effects.size(), listPath)[index], listPath[index]);
        };
        for (std::size_t i = 0; i < effects.size(); ++i) {
            block.Effects.push_back({ReadEnum<AttackEffectType>(effects[i], effectsPath[i]),
                                     column(model.EffectsChance, path / "EffectsChance", i),
                                     column(model.EffectsDuration, path / "EffectsDuration", i),
                                     column(model.EffectsValue, path / "EffectsValue", i)});
        }
        return block;
    }

    // Combines the names by |, starting from None, which is also the result for an absent text.
    // Blank and comma both separate, and the empty name between a comma and a blank after it goes
    // to ToEnum like the others.
    static AttackEndTriggerType ReadEndTrigger(std::string_view names, const EntryPath& path) {
        auto triggers = AttackEndTriggerType::None;
        while (!names.empty()) {
            const std::size_t end = names.find_first_of(" ,");
            const std::string_view name = names.substr(0, end);
            triggers = triggers | At(path, [name] { return ToEnum<AttackEndTriggerType>(name); });
            // npos + 1 wraps to 0, so without the test the last name would be read over and over.
            names = end == std::string_view::npos ? std::string_view() : names.substr(end + 1);
        }
        return triggers;
    }

    void ReadEnemies() {
        const auto enemies = Elements(match_.Enemies);
        const EntryPath list = root_ / "Enemies";
        for (std::size_t i = 0; i < enemies.size(); ++i) {
            data_->EnemiesData.push_back(ReadEnemy(enemies[i], list[i]));
        }
        // Only now, because abilities name other enemies.
        for (std::size_t i = 0; i < enemies.size(); ++i) {
            data_->EnemiesData[i]->Abilities = ReadAbilities(enemies[i], *data_->EnemiesData[i], list[i]);
        }
    }

    std::shared_ptr<EnemyData> ReadEnemy(const MatchEnemy& enemy, const EntryPath& path) const {
        // The order of the Stats list; Count is the length it must have at least.
        enum Attribute { Radius, Scale, Hp, Damage, AtkCooldown, Speed, Range, Count };
        const EntryPath statsPath = path / "Stats";
        const std::vector<int64_t>& stats = Required(enemy.Stats, Count, statsPath);
        const auto number = [&](Attribute attribute) { return ReadWhole(stats[attribute], statsPath[attribute]); };

        auto data = std::make_shared<EnemyData>();
        data->Id = View(enemy.EnemyKey);
        data->AssetKey = View(enemy.AssetKey);
        data->Name = "Name";
        data->Level = enemy.Level;
        data->Tier = enemy.TierNum;
        data->IsBoss = enemy.IsBoss;
        data->IsRanged = enemy.IsRanged;
        data->IsCollidable = enemy.IsCollidable;
        data->Faction = View(enemy.Faction);
        const bool hasFaction =
            enemy.FactionIndex >= 0 && static_cast<std::size_t>(enemy.FactionIndex) < factionsCount_;
        // Anything outside the known factions gets the index one past them, where each hero's
        // bonus list has its neutral 1. With three factions, -1 and 7 both become 3.
        data->FactionIndex = hasFaction ? enemy.FactionIndex : static_cast<int>(factionsCount_);
        if (stats[Radius] < 0 || stats[Radius] > MaxRadius) statsPath[Radius].Fail("is no size on this field");
        data->Radius = number(Radius) / 100;
        data->Scale = number(Scale) / 100;
        data->PathType = ReadEnum<EnemyPathType>(enemy.Path, path / "Path");

        auto resists = std::make_shared<std::vector<std::pair<AttackEffectType, int>>>();
        if (enemy.EffectResist) {
            for (const auto& [effect, value] : *enemy.EffectResist) {
                const EntryPath list = path / "EffectResist";
                resists->emplace_back(At(list, [&effect = effect] { return ToEnum<AttackEffectType>(effect); }), value);
            }
        }
        data->EffectResist = std::move(resists);

        const int64_t diceRoll = enemy.DiceRollFactor;
        // Divides the limit rather than multiplying the stat, so the test itself can't overflow,
        // and it keeps stats[Hp] * diceRoll within MaxHitPoints below. A factor of 0 counts as 1
        // here to avoid dividing by it.
        const int64_t maxHp = EnemyStats::MaxHitPoints / std::max<int64_t>(std::abs(diceRoll), 1);
        if (stats[Hp] > maxHp || stats[Hp] < -maxHp) {
            statsPath[Hp].Fail(std::to_string(stats[Hp]) + " is too large");
        }
        // Damage passes ReadWhole before it is multiplied in 64 bits, and the result goes through
        // ReadWhole again. Damage 2500 with a factor of 3 gives 75.
        const int64_t damage = number(Damage).ToInt64() * diceRoll / 100;
        // The first number leaves the dice roll out, the second has it in: Hp 50000 with a factor
        // of 3 gives 500 and 1500. Both drop the remainder.
        data->Stats = EnemyStats(stats[Hp] / 100, stats[Hp] * diceRoll / 100,
                                 {ReadWhole(damage, statsPath[Damage]), number(AtkCooldown) / 1000, number(Speed) / 100,
                                  number(Range) / 100});
        return data;
    }

    std::shared_ptr<const std::vector<EnemyAbilityData>> ReadAbilities(const MatchEnemy& enemy, const EnemyData& data,
                                                                       const EntryPath& path) const {
        auto abilities = std::make_shared<std::vector<EnemyAbilityData>>();
        if (!enemy.Abilities) return abilities;
        const EntryPath list = path / "Abilities";
        for (const auto& [name, value] : *enemy.Abilities) {
            const EntryPath abilityPath = list / name;
            const auto type = At(abilityPath, [&name = name] { return ToEnum<EnemyAbilityType>(name); });
            switch (type) {
                case EnemyAbilityType::DeathSpawn:
                case EnemyAbilityType::IntervalSpawn:
                    abilities->push_back({type, 0, ReadSpawns(data, type, abilityPath)});
                    break;
                case EnemyAbilityType::Shield:
                case EnemyAbilityType::SpeedBoost:
                case EnemyAbilityType::AutoHeal:
                case EnemyAbilityType::PenetrationCut: {
                    const auto number = base::ParseNumber<int32_t>(View(value));
                    if (!number) abilityPath.Fail("is not a whole number");
                    abilities->push_back({type, *number, {}});
                    break;
                }
            }
        }
        return abilities;
    }

    // Gives plain pointers to the enemies in EnemiesData, which keeps them alive; a Quantity of 3
    // puts the same pointer in three times.
    std::vector<const EnemyData*> ReadSpawns(const EnemyData& origin, EnemyAbilityType ability,
                                             const EntryPath& path) const {
        std::vector<const EnemyData*> spawns;
        const auto dynamicEnemies = Elements(match_.DynamicEnemies);
        const EntryPath list = root_ / "DynamicEnemies";
        for (std::size_t i = 0; i < dynamicEnemies.size(); ++i) {
            const MatchDynamicEnemy& spawn = dynamicEnemies[i];
            const EntryPath element = list[i];
            // The ability is converted last, so a bad name there only fails when the row belongs
            // to this enemy.
            if (View(spawn.OriginEnemyId) != origin.Id || spawn.OriginLevel != origin.Level ||
                spawn.OriginTier != origin.Tier ||
                ReadEnum<EnemyAbilityType>(spawn.Ability, element / "Ability") != ability) {
                continue;
            }
            const auto enemy = FindEnemy(View(spawn.DynamicEnemyId), spawn.DynamicLevel, spawn.DynamicTier);
            // Rows for unknown enemies are passed over, whatever unknownEnemies_ says. The sign
            // matters for the cast below.
            if (!enemy || spawn.Quantity <= 0) continue;
            // Tested before the insertion, so that a huge Quantity never reaches it. The sum is
            // checked after the loop: two rows of 300 pass here and fail there.
            if (spawn.Quantity > MaxEnemiesPerSpawnAbility) element.Fail("spawns too many enemies");
            spawns.insert(spawns.end(), static_cast<std::size_t>(spawn.Quantity), enemy.get());
        }
        if (spawns.size() > MaxEnemiesPerSpawnAbility) path.Fail("spawns too many enemies");
        return spawns;
    }

    // Key, level and tier together name an enemy; of several alike the first is taken. Null when
    // there is none.
    std::shared_ptr<EnemyData> FindEnemy(std::string_view key, int level, int tier) const {
        for (const auto& enemy : data_->EnemiesData) {
            if (enemy->Id == key && enemy->Level == level && enemy->Tier == tier) return enemy;
        }
        return nullptr;
    }

    void ReadPortals() {
        constexpr std::size_t PortalsCount = Constants::GetEnemyPortals().size();
        std::array<std::vector<EnemySampleData>, PortalsCount> samples;
        std::set<int> wavesWithEnemies;
        const auto waves = Elements(match_.Waves);
        const EntryPath list = root_ / "Waves";
        int64_t enemiesCount = 0;
        for (std::size_t i = 0; i < waves.size(); ++i) {
            const MatchWave& wave = waves[i];
            // Lines for a portal that doesn't exist are left out without an error.
            if (wave.Slot < 0 || wave.Slot >= static_cast<int>(PortalsCount)) continue;
            const auto home = FindEnemy(View(wave.EnemyId), wave.HomeLevel, wave.HomeTier);
            const auto visitor = FindEnemy(View(wave.EnemyId), wave.VisitorLevel, wave.VisitorTier);
            const int quantity = std::max(wave.Quantity, 0);
            // Only a line that brings enemies has to name known ones; one with a quantity of 0 is
            // kept even with null enemies. When visitors don't take part, a missing visitor enemy
            // is accepted as well.
            if (quantity > 0) {
                if (!home || (match_.IsVisitorsEnabled && !visitor)) {
                    if (unknownEnemies_ == SimulationDataFactory::UnknownEnemies::Skip) continue;
                    list[i].Fail("names no enemy of this match: " + std::string(View(wave.EnemyId)));
                }
                enemiesCount += quantity;
                if (enemiesCount > MaxEnemies) list[i].Fail("brings too many enemies");
                // Collected over all portals, so a line of 0 survives below when another portal
                // brings enemies in the same wave.
                wavesWithEnemies.insert(wave.Wave);
            }
            samples[static_cast<std::size_t>(wave.Slot)].emplace_back(
                home ? home->Clone(Team::Home) : nullptr, visitor ? visitor->Clone(Team::Visitor) : nullptr, wave.Wave,
                wave.InitialDelay, wave.SpawnDelay, quantity);
        }

        const auto positions = Constants::GetEnemyPortals(match_.IsVisitorsEnabled);
        for (std::size_t slot = 0; slot < PortalsCount; ++slot) {
            // A line without enemies counts: its portal takes part in the wave and draws a random number. But where the
            // next wave waits for the death of the last enemy, a wave that brings nobody would be the last.
            if (!match_.IsContinuousWavesEnabled) {
                // If waves 1 and 3 bring enemies and the lines of wave 2 add up to none, wave 2
                // disappears from each portal.
                std::erase_if(samples[slot], [&wavesWithEnemies](const EnemySampleData& sample) {
                    return !wavesWithEnemies.contains(sample.Wave);
                });
            }
            data_->EnemyPortalsData.emplace_back(positions[slot], std::move(samples[slot]));
        }
    }

    void ReadProps() {
        const auto props = Elements(match_.Props);
        const EntryPath list = root_ / "Props";
        for (std::size_t i = 0; i < props.size(); ++i) {
            const MatchProp& prop = props[i];
            const EntryPath path = list[i];
            PropData data;
            data.PropKey = View(prop.PropKey);
            data.AssetKey = View(prop.AssetKey);
            data.PropType = ReadEnum<PropType>(prop.Type, path / "Type");
            data.HitPoints = prop.Hp;
            // Hundredths, like the two below: a Speed of 250 becomes 2.5.
            data.Speed = Fix64(prop.Speed) / 100;
            data.DamagePercent = Fix64(prop.DamagePercent) / 100;
            data.Radius = Fix64(prop.Radius) / 100;
            data.IsInvincible = prop.IsInvincible;
            data.PrizeType = ReadEnum<PropPrizeType>(prop.PrizeType, path / "PrizeType");
            data.PrizeKey = View(prop.PrizeKey);
            data.PrizeValue = prop.PrizeValue;
            data_->PropsData.push_back(data);
        }
    }

    void ReadTargetSpawns() {
        for (const MatchHeroTargetSpawn& spawn : Elements(match_.HeroTargetSpawns)) {
            data_->HeroTargetSpawnsData.push_back(
                {View(spawn.TargetKey), spawn.SpawnDelay, Fix64(spawn.SpawnPosX) / 100, Fix64(spawn.SpawnPosY) / 100});
        }
    }

    void ReadBarriers() {
        // A shooter battle gets no barriers, whatever the match says about them.
        if (IsShooter()) return;
        const auto add = [this](Team team, int unionHp, const EntryPath& path) {
            const int hp = CheckMost(unionHp, MaxBarrierHp, path) + Constants::BarrierFixedHP;
            data_->BarriersData.push_back({team, hp, Constants::BarrierPosition});
        };
        add(Team::Home, match_.HomeUnionBarrierHP, root_ / "HomeUnionBarrierHP");
        if (match_.IsVisitorsEnabled) add(Team::Visitor, match_.VisitorUnionBarrierHP, root_ / "VisitorUnionBarrierHP");
    }

    void ReadInputs() {
        if (!match_.InputsData) return;
        const EntryPath list = root_ / "InputsData";
        std::vector<BuffInput> initialBuffs;
        std::vector<BuffInput>& reported = data_->BuffCollectionData.InitialBuffInputs;
        for (std::size_t i = 0; i < match_.InputsData->size(); ++i) {
            const EntryPath path = list[i];
            InputData input;
            // Each input is a JSON text of its own, whose errors name entries only within that
            // text. Caught here, they are reported together with the place in InputsData. At
            // wouldn't do, as it catches another type.
            try {
                input = ParseInput(View((*match_.InputsData)[i]));
            } catch (const InvalidMatchError& error) {
                path.Fail(error.what());
            }
            const auto type = ReadEnum<GameInputType>(input.Type, path / "Type");
            if (type != GameInputType::BuffSelection) {
                data_->InputsData.push_back(std::move(input));
                continue;
            }
            // The report lists the chosen buffs a second time, where an unplayed match has those that apply from the
            // start; these stand among the inputs of a played one, before its first tick.
            const BuffInput buff(base::ParseNumber<int32_t>(View(input.Param1)).value_or(0), View(input.Param2));
            // Removes one copy for each input, so a buff chosen twice is matched twice. With (4,
            // a) and (7, b) reported and the inputs (2, c) at tick 0 and (4, a) at tick 300, (4,
            // a) leaves the list and stays an input, and the initial buffs end up as (2, c), (7,
            // b).
            if (const auto known = std::ranges::find(reported, buff); known != reported.end()) reported.erase(known);
            if (input.Tick <= 0) {
                initialBuffs.push_back(buff);
            } else {
                data_->InputsData.push_back(std::move(input));
            }
        }
        reported.insert(reported.begin(), initialBuffs.begin(), initialBuffs.end());
    }

    std::shared_ptr<Source> source_;
    // Refers to the copy in source_, not to the caller's match, and so has to be declared after
    // it: members are initialised in the order of their declaration.
    const Match& match_;
    SimulationDataFactory::UnknownEnemies unknownEnemies_;
    std::shared_ptr<SimulationData> data_;
    EntryPath root_;
    // The longest FactionAffinity of the heroes taking part, and so also the neutral faction
    // index; 0 until ReadHeroes has run.
    std::size_t factionsCount_ = 0;
};

}  // namespace

std::shared_ptr<SimulationData> SimulationDataFactory::CreateSimulationData(const Match& match,
                                                                            UnknownEnemies unknown) {
    return Converter(match, unknown).Convert();
}

}  // namespace battle
