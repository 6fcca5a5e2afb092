/*
 * Reads the game's JSON files and checks that they agree with each other: names lead to entries
 * that exist, rewards have a source and a use, prices follow the rules, and texts, figures and
 * feedbacks are there. Many checks start from a path: ForEach picks the file from its first step,
 * Walk follows the rest and hands each value with its place to a callback, and All gathers the
 * same values in a set. ForEachObject goes through all content files instead and leaves it to its
 * callback to pick objects by their shape. The tests share nothing but constants and helpers, so
 * their order doesn't matter.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <filesystem>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "content_files.h"

// Whatever the content names has to exist where it belongs. Paths lead through its files: "hero/Heroes/*/Id" are the
// ids of all heroes in content/hero.json; "*" stands for each entry of a list or map, a last "#" for the names in a
// map.
namespace {

using content::File;
using content::Json;
using content::Source;
using Visit = std::function<void(const std::string& value, const std::string& where)>;

// Strings come without their quotes and anything else as its JSON text, so the number 7 in one
// file and the string "7" in another both become 7 and can be compared.
std::string Text(const Json& value) {
    return value.is_string() ? value.get<std::string>() : value.dump();
}

void Walk(const Json& json, std::string_view path, const std::string& where, const Visit& visit) {
    if (path.empty()) return visit(Text(json), where);
    const std::size_t end = path.find('/');
    const std::string step(path.substr(0, end));
    // The last step has no slash behind it. The empty rest then makes the next call visit the
    // value instead of looking for another step.
    const std::string_view rest = end == std::string_view::npos ? std::string_view() : path.substr(end + 1);
    if (step == "#") {
        // Visits the names and not the values. Whatever follows "#" in a path is ignored, so it
        // has to be the last step.
        for (const auto& [name, value] : json.items()) visit(name, where);
    } else if (step == "*") {
        // items() names the entries of a list "0", "1" and so on, so lists and maps go the same
        // way.
        for (const auto& [name, value] : json.items()) Walk(value, rest, where + "/" + name, visit);
    } else if (json.contains(step)) {
        Walk(json[step], rest, where + "/" + step, visit);
    }
}

// The path needs a slash, since what stands before it names the file and only what follows is
// walked.
void ForEach(const std::string& path, const Visit& visit) {
    const std::size_t end = path.find('/');
    const std::string file = path.substr(0, end);
    // The server's folder goes first, so paths needn't say which of the two they mean. Of a name
    // that is in both folders, only the server's file can be reached.
    const bool isOfServer = std::filesystem::exists(Source / "content/server" / (file + ".json"));
    // Walk only views the string that substr returns. This temporary lives until the whole call
    // has ended, so the views passed down stay valid.
    Walk(File((isOfServer ? "content/server/" : "content/") + file), path.substr(end + 1), file, visit);
}

// Duplicates fall together in the set. A path that leads nowhere gives an empty set and no error.
std::set<std::string> All(const std::string& path) {
    std::set<std::string> values;
    ForEach(path, [&](const std::string& value, const std::string&) { values.insert(value); });
    return values;
}

// Every value that From leads to has to be among those that To leads to.
// HasTextsForWhatPlayersRead uses the pair in another way: there From is the beginning of a text's
// key and To the path to what follows it.
struct Reference {
    std::string From;
    std::string To;
};

const std::string Currency = "currencies/Currencies/*/Type";
const std::string Enemy = "hero/Enemies/*/Id";
const std::string Faction = "hero/Factions/Factions/*";
// Features are the names in this map and their stages the values, hence the "#".
const std::string Flag = "feature_flag/StageIds/#";
const std::string Hero = "hero/Heroes/*/Id";
const std::string Stage = "stages/CampaignStages/*/Id";

// Gathers the known names of each To and looks up every value of its From in them. Two entries
// that point at each other, like StoreSectionProgression and AfterStage, demand that both sets are
// equal.
TEST(Content, NamesOnlyWhatExists) {
    std::vector<Reference> references = {
        {"hero/Heroes/*/Metadata/AttackChainId", "attack_chain/#"},
        {"hero/Heroes/*/Metadata/AttackPatternId", "attack_pattern/#"},
        {"hero/Heroes/*/Metadata/Skills/*", "skill/Skills/*/Metadata/Id"},
        {"hero/Heroes/*/Metadata/Faction", Faction},
        {"hero/Heroes/*/Metadata/Rarity", "hero/Rarities/*/Id"},
        {"hero/Enemies/*/Metadata/Faction", Faction},
        {"hero/Rarities/*/InitialTier", "hero/Tiers/commonFactions/*/Id"},
        {"hero/Summons/*/Pool/ValidFactions/*", Faction},
        {"hero/Summons/*/Pool/ValidRarities/*", "hero/Rarities/*/Id"},
        {"hero/Reset/UnlockCostStageId", Stage},
        {"faction_summon/FactionSequence/*", Faction},
        {"faction_tower/ConfigMap/#", Faction},
        {"portrait/HeroesWithStory/*", Hero},
        {"portrait/HeroesStoryMetadata/#", Hero},
        {"stages/CampaignStages/*/Chapter", "chapters/Chapters/*/Number"},
        {"gauntlet/Phases/*/Clusters/*/*", "stages/EnemyClusters/#"},
        {"stages/EnemyClusters/*/*/EnemyID", Enemy},
        {"guild_bosses/Bosses/*/EnemyId", Enemy},
        {"guild_bosses/Bosses/*/Waves/*/EnemyId", Enemy},
        {"shooter/StageRequirements/*/CampaignStageId", Stage},
        {"quest/Quests/*/Missions/*/Requirement/Feature", Flag},
        {"quest/EventQuests/*/Missions/*/Requirement/Feature", Flag},
        {"notification/Event/Items/*/EventKind", "events/Events/*/EventKind"},
        {"events/Events/*/EventCurrencies/*", "currencies/EventsCurrencies/*/Type"},
        {"currencies/EventsCurrencies/*/Type", Currency},
        {"store_client/Offers/*/SelectableHeroKeys/*", Hero},
        {"store_client/StoreSectionProgression/*/*", Stage},
        {"store/Products/*/SectionId", "store/Sections/*/Id"},
        {"store/Products/*/Price/Sku", "store/SkuPrices/#"},
        // What the store announces for a stage comes after that stage.
        {"store_client/StoreSectionProgression/*/*", "store/Products/*/AfterStage"},
        {"store/Products/*/AfterStage", "store_client/StoreSectionProgression/*/*"},
        {"store/Products/*/UntilStage", "store_client/StoreSectionProgression/*/*"},
        {"store_client/Vips/*/*/SectionId", "store/Sections/*/Id"},
        {"store_client/Offers/*/Id", "store/Sections/*/Id"},
        {"event_rewards/Events/#", "events/Events/#"},
        // The game hides an event that promises anything else.
        {"event_rewards/Events/*/Rewards/*/Type", Hero},
        {"pvp/Battle/Waves/*/EnemyId", Enemy},
        {"house/Clubs/*/Heroes/*", Hero},
        {"house/Clubs/*/Stage", Stage},
        {"house/Guilds/*/Clubs/*", "house/Clubs/*/Name"},
        {"calendar/RepeatDays/#", "events/Events/#"},
        {"store/Products/*/Event", "events/Events/#"},
        {"store/Sections/*/Season", "season/Seasons/*/Kind"},
        {"hero/Summons/*/Pool/Specific/*", Hero},
        {"new_account/heroes/*/itemInfoId", Hero},
        {"new_account/dataPortrait/*/itemInfoID", Hero},
    };
    for (const char* mode : {"Campaign", "WorldTower", "FactionTower"}) {
        const std::string stage = std::string("stages/") + mode + "Stages/*/";
        references.push_back({stage + "Waves/*/EnemyId", Enemy});
        references.push_back({stage + "DynamicEnemies/*/OriginEnemyId", Enemy});
        references.push_back({stage + "DynamicEnemies/*/DynamicEnemyId", Enemy});
    }
    // Currencies stand in some of these places as values and in others as the names in a map,
    // which are the paths that end in "#".
    for (const char* currency :
         {"store_client/ConsumeItemConfigs/*/ItemKey", "store/Products/*/Price/Currencies/#",
          "store_client/Vips/*/*/Price/Currencies/#", "time_consumables/Items/*/Id",
          "time_consumables/Items/*/RewardCurrencyTypes/*", "gear/Enhancement/PointsPerToken/*/TokenType",
          "hero/LevelUpCosts/#", "new_account/dataCurrencies/*/type"}) {
        references.push_back({currency, Currency});
    }
    for (const Reference& reference : references) {
        const std::set<std::string> known = All(reference.To);
        int found = 0;
        ForEach(reference.From, [&](const std::string& value, const std::string& where) {
            ++found;
            EXPECT_TRUE(known.contains(value)) << where << ": \"" << value << "\" is not in " << reference.To;
        });
        // Walk is silent about a step that is missing. Without this count a renamed field would
        // switch its check off and the test would still pass.
        EXPECT_GT(found, 0) << reference.From << " leads nowhere";
    }
}

// Every feature opens at a stage that players can pass; 0 is open from the start, below 0 is still to come.
TEST(Content, FeaturesOpenWithinTheCampaign) {
    // Takes the last entry as the end of the campaign, so the list has to be in order. The stage
    // must lie below it: with a last Id of 200, 199 passes and 200 fails.
    const int last = File("content/stages")["CampaignStages"].back()["Id"];
    for (const auto& [flag, stage] : File("content/feature_flag")["StageIds"].items()) EXPECT_LT(stage, last) << flag;
}

// Calls `visit` for every object in a file, however deep.
void ForEachObject(const Json& json, const std::string& where,
                   const std::function<void(const Json&, const std::string&)>& visit) {
    // Strings, numbers and null have nothing inside and end the descent.
    if (!json.is_structured()) return;
    // A list isn't visited itself, but the objects in it are, with their index in `where`. An
    // object comes before those inside it, so the rewards within a product are visited after the
    // product.
    if (json.is_object()) visit(json, where);
    for (const auto& [name, value] : json.items()) ForEachObject(value, where + "/" + name, visit);
}

// The same for all files.
void ForEachObject(const std::function<void(const Json&, const std::string&)>& visit) {
    // The iterator doesn't enter subfolders, so the server's folder needs its own turn. Met as an
    // entry of "content" it lacks the extension and is skipped.
    for (const char* folder : {"content", "content/server"}) {
        for (const auto& entry : std::filesystem::directory_iterator(Source / folder)) {
            if (entry.path().extension() != ".json") continue;
            const std::string name = std::string(folder) + "/" + entry.path().stem().string();
            ForEachObject(File(name), name, visit);
        }
    }
}

// Knows rewards and prices by their fields, not by their place, so a new content file is covered
// without a change here. Each category maps to the types it allows, taken from the content or, for
// "profile" and "premium", written out.
TEST(Content, RewardsAndPricesExist) {
    std::map<std::string, std::set<std::string>> types = {
        {"currency", All(Currency)},
        {"hero", All(Hero)},
        {"trialhero", All(Hero)},
        {"gear", All("gear/Gears/*/Id")},
        {"chest", All("chests/Chests/#")},
        {"profile", {"exp", "vip_exp"}},
        {"season", All("season/Seasons/*/Kind")},
        {"premium", {"advancement_rewards", "season_gauntlet_pass", "season_heroexp_pass_1"}},
        {"monthlycard", All("store_client/MonthlyCards/*/MonthlyCardKey")},
    };
    types["hero"].insert("selected_hero");  // in the special deals: the one that the player has chosen
    types["currency"].insert("currency_summon_card_rare_%s");  // in a faction's tower: its own
    const std::set<std::string>& currencies = types.at("currency");
    ForEachObject([&](const Json& object, const std::string& where) {
        if (object.contains("Category") && object.contains("Type")) {
            const auto known = types.find(object["Category"]);
            // ASSERT_NE leaves the callback but not the test: an object of unknown category is
            // reported, end() isn't dereferenced, and the walk goes on with the next object.
            ASSERT_NE(known, types.end()) << where << ": " << object;
            EXPECT_TRUE(known->second.contains(object["Type"])) << where << ": " << object;
            EXPECT_GT(object["Amount"], 0) << where << ": " << object;
        }
        // Here `at` throws for an unknown category, which fails the test and ends it at once.
        if (object.contains("category")) {  // as the server sends it
            EXPECT_TRUE(types.at(object["category"]).contains(object["type"])) << where << ": " << object;
        }
        // Catches prices that hold their currency as a value. Those that have it as a name in a
        // map are covered by the "Currencies/#" paths in NamesOnlyWhatExists.
        if (object.contains("Currency") && object.contains("Amount")) {
            EXPECT_TRUE(currencies.contains(object["Currency"])) << where << ": " << object;
        }
    });
}

// Gathers in one walk what is handed out and what is taken, then adds the places that the walk
// can't tell by their fields. Every currency has to be in both sets, every chest only among what
// is given.
TEST(Content, EveryItemHasASourceAndAUse) {
    // The first two are the rules' own: retired heroes leave coins, places are bought. The mystic star has no event.
    std::set<std::string> given = {"currency_hero_coins", "extra_hero_slots", "currency_mystic_star_coin"};
    std::set<std::string> used = {"exp", "extra_hero_slots", "currency_mystic_star_coin", "currency_pvp_arena_ticket",
                                  "currency_pvp_legends_ticket"};
    ForEachObject([&](const Json& object, const std::string&) {
        // The category isn't looked at, so heroes, gear and chests get into `given` along with
        // currencies; the check of the chests at the end relies on that.
        if (object.contains("Category") && object.contains("Type")) given.insert(object["Type"]);
        if (object.contains("category")) given.insert(object["type"]);
        if (object.contains("Currency")) used.insert(object["Currency"]);
    });
    given.merge(All("guild_boss_chests/Contents/*"));
    // These places take a currency without a "Currency" field, so the walk above passes them by.
    for (const char* path :
         {"store/Products/*/Price/Currencies/#", "store_client/ConsumeItemConfigs/*/ItemKey", "hero/LevelUpCosts/#",
          "time_consumables/Items/*/Id", "gear/Enhancement/PointsPerToken/*/TokenType"}) {
        used.merge(All(path));
    }
    const std::set<std::string> summons = All("hero/Summons/#");
    for (const std::string& currency : All(Currency)) {
        EXPECT_TRUE(given.contains(currency)) << "Nothing gives " << currency;
        EXPECT_TRUE(used.contains(currency)) << "Nothing takes " << currency;
        // The bag opens shards and cards by the summon of their name.
        const bool isCard = currency.starts_with("currency_summon_card") && !currency.ends_with("choice");
        // Other currencies are done here, and so are cards whose name ends in "choice": they need
        // no summon.
        if (!isCard && !currency.starts_with("currency_shard")) continue;
        // Cuts off everything up to the first underscore, so "currency_shard_rare" needs a summon
        // called "shard_rare".
        EXPECT_TRUE(summons.contains(currency.substr(currency.find('_') + 1))) << currency;
    }
    for (const std::string& chest : All("chests/Chests/#"))
        EXPECT_TRUE(given.contains(chest)) << "Nothing gives " << chest;
}

// Works out for each campaign stage how many coins its timer reward yields between the event's
// start and the end of the drops, and compares that with the last step of the season's free lane.
// Each stage has to suffice by itself, as if the player never got any further.
TEST(Content, IdleRewardsAloneLeadToTheEndOfTheKingsRoad) {
    const Json& event = File("content/events")["Events"]["kings_road_1"];
    // sizeof counts the closing zero too, so four characters are cut off, the prefix and one
    // separator: "dsi:14" becomes 14.
    const auto day = [&](const char* date) { return std::stoi(event[date].get<std::string>().substr(sizeof "dsi")); };
    int needed = 0;
    for (const Json& season : File("content/season")["Seasons"]) {
        if (season["Kind"] != "kings_road_1") continue;
        // The last step has to be the highest, so the lane must be in rising order. Text lets
        // Progress be a number or a string.
        needed = std::stoi(Text(season["StaticRewards"]["BasicRewards"]["FreeLane"].back()["Progress"]));
    }
    // Without such a season `needed` would stay 0 and every stage would pass.
    ASSERT_GT(needed, 0);
    for (const Json& stage : File("content/stages")["CampaignStages"]) {
        int coins = 0;
        for (const Json& reward : stage["TimerRewards"]) {
            if (reward["Type"] != "currency_kings_road_coin") continue;
            // Calculated in whole numbers from left to right: dividing before multiplying by the
            // amount counts finished cooldowns only. Ten days with a cooldown of 3600 and an
            // amount of 2 give 864000 / 3600 * 2 = 480 coins.
            coins = (day("dropEndDate") - day("eventStartDate")) * 86400 / reward["Cooldown"].get<int>() *
                    reward["Amount"].get<int>();
        }
        // A stage that doesn't give the coin is left with 0 and fails, since `needed` is above 0.
        EXPECT_GE(coins, needed) << "stage " << stage["Id"];
    }
}

// The list leaves out the last goal within reach, and the last requirement gates nothing: one more closes both.
TEST(Content, EveryChapterIsAGoalAndEveryForestRunWaitsForItsStage) {
    // With 30 chapters the last goal has to be 31.
    EXPECT_EQ(File("content/leaderboard_goal")["LeaderboardGoals"][0]["GoalPoints"].back(),
              File("content/chapters")["Chapters"].size() + 1);
    // Only the last entries are compared, so both lists must be in order. If the forest ends with
    // stage 50, the last requirement has to name 51 or more.
    EXPECT_GT(File("content/shooter")["StageRequirements"].back()["ShooterStageNumber"],
              File("content/stages")["ShooterStages"].back()["Stage"]);
}

// Follows the flags in the order of the list and keeps the stage of the previous one in `before`.
// The stage of "Summon" also serves as an index, which starts at 0: a value of 12 picks the
// thirteenth entry, the one after twelve passed stages, and that has to be the first of its
// chapter.
TEST(Content, FeaturesOpenOneByOneInTheTutorialsOrder) {
    const Json& stages = File("content/feature_flag")["StageIds"];
    int before = 0;
    for (const char* flag : {"TimerRewards", "Summon", "WorldTower", "Gauntlet", "ResonatingCrystal", "Guild",
                             "Bounties", "PvPArena", "PvPLegends", "ForestRun", "FactionTower"}) {
        // Leaves at least three stages between two features. As `before` starts at 0,
        // "TimerRewards" can't open below 3, and with the limit at the end of the test only 3, 4
        // and 5 remain. If it opens at 3, "Summon" may follow at 6.
        EXPECT_GE(stages[flag], before + 3) << flag;
        before = stages[flag];
    }
    // The first summon is taught at the second chapter's first stage, idle rewards after a defeat from the sixth on.
    EXPECT_EQ(File("content/stages")["CampaignStages"][stages["Summon"].get<std::size_t>()]["Stage"], 1);
    // A screen may open before the feature it is compared with or together with it, but not after.
    EXPECT_LE(stages["ClubScreen"], stages["Summon"]);
    EXPECT_LE(stages["CompeteScreen"], stages["WorldTower"]);
    EXPECT_LT(stages["TimerRewards"], 6);
}

// Stats 7 and 8 are the two divisors. Only if they are equal do a battle and the screens arrive at
// the same damage.
TEST(Content, EveryHeroHasAStoryAndGainsAllDamageOfGear) {
    const std::set<std::string> told = All("portrait/HeroesWithStory/*");
    for (const Json& hero : File("content/hero")["Heroes"]) {
        // The mark is a string and not a JSON boolean, so it is compared with the word. Heroes
        // that carry it need neither a story nor equal divisors.
        if (hero["Metadata"]["Collectable"] == "false") continue;
        const std::string id = hero["Id"];
        EXPECT_TRUE(told.contains(id)) << id;
        // Battles divide the damage of gear by the radius, screens by the number of hits.
        EXPECT_EQ(hero["Metadata"]["Stats"][7], hero["Metadata"]["Stats"][8]) << id;
    }
}

TEST(Content, WhateverCostsMoneyGivesTenVipPointsForEachDollar) {
    int products = 0;
    ForEachObject([&](const Json& product, const std::string& where) {
        // The order of the conditions matters: [] on a constant Json needs the name to exist, so
        // Price is read only once it has been found. Products paid for in currencies have no Sku
        // and drop out here.
        if (!product.contains("Rewards") || !product.contains("Price") || !product["Price"].contains("Sku")) return;
        const Json& price = File("content/server/store")["SkuPrices"][product["Price"]["Sku"].get<std::string>()];
        int points = 0;
        for (const Json& reward : product["Rewards"]) {
            if (reward["Type"] == "vip_exp") points += reward["Amount"].get<int>();
        }
        // The price is rounded before it is multiplied: 4.99 becomes 5 and asks for 50 points.
        // Several "vip_exp" rewards in one product add up.
        EXPECT_EQ(points, std::lround(price["Amount"].get<double>()) * 10) << where << ": " << product;
        ++products;
    });
    // If one of the fields in the filter were renamed, no product would match and nothing would be
    // checked; this count would show it.
    EXPECT_GT(products, 50);
}

// Several summons at once have to cost less than the same number one by one, in the main currency
// and in the fallback. With a cost of 300 and an amount of 10, a discounted price of 2999 passes
// and 3000 fails.
TEST(Content, NoSummonIsFree) {
    for (const auto& [name, summon] : File("content/hero")["Summons"].items()) {
        const int amount = summon["ApplyDiscountSummonAmount"];
        // An amount of 0 makes the full price 0 as well, and no discounted price could be below
        // that, so summons without a discount are left out.
        if (amount == 0) continue;
        // Those of one faction are always paid for in the first currency.
        const Json& fallback = summon[name == "faction" ? "Cost" : "FallbackCost"];
        EXPECT_GT(summon["Cost"]["Amount"].get<int>() * amount, summon["DiscountMainCost"]) << name;
        EXPECT_GT(fallback["Amount"].get<int>() * amount, summon["DiscountFallbackCost"]) << name;
    }
}

// A fixed sum that a young club is glad of is a minute's income for an old one.
TEST(Content, WhatPlayersGetAgainAndAgainPaysGoldAndExperienceByTheHour) {
    int rewards = 0;
    for (const char* path :
         {"quest/Quests/*/Missions/*/MilestonesRewards/*/*/Type", "quest/Quests/*/Prizes/*/Rewards/*/Type",
          "pvp/Arena/WinRewards/*/Type", "pvp/Arena/DailyRewards/*/Rewards/*/Type",
          "guild_bosses/Bosses/*/DamageRewardConfigs/*/Rewards/*/Type", "bounties/slots/*/rewards/*/type",
          "hero/Summons/*/RewardOdds/*/Reward/Type", "store_client/Vips/*/*/Rewards/*/Type"}) {
        // The paths end at the type, so the amount plays no part: a single "soft" or "hero-exp"
        // fails, however large it is.
        ForEach(path, [&](const std::string& type, const std::string& where) {
            ++rewards;
            EXPECT_TRUE(type != "soft" && type != "hero-exp") << where;
        });
    }
    // Walk doesn't report paths that lead nowhere. The sum over all of them shows when a large
    // part of the rewards is no longer found.
    EXPECT_GT(rewards, 200);
}

// The client works out what a club earns from these four, and its gear chests from gear of their tier.
TEST(Content, EveryStageEarnsAndEveryChestHasGear) {
    for (const Json& stage : File("content/stages")["CampaignStages"]) {
        for (const char* type : {"soft", "hero-exp", "exp", "currency_dust"}) {
            // Stays 0 if the stage lacks this reward, so the check below catches a missing reward
            // as well as a cooldown of 0.
            int cooldown = 0;
            for (const Json& reward : stage["TimerRewards"]) {
                if (reward["Type"] == type) cooldown = reward["Cooldown"];
            }
            EXPECT_GT(cooldown, 0) << "stage " << stage["Id"] << ", " << type;
        }
    }
    const std::set<std::string> tiers = All("gear/Gears/*/Metadata/Tier");
    // A chest needn't have both rules, since Walk passes over the one that is missing. Both sides
    // of the comparison come through Text, so a tier may be a number or a string.
    for (const char* rule : {"RuleRandomGear", "RuleGearSet"}) {
        ForEach(std::string("chests/Chests/*/") + rule + "/Tier",
                [&](const std::string& tier, const std::string& where) {
                    EXPECT_TRUE(tiers.contains(tier)) << where << ": no gear of tier " << tier;
                });
    }
}

TEST(Content, QuestGroupsNameTheirOwnMissions) {
    for (const char* list : {"Quests", "EventQuests"}) {
        for (const Json& quest : File("content/quest")[list]) {
            // Starts anew for each quest: two quests may use the same mission id, but one quest
            // may not use it twice.
            std::set<std::string> ids;
            for (const Json& mission : quest["Missions"]) {
                EXPECT_TRUE(ids.insert(mission["Id"]).second) << mission["Id"] << " stands twice in " << quest["Id"];
                EXPECT_FALSE(mission["StepMilestones"].empty()) << mission["Id"];
            }
            // A group may name other groups, even those further down. All their ids therefore go
            // in before the first group is checked; in a single loop a group named ahead of its
            // own entry would fail.
            for (const Json& group : quest["GroupMissions"]) ids.insert(group["Id"]);
            for (const Json& group : quest["GroupMissions"]) {
                for (const std::string id : group["MissionIds"])
                    EXPECT_TRUE(ids.contains(id)) << quest["Id"] << ": " << id;
            }
        }
    }
}

// What was reached before a mission opened isn't known to it: "Bring a hero to level 15" would begin at 0 of 15 with a
// hero of level 17.
TEST(Content, MissionsThatOpenLaterAskForNoRecord) {
    // Written out by hand, so a new kind of step that asks for a level once reached has to be
    // added here to be noticed.
    const std::set<std::string> records = {"reach_hero_level", "resonating_level"};
    for (const char* list : {"Quests", "EventQuests"}) {
        for (const Json& quest : File("content/quest")[list]) {
            for (const Json& mission : quest["Missions"]) {
                // The presence of a Requirement is enough, whatever it says.
                const bool opensLater = mission.contains("Requirement");
                EXPECT_FALSE(opensLater && records.contains(mission["StepId"])) << mission["Id"];
            }
        }
    }
}

TEST(Content, HasTextsForWhatPlayersRead) {
    const Json& texts = File("assets/strings/en");
    const auto expect = [&](const std::string& key) { EXPECT_TRUE(texts.contains(key)) << key; };
    // Prefix and id together make the key: "hero_name_" and the id 12 ask for "hero_name_12". The
    // prefix is empty where the content holds the whole key itself.
    const Reference keys[] = {
        {"hero_name_", Hero},
        {"hero_title_", Hero},
        {"chapter_name_", "chapters/Chapters/*/Number"},
        {"mission_name_", "quest/Quests/*/Missions/*/Name"},
        {"mission_name_", "quest/EventQuests/*/Missions/*/Name"},
        {"event_name_", "events/Events/*/EventKind"},
        {"event_description_", "events/Events/*/EventKind"},
        {"guild_boss_name_", "guild_bosses/Bosses/#"},
        {"class_", "hero/Heroes/*/Metadata/Class"},
        {"target_", "hero/Heroes/*/Metadata/Target"},
        {"tower_", "faction_tower/ConfigMap/#"},
        {"item_name_gear_", "gear/Gears/*/Id"},
        {"item_name_chest_", "chests/Chests/#"},
        {"", "bounties/slots/*/missionName"},
        {"", "pack_offer/*/Packs/*/TitleKey"},
        {"", "purchase_gifts/PurchaseGifts/*/TabTitle"},
    };
    for (const auto& [prefix, path] : keys) {
        for (const std::string& id : All(path)) expect(prefix + id);
    }
    // Of the forest's runners nobody sees more than the name.
    for (const Json& hero : File("content/hero")["Heroes"]) {
        if (hero["Metadata"]["Collectable"] == "false") continue;
        const std::string id = hero["Id"];
        for (const char* prefix : {"hero_desc_", "hero_home_", "catch_phase_", "tip_"}) expect(prefix + id);
        // A story ends before the first page that is missing.
        for (const char* page : {"_0", "_1", "_2"}) expect("hero_story_" + id + page);
    }
    for (const std::string& currency : All(Currency)) {
        // Shards of a hero are named after the hero.
        if (!currency.starts_with("currency_shard_hero")) expect("item_name_currency_" + currency);
    }
    for (const Json& skill : File("content/skill")["Skills"]) {
        const std::string id = skill["Metadata"]["Id"];
        // The name is asked for at level 1 whatever level the entry has, the description at the
        // entry's own: level 3 of a skill x needs "skill_name_x_1" and "skill_desc_x_3". dump
        // would leave the quotes around a string, so Level has to be a number.
        expect("skill_name_" + id + "_1");
        expect("skill_desc_" + id + "_" + skill["Metadata"]["Level"].dump());
    }
}

TEST(Content, HasFiguresOfAllHeroesAndEnemies) {
    // Holds the name of each file and, for each of its variants, both joined: "wolf.json" with a
    // variant "fire" gives "wolf" and "wolf_fire".
    std::set<std::string> figures;
    for (const auto& entry : std::filesystem::directory_iterator(Source / "assets/figures")) {
        if (entry.path().extension() != ".json") continue;
        const std::string name = entry.path().stem();
        figures.insert(name);
        const Json& figure = File("assets/figures/" + name);
        if (!figure.contains("variants")) continue;
        for (const auto& [variant, colors] : figure["variants"].items()) figures.insert(name + "_" + variant);
    }
    for (const std::string& key : All("hero/Heroes/*/Metadata/AssetKey")) EXPECT_TRUE(figures.contains(key)) << key;
    for (const Json& enemy : File("content/hero")["Enemies"]) {
        const Json& data = enemy["Metadata"];
        // Heroes name their figure in full, while enemies get their faction added. For an enemy
        // "wolf" of the faction "fire" the plain "wolf" isn't enough; "wolf_fire" has to be a
        // variant or a file of its own.
        const std::string key = data["AssetKey"].get<std::string>() + "_" + data["Faction"].get<std::string>();
        EXPECT_TRUE(figures.contains(key)) << key;
    }
}

// A key is the name of a feedback file without its extension, and several attacks may share one.
// Only the existence of the file is checked, not what is in it.
TEST(Content, EveryAttackHasALook) {
    for (const char* path : {"attack_chain/*/*/FeedbackKey", "skill/Skills/*/Effects/*/FeedbackKey"}) {
        ForEach(path, [](const std::string& key, const std::string& where) {
            EXPECT_TRUE(std::filesystem::exists(Source / "assets/feedbacks" / (key + ".json"))) << where << ": " << key;
        });
    }
}

}  // namespace
