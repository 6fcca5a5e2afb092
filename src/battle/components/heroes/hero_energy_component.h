#pragma once

#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/game_component.h"
#include "battle/simulation/core/state_hash.h"
#include "battle/simulation/data/hero_data.h"

namespace battle {

/// The bar that an ultimate needs full.
class HeroEnergyComponent final : public GameComponent {
public:
    static constexpr Fix64 MaxEnergy = Constants::MaxEnergy;

    explicit HeroEnergyComponent(const HeroData& data) : energy_(data.InitialEnergy * MaxEnergy / 100) {}

    Fix64 Energy() const { return energy_; }
    /// How often the bar became full.
    int EnergyFullCount() const { return fullCount_; }

    /// `amount` can be negative; the bar stays between empty and full.
    void Add(Fix64 amount) {
        const bool wasFull = energy_ >= MaxEnergy;
        energy_ = Clamp(energy_ + amount, 0, MaxEnergy);
        if (!wasFull && energy_ >= MaxEnergy) ++fullCount_;
    }

    void HashState(StateHash& hash) const override { hash.Add(energy_, fullCount_); }

private:
    Fix64 energy_;
    int fullCount_ = 0;
};

}  // namespace battle
