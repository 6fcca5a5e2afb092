#pragma once

#include <array>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "battle/simulation/data/buff_data.h"

namespace battle {

class GameSimulation;
class HeroComponent;

/// Offers three buffs before each wave and applies the chosen ones.
class GameBuffsManager {
public:
    explicit GameBuffsManager(GameSimulation& simulation);

    void ApplyInitialBuffs();

    /// Fewer than three when the table has nothing left that fits.
    std::vector<BuffData> GetNextBuffs(bool isLastWave);
    void ApplyBuff(int buffIndex, const std::string& buffTargetKey);
    static bool IsValidTarget(const BuffData& buff, const HeroComponent& hero);
    /// The buffs chosen during the battle, without the initial ones.
    std::vector<BuffInput> GetBuffInputsList() const;

private:
    BuffData GetBuffWithTargetValue(const BuffData& buff);

    GameSimulation& simulation_;
    const BuffCollectionData& collection_;
    std::set<int> appliedIds_;
    std::vector<BuffInput> applied_;
};

}  // namespace battle
