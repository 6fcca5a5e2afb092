#pragma once

#include <string_view>
#include <vector>

#include "metagame/heroes/gear/wardrobe.h"

namespace ui {

// What the player has picked to enhance a piece with, and what the piece would become.
class EnhancementSelection {
public:
    // A kind of token, or pieces that are alike.
    struct Entry {
        std::shared_ptr<metagame::IItem> Item;
        std::int32_t Points = 0;  // of each
        std::int32_t ConsumeAmount = 0;
        bool IsBetter = false;  // than the piece that is enhanced

        bool IsMaxConsume() const { return ConsumeAmount >= Item->Amount(); }
        bool IsMythic() const { return Item->Tier() >= metagame::TierType::M; }
    };
    // The way from one grade to the next.
    struct Step {
        std::int32_t Done = 0, Length = 0;
        bool operator==(const Step&) const = default;
    };

    // Tokens stay in their order; pieces follow them, the cheapest first.
    EnhancementSelection(const metagame::MetagameGearConfig& config, metagame::Gear gear,
                         const std::vector<metagame::Currency>& tokens, metagame::GearList spareGear);

    const metagame::Gear& Gear() const { return gear_; }
    const std::vector<Entry>& Entries() const { return entries_; }
    bool HasSelectedAny() const { return exp_ > gear_.Exp(); }
    std::int32_t Level() const { return config_.GetLevel(gear_.Tier(), exp_); }
    // A selection that just completes a step shows it full, not the next one empty.
    Step Progress() const;
    // Points beyond the highest grade are free.
    metagame::Currency Cost() const;
    float PreviewStat(std::size_t stat) const;
    metagame::EnhanceGearInfo ToInfo() const;

    // These give the key of the reason when they refuse, and nothing otherwise.
    std::string_view Add(std::size_t entry, bool spareMythic);
    // Picks enough for the next grade, as far as there is. Better pieces are left to the player's own hand.
    std::string_view AutoSelect(bool spareMythic);
    void Remove(std::size_t entry);
    // Picks what was picked before, as far as it is still there.
    void PickAgain(const EnhancementSelection& before);

private:
    void Take(Entry& entry, std::int32_t amount);

    const metagame::MetagameGearConfig& config_;
    metagame::Gear gear_;
    std::vector<Entry> entries_;
    std::int32_t exp_;
};

}  // namespace ui
