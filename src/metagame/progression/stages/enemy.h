/*
 * Models an enemy as an inventory item with a level, a tier, shared metadata and figures for its
 * strength. The key serves as both id and item info id, so enemies of one kind have the same id
 * whatever their level or tier. A new enemy starts with blank metadata and a factor of 1;
 * StageFighters::EnrichEnemy replaces both from the configuration.
 */
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "metagame/economy/items/iitem.h"
#include "metagame/heroes/hero/metagame_hero_config.h"
#include "modules/inventory/item.h"

namespace metagame {

using EnemyMetadata = MetagameHeroConfig::EnemyItemInfo::EnemyItemInfoMetadata;

// Strength is kept as one number, and attack and defence are derived from it on each call, so a
// change of DiceRollFactor shows in all three at once.
struct EnemyAttributes {
    std::int32_t Power() const { return DiceRollFactor; }
    // Whole-number division drops the remainder: a factor of 15 gives 7 for attack and 7 for
    // defence.
    std::int32_t PowerATK() const { return DiceRollFactor / 2; }
    std::int32_t PowerDEF() const { return DiceRollFactor / 2; }

    // The parentheses make seven zeros; braces would make a single element with the value 7.
    std::vector<std::int64_t> Stats = std::vector<std::int64_t>(7);
    std::int32_t DiceRollFactor = 1;  // by level, tier and stage
    float DiceRollAttemptFactor = 1;  // by the attempts at the stage
};

// Enemies of one kind, level and tier, as a stage has them.
class Enemy final : public modules::inventory::Item, public IItem {
public:
    Enemy() = default;
    Enemy(std::string enemyKey, std::int32_t level, TierType tier);

    // The qualified call reaches the base's method. A plain Id() would call this override again
    // without end.
    const std::string& Id() const override { return Item::Id(); }
    const std::string& EnemyKey() const { return ItemInfoId(); }
    const std::string& Type() const override { return ItemInfoId(); }
    std::string Name() const;
    std::int32_t Level() const { return level_; }
    void SetLevel(std::int32_t level) { level_ = level; }
    TierType Tier() const override { return tier_; }
    void SetTier(TierType tier) { tier_ = tier; }

    std::string_view Category() const override { return Categories::Enemy; }
    std::int64_t Amount() const override { return 1; }
    void SetAmount(std::int64_t) override;  // throws
    // The copy has attributes of its own but shares the metadata, which is const and so cannot be
    // changed through either.
    std::shared_ptr<IItem> Clone() const override { return std::make_shared<Enemy>(*this); }

    // From the configuration.
    const EnemyMetadata& Metadata() const { return *metadata_; }
    // Must not be null, since the accessors below dereference the pointer without a check.
    void SetMetadata(std::shared_ptr<const EnemyMetadata> metadata) { metadata_ = std::move(metadata); }
    const std::string& AssetKey() const { return metadata_->AssetKey; }
    const std::string& Faction() const { return metadata_->Faction; }
    const std::string& Path() const { return metadata_->Path; }
    bool IsBoss() const { return metadata_->IsBoss; }
    bool IsRanged() const { return metadata_->IsRanged; }
    bool IsCollidable() const { return metadata_->IsCollidable; }

    EnemyAttributes& Attributes() { return attributes_; }
    const EnemyAttributes& Attributes() const { return attributes_; }
    std::int32_t PowerATK() const { return attributes_.PowerATK(); }
    std::int32_t PowerDEF() const { return attributes_.PowerDEF(); }

private:
    std::int32_t level_ = 0;
    TierType tier_ = TierType::X;
    // Starts as an empty object and not as null, so that the accessors work before SetMetadata is
    // called.
    std::shared_ptr<const EnemyMetadata> metadata_ = std::make_shared<EnemyMetadata>();
    EnemyAttributes attributes_;
};

}  // namespace metagame
