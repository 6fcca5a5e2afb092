/*
 * Follows a match from builder and JSON text to the SimulationData a battle runs on. The JSON
 * tests write, parse and write again, and check how errors name the faulty entry. The factory
 * tests change a few fields of a small ready match, convert it and compare the derived values with
 * numbers worked out by hand. Input that cannot be played has to end in an InvalidMatchError whose
 * text holds the path to the entry.
 */
#include <gmock/gmock.h>

#include <limits>

#include "battle/simulation/core/game_input.h"
#include "battle/simulation/data/attack_chain.h"
#include "battle/simulation/data/enemy_data.h"
#include "battle/simulation/data/hero_data.h"
#include "battle/simulation/data/simulation_data.h"
#include "battle/simulation/match/match_builder.h"
#include "battle/simulation/match/match_json.h"
#include "battle/simulation/match/simulation_data_factory.h"
#include "battle/test_match.h"

namespace battle {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Uses the factory's default treatment of unknown enemies, which skips their wave lines; ErrorOf
// asks for a refusal instead.
std::shared_ptr<SimulationData> Convert(const Match& match) {
    return SimulationDataFactory::CreateSimulationData(match);
}

// Gives the message of the refusal, or an empty text when the match is accepted. Exceptions of
// other types pass through and fail the test.
std::string ErrorOf(const Match& match) {
    try {
        SimulationDataFactory::CreateSimulationData(match, SimulationDataFactory::UnknownEnemies::Refuse);
    } catch (const InvalidMatchError& error) {
        return error.what();
    }
    return "";
}

TEST(MatchJson, LeavesOutWhatIsAbsentAndKeepsDefaults) {
    EXPECT_EQ(ToJson(Match()),
              R"({"Seed":0,"MatchType":0,"MatchIndex":0,"MatchDurationSeconds":0,"IsPlayerInputEnabled":false,)"
              R"("IsBuffsInputEnabled":false,"IsVisitorsEnabled":false,"IsContinuousWavesEnabled":false,"HomePower":0,)"
              R"("VisitorPower":0,"InitialEnergy":0,"HomeUnionBarrierHP":0,"VisitorUnionBarrierHP":0})");

    Match match;
    // The largest seed needs all 64 bits; passing through a double on its way to or from the text
    // would change it.
    match.Seed = std::numeric_limits<uint64_t>::max();
    match.BuffInputsData = {{3, std::nullopt}, {4, "fire"}};
    // An empty slot has to stay in the array as null, because a hero's place in the list is its
    // slot.
    match.HomeHeroes = {test::Archer(), std::nullopt};
    (*match.HomeHeroes)[0]->IsResonated = true;
    const std::string json = ToJson(match);
    EXPECT_THAT(json, HasSubstr(R"("Seed":18446744073709551615,)"));
    EXPECT_THAT(json, HasSubstr(R"("BuffInputsData":[{"Item1":3},{"Item1":4,"Item2":"fire"}])"));
    EXPECT_THAT(json, HasSubstr(R"(},null],)"));
    EXPECT_THAT(json, HasSubstr(R"("DiceRollAttemptFactor":1.0,)"));
    EXPECT_THAT(json, HasSubstr(R"("ShapeValue":0.5,"OriginType":"Hero")"));
    EXPECT_THAT(json, HasSubstr(R"("Effects":[],)"));
    // The flag was set to true above and is still not written.
    EXPECT_THAT(json, testing::Not(HasSubstr("IsResonated")));
    EXPECT_THAT(json, testing::Not(HasSubstr("Multicast")));
    // Comparing texts covers each written field at once, without needing an equality operator on
    // Match.
    EXPECT_EQ(ToJson(ParseMatch(json)), json);

    // Numeric parameters are written as text, and unused ones as null, whereas a Match leaves
    // absent fields out.
    EXPECT_EQ(ToJson(UltimateGameInput(GameInputType::AttackUltimate, 12, 4166).Serialize()),
              R"({"Type":"AttackUltimate","Tick":12,"Param1":"4166","Param2":null,"Param3":null})");
    // Keys are matched without regard to case, and neither the unknown type nor the missing
    // parameters stop the parser.
    EXPECT_EQ(ParseInput(R"({"TYPE":"x","tick":3})").Tick, 3);
}

TEST(MatchJson, ErrorsNameTheEntry) {
    // Indices in a path count from 0, so the second enemy is Enemies[1]. 4294967296 is 2^32, one
    // more than 32 bits can hold, and 1e60 is refused although a double could hold it.
    const std::pair<const char*, const char*> cases[] = {
        {"{", "not a JSON text"},
        {"[]", "expected an object"},
        {R"({"Enemies":[{},{"Level":"high"}]})", "Enemies[1].Level: expected a number"},
        {R"({"Seed":-1})", "Seed: expected no negative number"},
        {R"({"MatchIndex":4294967296})", "MatchIndex: the number is too large"},
        {R"({"HomeHeroes":[null,{"DiceRollAttemptFactor":1e60}]})", "HomeHeroes[1].DiceRollAttemptFactor: the number"},
        {R"({"Configs":{"a":1}})", "Configs.a: expected a text"},
    };
    for (const auto& [json, message] : cases) {
        try {
            ParseMatch(json);
            // Reached only when ParseMatch accepts the text; without it a missing exception would
            // go unnoticed.
            ADD_FAILURE() << json;
        } catch (const InvalidMatchError& error) {
            EXPECT_THAT(error.what(), HasSubstr(message));
        }
    }
}

TEST(SimulationDataFactory, ComputesAHerosStats) {
    MatchHero hero = test::Archer();
    hero.Stats = {1000, 200, 500, 1500, 25, 150, 1000, 50};
    hero.FlatStats = {50, 10, 0, 0, 0, 0, 0, 0};
    // The last offset lies far outside any field; it must not disturb the conversion of the
    // others.
    hero.AttackPattern = {{0, 3}, {1, -2}, {1000000, 0}};
    const auto data = Convert(test::SmallMatch({std::nullopt, hero}, 1));
    // Empty slots add no entry to HeroesData: the hero of slot 1 is at index 0, and SlotIndex
    // keeps its real place.
    const HeroData& result = *data->HeroesData.at(0);
    const HeroStats& stats = *result.Stats;
    EXPECT_EQ(stats.Hp.Value(), Fix64(1050));
    // The flat 50 counts in full towards Hp, while the flat 10 adds just 0.1 to Damage.
    EXPECT_EQ(stats.Damage.Value(), Fix64(200) + Fix64(100) / 1000);
    // The 500 in Stats is a divisor, 1000 / 500 = 2, which is why a 0 there is refused. The next
    // values are scaled down: 1500 to 1.5, 25 to 0.25 and 150 to 1.5.
    EXPECT_EQ(stats.AttacksPerSec.Value(), Fix64(2));
    EXPECT_EQ(stats.AttackSpeed.Value(), Fix64(3) / 2);
    EXPECT_EQ(stats.CritChance.Value(), Fix64(1) / 4);
    EXPECT_EQ(stats.CritMultiplier.Value(), Fix64(3) / 2);
    EXPECT_EQ(stats.Radius.Value(), Fix64::Half);
    EXPECT_EQ(result.SlotIndex, 1);
    EXPECT_EQ(result.InitialPosition, (Vec2{-1, Fix64::Half}));

    // Three rows up is tile 56 in the full range, two rows in the half one.
    EXPECT_TRUE(result.Range->InRange(result.InitialPosition + Vec2{0, 3}));
    EXPECT_FALSE(result.Range->InRange(result.InitialPosition + Vec2{0, 2}));
    // The half range turns row 3 into row 2 and row -2 into row 0, while the column stays the
    // same.
    EXPECT_TRUE(result.HalfRange->InRange(result.InitialPosition + Vec2{0, 2}));
    EXPECT_TRUE(result.HalfRange->InRange(result.InitialPosition + Vec2{1, 0}));
    EXPECT_FALSE(result.Range->InRange(result.InitialPosition + Vec2{0, -4}));
}

TEST(SimulationDataFactory, AHeroReachesAsFarAsBothWalls) {
    MatchHero hero = test::Archer();
    hero.AttackPattern = {{-2, 3}, {2, 3}};
    const auto data = Convert(test::SmallMatch({std::nullopt, std::nullopt, hero}, 1));
    const HeroData& result = *data->HeroesData.at(0);
    for (const Fix64 side : {-Constants::FieldHalfSize.x, Constants::FieldHalfSize.x}) {
        // A target exactly on the wall line must still count as in range, since the collision step
        // clamps enemies to that very x.
        EXPECT_TRUE(result.Range->InRange({side, result.InitialPosition.y + 3})) << side.ToInt();
    }
}

TEST(SimulationDataFactory, ConvertsBlocksAndEnemies) {
    Match match = test::SmallMatch({test::Archer()}, 1);
    HeroAttackBlockModel& block = (*(*match.HomeHeroes)[0]->AttackChain)[0];
    block.DamageMult.reset();
    // Names are separated by commas, with case and surrounding blanks ignored. Each sets one bit,
    // so the two together give 2 + 16 = 18.
    block.EndTrigger = "OnFirstCollision, onhitwall";
    block.Effects = {"burn"};
    // The effect lists run in parallel: entry i of each belongs to effect i. Numbers come as text
    // with either a point or a comma for decimals.
    block.EffectsChance = {"0.5"};
    block.EffectsDuration = {"2"};
    block.EffectsValue = {"0,25"};
    MatchEnemy& enemy = (*match.Enemies)[0];
    enemy.Stats = {50, 100, 5000, 333, 1000, 100, 50};
    enemy.DiceRollFactor = 120;
    enemy.FactionIndex = -1;
    const auto data = Convert(match);

    const AttackBlockData& converted = *data->HeroesData[0]->AutoAttackChain->GetData(0);
    EXPECT_EQ(converted.MultiCast, 1);
    // An absent multiplier becomes 0, not 1.
    EXPECT_EQ(converted.DamageMult, Fix64(0));
    EXPECT_EQ(static_cast<int>(converted.EndTrigger), 18);
    EXPECT_EQ(converted.Effects.at(0).Effect, AttackEffectType::Burn);
    EXPECT_EQ(converted.Effects.at(0).EffectValue, Fix64(1) / 4);
    // GetData looks its block up through the ids at the time of the call, so an id that names no
    // block yields nullptr.
    data->HeroesData[0]->AutoAttackChain->GetBlockIds()[0] = 5;
    EXPECT_EQ(data->HeroesData[0]->AutoAttackChain->GetData(0), nullptr);

    const EnemyData& walker = *data->EnemiesData[0];
    EXPECT_EQ(walker.Stats.BaseHP, 50);
    // The factor is in percent: 5000 * 120 / 100 = 6000. Damage would be 399.6 and is cut to 399,
    // while BaseHP is not scaled.
    EXPECT_EQ(walker.Stats.MaxHP, 6000);
    EXPECT_EQ(walker.Stats.Damage.Value(), Fix64(399));
    // The faction -1 must have been turned into a valid index with a neutral bonus; cast to size_t
    // as it was, it would point far outside the array.
    EXPECT_EQ(data->HeroesData[0]->FactionBonus[static_cast<std::size_t>(walker.FactionIndex)], Fix64(1));
}

TEST(SimulationDataFactory, MakesTheBuffTable) {
    Match match = test::SmallMatch({}, 1);
    match.BuffsConfig.emplace();
    match.BuffsConfig->Effects = {{"BaseDamage", 10}, {"HpRecovery", 10}};
    match.BuffsConfig->Targets = {{"All", 100}, {"Barrier", 100}};
    // The last number says how many rows a rarity gets for each effect: 2 + 1 = 3, so two effects
    // make 6 rows. The two targets do not double the table.
    match.BuffsConfig->Rarities = {{"Rare", 150, 2}, {"Legendary", 150, 1}};
    const auto data = Convert(match);
    std::vector<std::pair<BuffEffectType, BuffRarityType>> buffs;
    for (const BuffData& buff : data->BuffCollectionData.Buffs) {
        // Index has to equal the position in the table.
        EXPECT_EQ(buff.Index, static_cast<int>(buffs.size()));
        EXPECT_EQ(buff.BaseValue, Fix64(150));
        buffs.emplace_back(buff.EffectType, buff.RarityType);
    }
    using enum BuffEffectType;
    using enum BuffRarityType;
    EXPECT_THAT(
        buffs, ElementsAre(std::pair(BaseDamage, Rare), std::pair(BaseDamage, Rare), std::pair(BaseDamage, Legendary),
                           std::pair(HpRecovery, Rare), std::pair(HpRecovery, Rare), std::pair(HpRecovery, Legendary)));
}

TEST(SimulationDataFactory, SkipsWaveLinesWithoutAnEnemy) {
    Match match = test::SmallMatch({}, 3);
    match.Waves->push_back((*match.Waves)[0]);
    match.Waves->back().EnemyId = "nobody";
    // The default conversion drops the line for "nobody", so just the three enemies of the first
    // line are counted.
    EXPECT_EQ(Convert(match)->EnemyPortalsData[2].NumberOfEnemies, 3);
    EXPECT_THAT(ErrorOf(match), HasSubstr("Waves[1]: names no enemy of this match: nobody"));

    // A line for no enemies is part of its wave, but no wave by itself.
    match.Waves->back().Quantity = 0;
    EXPECT_EQ(Convert(match)->EnemyPortalsData[2].Samples.size(), 2u);
    // Now it is the sole line of wave 2 and is dropped. In the other line's wave it was kept, even
    // though its enemy is still unknown.
    match.Waves->back().Wave = 2;
    EXPECT_EQ(Convert(match)->EnemyPortalsData[2].Samples.size(), 1u);
}

TEST(SimulationDataFactory, SortsSamplesOfOneWaveAsEveryOtherInstanceDoes) {
    // Passes each sample's original position as its quantity, so the result shows where every
    // sample came from.
    const auto order = [](const std::vector<int>& waves) {
        std::vector<EnemySampleData> samples;
        for (const int wave : waves)
            samples.emplace_back(nullptr, nullptr, wave, 0, 0, static_cast<int>(samples.size()));
        std::vector<int> result;
        for (const EnemySampleData& sample : EnemyPortalData({}, samples).Samples) result.push_back(sample.Quantity);
        return result;
    };
    EXPECT_THAT(order({3, 1, 2}), ElementsAre(1, 2, 0));
    // Equal waves do not keep their order: a stable sort would give 2, 0, 1 here. The exact order
    // matters, so a library sort cannot simply replace the one in use.
    EXPECT_THAT(order({1, 1, 0}), ElementsAre(2, 1, 0));
    // More than sixteen are partitioned.
    EXPECT_THAT(order({1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 0}),
                ElementsAre(17, 15, 14, 13, 12, 11, 10, 9, 8, 7, 6, 5, 4, 3, 2, 1, 16, 0));
    // Delays are divided by 100 and cut to whole ticks: 999 gives 9 and 1000 gives 10.
    EXPECT_EQ(EnemySampleData(nullptr, nullptr, 1, 999, 1000, 1).InitialDelayTick, 9);
    EXPECT_EQ(EnemySampleData(nullptr, nullptr, 1, 999, 1000, 1).SpawnDelayTick, 10);
}

TEST(SimulationDataFactory, AReplayFollowsTheRulesOfItsMode) {
    Match match = test::SmallMatch({test::Archer()}, 1);
    match.MatchType = MatchType::ReplayShooter;
    EXPECT_EQ(Convert(match)->SimulationType, SimulationType::Shooter);
    EXPECT_TRUE(Convert(match)->BarriersData.empty());
    match.MatchType = MatchType::ReplayPvPArena;
    EXPECT_EQ(Convert(match)->SimulationType, SimulationType::Pvp);
}

TEST(SimulationDataFactory, AReplayAppliesInitialAndChosenBuffsOnce) {
    Match match = test::SmallMatch({}, 1);
    match.BuffInputsData = {{5, "fire"}};  // the report lists the choice once more
    match.InputsData = {{R"({"Type":"BuffSelection","Tick":0,"Param1":"2","Param2":""})",
                         R"({"Type":"BuffSelection","Tick":30,"Param1":"5","Param2":"fire"})"}};
    const auto data = Convert(match);
    // The selection at tick 0 moves to the initial buffs and leaves InputsData. The one at tick 30
    // stays an input, and its copy in BuffInputsData is not applied a second time.
    EXPECT_THAT(data->BuffCollectionData.InitialBuffInputs, ElementsAre(BuffInput(2, "")));
    ASSERT_EQ(data->InputsData.size(), 1u);
    EXPECT_EQ(data->InputsData[0].Tick, 30);
}

TEST(SimulationDataFactory, RefusesWhatCannotBePlayed) {
    // Each case pairs the expected message with a change that spoils one thing in an otherwise
    // playable match; the change receives the match, its first hero and that hero's first attack
    // block.
    const std::pair<const char*, std::function<void(Match&, MatchHero&, HeroAttackBlockModel&)>> cases[] = {
        {"Configs.EnergyPerKill: is missing",
         [](auto& match, auto&, auto&) {
             match.Configs = {{"EnergyPerAutoAttack", "1"}};
         }},
        {"HomeHeroes[0].Stats[2]: must not be 0", [](auto&, auto& hero, auto&) { (*hero.Stats)[2] = 0; }},
        {"HomeHeroes[0].FlatStats: needs 8 values", [](auto&, auto& hero, auto&) { hero.FlatStats = {1}; }},
        {"HomeHeroes[0].UltimateChain[0]: names no block", [](auto&, auto& hero, auto&) { hero.UltimateChain = {1}; }},
        {"HomeHeroes[0].AttackChain[0].Shape: Invalid AttackShapeType string: Star",
         [](auto&, auto&, auto& block) { block.Shape = "Star"; }},
        {"HomeHeroes[0].AttackChain[0].OriginType: must name",
         [](auto&, auto&, auto& block) { block.OriginType.reset(); }},
        {"HomeHeroes[0].AttackChain[0].EffectsValue: needs 1 values",
         [](auto&, auto&, auto& block) {
             block.Effects = {"Burn"};
             // Chance and duration have their one value each, so only the missing EffectsValue can
             // be reported.
             block.EffectsChance = block.EffectsDuration = {"1"};
         }},
        {"HomeHeroes[0].UltimateChain: makes too many projectiles",
         [](auto&, auto& hero, auto& block) {
             block.Multicast = 3;
             block.NextTrigger = "OnHitDelay";
             // The chain lists indices of blocks, here block 0 twenty times. If each projectile
             // starts the next block, three per block grow to 3^20, about 3.5 billion.
             hero.UltimateChain = std::vector<int>(20, 0);
         }},
        {"HomeHeroes[0].UltimateChain: makes too many projectiles",
         [](auto&, auto& hero, auto& block) {
             // Casts multiply with recasts: 100 * 100 is 10000 for a single block, so even a short
             // chain is too much.
             block.Multicast = block.Recast = 100;
             block.NextTrigger = "OnCast";
             hero.UltimateChain = std::vector<int>(3, 0);
         }},
        {"HomeHeroes: needs five slots", [](auto& match, auto&, auto&) { match.IsVisitorsEnabled = true; }},
        {"Enemies[0].Path: Invalid EnemyPathType string: none",
         [](auto& match, auto&, auto&) { (*match.Enemies)[0].Path = ""; }},
        {"Enemies[0].Abilities.Shield: is not a whole number",
         [](auto& match, auto&, auto&) {
             (*match.Enemies)[0].Abilities = {{"Shield", "much"}};
         }},
        {"InputsData[0]: not a JSON text", [](auto& match, auto&, auto&) { match.InputsData = {{"?"}}; }},
        {"MatchDurationSeconds: 2000000000 is more",
         [](auto& match, auto&, auto&) { match.MatchDurationSeconds = 2000000000; }},
    };
    for (const auto& [message, spoil] : cases) {
        // Every case starts from a new match, so one change cannot hide or cause the error of the
        // next.
        Match match = test::SmallMatch({test::Archer()}, 1);
        MatchHero& hero = *(*match.HomeHeroes)[0];
        spoil(match, hero, (*hero.AttackChain)[0]);
        EXPECT_THAT(ErrorOf(match), HasSubstr(message));
    }
}

TEST(MatchBuilder, StartsFromFreshDefaults) {
    MatchBuilder builder;
    const auto match = builder.Build();
    EXPECT_NE(match->MatchId, MatchBuilder().Build()->MatchId);
    EXPECT_EQ(match->MatchId->size(), 36u);
    EXPECT_LT(match->Seed, 1000000u);
    // Build hands out the builder's own match, not a copy: a later With call also changes the
    // match received earlier.
    EXPECT_EQ(builder.WithMatchIndex(3).Build(), match);
    EXPECT_EQ(match->MatchIndex, 3);
    // Entries with an empty, blank or absent value are dropped, which leaves only "a".
    EXPECT_EQ(MatchBuilder::CloneAndSanitize({{"a", "1"}, {"b", ""}, {"c", " "}, {"d", std::nullopt}}).Size(), 1u);
}

}  // namespace
}  // namespace battle
