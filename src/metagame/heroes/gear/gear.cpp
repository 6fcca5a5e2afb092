/*
 * Turns gear messages into pieces and back, and works out their figures. A piece stores its
 * experience, faction and wearer; level, stats and percentages are derived by GearEnricher, which
 * has to run again after any of its sources change. Power is then computed from these derived
 * figures.
 */
#include "metagame/heroes/gear/gear.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "metagame/heroes/empty_id.h"
#include "metagame/heroes/hero/stats.h"
#include "protocol/gear.pb.h"

namespace metagame {

// HP 1000, damage 200, no crit chance and a crit multiplier of 2 add up to 2200; with 120 and 30
// percent that gives 2200 * 150 / 100 = 3300. The product is taken before the division, so it has
// to fit 32 bits, and fractions are cut off.
std::int32_t GearAttributes::GetPower(const StatList& stats, std::int32_t percentStatsMultiplier,
                                      std::int32_t percentFactionBonus) {
    const std::int32_t sum =
        stats[Stats::HP] + stats[Stats::Damage] + stats[Stats::CritChance] * 5000 + stats[Stats::CritMultiplier] * 500;
    return sum * (percentStatsMultiplier + percentFactionBonus) / 100;
}

// Both forms of nobody become an empty text, which is what IsEquipped tests.
Gear::Gear(const protos::DataGear& message)
    : exp_(message.exp()),
      faction_(message.faction()),
      heroId_(IsEmptyId(message.heroid()) ? std::string() : message.heroid()),
      hasFactionBonus_(message.hasfactionbonus()),
      unixExpiresAt_(message.expiresat()),
      createdAt_(message.createdat()) {
    SetId(message.id());
    SetItemInfoId(message.iteminfoid());
    SetIsNew(message.isnew());
}

protos::DataGear Gear::ToProto() const {
    protos::DataGear message;
    message.set_id(Id());
    message.set_iteminfoid(ItemInfoId());
    message.set_heroid(heroId_);
    message.set_hasfactionbonus(hasFactionBonus_);
    message.set_isnew(IsNew());
    message.set_exp(exp_);
    message.set_faction(faction_);
    message.set_expiresat(unixExpiresAt_);
    message.set_createdat(createdAt_);
    return message;
}

Gear::Gear(const std::string& gearKey, std::int32_t exp, const std::string& faction)
    : amount_(1), exp_(exp), faction_(faction) {
    SetItemInfoId(gearKey);
}

void Gear::PutOn(const std::string& heroId, std::string_view heroFaction) {
    heroId_ = heroId;
    // Only the flag is set; the percentage follows when the piece is enriched.
    hasFactionBonus_ = faction_ == heroFaction;
}

void Gear::TakeOff() {
    heroId_.clear();
    hero_.reset();
    hasFactionBonus_ = false;
}

// Goes by the faction passed in, not by the stored flag, so loose pieces can be compared for a
// hero.
std::int32_t Gear::PowerForHero(std::string_view heroFaction, std::int32_t percentFactionBonus) const {
    return GearAttributes::GetPower(attributes_.Stats, attributes_.PercentStatsMultiplier,
                                    faction_ == heroFaction ? percentFactionBonus : 0);
}

std::string Gear::GetSlotType(std::string_view slot, std::string_view heroType) {
    return std::string(slot).append(":").append(heroType);
}

std::string Gear::GroupKey() const {
    return GearKey() + ":f" + faction_ + ":e" + std::to_string(exp_);
}

const std::shared_ptr<const GearMetadata>& Gear::NoMetadata() {
    // One instance for all pieces, since IsInContent compares pointers: another empty metadata
    // would count as content.
    static const auto none = std::make_shared<const GearMetadata>();
    return none;
}

GearList GetNonTrialGears(const GearList& gears) {
    GearList kept;
    std::ranges::copy_if(gears, std::back_inserter(kept), [](const GearPtr& gear) { return !gear->IsTrial(); });
    return kept;
}

void GearEnricher::Enrich(Gear& gear) const {
    const MetagameGearConfig::GearItemInfo* info = config_.FindGearInfo(gear.GearKey());
    if (!info) {
        gear.metadata_ = Gear::NoMetadata();
        gear.attributes_ = {};
        gear.maxLevel_ = gear.level_ = 0;
        return;
    }
    const GearMetadata& metadata = info->Metadata;
    // Stats and top level are copied only when the configuration's entry is another object than
    // before. What depends on experience and wearer is worked out each time.
    if (gear.metadata_.get() != &metadata) {
        // Points at the metadata but shares ownership of the item info around it, which keeps both
        // alive.
        gear.metadata_ = {config_.Gears.Share(*info), &metadata};
        gear.maxLevel_ = config_.GetMaxLevel(metadata.Tier);
        gear.attributes_.Stats = {};
        // A shorter list leaves the remaining stats at 0; a longer one is cut.
        std::copy_n(metadata.Stats.begin(), std::min(metadata.Stats.size(), gear.attributes_.Stats.size()),
                    gear.attributes_.Stats.begin());
    }
    gear.level_ = gear.exp_ < 1 ? 0 : config_.GetLevel(metadata.Tier, gear.exp_);
    // At level 3 with 10 percent per level this is 100 + 3 * 10 = 130.
    gear.attributes_.PercentStatsMultiplier = 100 + gear.level_ * config_.PercentLevelStatsMultiplier;
    gear.attributes_.PercentFactionBonus = gear.hasFactionBonus_ ? config_.PercentFactionBonus : 0;
}

}  // namespace metagame
