#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/record.h"

namespace metagame {

// The VIP levels: what each costs and what it gives.
struct MetagameVIPConfig {
    struct VIPConfigItem {
        std::string Name;
        std::vector<std::int32_t> Data;  // from the highest level down to the one that first grants the perk
        FIELDS(Name, Data)
    };
    // A perk as the screens list it for one level.
    struct VIPPerk {
        std::string Name;
        std::int32_t Value = 0;
        bool IsNew = false;    // begins with this level
        bool Changed = false;  // differs from the level below
        bool operator==(const VIPPerk&) const = default;
    };

    std::int32_t MaxLevel() const { return static_cast<std::int32_t>(Cost.size()) - 1; }
    // Beyond the highest level: more than anybody has.
    std::int32_t GetVIPExpCost(std::int32_t level) const;
    std::int32_t GetVIPLevel(std::int64_t vipExp) const;

    // A perk's value with that experience; 0 below the level that grants it. Throws std::out_of_range for a perk that
    // the configuration lacks.
    std::int32_t GetVIPValue(std::string_view key, std::int64_t vipExp) const;
    std::int32_t GetVIPUnlockLevel(std::string_view key) const;
    // What a level gives, new perks first.
    std::vector<VIPPerk> GetVIPConfigs(std::int32_t level) const;

    std::vector<std::int32_t> Cost;  // in experience, from the highest level down to 0
    std::vector<VIPConfigItem> Configs;

    FIELDS(Cost, Configs)

private:
    const VIPConfigItem& GetPerk(std::string_view key) const;
};

}  // namespace metagame
