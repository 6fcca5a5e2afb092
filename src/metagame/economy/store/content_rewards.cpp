#include "metagame/economy/store/content_rewards.h"

#include <nlohmann/json.hpp>

#include "engine/core/log.h"
#include "foundation/json/fill.h"
#include "protocol/store/content.pb.h"

namespace metagame {

std::vector<Reward> ToRewards(const protos::Content& content) {
    std::vector<Reward> rewards;
    for (const auto& currency : content.currencies())
        rewards.emplace_back("currency", currency.name(), currency.amount());
    for (const auto& item : content.items()) {
        Reward read;
        try {
            if (!item.custom_fields().empty()) foundation::FillFromJson(read, item.custom_fields());
        } catch (const foundation::JsonError& error) {
            engine::LogError("A store item {} makes no sense: {}", item.item_info_id(), error.what());
            continue;
        }
        rewards.push_back(Reward(read.Category, read.Type, read.Amount, read.Tier, read.Id).WithFaction(read.Faction));
    }
    return rewards;
}

protos::Content ToContent(const std::vector<Reward>& rewards) {
    protos::Content content;
    for (const Reward& reward : rewards) {
        if (reward.Category == "currency") {
            auto& currency = *content.add_currencies();
            currency.set_name(reward.Type);
            currency.set_amount(reward.Amount);
            continue;
        }
        nlohmann::ordered_json fields = {{"Category", reward.Category},
                                         {"Type", reward.Type},
                                         {"Amount", reward.Amount},
                                         {"Tier", static_cast<std::int64_t>(reward.Tier)},
                                         {"Id", reward.Id}};
        if (!reward.Faction.empty()) fields["Faction"] = reward.Faction;
        auto& item = *content.add_items();
        item.set_item_info_id(reward.Type);
        item.set_custom_fields(fields.dump());
    }
    return content;
}

}  // namespace metagame
