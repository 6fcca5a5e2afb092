#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <tuple>
#include <vector>

#include "metagame/economy/items/iitem.h"
#include "metagame/heroes/gear/metagame_gear_config.h"
#include "modules/inventory/item.h"

namespace protos {
class DataGear;
}

namespace metagame {

class Gear;
class Hero;
using GearMetadata = MetagameGearConfig::GearItemInfo::GearItemInfoMetadata;
using GearPtr = std::shared_ptr<Gear>;
using GearList = std::vector<GearPtr>;

// The figures of a piece, by the indices of Stats.
struct GearAttributes {
    using StatList = std::array<std::int32_t, 7>;

    static std::int32_t GetPower(const StatList& stats, std::int32_t percentStatsMultiplier,
                                 std::int32_t percentFactionBonus);

    std::int32_t Power() const { return GetPower(Stats, PercentStatsMultiplier, PercentFactionBonus); }
    std::int32_t GetStatPercent(std::size_t stat) const {
        return Stats.at(stat) * (PercentStatsMultiplier + PercentFactionBonus);
    }
    // What the piece adds to its wearer's.
    std::int32_t GetStat(std::size_t stat) const { return GetStatPercent(stat) / 100; }
    float GetBaseStat(std::size_t stat) const { return static_cast<float>(Stats.at(stat)); }
    std::size_t StatsCount() const { return Stats.size(); }

    std::int32_t PercentStatsMultiplier = 100;
    std::int32_t PercentFactionBonus = 0;
    StatList Stats{};
};

// One piece of gear. In lists that group pieces, an entry stands for as many as its amount says.
class Gear final : public modules::inventory::Item, public IItem {
public:
    Gear() = default;
    explicit Gear(const protos::DataGear& message);
    protos::DataGear ToProto() const;
    // As heroes of others wear it.
    Gear(const std::string& gearKey, std::int32_t exp, const std::string& faction);

    const std::string& Id() const override { return Item::Id(); }
    const std::string& GearKey() const { return ItemInfoId(); }
    std::string_view Category() const override { return Categories::Gear; }
    const std::string& Type() const override { return ItemInfoId(); }
    std::int64_t Amount() const override { return amount_; }
    void SetAmount(std::int64_t amount) override { amount_ = amount; }
    bool Doubled() const override { return doubled_; }
    void SetDoubled(bool doubled) { doubled_ = doubled; }
    std::shared_ptr<IItem> Clone() const override { return std::make_shared<Gear>(*this); }

    std::int32_t Exp() const { return exp_; }
    void SetExp(std::int32_t exp) { exp_ = exp; }
    const std::string& Faction() const { return faction_; }
    void SetFaction(std::string faction) { faction_ = std::move(faction); }
    bool HasFaction() const { return !faction_.empty() && faction_ != "random"; }
    std::int64_t UnixExpiresAt() const { return unixExpiresAt_; }
    void SetUnixExpiresAt(std::int64_t unixExpiresAt) { unixExpiresAt_ = unixExpiresAt; }
    bool IsTrial() const { return unixExpiresAt_ > 0; }

    // The wearer's id; empty when nobody wears it.
    const std::string& HeroId() const { return heroId_; }
    void SetHeroId(std::string heroId) { heroId_ = std::move(heroId); }
    bool IsEquipped() const { return !heroId_.empty(); }
    bool HasFactionBonus() const { return hasFactionBonus_; }
    std::shared_ptr<metagame::Hero> Hero() const { return hero_.lock(); }
    void SetHero(std::weak_ptr<metagame::Hero> hero) { hero_ = std::move(hero); }
    void PutOn(const std::string& heroId, std::string_view heroFaction);
    void TakeOff();

    // From the configuration, once GearEnricher has been over it.
    const GearMetadata& Metadata() const { return *metadata_; }
    // Not for a piece that was taken out of the content: it is kept, and shown again when the content has it again.
    bool IsInContent() const { return metadata_ != NoMetadata(); }
    TierType Tier() const override { return metadata_->Tier; }
    const std::string& HeroType() const { return metadata_->HeroType; }
    const std::string& Slot() const { return metadata_->Slot; }
    bool CanHaveFaction() const { return metadata_->CanHaveFaction; }
    std::int32_t MaxLevel() const { return maxLevel_; }
    std::int32_t Level() const { return level_; }
    bool IsMaxLevel() const { return level_ == maxLevel_; }
    const GearAttributes& Attributes() const { return attributes_; }
    std::int32_t Power() const { return attributes_.Power(); }
    // Such a piece is used up for the other one only when the player picks it by hand.
    bool IsBetterThan(const Gear& other) const {
        return std::tuple(Tier(), Level()) > std::tuple(other.Tier(), other.Level());
    }
    // On a hero of that faction, whoever wears it now.
    std::int32_t PowerForHero(std::string_view heroFaction, std::int32_t percentFactionBonus) const;

    // "hand:chaos"
    std::string SlotType() const { return GetSlotType(Slot(), HeroType()); }
    static std::string GetSlotType(std::string_view slot, std::string_view heroType);
    // The same for pieces that are as good as each other.
    std::string GroupKey() const;

    std::string GetHeroTypeAssetKey() const { return "hero_type_" + HeroType(); }
    std::string GetFactionAssetKey() const { return HasFaction() ? "faction_" + faction_ : std::string(); }
    std::string GetHeroTypeLocalizationKey() const { return "hero_type_name_" + HeroType(); }
    std::string GetHeroTypeDescriptionLocalizationKey() const { return "hero_type_description_" + HeroType(); }
    std::string GetFactionLocalizationKey() const { return "faction_name_" + faction_; }
    std::string GetFactionDescriptionLocalizationKey() const { return "faction_description_" + faction_; }

private:
    friend class GearEnricher;
    static const std::shared_ptr<const GearMetadata>& NoMetadata();

    std::int64_t amount_ = 0;
    std::int32_t exp_ = 0;
    std::string faction_;
    std::string heroId_;
    bool hasFactionBonus_ = false;
    bool doubled_ = false;
    std::int64_t unixExpiresAt_ = 0;
    std::int64_t createdAt_ = 0;
    std::weak_ptr<metagame::Hero> hero_;

    std::shared_ptr<const GearMetadata> metadata_ = NoMetadata();
    std::int32_t maxLevel_ = 0;
    std::int32_t level_ = 0;
    GearAttributes attributes_;
};

GearList GetNonTrialGears(const GearList& gears);

// Completes pieces of gear from the configuration.
class GearEnricher {
public:
    explicit GearEnricher(const MetagameGearConfig& config) : config_(config) {}

    // A piece that the configuration lacks is worth nothing.
    void Enrich(Gear& gear) const;

private:
    const MetagameGearConfig& config_;
};

}  // namespace metagame
