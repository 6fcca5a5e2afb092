/*
 * Checks the rules for heroes and gear on small configurations written as JSON in the tests,
 * without a server. The heroes are bare at first; an enricher fills in their figures, skills and
 * chances to ascend from the configuration, and the expectations read the results. The resonation
 * and gear tests work on lists held in memory, changing them step by step, so the order of the
 * lines within a test matters. Expected numbers follow from the JSON above them.
 */
#include "metagame/heroes/hero/hero_rules.h"

#include <gtest/gtest.h>

#include "base/json_fill.h"
#include "metagame/heroes/gear/wardrobe.h"
#include "metagame/heroes/hero/hero_enricher.h"
#include "metagame/heroes/resonation/metagame_resonation_config.h"
#include "protocol/hero.pb.h"

namespace {

using namespace metagame;

template <class T>
T From(const char* json) {
    T value;
    base::FillFromJson(value, json);
    return value;
}

// Sets just what a saved hero has. Attributes, power and faction come from HeroEnricher, so a test
// that reads them has to call EnrichHero first.
HeroPtr MakeHero(const std::string& id, const std::string& key, TierType tier, std::int32_t level = 1) {
    auto hero = std::make_shared<Hero>();
    hero->SetId(id);
    hero->SetItemInfoId(key);
    hero->SetTier(tier);
    hero->SetBaseLevel(level);
    return hero;
}

// Lists are looked up by position. Rarity 2 picks the third entry of SkillUnlockLevel, which is
// why two empty ones stand before it. The owl has neither skills nor stats, as it serves merely as
// a hero of another kind than the fox.
const char* const HeroesJson = R"({
    "Tiers": {"commonFactions": [
        {"Id": "R", "MaxLevel": 80, "AscMult": 1, "NextRule": "same", "NextAmount": 2, "NextReq": "R"},
        {"Id": "Rx", "MaxLevel": 100, "AscMult": 1.5, "AscAddMult": 2, "NextRule": "any", "NextAmount": 1, "NextReq": "R"}]},
    "Rarities": [{"Id": 2, "InitialTier": "R", "LastTier": "Rx"}],
    "LevelMult": [0, 1, 5],
    "SkillUnlockLevel": [[], [], [[1, 3], [2]]],
    "Factions": {"TeamBonusAtk": [3, 32, 4, 5]},
    "Heroes": [{"Id": "fox", "Metadata": {"Faction": "fire", "Rarity": 2, "Skills": ["burn", "bite"],
                                          "Stats": [2000, 300, 1500, 0, 12, 150, 0, 0, 1]}},
               {"Id": "owl", "Metadata": {"Faction": "fire", "Rarity": 2}}]})";

TEST(HeroRules, TeamsOfOneFactionAreStronger) {
    const auto config = From<MetagameHeroConfig>(HeroesJson);
    // Light and dark join another faction's heroes. Four of fire and one light count as five of a
    // kind and give 5, not the 4 for four; two pairs and a dark count as three and two, which
    // gives 32. Without a faction to join they give 0.
    const std::pair<std::vector<std::string>, std::int32_t> cases[] = {
        {{"fire", "fire", "fire", "fire", "fire"}, 5}, {{"fire", "fire", "fire", "fire", "light"}, 5},
        {{"fire", "fire", "fire", "ice", "ice"}, 32},  {{"fire", "fire", "fire", "ice", "nature"}, 3},
        {{"fire", "fire", "ice", "ice", "dark"}, 32},  {{"light", "dark", "light", "dark", "light"}, 0},
        {{"fire", "ice", "nature", "electro"}, 0},     {{}, 0},
    };
    for (const auto& [team, bonus] : cases) EXPECT_EQ(config.GetTeamBonusAtk(team), bonus) << team.size();
}

TEST(HeroRules, HeroesAreCompletedFromTheConfiguration) {
    const auto config = From<MetagameHeroConfig>(HeroesJson);
    const MetagameGearConfig gears;
    const HeroEnricher enricher(config, gears);
    const HeroPtr fox = MakeHero("1", "fox", TierType::Rx, 2);
    enricher.EnrichHero(*fox, 0);
    EXPECT_EQ(fox->Attributes().DiceRollFactor, 9);
    EXPECT_EQ(fox->Attributes().VisualStatsText(Stats::HP), "180");
    // The raw figures are 1500, 12 and 150. The cooldown is shown in seconds, and the critical
    // multiplier as what it adds to 100%, so 150 reads "+50%".
    EXPECT_EQ(fox->Attributes().VisualStatsText(Stats::AttackCooldown), "1.5s");
    EXPECT_EQ(fox->Attributes().VisualStatsText(Stats::CritChance), "12%");
    EXPECT_EQ(fox->Attributes().VisualStatsText(Stats::CritMultiplier), "+50%");
    // The unlock levels are [1, 3] for the first skill and [2] for the second. At level 2 the
    // first waits for 3, and the second has just opened.
    EXPECT_EQ(fox->Attributes().Skills[0].NextUpgradeHeroLevel, 3);
    EXPECT_TRUE(fox->Attributes().Skills[1].IsUnlocked());

    // One that the configuration lacks has neither figures nor skills, but does no harm.
    const HeroPtr unknown = MakeHero("2", "unknown", TierType::R);
    enricher.EnrichHero(*unknown, 0);
    EXPECT_EQ(unknown->Power(), 0);
    EXPECT_EQ(unknown->Faction(), "none");
}

