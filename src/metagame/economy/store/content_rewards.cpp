/*
 * Translates between the content of a store product and the game's list of rewards. Currencies map
 * field by field, while other rewards travel as items whose custom fields hold the reward as JSON
 * text. ToContent splits a list by category, so going there and back moves currencies ahead of the
 * rest.
 */
#include "metagame/economy/store/content_rewards.h"

#include <nlohmann/json.hpp>

#include "base/json_fill.h"
#include "engine/core/log.h"

namespace metagame {

std::vector<Reward> GetRewards(const modules::content::Content& content) {
    std::vector<Reward> rewards;
    for (const auto& currency : content.Currencies)
        rewards.emplace_back(Categories::Currency, currency.Type, currency.Amount);
    for (const auto& item : content.Items) {
        Reward read;
        try {
            // An item without custom fields keeps the defaults of Reward and is still added. One
            // whose JSON can't be read is logged and skipped, and the loop goes on.
            if (!item.CustomFields.empty()) base::FillFromJson(read, item.CustomFields);
        } catch (const base::JsonError& error) {
            engine::LogError("A store item {} makes no sense: {}", item.ItemInfoId, error.what());
            continue;
        }
        rewards.push_back(Reward(read.Category, read.Type, read.Amount, read.Tier, read.Id).WithFaction(read.Faction));
    }
    return rewards;
}

modules::content::Item ToContentItem(const Reward& reward) {
    nlohmann::ordered_json fields = {{"Category", reward.Category},
                                     {"Type", reward.Type},
                                     {"Amount", reward.Amount},
                                     {"Tier", static_cast<std::int64_t>(reward.Tier)},
                                     {"Id", reward.Id}};
    // Only gear has one.
    if (!reward.Faction.empty()) fields["Faction"] = reward.Faction;
    // GetRewards takes the type back from the JSON, not from the one given beside it.
    return {reward.Type, fields.dump()};
}

modules::content::Content ToContent(const std::vector<Reward>& rewards) {
    modules::content::Content content;
    for (const Reward& reward : rewards) {
        if (reward.Category == Categories::Currency) {
            content.Currencies.push_back({reward.Type, reward.Amount});
        } else {
            content.Items.push_back(ToContentItem(reward));
        }
    }
    return content;
}

}  // namespace metagame
