#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/ordered_map.h"
#include "metagame/economy/currencies/currency.h"
#include "metagame/heroes/gear/gear.h"

namespace metagame {

// What is used up to enhance a piece, and what that costs.
struct EnhanceGearInfo {
    std::string GearId;
    bool IsConsumingMythicGear = false;
    Currency CostCurrency;
    std::vector<Currency> TokenCurrencies;
    base::OrderedMap<std::string, std::int32_t> MapGearGroupKeyToAmount;  // pieces, by their group keys
    std::set<std::string, std::less<>> GearIds;                           // go first among those that are alike
};

// The best piece that a hero could put on instead of what it wears in a slot; null when nothing is better. The
// candidates fit the hero and the slot, and nobody wears them.
GearPtr FindGearToEquip(const GearList& candidates, std::string_view heroFaction, const Gear* worn,
                        std::int32_t percentFactionBonus);

// All pieces that a player owns, and how they go from hero to hero. Those on trial stay with the guest who brought them.
// The game shows the effect of a call at once, and its server settles it: both do it here.
class Wardrobe {
public:
    struct Wearer {
        std::string_view Faction;
        std::string_view HeroType;
    };
    // Nothing for a hero that the player doesn't have.
    using FindWearer = std::function<std::optional<Wearer>(const std::string& heroId)>;

    // Pieces have to be enriched before anything is done with them.
    Wardrobe(const MetagameGearConfig& config, FindWearer findWearer)
        : config_(config), findWearer_(std::move(findWearer)) {}

    GearList& Gears() { return gears_; }
    const GearList& Gears() const { return gears_; }
    GearPtr Find(std::string_view gearId) const;
    GearPtr FindWorn(std::string_view heroId, std::string_view slot) const;
    // A piece on trial whose time is over is gone.
    void RemoveExpired(std::int64_t now);

    // The piece; null when it can't be put on. Who wore it gets what the hero wore in that slot.
    GearPtr Equip(const std::string& heroId, std::string_view gearId);
    // The best piece for each slot; those that were put on.
    GearList EquipAll(const std::string& heroId);
    bool Remove(std::string_view gearId);
    // What the hero wore.
    GearList RemoveAll(std::string_view heroId);

    // What an enhancement will do. Nothing when the piece, or one that is to be used up, isn't there.
    struct Enhancement {
        GearPtr Target;
        GearList Consumed;
        std::int32_t Exp = 0;
        std::vector<Currency> Refund;  // tokens, for points that are too many
    };
    std::optional<Enhancement> PlanEnhancement(const EnhanceGearInfo& info) const;
    void Enhance(const Enhancement& enhancement);

private:
    const MetagameGearConfig& config_;
    FindWearer findWearer_;
    GearList gears_;
};

}  // namespace metagame