TEST(HeroRules, AscensionsAskForTheRightHeroes) {
    const auto config = From<MetagameHeroConfig>(HeroesJson);
    const MetagameGearConfig gears;
    const HeroEnricher enricher(config, gears);
    const HeroList heroes = {MakeHero("a", "fox", TierType::R), MakeHero("b", "fox", TierType::R),
                             MakeHero("c", "fox", TierType::R), MakeHero("d", "owl", TierType::R),
                             MakeHero("e", "fox", TierType::Rx)};
    const auto canAscend = [&](const HeroPtr& hero, const HeroList& among) {
        enricher.EnrichHero(*hero, 0);
        // On the first call the other heroes are not enriched yet, so the pool has to manage with
        // their saved fields and the configuration.
        enricher.EnrichHeroAscension(*hero, AscensionPool(among, config));
        // The list that the game offers has to agree with what it counts.
        const auto fitting = std::ranges::count_if(among, [&](const HeroPtr& other) {
            enricher.EnrichHero(*other, 0);
            return CanConsume(*hero, *other);
        });
        EXPECT_EQ(hero->CanAscend(), !hero->IsMaxTier() && fitting >= hero->TierConfig()->NextAmount);
        return hero->CanAscend();
    };
    EXPECT_TRUE(canAscend(heroes[0], heroes));
    // Tier R asks for two more of the same hero at R. Here just "b" fits: "d" is an owl, "e" is at
    // Rx, and a hero doesn't count towards its own ascension.
    EXPECT_FALSE(canAscend(heroes[0], {heroes[0], heroes[1], heroes[3], heroes[4]}));
    EXPECT_FALSE(canAscend(heroes[3], heroes));
    EXPECT_FALSE(canAscend(heroes[4], heroes));  // as high as it gets
}

TEST(HeroRules, LeadersDontResonate) {
    const auto config = From<MetagameResonationConfig>(R"({"ResonatingNumberOfHeroes": 2})");
    HeroList heroes = {MakeHero("a", "fox", TierType::R, 9), MakeHero("b", "fox", TierType::R, 7),
                       MakeHero("c", "fox", TierType::R, 5)};
    // The second argument is the level so far. Two heroes lead, at 9 and 7, and the lower of them
    // sets the new level; a result without a value means that nothing changes.
    EXPECT_EQ(config.GetChange(heroes, 1)->Level, 7);
    EXPECT_FALSE(config.GetChange(heroes, 7));
    heroes[1]->SetIsResonated(true);
    // The level stays at 7, yet there is a change, because a leader marked as resonated has to be
    // released.
    EXPECT_EQ(config.GetChange(heroes, 7)->Released, HeroList{heroes[1]});
    // With nobody but leaders the level doesn't rise, and none of them is on the pitch.
    heroes.pop_back();
    EXPECT_EQ(config.GetChange(heroes, 1)->Released, HeroList{heroes[1]});
    EXPECT_EQ(config.GetChange(heroes, 1)->Level, 1);
    heroes[1]->SetIsResonated(false);
    EXPECT_FALSE(config.GetChange(heroes, 1));
    // It falls with them, so that whoever comes next doesn't take the level of heroes who have left.
    EXPECT_EQ(config.GetChange(heroes, 9)->Level, 7);
    heroes.pop_back();
    // One hero is fewer than the two leaders needed, so the level drops to 1 rather than to 9.
    EXPECT_EQ(config.GetChange(heroes, 9)->Level, 1);
}

TEST(GearRules, EnhancingGivesBackWhatIsTooMuch) {
    const auto config = From<MetagameGearConfig>(R"({
        "Enhancement": {"PointsPerTier": [10], "MaxLevelPerTier": [2], "TotalLevelUpExpPerTier": [[100, 300, 0]],
                        "PointsPerToken": [{"TokenType": "currency_rare_enhancement_token", "TokenPoints": 500},
                                           {"TokenType": "currency_common_enhancement_token", "TokenPoints": 100}]},
        "Gears": [{"Id": "ring", "Metadata": {"Slot": "hand"}}]})");
    Wardrobe wardrobe(config, [](const std::string&) { return std::nullopt; });
    for (const char* id : {"target", "a", "b"}) {
        wardrobe.Gears().push_back(std::make_shared<Gear>("ring", 0, ""));
        wardrobe.Gears().back()->SetId(id);
        GearEnricher(config).Enrich(*wardrobe.Gears().back());
    }
    // Two tokens bring 1000 points, but the last level is reached at 300 in total, not at 100 +
    // 300. The other 700 come back in the largest tokens that fit: one of 500 and two of 100.
    EnhanceGearInfo info;
    info.GearId = "target";
    info.TokenCurrencies = {{"currency_rare_enhancement_token", 2}};
    const auto plan = wardrobe.PlanEnhancement(info);
    ASSERT_TRUE(plan);
    EXPECT_EQ(plan->Exp, 300);
    EXPECT_EQ(plan->Refund, (std::vector<Currency>{{"currency_rare_enhancement_token", 1},
                                                   {"currency_common_enhancement_token", 2}}));
    wardrobe.Enhance(*plan);
    // More experience than the last level takes leaves no room, and no debt either.
    wardrobe.Find("target")->SetExp(400);
    EXPECT_EQ(wardrobe.PlanEnhancement(info)->Exp, 0);

    info.TokenCurrencies.clear();
    info.MapGearGroupKeyToAmount["ring:f:e0"] = 3;  // there are two
    EXPECT_FALSE(wardrobe.PlanEnhancement(info));
    // A full target still gets a plan, and of pieces that are alike the first one, "a", is taken
    // before "b".
    info.MapGearGroupKeyToAmount["ring:f:e0"] = 1;
    EXPECT_EQ(wardrobe.PlanEnhancement(info)->Consumed.at(0)->Id(), "a");
}

}  // namespace
