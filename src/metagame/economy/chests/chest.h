/*
 * Presents a configured chest as an item: type and tier come from the configuration, while amount,
 * id and doubled mark belong to the item.
 */
#pragma once

#include "metagame/economy/chests/metagame_chests_config.h"
#include "metagame/economy/items/iitem.h"

namespace metagame {

// A reward that stands for others: shown closed.
class Chest final : public IItem {
public:
    Chest(const MetagameChestsConfig::ChestConfig& config, std::int64_t amount, bool doubled = false);

    std::string_view Category() const override { return Categories::Chest; }
    const std::string& Type() const override { return config_.Type; }
    std::int64_t Amount() const override { return amount_; }
    void SetAmount(std::int64_t amount) override { amount_ = amount; }
    TierType Tier() const override;
    const std::string& Id() const override { return id_; }  // each has its own
    bool Doubled() const override { return doubled_; }
    void SetDoubled(bool doubled) { doubled_ = doubled; }
    // Copies id_ too, so a clone answers to the id of its original.
    std::shared_ptr<IItem> Clone() const override { return std::make_shared<Chest>(*this); }

    const MetagameChestsConfig::ChestConfig& Config() const { return config_; }
    // Means something only when Config().IsRuleGearSet(); with no hero type filled in, the key is
    // just "hero_type_".
    std::string GetHeroTypeAssetKeyForRuleGearSet() const { return "hero_type_" + config_.RuleGearSet.HeroType; }

private:
    // A copy, so the chest outlasts a refill of the configuration.
    MetagameChestsConfig::ChestConfig config_;
    std::string id_;
    std::int64_t amount_;
    bool doubled_;
};

}  // namespace metagame
