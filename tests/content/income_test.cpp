#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <set>
#include <string>

#include "content_files.h"

// What clubs earn is to keep its worth while they grow.
namespace {

using content::File;
using content::Json;

// A minute's, of those that gather before a stage.
double GetIdleIncome(const Json& stage, const std::string& currency) {
    const Json& rewards = stage["TimerRewards"];
    const auto reward = std::ranges::find(rewards, Json(currency), [](const Json& each) { return each["Type"]; });
    return reward->at("Amount").get<double>() * 60 / reward->at("Cooldown").get<double>();
}

// Quests, arenas and bosses pay more gold than experience. If levels didn't take at least what gathers by itself, gold
// would only pile up.
TEST(Income, LevelsTakeTheGoldThatComesWithTheirExperience) {
    constexpr std::size_t firstStage = 60;
    constexpr std::size_t firstLevel = 80;
    const Json& stages = File("content/stages")["CampaignStages"];
    double most = 0;
    for (std::size_t i = firstStage; i < stages.size(); ++i) {
        most = std::max(most, GetIdleIncome(stages[i], "soft") / GetIdleIncome(stages[i], "hero-exp"));
    }
    const Json& prices = File("content/hero")["LevelUpCosts"];
    for (std::size_t level = firstLevel; level < prices["soft"].size(); ++level) {
        EXPECT_GT(prices["soft"][level].get<double>() / prices["hero-exp"][level].get<double>(), 1.1 * most) << level;
    }
}

void ForEachPrize(const Json& json, const std::function<void(const std::string& type)>& see) {
    for (const char* key : {"Type", "type"}) {
        if (json.is_object() && json.contains(key) && json[key].is_string()) see(json[key]);
    }
    if (!json.is_structured()) return;
    for (const Json& part : json) ForEachPrize(part, see);
}

// A fixed amount is worth minutes when the club has grown.
TEST(Income, WhatPlayersGetAgainAndAgainIsPaidByTheHour) {
    const auto check = [](const Json& source) {
        ForEachPrize(source, [&](const std::string& type) {
            EXPECT_FALSE(type == "soft" || type == "hero-exp" || type == "currency_dust") << type << " in " << source;
        });
    };
    std::set<std::string> renewed;
    for (const Json& section : File("content/server/store")["Sections"]) {
        if (section.contains("RefreshDays")) renewed.insert(section["Id"]);
    }
    for (const Json& product : File("content/server/store")["Products"]) {
        if (renewed.contains(product["SectionId"])) check(product["Rewards"]);
    }
    for (const Json& quest : File("content/quest")["Quests"]) {
        if (quest["Period"] == "daily" || quest["Period"] == "weekly") check(quest);
    }
    for (const Json& season : File("content/season")["Seasons"]) {
        if (season["Kind"] == "kings_road_1") check(season);
    }
    check(File("content/store_client")["ConsumeItemConfigs"]);
    for (const char* file : {"gauntlet", "guild_bosses", "server/bounties", "server/pvp"}) {
        check(File(std::string("content/") + file));
    }
}

}  // namespace
