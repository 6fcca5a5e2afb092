/*
 * Holds one hero as an inventory item in two layers. The message constructor and the setters fill
 * the first layer, with base level, tier, resonation and expiry; HeroEnricher, a friend, derives
 * the second from it and the configurations, with level, metadata, figures and gear. Setters don't
 * touch the derived layer, so after a change of level, tier or resonation the hero has to be
 * enriched again before Level(), Power() or CanAscend() agree with it. Heroes are shared through
 * HeroPtr, and a change is seen by everyone who holds the same pointer.
 */
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "metagame/economy/items/iitem.h"
#include "metagame/heroes/hero/hero_attributes.h"
#include "metagame/heroes/hero/hero_gears.h"
#include "metagame/heroes/hero/metagame_hero_config.h"
#include "modules/inventory/item.h"

namespace protos {
class DataInventoryHero;
}

namespace metagame {

class Hero;
using HeroMetadata = MetagameHeroConfig::HeroItemInfo::HeroItemInfoMetadata;
using HeroPtr = std::shared_ptr<Hero>;
using HeroList = std::vector<HeroPtr>;

// One hero: the player's own, one on trial, or an opponent's. The first half is what the server holds; the second is
// there once HeroEnricher has been over it.
class Hero final : public modules::inventory::Item, public IItem, public std::enable_shared_from_this<Hero> {
public:
    Hero() = default;
    explicit Hero(const protos::DataInventoryHero& message);
    protos::DataInventoryHero ToProto() const;
    // The same hero to try something on: not enriched, without gear, and never on trial.
    HeroPtr CloneHero() const;

    const std::string& Id() const override { return Item::Id(); }
    // The item info id names the kind of hero, so several heroes of a player can share it, while
    // Id() tells them apart.
    const std::string& HeroKey() const { return ItemInfoId(); }
    std::string Name() const;
    // The hero's own level, without what resonation gives.
    std::int32_t BaseLevel() const { return baseLevel_; }
    void SetBaseLevel(std::int32_t level) { baseLevel_ = level; }
    TierType Tier() const override { return tier_; }
    void SetTier(TierType tier) { tier_ = tier; }
    std::int32_t TierNum() const { return static_cast<std::int32_t>(tier_); }
    bool IsResonated() const { return isResonated_; }
    void SetIsResonated(bool isResonated) { isResonated_ = isResonated; }
    std::int64_t CreatedAt() const { return createdAt_; }
    std::int64_t UnixExpiresAt() const { return unixExpiresAt_; }
    void SetUnixExpiresAt(std::int64_t unixExpiresAt) { unixExpiresAt_ = unixExpiresAt; }
    // An expiry of 0 marks a hero that stays; a positive one is the time when the trial ends.
    bool IsTrial() const { return unixExpiresAt_ > 0; }
    // Level 1 is where a reset leads, so there is nothing to give back below level 2, and heroes
    // on trial are excluded.
    bool CanReset() const { return unixExpiresAt_ < 1 && baseLevel_ > 1; }

    std::string_view Category() const override { return Categories::Hero; }
    const std::string& Type() const override { return ItemInfoId(); }
    std::int64_t Amount() const override { return 1; }
    void SetAmount(std::int64_t) override;
    bool Doubled() const override { return doubled_; }
    // Kept on this object alone: neither ToProto nor CloneHero carries it over.
    void SetDoubled(bool doubled) { doubled_ = doubled; }
    std::shared_ptr<IItem> Clone() const override { return CloneHero(); }

    // The level that figures and skills go by. It equals BaseLevel() unless the hero is resonated,
    // and stays 0 until EnrichHero has run.
    std::int32_t Level() const { return level_; }
    // Never null, but empty until EnrichHero has run, so Faction() and Rarity() say nothing about
    // a hero fresh from the server.
    const HeroMetadata& Metadata() const { return *metadata_; }
    const std::string& AssetKey() const { return metadata_->AssetKey; }
    const std::string& Faction() const { return metadata_->Faction; }
    std::int32_t Rarity() const { return metadata_->Rarity; }
    const std::string& Class() const { return metadata_->Class; }
    const std::string& HeroType() const { return metadata_->Type; }
    const std::string& Role1() const { return metadata_->Role1; }
    const std::string& Role2() const { return metadata_->Role2; }
    const std::string& Target() const { return metadata_->Target; }
    const std::optional<MetagameHeroConfig::TierConfig>& TierConfig() const { return tierConfig_; }
    bool IsMaxLevel() const { return isMaxLevel_; }
    bool IsMaxTier() const { return isMaxTier_; }
    // There are enough heroes to consume for the next tier.
    bool CanAscend() const { return canAscend_; }
    // Relies on canAscend_ from the last enrichment, and lets through the tiers R and E alone.
    bool IsAutoAscendable() const { return canAscend_ && (tier_ == TierType::R || tier_ == TierType::E); }
    std::int32_t InitialStamina() const { return 100; }
    std::int32_t InitialEnergy() const { return 0; }

    HeroAttributes& Attributes() { return attributes_; }
    const HeroAttributes& Attributes() const { return attributes_; }
    HeroGears& Gears() { return gears_; }
    const HeroGears& Gears() const { return gears_; }
    std::int32_t Power() const { return attributes_.Power(); }
    std::int32_t PowerATK() const { return attributes_.PowerATK(); }
    std::int32_t PowerDEF() const { return attributes_.PowerDEF(); }

private:
    // The derived fields below have no setters, so the enricher writes them directly.
    friend class HeroEnricher;
    static const std::shared_ptr<const HeroMetadata>& NoMetadata();

    std::int32_t baseLevel_ = 0;
    TierType tier_ = TierType::X;
    bool isResonated_ = false;
    bool doubled_ = false;
    std::int64_t unixExpiresAt_ = 0;
    std::int64_t createdAt_ = 0;

    std::int32_t level_ = 0;
    bool isMaxLevel_ = false;
    bool isMaxTier_ = false;
    bool canAscend_ = false;
    // Empty until EnrichHero has run; CanConsume refuses every candidate while it is.
    std::optional<MetagameHeroConfig::TierConfig> tierConfig_;
    // May point into an entry of the configuration and share ownership of it, which keeps the
    // metadata alive as long as the hero.
    std::shared_ptr<const HeroMetadata> metadata_ = NoMetadata();
    HeroAttributes attributes_;
    HeroGears gears_;
};

// Rounded down; 0 for no heroes.
std::int32_t GetAverageBaseLevel(const HeroList& heroes);
std::int32_t GetAverageTier(const HeroList& heroes);

// The pages of a hero's story in the user's language; none for heroes without one.
std::vector<std::string> GetStory(std::string_view heroKey);

}  // namespace metagame
