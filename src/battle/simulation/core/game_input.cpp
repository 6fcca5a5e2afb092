/*
 * Turns records into inputs that can run, and inputs back into records. CreateGameInput picks the
 * class by the record's type; Run applies the input to the simulation, and Serialize writes each
 * parameter to the field from which CreateGameInput reads it, so that a replay gets the same input
 * again.
 */
#include "battle/simulation/core/game_input.h"

#include "base/parse_number.h"
#include "battle/components/heroes/hero_component.h"
#include "battle/simulation/core/game_simulation.h"

namespace battle {

namespace {

/// 0 for anything but a whole number that fits.
template <class T>
T ParseOrZero(const std::optional<std::string>& parameter) {
    return base::ParseNumber<T>(parameter.value_or("")).value_or(0);
}

}  // namespace

void UltimateGameInput::Run(GameSimulation& simulation) {
    for (HeroComponent* hero : simulation.Heroes()) {
        // When no hero has the id, the loop ends without effect.
        if (hero->EntityId() != heroId_) continue;
        const bool withAttack = Type() == GameInputType::AttackUltimate;
        // Short of full energy the whole input is dropped: the skill isn't cast either, and
        // nothing is kept for a later tick.
        if (withAttack && !hero->HasFullEnergy()) return;
        hero->ForceUltimateSkill();
        if (withAttack) hero->DoUltimate();
        return;
    }
}

InputData UltimateGameInput::Serialize() const {
    return {.Type = ToText(Type()), .Tick = Tick(), .Param1 = std::to_string(heroId_), .Param2 = {}, .Param3 = {}};
}

void BuffSelectionGameInput::Run(GameSimulation& simulation) {
    simulation.BuffsManager().ApplyBuff(buffIndex_, buffTargetKey_);
}

InputData BuffSelectionGameInput::Serialize() const {
    return {.Type = ToText(Type()),
            .Tick = Tick(),
            .Param1 = std::to_string(buffIndex_),
            .Param2 = buffTargetKey_,
            .Param3 = {}};
}

std::unique_ptr<GameInput> CreateGameInput(const InputData& data) {
    const auto type = ToEnum<GameInputType>(data.Type.value_or(""));
    switch (type) {
        case GameInputType::AttackUltimate:
        case GameInputType::SkillUltimate:
            // An id too large for 16 bits, such as 40000, becomes 0. By the pool's numbering that
            // is an enemy's id, so Run finds no hero for it.
            return std::make_unique<UltimateGameInput>(type, data.Tick, ParseOrZero<int16_t>(data.Param1));
        case GameInputType::BuffSelection:
            return std::make_unique<BuffSelectionGameInput>(data.Tick, ParseOrZero<int32_t>(data.Param1),
                                                            data.Param2.value_or(""));
        default:
            return nullptr;
    }
}

}  // namespace battle
